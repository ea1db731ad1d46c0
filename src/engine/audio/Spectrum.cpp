/*
 * Computes a fast Fourier transform in place and turns the lower half of its result into
 * strengths. The samples are first put in the order that lets each pass combine neighbouring
 * blocks into blocks of twice the size.
 */
#include "engine/audio/Spectrum.h"

#include <array>
#include <complex>
#include <numbers>
#include <utility>

namespace Engine {

void SpectrumOf(std::span<const float, 2048> samples, std::span<float, 1024> bins) {
    constexpr size_t n = 2048;
    // Calculated at the first call and kept for later ones.
    static const auto turns = [] {
        std::array<std::complex<float>, n / 2> table;
        for (size_t i = 0; i < table.size(); ++i)
            table[i] = std::polar(1.f, -2 * std::numbers::pi_v<float> * float(i) / float(n));
        return table;
    }();

    // Radix 2: in order of reversed bits first, then pairs, fours, eights ...
    std::array<std::complex<float>, n> values;
    // `reversed` counts with its bits mirrored, carrying downwards from the top bit: 0, 1024, 512,
    // 1536.
    for (size_t i = 0, reversed = 0; i < n; ++i) {
        values[reversed] = samples[i];
        size_t bit = n >> 1;
        for (; reversed & bit; bit >>= 1)
            reversed ^= bit;
        reversed |= bit;
    }
    for (size_t half = 1; half < n; half *= 2) {
        // Small blocks take wider steps through the same table: blocks of four use entries 0 and
        // 512, a quarter turn apart.
        size_t step = n / 2 / half;
        for (size_t start = 0; start < n; start += 2 * half) {
            for (size_t i = 0; i < half; ++i) {
                auto& low = values[start + i];
                auto& high = values[start + i + half];
                auto turned = high * turns[i * step];
                high = low - turned;
                low += turned;
            }
        }
    }
    // A real sine splits evenly between bin i and its mirror 2048 - i, so the bins are doubled;
    // bin 0 has no mirror.
    for (size_t i = 0; i < bins.size(); ++i)
        bins[i] = std::abs(values[i]) * (i == 0 ? 1.f : 2.f) / float(n);
}

} // namespace Engine
