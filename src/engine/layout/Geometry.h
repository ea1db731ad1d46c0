#pragma once

#include <algorithm>
#include <cmath>

namespace Engine {

/// A point or a size. The y axis points up.
struct Vec2 {
    float x = 0;
    float y = 0;

    bool operator==(const Vec2&) const = default;
    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    Vec2 operator/(float f) const { return {x / f, y / f}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    float Length() const { return std::hypot(x, y); }
};

enum class Axis { Horizontal, Vertical };
inline constexpr Axis axes[]{Axis::Horizontal, Axis::Vertical};

/// One of a size's two lengths.
inline float Along(Vec2 size, Axis axis) {
    return axis == Axis::Horizontal ? size.x : size.y;
}

/// A box; `x`, `y` is its lower left corner.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    bool operator==(const Rect&) const = default;
    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vec2 Min() const { return {x, y}; }
    Vec2 Max() const { return {x + width, y + height}; }
    Vec2 Size() const { return {width, height}; }
    Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    bool Empty() const { return width <= 0 || height <= 0; }
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < Right() && p.y < Top(); }

    static Rect FromCorners(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

    /// The part that both boxes share; empty when they don't meet.
    Rect Intersect(const Rect& o) const {
        Vec2 min{std::max(x, o.x), std::max(y, o.y)};
        Vec2 max{std::min(Right(), o.Right()), std::min(Top(), o.Top())};
        return {min.x, min.y, std::max(0.f, max.x - min.x), std::max(0.f, max.y - min.y)};
    }

    Rect Grown(Vec2 by) const { return {x - by.x, y - by.y, width + 2 * by.x, height + 2 * by.y}; }

    /// The smallest box around both.
    Rect Unite(const Rect& o) const {
        return FromCorners({std::min(x, o.x), std::min(y, o.y)},
                           {std::max(Right(), o.Right()), std::max(Top(), o.Top())});
    }
};

/// Distances from the four edges of a box. Negative values reach outside.
struct Edges {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    bool operator==(const Edges&) const = default;
    static constexpr Edges All(float v) { return {v, v, v, v}; }
    static constexpr Edges Sides(float horizontal, float vertical) {
        return {horizontal, vertical, horizontal, vertical};
    }
    float Horizontal() const { return left + right; }
    float Vertical() const { return top + bottom; }
    Edges operator+(Edges o) const {
        return {left + o.left, top + o.top, right + o.right, bottom + o.bottom};
    }
    Edges operator-(Edges o) const { return *this + o * -1; }
    Edges operator*(float f) const { return {left * f, top * f, right * f, bottom * f}; }
};

/// Maps points by x' = a·x + c·y + tx, y' = b·x + d·y + ty.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    bool operator==(const Transform&) const = default;
    Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }

    /// The smallest box around a box that this moves and turns.
    Rect BoundsOf(Rect box) const {
        Vec2 centre = Apply(box.Centre());
        Vec2 size{std::abs(a) * box.width + std::abs(c) * box.height,
                  std::abs(b) * box.width + std::abs(d) * box.height};
        return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
    }

    /// The transform that applies `inner` first, then this one.
    Transform operator*(const Transform& inner) const {
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }

    /// The way back; the identity for a transform that flattens everything.
    Transform Inverse() const {
        float det = a * d - b * c;
        if (det == 0) return {};
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }

    static Transform Move(Vec2 by) { return {1, 0, 0, 1, by.x, by.y}; }
    static Transform Scale(Vec2 by) { return {by.x, 0, 0, by.y, 0, 0}; }
    static Transform Rotate(float degrees) {
        float r = degrees * 3.14159265358979f / 180;
        return {std::cos(r), std::sin(r), -std::sin(r), std::cos(r), 0, 0};
    }
};

} // namespace Engine
