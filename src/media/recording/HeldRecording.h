#pragma once

#include "engine/audio/Clip.h"
#include "engine/motion/Routine.h"
#include "ui/Engine.h"

namespace Engine {
class Component;
}

namespace Tavro::UI {

class Recorder;

/// A recording that lasts as long as the learner holds a button. It ends without a word when the component
/// that it was begun for becomes inactive or is destroyed.
class HeldRecording {
public:
    /// Below this, in seconds, a recording counts as too short.
    static constexpr float shortest = 0.7f;

    explicit HeldRecording(std::shared_ptr<Recorder> recorder) : recorder(std::move(recorder)) {}

    /// Waits for a moment, so that a mere touch records nothing.
    void BeginDelayed(Component& owner, std::function<void()> begin);
    /// Records and tells each whole second that has passed, up to the longest duration. Seconds that a long
    /// frame jumps over are left out, except the last. Without a working microphone, and when the app is put
    /// away, it is `interrupted`: what was heard so far is no answer.
    void Begin(Component& owner, std::function<void(int second)> passed, std::function<void()> interrupted);
    /// Listens on for a moment: many let go with their last sound. Gives the clip, or null when it is too
    /// short.
    void Finish(Component& owner, std::function<void(ClipRef)> finished);
    /// Ends whatever is under way.
    void Stop();

    /// From `Begin` to the end, even when nothing more is recorded because the longest duration was reached.
    bool IsRecording() const { return recording->Running(); }

private:
    static Routine Wait(Component& owner, std::function<void()> begin);
    static Routine Record(Component& owner, std::shared_ptr<Recorder> recorder,
                          std::function<void(int)> passed, std::function<void()> interrupted);
    static Routine FinishAfterTail(Component& owner, HeldRecording& self,
                                   std::function<void(ClipRef)> finished);

    std::shared_ptr<Recorder> recorder;
    RoutineSlot beginning;
    RoutineSlot recording;
    RoutineSlot finishing;
};

} // namespace Tavro::UI
