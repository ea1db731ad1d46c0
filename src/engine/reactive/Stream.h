#pragma once

#include "engine/reactive/Scheduler.h"

#include <exception>
#include <optional>
#include <stdexcept>
#include <utility>

namespace Engine {

/// The value of a stream that only tells that something is done.
struct Done {
    bool operator==(const Done&) const = default;
};

struct TimeoutError : std::runtime_error {
    TimeoutError() : std::runtime_error("The operation has timed out.") {}
};

/// How a stream ended: with a value, with an error, or with neither.
template<class T>
struct Outcome {
    std::optional<T> value;
    std::exception_ptr error;

    template<class Work>
    static Outcome Of(Work work) {
        try {
            return {work(), nullptr};
        } catch (...) {
            return {std::nullopt, std::current_exception()};
        }
    }
};

/// The lifetime of a stream's run as its later steps see it: an earlier one may have ended it, with all that
/// belonged to it.
class RestOfRun {
public:
    explicit RestOfRun(Lifetime& life) : life(life), open(life.Add([] {})) {}

    /// Null when nobody waits for the outcome any more.
    Lifetime* Life() const { return open.Active() ? &life : nullptr; }

    /// Runs the stream that a step gave, or tells what the step has thrown.
    template<class Next>
    void GoOn(const Outcome<Next>& next, const typename Next::Tell& tell) const {
        if (!Life()) return;
        if (next.value)
            next.value->Run(life, tell);
        else
            tell({std::nullopt, next.error});
    }

private:
    Lifetime& life;
    Subscription open;
};

/// Work that hasn't begun. Each subscription runs it anew and hears one outcome, on the main thread. When the
/// subscription's owner ends, the work is given up and nothing is heard.
template<class T>
class Stream {
public:
    using Value = T;
    using Tell = std::function<void(Outcome<T>)>;
    /// Begins the work. What has to be undone when it is given up goes into the lifetime.
    using Begin = std::function<void(Lifetime&, Tell)>;

    explicit Stream(Begin begin) : begin(std::make_shared<Begin>(std::move(begin))) {}

    static Stream Of(T value) {
        return Stream([value](Lifetime&, const Tell& tell) { tell({value, nullptr}); });
    }
    static Stream Empty() {
        return Stream([](Lifetime&, const Tell& tell) { tell({}); });
    }
    static Stream Failing(std::exception_ptr error) {
        return Stream([error](Lifetime&, const Tell& tell) { tell({std::nullopt, error}); });
    }
    template<class Error>
    static Stream Fail(Error error) {
        return Failing(std::make_exception_ptr(std::move(error)));
    }

    /// Runs `work` on a worker. It gets copies, no reference to what lives on the main thread.
    static Stream OnWorker(Scheduler& scheduler, std::function<T()> work) {
        return Stream([&scheduler, work](Lifetime& life, Tell tell) {
            auto listener = std::make_shared<Tell>(std::move(tell));
            life.Add([listener] {});
            scheduler.OnWorker([&scheduler, work, weak = std::weak_ptr(listener)] {
                scheduler.OnMain([weak, outcome = Outcome<T>::Of(work)] {
                    // Nobody listens any more when the subscription's owner is gone.
                    if (auto listener = weak.lock()) (*listener)(outcome);
                });
            });
        });
    }

    /// Hears the whole outcome.
    Subscription Subscribe(Lifetime& owner, Tell tell) const {
        auto run = std::make_shared<Lifetime>();
        Subscription subscription = owner.Add([run] { run->End(); });
        (*begin)(*run, [subscription, tell = std::move(tell)](Outcome<T> outcome) mutable {
            if (!subscription.Active()) return;
            auto call = std::move(tell); // ending the subscription may destroy this very closure
            subscription.End();
            call(std::move(outcome));
        });
        return subscription;
    }

    Subscription Subscribe(Lifetime& owner, std::function<void(const T&)> onValue,
                           std::function<void(std::exception_ptr)> onError,
                           std::function<void()> onEnd = nullptr) const {
        return Subscribe(owner, Tell([=](Outcome<T> outcome) {
                             if (outcome.error) {
                                 if (onError) onError(outcome.error);
                                 return;
                             }
                             if (outcome.value && onValue) onValue(*outcome.value);
                             if (onEnd) onEnd();
                         }));
    }

    // Side steps. What they throw becomes the stream's error.

    Stream OnSubscribe(std::function<void()> step) const {
        return Stream<Done>::Of({}).Then([self = *this, step](Done) {
            step();
            return self;
        });
    }
    Stream OnValue(std::function<void(const T&)> step) const {
        return Map([step](T value) {
            step(value);
            return value;
        });
    }
    Stream OnError(std::function<void(std::exception_ptr)> step) const {
        return Recover([step](std::exception_ptr error) {
            step(error);
            return Failing(error);
        });
    }
    /// Runs when the stream ends in any way, also when it is given up.
    Stream Finally(std::function<void()> step) const {
        return Stream([begin = begin, step](Lifetime& life, const Tell& tell) {
            Subscription end = life.Add(step);
            (*begin)(life, [end, tell](Outcome<T> outcome) mutable {
                end.End();
                tell(std::move(outcome));
            });
        });
    }

    template<class F>
    auto Map(F map) const {
        using U = std::decay_t<decltype(map(std::declval<T>()))>;
        return Stream<U>([begin = begin, map](Lifetime& life, const typename Stream<U>::Tell& tell) {
            (*begin)(life, [map, tell](Outcome<T> outcome) {
                if (!outcome.value) return tell({std::nullopt, outcome.error});
                tell(Outcome<U>::Of([&] { return map(std::move(*outcome.value)); }));
            });
        });
    }

    /// Only tells that the stream has ended without an error, be it with a value or with none.
    Stream<Done> WhenDone() const {
        return Stream<Done>([begin = begin](Lifetime& life, const Stream<Done>::Tell& tell) {
            (*begin)(life, [tell](const Outcome<T>& outcome) {
                tell(outcome.error ? Outcome<Done>{std::nullopt, outcome.error}
                                   : Outcome<Done>{Done(), nullptr});
            });
        });
    }

    /// Goes on with the stream that `next` gives for the value.
    template<class F>
    auto Then(F next) const {
        using Next = std::decay_t<decltype(next(std::declval<T>()))>;
        return Next([begin = begin, next](Lifetime& life, const typename Next::Tell& tell) {
            (*begin)(life, [next, tell, rest = RestOfRun(life)](Outcome<T> outcome) {
                if (!outcome.value) return tell({std::nullopt, outcome.error});
                rest.GoOn(Outcome<Next>::Of([&] { return next(std::move(*outcome.value)); }), tell);
            });
        });
    }

    /// Goes on with the stream that `recover` gives for the error; it may throw or fail again.
    Stream Recover(std::function<Stream(std::exception_ptr)> recover) const {
        return Stream([begin = begin, recover](Lifetime& life, const Tell& tell) {
            (*begin)(life, [recover, tell, rest = RestOfRun(life)](Outcome<T> outcome) {
                if (!outcome.error) return tell(std::move(outcome));
                rest.GoOn(Outcome<Stream>::Of([&] { return recover(outcome.error); }), tell);
            });
        });
    }

    /// Fails with `error` when nothing was heard after `seconds` of steady time, and gives the work up.
    Stream Timeout(Scheduler& scheduler, double seconds,
                   std::exception_ptr error = std::make_exception_ptr(TimeoutError())) const {
        return Stream([self = *this, &scheduler, seconds, error](Lifetime& life, const Tell& tell) {
            auto timer = std::make_shared<Subscription>();
            auto work = std::make_shared<Subscription>();
            *timer = scheduler.After(life, seconds, [work, tell, error] {
                work->End();
                tell({std::nullopt, error});
            });
            *work = self.Subscribe(life, Tell([timer, tell](Outcome<T> outcome) {
                                       timer->End();
                                       tell(std::move(outcome));
                                   }));
        });
    }

    /// Tells the outcome `seconds` later.
    Stream Delay(Scheduler& scheduler, double seconds) const {
        return Stream([begin = begin, &scheduler, seconds](Lifetime& life, const Tell& tell) {
            (*begin)(life, [&scheduler, seconds, tell, rest = RestOfRun(life)](Outcome<T> outcome) {
                if (auto* life = rest.Life()) scheduler.After(*life, seconds, [=] { tell(outcome); });
            });
        });
    }

    /// Makes up to `attempts` attempts, `pause` seconds apart, and ends with the last one's outcome.
    Stream Retry(Scheduler& scheduler, int attempts, double pause) const {
        if (attempts <= 1) return *this;
        return Recover([self = *this, &scheduler, attempts, pause](std::exception_ptr) {
            auto next = [=, &scheduler](Done) { return self.Retry(scheduler, attempts - 1, pause); };
            return Stream<Done>::Of({}).Delay(scheduler, pause).Then(next);
        });
    }

    /// For streams that are made of other streams: runs within the lifetime of an outer one.
    void Run(Lifetime& life, Tell tell) const { (*begin)(life, std::move(tell)); }

private:
    std::shared_ptr<Begin> begin;
};

/// The first value of a property or event that satisfies `accept`, or what that throws. The source has to
/// outlive the subscription.
template<class T, class Source>
Stream<T> First(const Source& source, std::function<bool(const T&)> accept) {
    return Stream<T>([&source, accept](Lifetime& life, typename Stream<T>::Tell tell) {
        // Sources may copy the callback.
        source.Subscribe(life, [accept, tell, told = std::make_shared<bool>()](const T& value) {
            if (*told) return;
            auto accepted = Outcome<bool>::Of([&] { return accept(value); });
            if (accepted.value && !*accepted.value) return;
            *told = true;
            tell(accepted.error ? Outcome<T>{std::nullopt, accepted.error} : Outcome<T>{value, nullptr});
        });
    });
}

} // namespace Engine
