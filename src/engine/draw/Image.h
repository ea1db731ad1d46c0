#pragma once

#include "engine/layout/Geometry.h"

#include <filesystem>
#include <memory>
#include <span>
#include <string>

namespace Engine {

class Bitmap;
class Image;

/// Shared by all who show the picture; its memory goes with the last of them.
using ImageRef = std::shared_ptr<const Image>;

/// A picture: PNG, JPEG or SVG. Drawings (SVG) are made anew at the size they are shown.
/// Loading may happen on any thread; an image never changes afterwards.
class Image {
public:
    /// Larger pictures, in either direction, are refused before any memory is taken for them.
    static constexpr int maxSide = 4096;

    /// Throws `std::runtime_error` with the reason when the file or the bytes hold no usable picture.
    static ImageRef Load(const std::filesystem::path& file);
    static ImageRef Decode(std::span<const std::byte> bytes);
    static ImageRef Decode(std::string_view bytes);

    /// In its own pixels; for a drawing, in its own units.
    Vec2 Size() const { return size; }

    /// The picture scaled to a size in device pixels. Used by the painter.
    std::shared_ptr<const Bitmap> Scaled(int width, int height) const;

    ~Image();

private:
    struct Cache;
    Image();

    Vec2 size;
    std::string drawing;            ///< the SVG text, when it is one
    std::shared_ptr<Bitmap> pixels; ///< otherwise
    std::unique_ptr<Cache> cache;
};

} // namespace Engine
