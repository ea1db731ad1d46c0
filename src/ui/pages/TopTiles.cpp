#include "ui/pages/TopTiles.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float tilesHeight = 112.5f;
static constexpr float tilesFade = 130;
static constexpr float tilesStrength = 0.65f;

Build TopTiles(Build page) {
    Build band = page.Pin({0.5f, 1}, {Stage::canvasWidth, tilesFade}).Named("TopTiles").Box();
    Node& tiles = band.Pin({0.5f, 1}, {Stage::canvasWidth, tilesHeight}).Art("mosaic").node;
    SetPivot(tiles, {0.5f, 0.5f});
    tiles.rect.SetScale({1, -1});
    band.Fill({.gradient = Gradient{Colours::air.WithAlpha(1 - tilesStrength), Colours::air}});
    return band;
}

} // namespace Tavro::UI
