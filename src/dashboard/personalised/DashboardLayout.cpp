/*
 * Builds the page in a vertical group through LookOfPage and, once OnReady is called, waits half a
 * second before it runs Tell. With Change::None no story starts.
 */
#include "dashboard/personalised/DashboardLayout.h"

#include "engine/draw/Group.h"
#include "engine/layout/LinearGroup.h"

namespace Tavro::UI {

static constexpr float pageIsTakenIn = 0.5f;

void DashboardLayout::Look(Build b) {
    node.Add<VerticalGroup>();
    LookOfPage(b);
}

void DashboardLayout::OnReady() {
    if (change != Change::None) story = TellSoon();
}

Routine DashboardLayout::TellSoon() {
    co_await Seconds(pageIsTakenIn);
    co_await Tell();
}

DashboardLayout::Untouchable::Untouchable(ScrollViewPdV3& page)
    : touches(page.Area().node.GetOrAdd<Engine::Group>()) {
    touches->blocksTouches = false;
}

DashboardLayout::Untouchable::~Untouchable() {
    // The group may be gone before this object is.
    if (touches) touches->blocksTouches = true;
}

} // namespace Tavro::UI
