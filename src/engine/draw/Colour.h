#pragma once

#include <cstdint>

namespace Engine {

/// Red, green, blue and alpha, each 0..1, not multiplied by alpha.
struct Colour {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    bool operator==(const Colour&) const = default;

    /// From 0xRRGGBB, the way colours are written down.
    static constexpr Colour Hex(uint32_t rgb, float alpha = 1) {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    Colour operator+(Colour o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    Colour operator-(Colour o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    Colour operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
};

namespace Colours {
inline constexpr Colour white{1, 1, 1, 1};
inline constexpr Colour black{0, 0, 0, 1};
inline constexpr Colour clear{1, 1, 1, 0};
} // namespace Colours

} // namespace Engine
