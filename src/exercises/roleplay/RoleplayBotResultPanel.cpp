/*
 * Lays out what the result panels share: a padded vertical group whose first row holds a place for
 * the icon and the title beside it.
 */
#include "exercises/roleplay/RoleplayBotResultPanel.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void RoleplayBotResultPanel::Look(Build b) {
    node.Add<Shape>(Plate::textPanel);
    node.Add<VerticalGroup>(LinearStyle{.padding = Edges::All(20), .spacing = 8});
    node.Add<LayoutElement>().SetPreferredWidth(Space::cardWidth).SetFlexible({1, -1});
    Build heading = b.Row({.gap = 8, .align = Align::UpperLeft});
    // Left empty for derived panels to fill. It is as high as one line of the title, so the icon
    // keeps level with the first line when the title wraps.
    iconPlace = heading.Sized(24, Type::h2.line).Box();
    title = heading.Column().Text(Type::h2);
}

} // namespace Tavro::UI
