#include "core/device/Notch.h"

#include "engine/device/Display.h"

#include <algorithm>

namespace Tavro::Notch {

float GetNotchHeightInScreenSpace(const Engine::ScreenShape& screen) {
    float height = screen.size.y;
    float notch = std::clamp(height - screen.safeArea.y - screen.safeArea.height, 0.f, height);
    for (auto& cutout : screen.cutouts) {
        // Down to the cutout's lower edge. One in the lower half isn't at the top.
        float depth = height - cutout.y;
        if (depth < height * 0.5f) notch = std::max(notch, depth);
    }
    return notch;
}

float GetNotchHeightForReferenceHeight(const Engine::ScreenShape& screen, float referenceHeight) {
    return referenceHeight * (GetNotchHeightInScreenSpace(screen) / screen.size.y);
}

} // namespace Tavro::Notch
