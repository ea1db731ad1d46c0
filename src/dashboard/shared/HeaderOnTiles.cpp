#include "dashboard/shared/HeaderOnTiles.h"

#include "engine/device/Display.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float headerTop = 68; // from the safe edge
static constexpr float tilesHeight = 112.5f;
static constexpr float tilesFade = 130;
static constexpr float tilesStrength = 0.65f;

Build HeaderOnTiles(Build page) {
    Build header = page.Named("Header").Column({.gap = Space::titleToText});
    auto& column = *header.Target().Get<VerticalGroup>();
    column.node.stage.device.display.screen.Subscribe(column.life, [&column](const ScreenShape& screen) {
        column.SetPadding({Space::headingMargin, SafeEdges(screen).top + headerTop, Space::headingMargin, 0});
    });
    Build behind = header.Pin({0.5f, 1}, {Stage::canvasWidth, tilesFade}).Box();
    behind.Target().Add<LayoutElement>().SetIgnored(true);
    Node& tiles = behind.Pin({0.5f, 1}, {Stage::canvasWidth, tilesHeight}).Art("mosaic").node;
    SetPivot(tiles, {0.5f, 0.5f});
    tiles.rect.SetScale({1, -1});
    behind.Fill({.gradient = Gradient{Colours::air.WithAlpha(1 - tilesStrength), Colours::air}});
    return header;
}

} // namespace Tavro::UI
