#pragma once

#include "engine/audio/Clip.h"
#include "engine/device/Files.h"
#include "engine/inject/Inject.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Writes recordings for the upload.
class SavWav {
public:
    /// The first `duration` seconds of the clip as a 16-bit WAV file in the app's data folder. Blocks: call
    /// it on a worker. Raises what the file system raises.
    std::filesystem::path Save(const std::string& filename, const ClipRef& clip, float duration);

private:
    Inject<Files> files;
};

} // namespace Tavro::UI
