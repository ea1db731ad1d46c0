/*
 * Cuts a clip to the wanted length, turns it into WAV bytes and writes such bytes under a name
 * that ends in ".wav". Encode needs no instance, while Save goes through the injected files.
 */
#include "media/recording/SavWav.h"

#include "media/recording/WavBytes.h"

#include <algorithm>
#include <cmath>

#include <strings.h>

namespace Tavro::UI {

std::string SavWav::Encode(const Clip& clip, float duration) {
    // Too long a duration gives the whole clip and a negative one no frames. 1.5 seconds at 44100
    // are 66150 frames, which in stereo are 132300 samples.
    long frames = std::clamp(std::lround(double(duration) * clip.rate), 0L, long(clip.Frames()));
    std::span samples(clip.samples.data(), size_t(frames) * size_t(clip.channels));
    auto bytes = WavBytes(samples, clip.channels, clip.rate);
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

std::string SavWav::Save(const std::string& filename, std::string_view wave) {
    constexpr std::string_view ending = ".wav";
    // The size is compared first, so that a name shorter than the ending is not read from before
    // its start. "a.WAV" stays as it is, "a" becomes "a.wav".
    bool ends = filename.size() >= ending.size() &&
                strcasecmp(filename.c_str() + filename.size() - ending.size(), ending.data()) == 0;
    std::string name = ends ? filename : filename + std::string(ending);
    files->Write(name, wave);
    return files->Path(name);
}

} // namespace Tavro::UI
