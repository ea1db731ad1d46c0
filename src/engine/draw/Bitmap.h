#pragma once

#include <cstdint>
#include <memory>

union pixman_image;

namespace Engine {

/// Pixels in memory, y down: premultiplied colours, or a mask that takes any colour.
class Bitmap {
public:
    enum Kind { Colours, Mask };

    /// Clear at first. Sizes below 1 count as 1.
    Bitmap(int width, int height, Kind kind);
    ~Bitmap();
    Bitmap(const Bitmap&) = delete;
    Bitmap& operator=(const Bitmap&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsMask() const { return kind == Mask; }
    /// Bytes from row to row.
    int Stride() const { return stride; }
    size_t Bytes() const { return size_t(stride) * size_t(height); }

    uint8_t* MaskRow(int y) { return data + size_t(y) * size_t(stride); }
    const uint8_t* MaskRow(int y) const { return data + size_t(y) * size_t(stride); }
    uint32_t* Row(int y) { return reinterpret_cast<uint32_t*>(MaskRow(y)); }
    const uint32_t* Row(int y) const { return reinterpret_cast<const uint32_t*>(MaskRow(y)); }

    pixman_image* Pixman() const { return image; }

private:
    int width;
    int height;
    int stride;
    Kind kind;
    uint8_t* data;
    pixman_image* image;
};

using BitmapRef = std::shared_ptr<const Bitmap>;

} // namespace Engine
