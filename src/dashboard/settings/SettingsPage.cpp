/*
 * Lays out the frame that settings pages share: back button, title and a scrolling column that
 * starts with the description. Pages add their content to that column through Scroll(), and the
 * tiles at the bottom are hidden when it grows too tall.
 */
#include "dashboard/settings/SettingsPage.h"

#include "engine/draw/Picture.h"
#include "engine/layout/SizeListener.h"
#include "engine/text/Label.h"
#include "ui/controls/IconButtons.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {
namespace {

constexpr Vec2 tilesSize{375, 112.5f};
constexpr float aboveTiles = 12;
constexpr float gap = 20;

} // namespace

void SettingsPage::Look(Build b) {
    Node& tiles = b.Pin({0.5f, 0}, tilesSize).Art("mosaic").node;
    b.At(12, 50, 44, 44, Hold::Top)
        .Named("Back")
        .Add<IconButtonBasicSmallBack>()
        .SetData({.onPointerClicked = onBack});
    b.At(24, 104, 327, 35, Hold::Top).Translated(Type::title, title);

    // The padding below is 12 + 112.5 = 124.5, which keeps the last row clear of the tiles.
    scroll = b.At(0, 139, 375, 673, Hold::TopBottom)
                 .Add<SoftScroll>(
                     SoftScroll::Style{.column = {.padding = {Space::cardMargin, Space::titleToText,
                                                              Space::cardMargin, aboveTiles + tilesSize.y},
                                                  .gap = gap},
                                       .ground = Colours::air});
    Build column = scroll->Column();
    // Both are watched, since the column grows with its content and the scroll area with the
    // screen.
    for (Node* side : {&column.Target(), &scroll->node})
        side->GetOrAdd<SizeListener>().resized.Subscribe(life, [this, &tiles, &content = column.Target()] {
            // The column's height includes the padding for the tiles. In an area of 673, a column
            // of 673 shows them and one of 700 hides them.
            tiles.SetActive(content.rect.Height() <= scroll->node.rect.Height());
        });

    description = column.Column({.padding = Edges::Sides(Space::headingMargin - Space::cardMargin, 0)})
                      .Text(Type::small.In(Colours::slate));
}

} // namespace Tavro::UI
