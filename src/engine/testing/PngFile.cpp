/*
 * Encodes a bitmap as PNG in memory: cairo hands over the file in pieces, which are appended to a
 * string.
 */
#include "engine/testing/PngFile.h"

#include <cairo.h>

#include <stdexcept>

namespace Engine {

std::string PngFile(const Bitmap& colours) {
    auto* pixels = const_cast<uint8_t*>(colours.MaskRow(0)); // only read
    // The surface borrows the pixels, so the bitmap must stay until it is destroyed.
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        pixels, CAIRO_FORMAT_ARGB32, colours.Width(), colours.Height(), colours.Stride());
    auto append = [](void* file, const unsigned char* bytes, unsigned length) {
        static_cast<std::string*>(file)->append(reinterpret_cast<const char*>(bytes), length);
        return CAIRO_STATUS_SUCCESS;
    };
    std::string file;
    cairo_status_t status = cairo_surface_write_to_png_stream(surface, append, &file);
    cairo_surface_destroy(surface);
    // Checked after the surface is destroyed, so a failure doesn't leave it behind.
    if (status != CAIRO_STATUS_SUCCESS) throw std::runtime_error(cairo_status_to_string(status));
    return file;
}

} // namespace Engine
