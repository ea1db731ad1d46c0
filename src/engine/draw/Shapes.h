#pragma once

#include "engine/draw/BitmapTable.h"
#include "engine/draw/BoxStyle.h"
#include "engine/draw/DrawList.h"

#include <string>
#include <string_view>

namespace Engine {

/// Shapes that were drawn once and are used again.
class Shapes {
public:
    static Shapes& Shared();

    using Radii = std::array<float, 4>; ///< in pixels, clockwise from the top left

    struct Sliced {
        BitmapRef bitmap;
        Slices slices;
        int margin = 0; ///< how far it reaches over the box on each side
    };
    /// A filled rounded box, or with `stroke` only its edge.
    Sliced Box(int width, int height, const Radii& radii, float stroke = 0);
    /// What lies between a rounded box and its corners.
    Sliced Outside(int width, int height, const Radii& radii);
    Sliced Shadow(int width, int height, const Radii& radii, float blur);
    BitmapRef Gradient(int width, int height, const Radii& radii, const Gradient& gradient);
    BitmapRef Ring(int side, float thickness, float amount);
    /// In the middle of a square whose side is `size`; null if there is no such icon.
    BitmapRef Icon(std::string_view name, int size);
    BitmapRef Tinted(const BitmapRef& bitmap, Colour tint);

    /// Anything else worth keeping, found by a key that says all about it.
    BitmapRef Keep(std::string key, const std::function<BitmapRef()>& make) {
        return table.Keep(std::move(key), make);
    }

private:
    BitmapTable table{48 << 20};
};

/// Builds keys out of plain values.
class ShapeKey {
public:
    explicit ShapeKey(char kind) : text(1, kind) {}
    template<class T>
    ShapeKey& operator<<(const T& value) {
        static_assert(std::has_unique_object_representations_v<T> || std::is_floating_point_v<T>);
        text.append(reinterpret_cast<const char*>(&value), sizeof value);
        return *this;
    }
    ShapeKey& operator<<(const Shapes::Radii& radii) {
        for (float r : radii)
            *this << r;
        return *this;
    }
    ShapeKey& operator<<(const Colour& c) { return *this << c.r << c.g << c.b << c.a; }
    std::string text;
};

} // namespace Engine
