#include "engine/reactive/Scheduler.h"

#include "engine/reactive/ErrorHearer.h"

#include <algorithm>
#include <chrono>
#include <limits>

namespace Engine {

Scheduler::Scheduler(int workers) {
    for (int i = 0; i < workers; ++i)
        threads.emplace_back([this] { Work(); });
}

Scheduler::~Scheduler() {
    Close();
}

void Scheduler::Close() {
    {
        std::lock_guard lock(mutex);
        closing = true;
    }
    offered.notify_all();
    for (auto& thread : threads)
        thread.join();
    threads.clear();
}

void Scheduler::OnMain(std::function<void()> task) {
    {
        std::lock_guard lock(mutex);
        mainTasks.push_back(std::move(task));
    }
    posted.notify_all();
    std::lock_guard lock(waking);
    if (wake) wake();
}

void Scheduler::SetWake(std::function<void()> next) {
    std::lock_guard lock(waking);
    wake = std::move(next);
}

void Scheduler::OnWorker(std::function<void()> task) {
    {
        std::lock_guard lock(mutex);
        jobs.push_back({std::make_unique<Pending>(*this), std::move(task)});
    }
    offered.notify_one();
}

void Scheduler::Work() {
    for (;;) {
        Job job;
        {
            std::unique_lock lock(mutex);
            offered.wait(lock, [this] { return closing || !jobs.empty(); });
            if (closing) return;
            job = std::move(jobs.front());
            jobs.pop_front();
        }
        try {
            job.task();
        } catch (...) {
            OnMain([error = std::current_exception()] { std::rethrow_exception(error); });
        }
    }
}

Subscription Scheduler::After(Lifetime& owner, double seconds, std::function<void()> task) {
    auto timer = timers->emplace(now + seconds, Timer{std::move(task), {}});
    timer->second.subscription = owner.Add([timer, weak = std::weak_ptr(timers)] {
        // Taken out before it is destroyed: what the task held may end further timers.
        if (auto timers = weak.lock()) timers->extract(timer);
    });
    return timer->second.subscription;
}

Subscription Scheduler::Every(Lifetime& owner, double seconds, std::function<void()> task) {
    struct Round {
        Scheduler& scheduler;
        double seconds;
        std::function<void()> task;
        Lifetime life;

        static void Begin(const std::shared_ptr<Round>& round) {
            round->scheduler.After(round->life, round->seconds, [weak = std::weak_ptr(round)] {
                if (auto round = weak.lock()) {
                    Begin(round);
                    round->task();
                }
            });
        }
    };
    std::shared_ptr<Round> round(new Round{*this, seconds, std::move(task), {}});
    Round::Begin(round);
    return owner.Add([round] { round->life.End(); });
}

Scheduler::Pending::Pending(Scheduler& scheduler) : scheduler(scheduler) {
    ++scheduler.pending;
}

Scheduler::Pending::~Pending() {
    {
        // Whoever waits is asleep by now or will see the new count.
        std::lock_guard lock(scheduler.mutex);
        --scheduler.pending;
    }
    scheduler.posted.notify_all();
}

void Scheduler::Run(double steadyTime) {
    ErrorHearer errors;
    now = steadyTime;
    std::unique_lock lock(mutex);
    // Those that come meanwhile wait for the next call.
    for (size_t count = mainTasks.size(); count > 0; --count) {
        auto task = std::move(mainTasks.front());
        mainTasks.pop_front();
        lock.unlock();
        Attempt(task);
        task = nullptr; // what it held may want the lock, too
        lock.lock();
    }
    lock.unlock();

    // Timers that are set meanwhile wait for the next call: one that is due at once could set itself for
    // ever.
    std::vector<std::pair<Subscription, Timer*>> due;
    for (auto timer = timers->begin(); timer != timers->end() && timer->first <= now; ++timer)
        due.emplace_back(timer->second.subscription, &timer->second);
    for (auto& [subscription, timer] : due) {
        if (!subscription.Active()) continue; // one before it has ended it
        auto task = std::move(timer->task);
        subscription.End();
        Attempt(task);
    }
    errors.Rethrow();
}

bool Scheduler::WaitForMain(double seconds) {
    std::unique_lock lock(mutex);
    return posted.wait_for(lock, std::chrono::duration<double>(seconds),
                           [this] { return !mainTasks.empty() || pending == 0; });
}

bool Scheduler::WaitForPending(double seconds) {
    std::unique_lock lock(mutex);
    return posted.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return pending == 0; });
}

bool Scheduler::HasMainTasks() const {
    std::lock_guard lock(mutex);
    return !mainTasks.empty();
}

double Scheduler::NextTimer() const {
    return timers->empty() ? std::numeric_limits<double>::infinity() : timers->begin()->first;
}

} // namespace Engine
