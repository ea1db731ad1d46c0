/*
 * Lays only the top tiles on an air-coloured page, without data.
 */
#include "lesson/screens/ScreenLoading.h"

#include "ui/pages/TopTiles.h"

namespace Tavro::UI {

void ScreenLoading::Look(Build b) {
    SetPage({.fill = Colours::air});
    TopTiles(b);
}

} // namespace Tavro::UI
