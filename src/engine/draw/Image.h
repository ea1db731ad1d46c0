#pragma once

#include "engine/layout/Geometry.h"

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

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

    /// Gives the bytes of a file, on any thread. May throw.
    using Reader = std::function<std::shared_ptr<const std::string>()>;

    /// Throws `std::runtime_error` with the reason when the file or the bytes hold no usable picture.
    static ImageRef Load(const std::string& file);
    /// The same for pictures from anywhere. Drawings are refused: making one can take any time.
    ///
    /// With `again`, which reads the file anew, the picture keeps only the sizes in which it is shown, and is
    /// decoded once more for another: a photo takes 16 MB, what a card shows of it takes one.
    static ImageRef Decode(std::string_view bytes, Reader again = nullptr);

    /// In its own pixels; for a drawing, in its own units.
    Vec2 Size() const { return size; }

    /// The picture at a size in device pixels. The latest sizes are kept: a worker that asks first spares the
    /// main thread the work.
    std::shared_ptr<const Bitmap> Scaled(int width, int height) const;
    /// The same for the main thread: null when the file has to be decoded first. Until then there is a
    /// `Rough` one, from another size.
    std::shared_ptr<const Bitmap> ScaledAtOnce(int width, int height) const;
    std::shared_ptr<const Bitmap> Rough(int width, int height) const;
    /// No further size is needed for now.
    void Rest() const;

private:
    Image() = default;
    std::shared_ptr<const Bitmap> Recent(int width, int height) const;
    std::shared_ptr<const Bitmap> Largest() const;
    std::shared_ptr<const Bitmap> Keep(std::shared_ptr<const Bitmap> made) const;
    std::vector<std::shared_ptr<const Bitmap>> DecodeAgain() const;
    std::shared_ptr<const Bitmap> DrawOnce(int width, int height) const;
    std::shared_ptr<const Bitmap> Draw(int width, int height) const;

    Vec2 size;
    std::string drawing; ///< the SVG text, when it is one
    Reader again;
    mutable std::mutex mutex;
    mutable std::vector<std::shared_ptr<const Bitmap>> levels; ///< the picture, its half, its quarter ...
    mutable std::vector<std::shared_ptr<const Bitmap>> recent; ///< sizes in use, the latest last
};

} // namespace Engine
