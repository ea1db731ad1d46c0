/*
 * Allocates zeroed pixel rows and wraps them in a pixman image, which borrows the memory until the
 * bitmap frees it.
 */
#include "engine/draw/Bitmap.h"

#include <pixman.h>

#include <algorithm>
#include <cstdlib>
#include <new>

namespace Engine {

Bitmap::Bitmap(int width, int height, Kind kind)
    : width(std::max(width, 1)), height(std::max(height, 1)), kind(kind) {
    // Rounded up to a multiple of 16 bytes: 5 coloured pixels take 20 and get 32.
    stride = (this->width * (kind == Mask ? 1 : 4) + 15) & ~15;
    data = static_cast<uint8_t*>(std::calloc(size_t(this->height), size_t(stride)));
    if (!data) throw std::bad_alloc();
    image = pixman_image_create_bits_no_clear(kind == Mask ? PIXMAN_a8 : PIXMAN_a8r8g8b8, this->width,
                                              this->height, reinterpret_cast<uint32_t*>(data), stride);
}

Bitmap::~Bitmap() {
    pixman_image_unref(image);
    std::free(data);
}

} // namespace Engine
