/*
 * Holds a scrolling page whose content can be thrown away and built anew by the next layout.
 */
#include "dashboard/personalised/ScrollViewPdV3.h"

namespace Tavro::UI {

static constexpr float roomAtTheEnd = 40;

void ScrollViewPdV3::Look(Build b) {
    block = LookOfPage(b, roomAtTheEnd);
    FadeLowerEdge(b);
}

Build ScrollViewPdV3::Clear() {
    block->DestroyChildren();
    // 1 is the top.
    SetScrollPos(1);
    return Build(*block);
}

} // namespace Tavro::UI
