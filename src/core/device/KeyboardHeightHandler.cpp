/*
 * Turns the keyboard's share of the screen into pixels, remembers the last and the highest height,
 * and tells listeners of changes. Heights from the system and the 0 sent when a field loses the
 * focus both go through Report.
 */
#include "core/device/KeyboardHeightHandler.h"

#include "engine/device/Display.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace Tavro {

KeyboardHeightHandler::KeyboardHeightHandler() {
    keyboard->height.Changes(
        life, [this](float share) { Report(int(std::lround(share * display->screen.Get().size.y))); });
}

void KeyboardHeightHandler::Report(int height) {
    log.Verbose("Keyboard height changed: {height}", height);
    // After such a 0, the same keyboard height differs from `last` again, so it gets past this
    // test.
    if (height == last) return;
    last = height;
    highest = std::max(highest, height);
    ReInvokeLastReportedHeight();
}

void KeyboardHeightHandler::ReInvokeLastReportedHeight() const {
    // A listener may cause another report.
    int height = last;
    // Both events get the copy, so they agree even if a listener of the first changes `last`.
    pixelHeightChanged.Fire(height);
    ratioChanged.Fire(GetKeyboardRatioFromPixelHeight(height));
}

float KeyboardHeightHandler::GetKeyboardRatioFromPixelHeight(int pixelHeight) const {
    return std::clamp(float(pixelHeight) / display->screen.Get().size.y, 0.f, 1.f);
}

// On a screen 1000 units high, with a ratio of 0.4 and a place whose lower edge is 150 above the
// bottom, this gives 400 - 150 = 250.
float KeyboardHeightHandler::ReachAbove(const Engine::Node& place) const {
    const Engine::Rectangle& screen = place.stage.Root().rect;
    float roomBelow = place.rect.BoundsIn(screen).y - screen.Box().y;
    return GetKeyboardRatioFromPixelHeight(last) * screen.Height() - roomBelow;
}

int KeyboardHeightHandler::MinimumIOSHeight() const {
    auto size = display->screen.Get().size;
    float height = size.y;
    float margin = 0;
    // Screens taller than 16:9 have room below the keyboard.
    if (size.x / size.y < 0.5625f) {
        // 1080 by 2400 pixels gives a height of 1920 and a margin of 240, so the result is 621 +
        // 240 = 861.
        height = size.x / 0.5625f;
        margin = std::max(0.f, (size.y - height) * 0.5f);
    }
    return int(height * 0.32383808f) + int(margin);
}

} // namespace Tavro
