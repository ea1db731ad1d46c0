/*
 * Lays out the top of a page as a text column whose upper padding follows the screen's safe edge,
 * with the tiles as a child of that same column.
 */
#include "dashboard/shared/HeaderOnTiles.h"

#include "engine/device/Display.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/scene/Stage.h"
#include "ui/pages/TopTiles.h"
#include "ui/widgets/KeepsToTop.h"

namespace Tavro::UI {

static constexpr float headerTop = 68; // from the safe edge

Build HeaderOnTiles(Build page) {
    Build header = page.Named("Header").Column({.gap = Space::titleToText});
    auto& column = *header.Target().Get<VerticalGroup>();
    column.node.stage.device.display.screen.Subscribe(column.life, [&column](const ScreenShape& screen) {
        // With a safe edge of 40 the texts begin at 40 + 68 = 108.
        column.SetPadding({Space::headingMargin, SafeEdges(screen).top + headerTop, Space::headingMargin, 0});
    });
    Node& tiles = TopTiles(header);
    // Otherwise the column would give the tiles a place in its row of texts and push those down.
    tiles.Add<LayoutElement>().SetIgnored(true);
    tiles.Add<KeepsToTop>();
    return header;
}

} // namespace Tavro::UI
