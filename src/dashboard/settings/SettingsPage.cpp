#include "dashboard/settings/SettingsPage.h"

#include "engine/draw/Picture.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/SizeListener.h"
#include "engine/text/Label.h"
#include "ui/controls/IconButtons.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {
namespace {

constexpr Vec2 tiles{375, 112.5f};
constexpr float aboveTiles = 12;
constexpr float gap = 20;

} // namespace

void SettingsPage::Look(Build b) {
    b.At(12, 50, 44, 44, Hold::Top)
        .Named("Back")
        .Add<IconButtonBasicSmallBack>()
        .SetData({.onPointerClicked = onBack});
    b.At(24, 104, 327, 35, Hold::Top).Translated(Type::title, title);

    scroll = b.At(0, 139, 375, 673, Hold::TopBottom)
                 .Add<SoftScroll>(
                     SoftScroll::Style{.column = {.padding = {Space::cardMargin, Space::titleToText,
                                                              Space::cardMargin, aboveTiles + tiles.y},
                                                  .gap = gap},
                                       .ground = Colours::air});
    Build column = scroll->Column();
    column.Pin({0.5f, 0}, tiles).Art("mosaic").node.Add<LayoutElement>().SetIgnored(true);
    auto& room = column.Target().GetOrAdd<LayoutElement>();
    scroll->node.GetOrAdd<SizeListener>().resized.Subscribe(
        life, [this, &room] { room.SetMinHeight(scroll->node.rect.Height()); });

    description = column.Column({.padding = Edges::Sides(Space::headingMargin - Space::cardMargin, 0)})
                      .Text(Type::small.In(Colours::slate));
}

} // namespace Tavro::UI
