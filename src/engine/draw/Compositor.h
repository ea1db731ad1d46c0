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

/// Keeps the picture on the screen. The window shows its pixels, tests save them. It is drawn when somebody
/// wants to see it, and only where it changed since the last time.
class Compositor {
public:
    Compositor(int width, int height);
    ~Compositor();

    void Show(DrawList list);
    /// Draws what differs from the last picture and returns the boxes that changed; none, if nothing did.
    std::vector<PixelBox> Refresh();

    int Width() const;
    int Height() const;
    /// 32-bit pixels, alpha in the highest byte.
    const uint32_t* Pixels();
    /// Bytes from row to row.
    int Stride() const;
    void SavePng(const std::filesystem::path& file);

private:
    struct Impl;
    std::unique_ptr<Impl> impl;
};

} // namespace Engine
