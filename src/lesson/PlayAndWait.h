#pragma once

#include "engine/motion/Owner.h"
#include "media/audio/AudioHandle.h"

namespace Tavro::UI {

/// How a sound ended.
enum class Heard {
    Whole,
    Interrupted, ///< by another sound, or by whoever stopped it
    Nothing      ///< there was none, it failed, or nothing was heard for 5 s
};

/// Plays a sound and tells how it ended. Pass the item's run, and the wait ends with the item:
///
///     co_await PlayAndWait(run, answerAudio);
///
/// `start` and `end` are those of `AudioHandle::Play`.
Stream<Heard> PlayAndWait(Owner& owner, std::shared_ptr<AudioHandle> audio, float start = 0, float end = 0);

} // namespace Tavro::UI
