/*
 * Turns list items into numbered or bulleted labels, one below the other, and leaves out null
 * items and those whose requirements aren't met.
 */
#include "onboarding/widgets/QuestionnaireTextListContainer.h"

#include "engine/scene/Node.h"
#include "ui/pages/PageColumn.h"
#include "ui/widgets/ListLabels.h"

namespace Tavro::UI {

static constexpr Type lettering = Type::body.In(Colours::slate);

void QuestionnaireTextListContainer::Look(Build b) {
    TextColumn(b, 12);
}

void QuestionnaireTextListContainer::SetData(const Data& data) {
    node.DestroyChildren();
    bool isNumbered = data.listType == "number";
    // Another type is logged and then shown with bullets.
    if (!isNumbered && data.listType != "normal")
        log.Warning("Empty list type, defaulting to bullet points: {type}", data.listType);
    for (auto& item : data.listItems) {
        if (!item || !data.checkRequirements(item->requirements)) continue;
        std::string text;
        // A title gets a line of its own, in bold, above the text.
        if (!item->title.OrEmpty().empty())
            text = data.replaceTags("<strong>" + *item->title + "</strong>") + "\n";
        text += data.replaceTags(item->text);
        // The number comes from the item, not from a count: if the second of 1, 2 and 3 is left
        // out, the list shows 1 and 3.
        if (isNumbered)
            Build(node).Add<LabelNumberedPoint>(lettering).SetData(
                {.text = text, .number = int(item->number.WholePart())});
        else
            Build(node).Add<LabelBulletpoint>(lettering).SetData({.text = text});
    }
}

} // namespace Tavro::UI
