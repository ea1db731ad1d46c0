#include "media/recording/SavWav.h"

#include "media/recording/WavBytes.h"

#include <algorithm>
#include <cmath>

#include <strings.h>

namespace Tavro::UI {

std::filesystem::path SavWav::Save(const std::string& filename, const ClipRef& clip, float duration) {
    constexpr std::string_view ending = ".wav";
    bool ends = filename.size() >= ending.size() &&
                strcasecmp(filename.c_str() + filename.size() - ending.size(), ending.data()) == 0;
    std::string name = ends ? filename : filename + std::string(ending);

    long frames = std::clamp(std::lround(double(duration) * clip->rate), 0L, long(clip->Frames()));
    std::span samples(clip->samples.data(), size_t(frames) * size_t(clip->channels));
    auto bytes = WavBytes(samples, clip->channels, clip->rate);
    files->Write(name, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    return files->Path(name);
}

} // namespace Tavro::UI
