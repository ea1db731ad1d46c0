#pragma once

#include "engine/motion/Tween.h"
#include "engine/reactive/Event.h"
#include "engine/reactive/Stream.h"

#include <coroutine>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Engine {

class Motion;
class Owner;

/// What a routine can wait for; made by the functions below.
struct Wait {
    enum Phase { Frame, FrameEnd };
    Phase phase = Frame;
    float seconds = 0;
    std::function<bool()> until;
    bool lookNow = false;
};

/// Scaled time. 0 is one frame.
inline Wait Seconds(float seconds) {
    return {Wait::Frame, seconds, nullptr, false};
}
inline Wait NextFrame() {
    return {};
}
/// After layout and drawing: every size can be read.
inline Wait EndOfFrame() {
    return {Wait::FrameEnd, 0, nullptr, false};
}
/// Looks at once, then on each frame. What the condition throws is thrown where the routine waits. Prefer
/// `First` on a property: it costs nothing while waiting.
inline Wait Until(std::function<bool()> condition) {
    return {Wait::Frame, 0, std::move(condition), true};
}
/// Looks from the next frame on.
inline Wait UntilLater(std::function<bool()> condition) {
    return {Wait::Frame, 0, std::move(condition), false};
}

/// Work that takes several frames. A member function of an `Owner` that returns a `Routine` belongs to that
/// owner: it runs at once up to its first wait and stops when the owner becomes inactive or is destroyed.
/// Parameters are taken by value. The returned handle may be dropped; the work goes on.
class Routine {
public:
    class promise_type;
    class Run;

    Routine() = default;

    bool Running() const;
    /// Safe at any time, also from inside.
    void Stop() const;
    /// All at once: stopping one doesn't wake another that waits for it.
    static void StopAll(const std::vector<Routine>& routines);

private:
    explicit Routine(std::shared_ptr<Run> run) : run(std::move(run)) {}
    std::shared_ptr<Run> run;
};

/// The state of one routine, shared by its coroutine and all handles.
class Routine::Run : public std::enable_shared_from_this<Run> {
public:
    Run(Motion& motion, Owner& owner) : motion(motion), owner(owner) {}

    void Stop();
    /// From now on nothing wakes it.
    void Retire();
    bool Alive() const { return frame && !stopping; }

    // For the coroutine and what it waits for. A wait has a number, so that a late answer to an earlier one
    // changes nothing.
    int BeginWait() {
        woken = false;
        return ++wait;
    }
    /// False when the answer came already: the coroutine goes on without a pause.
    bool Suspend();
    bool SuspendFor(const Wait& frames);
    void Wake(int wait);
    void Gone();

    Motion& motion;
    Owner& owner;
    std::coroutine_handle<> frame; // empty once it is over
    std::exception_ptr error;
    bool errorHeard = false;
    std::exception_ptr waitError; // what the condition threw that was waited for
    bool stopping = false;
    Event<> over;

private:
    bool executing = true;
    bool woken = false;
    int wait = 0;
};

inline bool Routine::Running() const {
    return run && run->Alive();
}
inline void Routine::Stop() const {
    if (run) std::shared_ptr(run)->Stop();
}

class Routine::promise_type {
public:
    /// `owner` is the object whose member function the coroutine is.
    template<class O, class... Args>
    explicit promise_type(O& owner, Args&&...) : run(Begin(owner)) {}
    ~promise_type() { run->Gone(); }

    Routine get_return_object() {
        run->frame = std::coroutine_handle<promise_type>::from_promise(*this);
        return Routine(run);
    }
    auto initial_suspend() noexcept {
        struct Gate {
            Run& run;
            bool await_ready() const noexcept { return !run.stopping; }
            void await_suspend(std::coroutine_handle<>) const noexcept { run.Suspend(); }
            void await_resume() const noexcept {}
        };
        return Gate{*run};
    }
    std::suspend_never final_suspend() noexcept { return {}; }
    void return_void() noexcept {}
    void unhandled_exception() noexcept { run->error = std::current_exception(); }

    /// Suspends until the callback that `begin` is given was called; `result` makes the value of `co_await`.
    template<class Begin, class Result>
    struct Waiter {
        std::shared_ptr<Run> run;
        Begin begin;
        Result result;
        Lifetime life;

        bool await_ready() const noexcept { return false; }
        bool await_suspend(std::coroutine_handle<>) {
            auto keep = run;
            begin(life, [weak = std::weak_ptr(run), wait = run->BeginWait()] {
                if (auto run = weak.lock()) run->Wake(wait);
            });
            return keep->Suspend();
        }
        auto await_resume() { return result(); }
    };

    struct Frames {
        std::shared_ptr<Run> run;
        Wait wait;

        bool await_ready() const { return wait.lookNow && !run->stopping && wait.until(); }
        bool await_suspend(std::coroutine_handle<>) { return run->SuspendFor(wait); }
        void await_resume() const {
            if (run->waitError) std::rethrow_exception(std::exchange(run->waitError, nullptr));
        }
    };
    auto await_transform(Wait wait) { return Frames{run, std::move(wait)}; }

    /// Ends when the tween is over in any way.
    auto await_transform(Tween tween) {
        return await_transform(Until([tween] { return !tween.Running(); }));
    }

    /// Ends when the other routine does. Its exception is thrown here.
    auto await_transform(Routine other) {
        auto begin = [other](Lifetime& life, std::function<void()> wake) {
            if (other.run) other.run->errorHeard = true;
            if (!other.Running()) return wake();
            other.run->over.Subscribe(life, std::move(wake));
        };
        auto result = [other] {
            if (other.run && other.run->error) std::rethrow_exception(other.run->error);
        };
        return Waiter<decltype(begin), decltype(result)>{run, begin, result, {}};
    }

    /// Gives the stream's value; nothing when it ended empty. Its error is thrown here.
    template<class T>
    auto await_transform(Stream<T> stream) {
        auto heard = std::make_shared<Outcome<T>>();
        auto begin = [stream, heard](Lifetime& life, std::function<void()> wake) {
            stream.Subscribe(life, typename Stream<T>::Tell([heard, wake](Outcome<T> outcome) {
                                 *heard = std::move(outcome);
                                 wake();
                             }));
        };
        auto result = [heard] {
            if (heard->error) std::rethrow_exception(heard->error);
            return std::move(heard->value);
        };
        return Waiter<decltype(begin), decltype(result)>{run, begin, result, {}};
    }

private:
    static std::shared_ptr<Run> Begin(Owner& owner);
    std::shared_ptr<Run> run;
};

/// Holds one running routine: a new one takes the place of the old, which is stopped.
class RoutineSlot {
public:
    RoutineSlot() = default;
    RoutineSlot(const RoutineSlot&) = delete;
    ~RoutineSlot() { routine.Stop(); }
    RoutineSlot& operator=(Routine next) {
        routine.Stop();
        routine = std::move(next);
        return *this;
    }
    const Routine* operator->() const { return &routine; }

private:
    Routine routine;
};

} // namespace Engine
