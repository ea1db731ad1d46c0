#include "engine/motion/Motion.h"

#include "engine/inject/Container.h"
#include "engine/motion/Owner.h"

#include <algorithm>
#include <limits>

namespace Engine {

void Motion::Tick(float seconds) {
    tweenStep = std::min(seconds, longestTweenStep);
    now += seconds;
    ++frame;
}

void Motion::RunRoutines() {
    RunPhase(Wait::Frame);
}

void Motion::RunTweens() {
    // Callbacks may play further tweens; those take their first step now, too.
    for (size_t i = 0; i < tweens.size(); ++i) {
        auto tween = tweens[i];
        if (tween->over) continue;
        auto step = [&] { tween->Seek(tween->elapsed + tweenStep); };
        // What fails once would fail in every frame to come.
        if (tween->TargetGone() || !Attempt(step)) tween->over = true;
    }
    std::erase_if(tweens, [](const auto& tween) { return tween->over; });
}

void Motion::RunFrameEnd() {
    endedFrame = frame;
    RunPhase(Wait::FrameEnd);

    for (auto frame : std::exchange(stopped, {}))
        frame.destroy();
    for (auto& run : std::exchange(failed, {})) {
        if (!run->errorHeard) ErrorHearer::Tell(run->error);
    }
}

void Motion::RunPhase(Wait::Phase phase) {
    // Routines that go on may wait again at once; those entries are for later frames.
    size_t count = waiting.size();
    for (size_t i = 0; i < count; ++i) {
        const Waiting& entry = waiting[i];
        auto run = entry.run.lock();
        if (!run || !run->Alive() || entry.what.phase != phase || entry.fromFrame > frame) continue;
        // A step may fall short of its time by rounding alone.
        if (entry.due > now + 1e-4) continue;
        if (entry.what.until) {
            auto until = entry.what.until; // may start routines, which moves the entries
            auto answer = Outcome<bool>::Of(until);
            if (answer.value && !*answer.value) continue;
            run->waitError = answer.error;
        }
        int wait = waiting[i].wait;
        waiting[i].run.reset();
        run->Wake(wait);
    }
    // Somebody may still hold a routine that was stopped.
    std::erase_if(waiting, [](const Waiting& entry) {
        auto run = entry.run.lock();
        return !run || !run->Alive();
    });
}

bool Motion::NeedsFrame() const {
    return !tweens.empty() || std::any_of(waiting.begin(), waiting.end(), [this](const Waiting& entry) {
        return entry.what.until || entry.due <= now;
    });
}

double Motion::NextWake() const {
    double next = std::numeric_limits<double>::infinity();
    for (auto& entry : waiting)
        next = std::min(next, entry.due);
    return next;
}

// ---- Owner

Owner::Owner() : motion(*Container::Current().Get<Motion>()) {}

Owner::~Owner() {
    Expire();
    StopRoutines();
    life.End();
}

Tween Owner::Play(Tween tween) {
    auto state = tween.Shared();
    if (state->playing || state->taken) return tween;
    state->playing = true;
    // The tie ends with the tween: an owner that lives long would collect them.
    struct Played {
        std::shared_ptr<Tween::State> state;
        Subscription tie;
        ~Played() { tie.End(); }
    };
    auto played = std::make_shared<Played>(state);
    played->tie = life.Add([weak = std::weak_ptr(state)] {
        if (auto state = weak.lock()) state->over = true;
    });
    motion.tweens.emplace_back(played, state.get());
    return tween;
}

void Owner::StopRoutines() {
    // All at once: stopping one must not wake another that waits for it.
    auto all = std::exchange(routines, {});
    for (auto& run : all)
        run->stopping = true;
    for (auto& run : all)
        run->Stop();
}

// ---- Routine

std::shared_ptr<Routine::Run> Routine::promise_type::Begin(Owner& owner) {
    auto run = std::make_shared<Run>(owner.motion, owner);
    if (owner.MayRun())
        owner.routines.push_back(run);
    else
        run->stopping = true;
    return run;
}

bool Routine::Run::SuspendFor(const Wait& frames) {
    bool thisFrame = frames.phase == Wait::FrameEnd && motion.endedFrame < motion.frame;
    motion.waiting.push_back({weak_from_this(), BeginWait(), frames, motion.now + frames.seconds,
                              motion.frame + (thisFrame ? 0 : 1)});
    return Suspend();
}

void Routine::StopAll(const std::vector<Routine>& routines) {
    for (auto& routine : routines)
        if (routine.Running()) routine.run->Retire();
    for (auto& routine : routines)
        routine.Stop();
}

void Routine::Run::Retire() {
    if (!std::exchange(stopping, true)) std::erase(owner.routines, shared_from_this());
}

void Routine::Run::Stop() {
    if (!frame) return; // over, and its owner may be gone
    Retire();
    // Marked as executing, since what it cleans up may stop it again.
    if (!std::exchange(executing, true)) frame.destroy();
}

bool Routine::Run::Suspend() {
    if (stopping) {
        motion.stopped.push_back(frame);
        return true;
    }
    if (woken) return false;
    executing = false;
    return true;
}

void Routine::Run::Wake(int answered) {
    if (answered != wait || !frame || stopping) return;
    if (executing) {
        woken = true;
        return;
    }
    executing = true;
    frame.resume();
}

void Routine::Run::Gone() {
    frame = nullptr;
    auto keep = shared_from_this();
    if (!stopping) std::erase(owner.routines, keep);
    if (error) motion.failed.push_back(keep);
    over.Fire();
}

} // namespace Engine
