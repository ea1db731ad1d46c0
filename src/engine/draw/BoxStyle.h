#pragma once

#include "engine/draw/Colour.h"

#include <optional>

namespace Engine {

/// The radius of each corner. A radius too large for its box shrinks to what fits.
struct Corners {
    float topLeft = 0;
    float topRight = 0;
    float bottomRight = 0;
    float bottomLeft = 0;

    bool operator==(const Corners&) const = default;
    static constexpr Corners All(float r) { return {r, r, r, r}; }
    static constexpr Corners Top(float r) { return {r, r, 0, 0}; }
    /// Half the height: pills, chips, bars and discs.
    static constexpr Corners Round() { return All(100000); }
    bool Square() const { return topLeft <= 0 && topRight <= 0 && bottomRight <= 0 && bottomLeft <= 0; }

    Corners operator+(Corners o) const {
        return {topLeft + o.topLeft, topRight + o.topRight, bottomRight + o.bottomRight,
                bottomLeft + o.bottomLeft};
    }
    Corners operator-(Corners o) const { return *this + o * -1; }
    Corners operator*(float f) const { return {topLeft * f, topRight * f, bottomRight * f, bottomLeft * f}; }
};

/// A soft shadow straight below its box.
struct Shadow {
    float y = 0;
    float blur = 0;
    Colour colour;

    bool operator==(const Shadow&) const = default;
};

/// From one colour to another along `angle` degrees: 0 runs to the right, -90 downwards.
/// Before `start` and after `end` (0..1 of the way) the colours are plain.
struct Gradient {
    Colour from;
    Colour to;
    float angle = -90;
    float start = 0;
    float end = 1;

    bool operator==(const Gradient&) const = default;
};

/// How a rounded rectangle looks. The stroke lies inside the edge.
struct BoxStyle {
    Colour fill = Colours::white;
    Corners corners;
    float stroke = 0;
    Colour strokeColour;
    std::optional<Shadow> shadow;
    std::optional<Gradient> gradient; ///< in place of `fill`

    bool operator==(const BoxStyle&) const = default;
};

} // namespace Engine
