#include "ui/controls/EventLongPress.h"

#include "engine/scene/Node.h"
#include "ui/controls/ButtonBase.h"

namespace Tavro::UI {

static constexpr float secondsToHold = 1;

void EventLongPress::OnPointerDown(Pointer& pointer) {
    hold = Hold(pointer);
}

/// Comes early when a drag begins, such as scrolling the page.
void EventLongPress::OnPointerUp(Pointer&) {
    hold = Routine();
}

Routine EventLongPress::Hold(Pointer pointer) {
    co_await Seconds(secondsToHold);
    // As if the finger had left the button, so that its release clicks nothing.
    if (auto* button = node.Get<ButtonBase>()) button->OnPointerExit(pointer);
    if (auto callback = data.onLongPress) callback();
}

} // namespace Tavro::UI
