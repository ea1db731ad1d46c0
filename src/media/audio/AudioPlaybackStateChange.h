#pragma once

#include "core/util/BoundAction.h"
#include "ui/Engine.h"

namespace Tavro::UI {

enum class AudioPlaybackStateChange {
    Play = 0,
    StopOrPause = 1, ///< also when the sound came to its end
    TimeoutOrError = 2,
};

using AudioStateCallback = BoundAction<AudioPlaybackStateChange>;

} // namespace Tavro::UI
