/*
 * Keeps one frame of pixels and redraws only what differs between the list drawn last and the one
 * shown next. Show merely stores a list, replacing one that still waits; Refresh compares, moves
 * pixels that only shifted, draws the rest and returns the changed boxes. Pixels and SavePng
 * refresh first, so they give the latest list.
 */
#include "engine/draw/Compositor.h"

#include "engine/draw/Difference.h"

#include <pixman.h>
#include <png.h>

#include <cstdlib>
#include <cstring>
#include <optional>
#include <stdexcept>
#include <utility>

namespace Engine {

namespace {

constexpr uint32_t background = 0xFFFFFFFF;

/// Rows follow each other in memory, so all pixels move by one distance. What leaves at one side comes in at
/// the other, and is to be drawn over.
void Move(Bitmap& frame, Shift shift) {
    // In a frame 100 wide with a stride of 400, 2 down and 3 to the left make 800 - 12 = 788:
    // bytes from 0 on go to 788 on, and the last 788 drop out.
    long distance = long(shift.down) * frame.Stride() + long(shift.right) * 4;
    uint8_t* pixels = frame.MaskRow(0);
    std::memmove(pixels + std::max(distance, 0L), pixels + std::max(-distance, 0L),
                 frame.Bytes() - size_t(std::abs(distance)));
}

} // namespace

struct Compositor::Impl {
    Bitmap frame;
    std::vector<DrawItem> drawn;
    std::optional<DrawList> next; ///< not drawn yet
    bool fresh = true;

    Impl(int width, int height) : frame(width, height, Bitmap::Colours) {}
};

Compositor::Compositor(int width, int height) : impl(std::make_unique<Impl>(width, height)) {}
Compositor::~Compositor() = default;

void Compositor::Show(DrawList list) {
    impl->next = std::move(list);
}

std::vector<PixelBox> Compositor::Refresh() {
    if (!impl->next) return {};
    std::vector<DrawItem> items = std::move(impl->next->items);
    impl->next.reset();
    PixelBox screen{0, 0, Width(), Height()};
    // What lies behind an opaque page needn't be compared.
    items.erase(items.begin(), items.begin() + long(FirstVisible(items, screen)));
    Difference difference{{}, {screen}, {screen}};
    // The first time there is no earlier frame to compare with, so the whole screen is drawn.
    if (!std::exchange(impl->fresh, false)) difference = Compare(impl->drawn, items, screen);
    impl->drawn = std::move(items);
    // Has to come before the drawing, which covers the strips that wrapped round.
    if (difference.shift != Shift{}) Move(impl->frame, difference.shift);
    for (const PixelBox& box : difference.toDraw) {
        // pixman_fill counts the stride in 32-bit words, not bytes.
        pixman_fill(impl->frame.Row(0), impl->frame.Stride() / 4, 32, box.left, box.top, box.Width(),
                    box.Height(), background);
        DrawItems(impl->drawn, impl->frame, box);
    }
    return difference.changed;
}

int Compositor::Width() const {
    return impl->frame.Width();
}
int Compositor::Height() const {
    return impl->frame.Height();
}
int Compositor::Stride() const {
    return impl->frame.Stride();
}
const uint32_t* Compositor::Pixels() {
    Refresh();
    return impl->frame.Row(0);
}

void Compositor::SavePng(const std::filesystem::path& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = uint32_t(Width());
    image.height = uint32_t(Height());
    // Words of 0xAARRGGBB lie in memory as blue, green, red, alpha on a little-endian machine.
    image.format = PNG_FORMAT_BGRA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (!png_image_write_to_file(&image, file.c_str(), 0, Pixels(), Stride(), nullptr))
        throw std::runtime_error("Can't save " + file.string() + ": " + image.message);
}

} // namespace Engine
