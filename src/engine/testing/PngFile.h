#pragma once

#include "engine/draw/Bitmap.h"

#include <string>

namespace Engine {

/// The bytes of a picture file, for tests that send or store one.
std::string PngFile(const Bitmap& colours);

} // namespace Engine
