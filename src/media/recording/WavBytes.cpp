/*
 * Builds a WAV file in memory: a header of 44 bytes, then each sample as a 16-bit whole number.
 * Writer appends the fields in the order of the calls, so that order is the file format.
 */
#include "media/recording/WavBytes.h"

#include <algorithm>
#include <cstdint>
#include <string_view>

namespace Tavro::UI {

namespace {

struct Writer {
    std::vector<std::byte>& bytes;

    void Text(std::string_view text) {
        for (char c : text)
            bytes.push_back(std::byte(c));
    }
    void Number(uint32_t value, int size) {
        // The lowest byte goes first, as WAV demands: 44100, which is 0xAC44, becomes 44 AC 00 00
        // in four bytes.
        for (int i = 0; i < size; ++i)
            bytes.push_back(std::byte(value >> 8 * i & 0xFF));
    }
};

} // namespace

std::vector<std::byte> WavBytes(std::span<const float> samples, int channels, int rate) {
    constexpr uint32_t headerSize = 44;
    uint32_t dataSize = uint32_t(samples.size()) * 2;
    uint32_t frameSize = uint32_t(channels) * 2;

    std::vector<std::byte> bytes;
    bytes.reserve(headerSize + dataSize);
    Writer out{bytes};
    out.Text("RIFF");
    // The size leaves out "RIFF" and this field itself. A mono second at 44100 has 88200 bytes of
    // data, so 88236 stands here.
    out.Number(headerSize + dataSize - 8, 4);
    out.Text("WAVEfmt ");
    out.Number(16, 4); // size of what follows up to "data"
    out.Number(1, 2);  // PCM
    out.Number(uint32_t(channels), 2);
    out.Number(uint32_t(rate), 4);
    out.Number(uint32_t(rate) * frameSize, 4);
    out.Number(frameSize, 2);
    out.Number(16, 2); // bits of a sample
    out.Text("data");
    out.Number(dataSize, 4);
    // Clamping keeps loud samples from wrapping round. The step through int keeps the sign: -1
    // becomes -32767 and is written as 01 80.
    for (float sample : samples)
        out.Number(uint32_t(int(std::clamp(sample, -1.f, 1.f) * 32767)), 2);
    return bytes;
}

} // namespace Tavro::UI
