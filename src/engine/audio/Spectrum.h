#pragma once

#include <span>

namespace Engine {

/// How strong each pitch is in 2048 samples; bin i stands for i · rate / 2048. A full sine on a bin gives 1.
void SpectrumOf(std::span<const float, 2048> samples, std::span<float, 1024> bins);

} // namespace Engine
