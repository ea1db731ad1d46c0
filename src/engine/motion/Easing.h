#pragma once

namespace Engine {

/// How a value gets from 0 to 1. The Back curves overshoot.
class Easing {
public:
    enum Kind {
        Linear,
        InSine,
        OutSine,
        InOutSine,
        InQuad,
        OutQuad,
        InOutQuad,
        InCubic,
        OutCubic,
        InOutCubic,
        InQuart,
        OutQuart,
        InOutQuart,
        InQuint,
        OutQuint,
        InOutQuint,
        InExpo,
        OutExpo,
        InOutExpo,
        InBack,
        OutBack,
        InOutBack,
        Bezier
    };

    constexpr Easing(Kind kind = OutQuad) : kind(kind) {}
    /// A curve from (0, 0) to (1, 1) with two control points.
    constexpr Easing(float x1, float y1, float x2, float y2) : kind(Bezier), x1(x1), y1(y1), x2(x2), y2(y2) {}

    float operator()(float t) const;
    bool operator==(const Easing&) const = default;

private:
    Kind kind;
    float x1 = 0, y1 = 0, x2 = 1, y2 = 1;
};

/// What a tween uses that doesn't name its easing.
inline constexpr Easing defaultEasing = Easing::OutQuad;

} // namespace Engine
