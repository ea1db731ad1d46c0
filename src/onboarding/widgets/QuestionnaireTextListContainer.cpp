#include "onboarding/widgets/QuestionnaireTextListContainer.h"

#include "engine/layout/LinearGroup.h"
#include "engine/scene/Node.h"
#include "ui/widgets/ListLabels.h"

namespace Tavro::UI {

void QuestionnaireTextListContainer::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    points = b.Column({.width = Space::textWidth, .gap = 12});
}

void QuestionnaireTextListContainer::SetData(const Data& data) {
    points->DestroyChildren();
    if (data.listType != "normal" && data.listType != "number")
        log.Warning("Empty list type, defaulting to bullet points: {type}", data.listType);
    for (auto& item : data.listItems) {
        if (!item || !data.checkRequirements(item->requirements)) continue;
        std::string text;
        if (!item->title.OrEmpty().empty())
            text = data.replaceTags("<strong>" + *item->title + "</strong>") + "\n";
        text += data.replaceTags(item->text);
        Type lettering = Type::body.In(Colours::slate);
        if (data.listType == "number")
            Build(*points).Add<LabelNumberedPoint>(lettering).SetData(
                {.text = text, .number = int(item->number.WholePart())});
        else
            Build(*points).Add<LabelBulletpoint>(lettering).SetData({.text = text});
    }
}

} // namespace Tavro::UI
