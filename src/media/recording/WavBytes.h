#pragma once

#include "ui/Engine.h"

#include <cstddef>
#include <span>
#include <vector>

namespace Tavro::UI {

/// A 16-bit WAV file of the samples, whose channels take turns.
std::vector<std::byte> WavBytes(std::span<const float> samples, int channels, int rate);

} // namespace Tavro::UI
