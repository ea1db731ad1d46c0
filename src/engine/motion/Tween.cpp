#include "engine/motion/Tween.h"

#include <algorithm>

namespace Engine {
namespace {

/// Steps add up in floats, so the last one may fall short by a hair.
constexpr float almost = 1e-4f;

} // namespace

Tween& Tween::Delay(float seconds) {
    state->delay = seconds;
    return *this;
}

Tween& Tween::Ease(Easing easing) {
    state->easing = easing;
    return *this;
}

Tween& Tween::Loop(int times, bool back) {
    state->loops = times;
    state->back = back;
    return *this;
}

Tween& Tween::OnStart(std::function<void()> callback) {
    state->onStart = std::move(callback);
    return *this;
}

Tween& Tween::OnUpdate(std::function<void()> callback) {
    state->onUpdate = std::move(callback);
    return *this;
}

Tween& Tween::OnComplete(std::function<void()> callback) {
    state->onComplete = std::move(callback);
    return *this;
}

void Tween::Kill() const {
    if (state) state->over = true;
}

void Tween::Complete() const {
    if (!Running()) return;
    auto keep = state;
    if (keep->loops == 0)
        keep->over = true;
    else if (!keep->TargetGone())
        keep->Seek(Duration());
}

bool Tween::Running() const {
    return state && state->playing && !state->over;
}

float Tween::Duration() const {
    return state->delay + state->duration * float(std::max(1, state->loops));
}

bool Tween::State::Seek(double time) {
    elapsed = time;
    double local = time - delay;
    if (local < -almost || over) return !over;
    if (!begun) {
        begun = true;
        Begin();
    }
    if (!started) {
        started = true;
        if (onStart) onStart();
        if (over) return false;
    }

    double total = double(duration) * loops;
    bool last = loops > 0 && local >= total - almost;
    int round = last ? loops - 1 : duration > 0 ? int(local / duration) : 0;
    for (; rounds < round && !over; ++rounds) {
        Apply(back && rounds % 2 ? 0 : 1);
        if (!back || rounds % 2) Repeat();
    }
    if (over) return false;
    float progress = last ? 1 : duration > 0 ? float(local / duration - round) : 1;
    Apply(easing(back && round % 2 ? 1 - progress : progress));
    if (!over && onUpdate) onUpdate();
    if (last && !over) {
        over = true;
        if (onComplete) onComplete();
    }
    return !over;
}

void Tween::State::Rewind() {
    elapsed = 0;
    rounds = 0;
    started = false;
    over = false;
    Repeat();
}

struct Sequence::Line : Tween::State {
    struct Entry {
        float at;
        std::shared_ptr<Tween::State> tween; // either this
        std::function<void()> callback;      // or this
        bool passed = false;
    };
    std::vector<Entry> entries; // in the order of their times
    float lastAt = 0;
    float position = 0;

    Line() { easing = Easing::Linear; }

    void Add(Entry entry) {
        if (entry.tween) {
            entry.tween->taken = true;
            float length = Tween(entry.tween).Duration();
            duration = std::max(duration, entry.at + length);
        }
        duration = std::max(duration, entry.at);
        lastAt = entry.at;
        auto after = std::upper_bound(entries.begin(), entries.end(), entry.at,
                                      [](float at, const Entry& other) { return at < other.at; });
        entries.insert(after, std::move(entry));
    }

    void MoveBack(float seconds) {
        for (auto& entry : entries)
            entry.at += seconds;
        duration += seconds;
        lastAt += seconds;
    }

    void Begin() override {}

    void Apply(float progress) override {
        float now = progress * duration;
        if (now < position) {
            GoBack(now);
        } else {
            // Callbacks may end the sequence, but never change its entries.
            for (auto& entry : entries) {
                if (entry.at > now + almost) break;
                if (entry.passed || over) continue;
                if (!entry.tween) {
                    entry.passed = true;
                    entry.callback();
                } else if (entry.tween->TargetGone() || !entry.tween->Seek(now - entry.at)) {
                    entry.passed = true;
                }
            }
        }
        position = now;
    }

    /// Values run backwards; callbacks are for the way there only.
    void GoBack(float now) {
        for (auto it = entries.rbegin(); it != entries.rend(); ++it) {
            if (!it->tween || !it->tween->begun || it->tween->TargetGone()) continue;
            float local = now - it->at - it->tween->delay;
            float length = it->tween->duration;
            if (local < length)
                it->tween->Apply(it->tween->easing(length > 0 ? std::max(0.f, local / length) : 0));
        }
    }

    void Repeat() override {
        position = 0;
        for (auto& entry : entries) {
            entry.passed = false;
            if (entry.tween) entry.tween->Rewind();
        }
    }
};

Sequence::Sequence() : Sequence(std::make_shared<Line>()) {}

Sequence::Sequence(std::shared_ptr<Line> line) : Tween(line), line(line.get()) {}

Sequence& Sequence::Append(Tween tween) {
    return Insert(line->duration, std::move(tween));
}

Sequence& Sequence::Join(Tween tween) {
    return Insert(line->lastAt, std::move(tween));
}

Sequence& Sequence::Insert(float at, Tween tween) {
    line->Add({at, tween.Shared(), nullptr});
    return *this;
}

Sequence& Sequence::Interval(float seconds) {
    line->duration += seconds;
    return *this;
}

Sequence& Sequence::PrependInterval(float seconds) {
    line->MoveBack(seconds);
    return *this;
}

Sequence& Sequence::Call(std::function<void()> callback) {
    return CallAt(line->duration, std::move(callback));
}

Sequence& Sequence::CallAt(float at, std::function<void()> callback) {
    line->Add({at, nullptr, std::move(callback)});
    return *this;
}

} // namespace Engine
