#include "dashboard/personalised/ScrollViewPdV3.h"

namespace Tavro::UI {

static constexpr float roomAtTheEnd = 40;

void ScrollViewPdV3::Look(Build b) {
    b.Plate(Plate::airPage);
    Build scrolled = b.Named("Scroll").Scroll({.padding = {0, 0, 0, roomAtTheEnd}});
    page = scrolled;
    scrollRect = page->GetInParents<ScrollArea>();
    block = scrolled.Named("Block").Column();
    FadeLowerEdge(b);
}

Build ScrollViewPdV3::Clear() {
    block->DestroyChildren();
    SetScrollPos(1);
    return Build(*block);
}

} // namespace Tavro::UI
