#pragma once

#include "engine/motion/Easing.h"
#include "engine/scene/Handle.h"

#include <cmath>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

namespace Engine {

/// A change over time. Making one does nothing: an owner plays it, or a sequence takes it over.
///
///     Play(To(*this, &Door::Angle, &Door::SetAngle, 90.f, 0.3f).Delay(0.2f).Ease(Easing::OutQuart));
///
/// Copies are the same tween. The start value is read when it first runs, not when it is made. A tween whose
/// target is gone ends silently; callbacks may destroy the target.
class Tween {
public:
    struct State;

    Tween() = default;
    explicit Tween(std::shared_ptr<State> state) : state(std::move(state)) {}

    Tween& Delay(float seconds);
    Tween& Ease(Easing easing);
    /// Runs this many times; 0 is for ever. `back` plays every second run backwards.
    Tween& Loop(int times, bool back = false);
    Tween& OnStart(std::function<void()> callback);
    Tween& OnUpdate(std::function<void()> callback);
    Tween& OnComplete(std::function<void()> callback);

    /// Ends it where it is, without callbacks.
    void Kill() const;
    /// Jumps to the end, with callbacks. A tween that loops for ever ends where it is.
    void Complete() const;
    /// Gives a value tween a new end; it goes there from the present value in the time that is left.
    template<class T>
    void ChangeEnd(T end) const;

    /// Played and not yet over.
    bool Running() const;
    float Duration() const;

    const std::shared_ptr<State>& Shared() const { return state; }

private:
    std::shared_ptr<State> state;
};

struct Tween::State {
    virtual ~State() = default;

    /// Reads start values.
    virtual void Begin() = 0;
    /// Sets what is due at `progress`, eased.
    virtual void Apply(float progress) = 0;

    /// A loop begins again from its start.
    virtual void Repeat() {}

    /// Goes to a time counted from the start of the delay. False once it is over.
    bool Seek(double time);
    /// Back to before the start, for another round of an outer sequence. Start values are kept.
    void Rewind();
    bool TargetGone() const { return tracked && !target; }

    Handle<Trackable> target;
    bool tracked = false;
    float duration = 0;
    float delay = 0;
    Easing easing = defaultEasing;
    int loops = 1;
    bool back = false;

    std::function<void()> onStart;
    std::function<void()> onUpdate;
    std::function<void()> onComplete;

    double elapsed = 0; // a pulse may go on for hours
    int rounds = 0;
    bool begun = false;
    bool started = false;
    bool over = false;
    bool playing = false;
    bool taken = false; // by a sequence, which plays it
};

template<class T>
struct ValueTween : Tween::State {
    std::function<T()> get;
    std::function<void(T)> set;
    T from{};
    T end{};
    float fromProgress = 0;
    float progress = 0;

    void Begin() override { from = get(); }
    void Apply(float now) override {
        progress = now;
        float t = fromProgress < 1 ? (now - fromProgress) / (1 - fromProgress) : 1;
        if constexpr (std::is_integral_v<T>)
            set(from + T(std::lround(double(end - from) * t)));
        else
            set(t == 1 ? end : from + (end - from) * t);
    }
    void ChangeEnd(T newEnd) {
        end = newEnd;
        if (!begun) return;
        from = get();
        fromProgress = progress;
    }
};

template<class T>
void Tween::ChangeEnd(T end) const {
    if (auto* value = dynamic_cast<ValueTween<T>*>(state.get())) value->ChangeEnd(std::move(end));
}

/// Moves a value to `end` while `target` lives.
template<class T>
Tween To(Trackable& target, std::function<T()> get, std::function<void(T)> set, std::type_identity_t<T> end,
         float seconds) {
    auto state = std::make_shared<ValueTween<T>>();
    state->target = Handle<Trackable>(target);
    state->tracked = true;
    state->get = std::move(get);
    state->set = std::move(set);
    state->end = std::move(end);
    state->duration = seconds;
    return Tween(std::move(state));
}

/// The same by a getter and a setter of the target.
template<class Object, class Get, class Class, class Result, class Value>
Tween To(Object& target, Get Class::*get, Result (Class::*set)(Value), std::decay_t<Value> end,
         float seconds) {
    using T = std::decay_t<Value>;
    return To<T>(
        target, [&target, get]() -> T { return std::invoke(get, target); },
        [&target, set](T value) { (target.*set)(value); }, std::move(end), seconds);
}

/// Several tweens and callbacks on one time line. It is a tween itself: it can be delayed, looped, eased as a
/// whole and put into another sequence.
class Sequence : public Tween {
public:
    Sequence();

    /// After all that is there.
    Sequence& Append(Tween tween);
    /// Together with the one added last.
    Sequence& Join(Tween tween);
    Sequence& Insert(float at, Tween tween);
    Sequence& Interval(float seconds);
    /// Before all that is there, which moves back.
    Sequence& PrependInterval(float seconds);
    Sequence& Call(std::function<void()> callback);
    Sequence& CallAt(float at, std::function<void()> callback);

private:
    struct Line;
    explicit Sequence(std::shared_ptr<Line> line);
    Line* line;
};

/// Holds one running tween: a new one takes the place of the old, which is killed.
class TweenSlot {
public:
    TweenSlot() = default;
    TweenSlot(const TweenSlot&) = delete;
    ~TweenSlot() { tween.Kill(); }
    TweenSlot& operator=(Tween next) {
        tween.Kill();
        tween = std::move(next);
        return *this;
    }
    const Tween* operator->() const { return &tween; }

private:
    Tween tween;
};

} // namespace Engine
