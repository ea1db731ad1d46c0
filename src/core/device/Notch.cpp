/*
 * Measures how far the safe area's upper edge and the cutouts reach down from the top of the
 * screen, and scales the result to a layout. Both count y upwards from the lower edge of the
 * screen.
 */
#include "core/device/Notch.h"

#include "core/log/Logger.h"
#include "engine/device/Display.h"

#include <algorithm>

namespace Tavro::Notch {

static constexpr Logger log("Tavro::Notch");

float GetNotchHeightInScreenSpace(const Engine::ScreenShape& screen) {
    float height = screen.size.y;
    log.Verbose("Notch: Screen height {height}", height);
    log.Verbose("Notch: Safe area y size{y}", screen.safeArea.y);
    // What is left above the safe area: with a height of 2400, a y of 100 and a safe height of
    // 2200, it is 100.
    float notch = std::clamp(height - screen.safeArea.y - screen.safeArea.height, 0.f, height);
    for (auto& cutout : screen.cutouts) {
        log.Verbose("Notch: Cutout: (x:{x}, y:{y}, width:{width}, height:{height})", cutout.x, cutout.y,
                    cutout.width, cutout.height);
        // Down to the cutout's lower edge. One in the lower half isn't at the top.
        float depth = height - cutout.y;
        // At height 2400, a cutout at y 2280 has a depth of 120 and raises a notch of 100 to 120.
        // One at y 0 has a depth of 2400 and is passed over.
        if (depth < height * 0.5f) notch = std::max(notch, depth);
    }
    log.Verbose("Notch: height from top in screen space: {notch}", notch);
    return notch;
}

float GetNotchHeightForReferenceHeight(const Engine::ScreenShape& screen, float referenceHeight) {
    log.Verbose("Notch: screen height in reference units: {height}", referenceHeight);
    // 120 of 2400 pixels is 0.05, so a layout 800 high gets 40.
    float notch = referenceHeight * (GetNotchHeightInScreenSpace(screen) / screen.size.y);
    log.Verbose("Notch: notch height in reference units: {notch}", notch);
    return notch;
}

} // namespace Tavro::Notch
