#pragma once

#include "ui/theme/Build.h"

/// What the cards of all dashboards share: a picture whose left half gives way to texts.
namespace Tavro::UI::CardLook {

inline constexpr Vec2 size{Space::cardWidth, 126};
inline constexpr float pictureHeight = 176;
inline constexpr float pictureUp = 25; ///< so that its middle is seen
inline constexpr float textWidth = 176;
inline constexpr Type name = Type::h2.At(18, 24).Lines(3);
/// Lies over the picture, solid below the texts.
inline constexpr Gradient fade{Colours::white, Colours::white.WithAlpha(0), 0, 0.5f, 0.74f};

/// For texts beside the picture, in the middle of the card's height.
Build Texts(Build card);
/// Says that it is done.
Node& Tick(Build card);

} // namespace Tavro::UI::CardLook
