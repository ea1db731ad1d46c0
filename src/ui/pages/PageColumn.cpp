#include "ui/pages/PageColumn.h"

#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonText.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float optionHeight = 54;
constexpr float optionTextWidth = 291;
constexpr float aroundOptionText = 10;

/// Room between two parts.
class Spacer : public Component {};

} // namespace

void PageColumn::Gap(float height) const {
    column.Sized(1, height).Add<Spacer>();
}

void PageColumn::Tighten(float by) const {
    std::vector<LayoutElement*> gaps;
    float all = 0;
    for (auto* spacer : column.Target().GetInChildren<Spacer>()) {
        gaps.push_back(spacer->node.Get<LayoutElement>());
        all += gaps.back()->Preferred().y;
    }
    if (by > all / 2) return;
    for (auto* gap : gaps) {
        float height = gap->Preferred().y * (1 - by / all);
        gap->SetMinHeight(height).SetPreferredHeight(height);
    }
}

TextParagraph& PageColumn::Text(std::string name, std::string markup, const Type& type) const {
    auto& text = column.Named(std::move(name)).Add<TextParagraph>();
    text.node.Get<LayoutElement>()->SetPreferredWidth(Space::textWidth).SetFlexible({0, -1});
    text.SetData({.text = std::move(markup), .style = type, .textAlignment = type.align});
    return text;
}

Build TextColumn(Node& part, float gap) {
    part.Add<VerticalGroup>(LinearStyle{.spacing = gap});
    part.Add<LayoutElement>().SetPreferredWidth(Space::textWidth).SetFlexible({0, -1});
    return Build(part);
}

void FitHeight(ButtonText& button) {
    auto& room = *button.node.Get<LayoutElement>();
    float least = button.Type() == ButtonType::Basic ? optionHeight : room.Preferred().y;
    float text = button.TextLabel().PreferredSize(optionTextWidth).y;
    float height = std::max(least, text + 2 * aroundOptionText);
    room.SetMinHeight(height).SetPreferredHeight(height);
}

} // namespace Tavro::UI
