#include "engine/motion/Easing.h"

#include <cmath>
#include <numbers>

namespace Engine {
namespace {

/// A curve that starts slowly; the other two forms follow from it by mirroring.
float In(int family, float t) {
    switch (family) {
    case 0: return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
    case 1: return t * t;
    case 2: return t * t * t;
    case 3: return t * t * t * t;
    case 4: return t * t * t * t * t;
    case 5: return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    default: {
        constexpr float overshoot = 1.70158f;
        return t * t * ((overshoot + 1) * t - overshoot);
    }
    }
}

float BezierAt(float p1, float p2, float u) {
    return 3 * (1 - u) * (1 - u) * u * p1 + 3 * (1 - u) * u * u * p2 + u * u * u;
}

} // namespace

float Easing::operator()(float t) const {
    if (kind == Linear) return t;
    if (t <= 0) return 0;
    if (t >= 1) return 1;
    if (kind == Bezier) {
        // x grows with u, so halving finds the u of this time.
        float low = 0, high = 1;
        for (int i = 0; i < 20; ++i) {
            float middle = (low + high) / 2;
            (BezierAt(x1, x2, middle) < t ? low : high) = middle;
        }
        return BezierAt(y1, y2, low);
    }
    int family = (kind - InSine) / 3;
    switch ((kind - InSine) % 3) {
    case 0: return In(family, t);
    case 1: return 1 - In(family, 1 - t);
    default: return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
    }
}

} // namespace Engine
