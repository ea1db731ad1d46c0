#pragma once

#include "engine/reactive/Alive.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Decoded sound that never changes; whoever plays or keeps it holds a `ClipRef`.
struct Clip {
    std::string name;
    int rate = 44100;
    int channels = 1;
    /// -1..1, the channels' values in turn.
    std::vector<float> samples;
    Alive<Clip> alive;

    int Frames() const { return int(samples.size()) / channels; }
    float Seconds() const { return float(Frames()) / float(rate); }
};

using ClipRef = std::shared_ptr<const Clip>;

/// Decoding stops with an error at sounds that take more memory: 64 MB, which is six minutes of speech.
constexpr size_t maxClipSamples = 16 << 20;
constexpr size_t maxClipFileBytes = 20 << 20;

/// Decodes MPEG, WAV or Ogg. Raises std::runtime_error when the bytes are no sound or too many. Safe on any
/// thread; keep it off the main thread.
ClipRef DecodeClip(std::string_view bytes, std::string name = {});
ClipRef LoadClip(const std::string& file);
ClipRef MakeClip(std::vector<float> samples, int rate = 44100, int channels = 1, std::string name = {});

} // namespace Engine
