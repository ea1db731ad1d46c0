#pragma once

namespace Engine {
struct ScreenShape;
}

namespace Tavro::Notch {

/// The height in pixels of the band at the top of the screen that nothing should stand in.
float GetNotchHeightInScreenSpace(const Engine::ScreenShape& screen);
/// The same in a layout whose full height is `referenceHeight`.
float GetNotchHeightForReferenceHeight(const Engine::ScreenShape& screen, float referenceHeight);

} // namespace Tavro::Notch
