#pragma once

#include "engine/draw/Colour.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

namespace Engine {

struct DrawList;

/// A box in device pixels, y down.
struct PixelBox {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    bool operator==(const PixelBox&) const = default;
    int Width() const { return right - left; }
    int Height() const { return bottom - top; }
    bool Empty() const { return left >= right || top >= bottom; }
};

/// Keeps the picture on the screen up to date. The window shows its pixels, tests save them.
class Compositor {
public:
    Compositor(int width, int height);
    ~Compositor();

    /// Draws what differs from the last list and returns the boxes that changed; none, if nothing did.
    std::vector<PixelBox> Show(DrawList list);

    int Width() const;
    int Height() const;
    /// 32-bit pixels, alpha in the highest byte.
    const uint32_t* Pixels() const;
    /// Bytes from row to row.
    int Stride() const;
    void SavePng(const std::filesystem::path& file) const;

private:
    struct Impl;
    std::unique_ptr<Impl> impl;
};

} // namespace Engine
