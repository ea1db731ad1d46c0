#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/Compositor.h"
#include "engine/draw/Image.h"

#include <algorithm>
#include <array>
#include <vector>

namespace Engine {

inline PixelBox Intersect(const PixelBox& a, const PixelBox& b) {
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right),
            std::min(a.bottom, b.bottom)};
}
inline PixelBox Unite(const PixelBox& a, const PixelBox& b) {
    return {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right),
            std::max(a.bottom, b.bottom)};
}
inline bool Covers(const PixelBox& outer, const PixelBox& inner) {
    return outer.left <= inner.left && outer.top <= inner.top && outer.right >= inner.right &&
           outer.bottom >= inner.bottom;
}

/// How far pixels move.
struct Shift {
    int right = 0;
    int down = 0;

    auto operator<=>(const Shift&) const = default;
};
/// A box with nothing in it has no place.
inline PixelBox Moved(const PixelBox& box, Shift by) {
    if (box.Empty()) return {};
    return {box.left + by.right, box.top + by.down, box.right + by.right, box.bottom + by.down};
}

/// How a bitmap becomes a box of any size: the corners stay, what is between them is repeated. An axis
/// on which the bitmap already has the box's size has no corners.
struct Slices {
    /// What is between the corners.
    enum class Inside : uint8_t { Repeated, Solid, Empty };
    int x = 0; ///< width of a corner, 0 if the whole width is in the bitmap
    int y = 0;
    Inside inside = Inside::Repeated;

    bool operator==(const Slices&) const = default;
};

/// One thing on the screen, in device pixels, y down.
struct DrawItem {
    enum Kind : uint8_t {
        Fill,      ///< `bounds` in `colour`
        Paint,     ///< `bitmap` at `place`, in `colour` if it is a mask, else with the colour's alpha
        Warp,      ///< the same, scaled or turned
        BeginMask, ///< what follows up to the `EndMask` is cut to a shape; `bitmap` covers what is outside
        EndMask
    };
    Kind kind = Fill;
    Slices slices;
    PixelBox bounds; ///< nothing outside changes
    PixelBox place;
    PixelBox hole;                ///< something opaque comes to lie here: needn't be drawn
    uint32_t colour = 0xFFFFFFFF; ///< premultiplied
    BitmapRef bitmap;
    std::array<float, 6> toBitmap{}; ///< for `Warp`, from the screen's pixels to the bitmap's

    bool operator==(const DrawItem&) const = default;
};

/// A picture that is there in another size only.
struct RoughImage {
    ImageRef image;
    int width;
    int height;

    /// On a worker: it is sharp when it is drawn again.
    void Sharpen() const { image->Scaled(width, height); }
};

struct DrawList {
    std::vector<DrawItem> items;
    std::vector<RoughImage> rough;
};

/// The first item of which anything can be seen in `clip`: something opaque may hide those before it.
size_t FirstVisible(const std::vector<DrawItem>& items, const PixelBox& clip);

/// Draws the part of a list that is inside `clip`.
void DrawItems(const std::vector<DrawItem>& items, const Bitmap& target, const PixelBox& clip);

} // namespace Engine
