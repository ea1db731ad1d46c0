#pragma once

#include "engine/motion/Routine.h"

#include <cstdint>

namespace Engine {

/// Runs all tweens and routines of a stage, on scaled time.
class Motion {
public:
    /// Scaled seconds since the start.
    double Now() const { return now; }

    // For the stage, in this order in each frame.
    void Tick(float seconds);
    void RunRoutines();
    void RunTweens();
    void RunFrameEnd();

    /// Whether the next frame has something to do, and when a routine that only waits for its time goes on.
    bool NeedsFrame() const;
    double NextWake() const;

    /// Tweens go no further than this in one frame: after a rest or a slow frame they would jump to their
    /// end, and one that begins anew at its end would do so for ever.
    static constexpr float longestTweenStep = 0.05f;

    size_t TweenCount() const { return tweens.size(); }
    size_t RoutineCount() const { return waiting.size(); }

private:
    friend class Owner;
    friend class Routine::Run;
    friend class Routine::promise_type;

    struct Waiting {
        std::weak_ptr<Routine::Run> run;
        int wait;
        Wait what;
        double due;
        int64_t fromFrame;
    };
    void RunPhase(Wait::Phase phase);

    std::vector<std::shared_ptr<Tween::State>> tweens;
    std::vector<Waiting> waiting;
    std::vector<std::shared_ptr<Routine::Run>> failed;
    std::vector<std::coroutine_handle<>> stopped; // suspended for good; they couldn't go while they ran
    double now = 0;
    float tweenStep = 0;
    int64_t frame = 0;
    int64_t endedFrame = 0;
};

} // namespace Engine
