#pragma once

#include "engine/draw/BoxStyle.h"
#include "ui/theme/Colours.h"

namespace Tavro::UI {

/// Distances that return on every page, in units of the 375 wide canvas.
namespace Space {
inline constexpr float cardMargin = 20;
inline constexpr float headingMargin = 24;
inline constexpr float textMargin = 32;
inline constexpr float textWidth = 311;
inline constexpr float cardWidth = 335;
inline constexpr float titleToText = 4;
inline constexpr float options = 13;
inline constexpr float cards = 14;
inline constexpr float blocks = 28;
inline constexpr float touch = 44; ///< the smallest touch area
} // namespace Space

namespace Radius {
inline constexpr float sheet = 28; ///< also popups and the speaking panel
inline constexpr float largeCard = 24;
inline constexpr float bubble = 22;
inline constexpr float card = 20;
inline constexpr float option = 18;
inline constexpr float tooltip = 14;
inline constexpr float typed = 10;
inline constexpr float speaker = 6; ///< the one corner of a speech shape at its speaker's side
} // namespace Radius

/// Pressed things lose their shadow.
namespace Shadows {
inline constexpr Shadow low{2, 8, Colours::night.WithAlpha(0.10f)};    ///< cards
inline constexpr Shadow soft{4, 16, Colours::night.WithAlpha(0.12f)};  ///< buttons, options, active card
inline constexpr Shadow high{12, 36, Colours::night.WithAlpha(0.20f)}; ///< sheets, popups, menu
inline constexpr Shadow glow{10, 24, Colours::blue.WithAlpha(0.35f)};  ///< the record button
} // namespace Shadows

/// What things stand on.
namespace Plate {
inline constexpr BoxStyle Round(Colour fill) {
    return {.fill = fill, .corners = Corners::Round()};
}
inline constexpr BoxStyle Speech(Colour fill, bool own, float radius = Radius::bubble) {
    Corners corners = Corners::All(radius);
    (own ? corners.bottomRight : corners.bottomLeft) = Radius::speaker;
    return {.fill = fill, .corners = corners};
}

inline constexpr BoxStyle page{.fill = Colours::white};
inline constexpr BoxStyle airPage{.fill = Colours::air};
inline constexpr BoxStyle card{.corners = Corners::All(Radius::card), .shadow = Shadows::low};
inline constexpr BoxStyle activeCard{.corners = Corners::All(Radius::card), .shadow = Shadows::soft};
inline constexpr BoxStyle largeCard{.corners = Corners::All(Radius::largeCard), .shadow = Shadows::low};
inline constexpr BoxStyle panel{.fill = Colours::air, .corners = Corners::All(Radius::sheet)};
inline constexpr BoxStyle textPanel{.fill = Colours::air, .corners = Corners::All(Radius::largeCard)};
inline constexpr BoxStyle sheet{.corners = Corners::Top(Radius::sheet), .shadow = Shadows::high};
inline constexpr BoxStyle popup{.corners = Corners::All(Radius::sheet), .shadow = Shadows::high};
inline constexpr BoxStyle tooltip{
    .fill = Colours::night, .corners = Corners::All(Radius::tooltip), .shadow = Shadows::high};
inline constexpr BoxStyle option{.corners = Corners::All(Radius::option), .shadow = Shadows::soft};
inline constexpr BoxStyle message{.corners = Corners::All(24), .shadow = Shadows::soft};
inline constexpr BoxStyle disc{.corners = Corners::Round(), .shadow = Shadows::soft};
} // namespace Plate

} // namespace Tavro::UI
