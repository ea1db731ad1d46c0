#pragma once

#include "media/OwnedCallback.h"

namespace Tavro::UI {

enum class AudioPlaybackStateChange {
    Play = 0,
    StopOrPause = 1, ///< also when the sound came to its end
    TimeoutOrError = 2,
};

using AudioStateCallback = OwnedCallback<AudioPlaybackStateChange>;

} // namespace Tavro::UI
