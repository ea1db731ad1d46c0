#include "ui/pages/PageColumn.h"

#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"

namespace Tavro::UI {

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

} // namespace Tavro::UI
