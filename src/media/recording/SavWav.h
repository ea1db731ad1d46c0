#pragma once

#include "engine/audio/Clip.h"
#include "engine/device/Files.h"
#include "engine/inject/Inject.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Makes files of recordings. Both operations take their time: call them on a worker.
class SavWav {
public:
    /// The first `duration` seconds of the clip as a 16-bit WAV file.
    static std::string Encode(const Clip& clip, float duration);
    /// Writes it into the app's data folder and says where. Raises what the file system raises.
    std::string Save(const std::string& filename, std::string_view wave);

private:
    Inject<Files> files;
};

} // namespace Tavro::UI
