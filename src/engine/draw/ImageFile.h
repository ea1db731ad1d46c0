#pragma once

#include <string_view>

namespace Engine {

struct PixelSize {
    int width = 0;
    int height = 0;
};

/// What a PNG or JPEG file tells without being decoded. Throws `std::runtime_error` for any other file, for a
/// picture that is too large, and for one that broke off.
PixelSize CheckPictureFile(std::string_view bytes);

} // namespace Engine
