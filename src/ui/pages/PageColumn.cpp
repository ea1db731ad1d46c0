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

} // namespace

void PageColumn::Gap(float height) const {
    column.Named("Spacer").Sized(1, height).Box();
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
