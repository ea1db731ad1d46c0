#include "engine/reactive/Scheduler.h"

#include "engine/reactive/ErrorHearer.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <limits>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

namespace Engine {

struct Scheduler::Timer {
    std::function<void()> task;
    Subscription subscription;
};
/// By the time when they are due.
struct Scheduler::Timers : std::multimap<double, Timer> {};

/// What the main thread and the workers share.
struct Scheduler::Queues {
    /// Counts as pending until it has run and all that it held is let go: the task goes before the count.
    struct Job {
        std::unique_ptr<Pending> count;
        std::function<void()> task;
    };

    std::mutex mutex;
    std::condition_variable posted;
    std::condition_variable offered;
    std::mutex waking; ///< held while `wake` is called
    std::function<void()> wake;
    std::deque<std::function<void()>> mainTasks;
    std::deque<Job> jobs;
    std::vector<std::thread> threads;
    std::atomic<int> pending = 0;
    bool closing = false;
};

Scheduler::Scheduler(int workers) : timers(std::make_shared<Timers>()), queues(std::make_unique<Queues>()) {
    for (int i = 0; i < workers; ++i)
        queues->threads.emplace_back([this] { Work(); });
}

Scheduler::~Scheduler() {
    Close();
}

void Scheduler::Close() {
    {
        std::lock_guard lock(queues->mutex);
        queues->closing = true;
    }
    queues->offered.notify_all();
    for (auto& thread : queues->threads)
        thread.join();
    queues->threads.clear();
    // What they hold still talks to the queues.
    auto left = std::exchange(queues->jobs, {});
}

void Scheduler::OnMain(std::function<void()> task) {
    {
        std::lock_guard lock(queues->mutex);
        queues->mainTasks.push_back(std::move(task));
    }
    queues->posted.notify_all();
    std::lock_guard lock(queues->waking);
    if (queues->wake) queues->wake();
}

void Scheduler::SetWake(std::function<void()> next) {
    std::lock_guard lock(queues->waking);
    queues->wake = std::move(next);
}

void Scheduler::OnWorker(std::function<void()> task) {
    {
        std::lock_guard lock(queues->mutex);
        if (queues->closing) return;
        queues->jobs.push_back({std::make_unique<Pending>(*this), std::move(task)});
    }
    queues->offered.notify_one();
}

void Scheduler::Work() {
    for (;;) {
        Queues::Job job;
        {
            std::unique_lock lock(queues->mutex);
            queues->offered.wait(lock, [this] { return queues->closing || !queues->jobs.empty(); });
            if (queues->closing) return;
            job = std::move(queues->jobs.front());
            queues->jobs.pop_front();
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
    ++scheduler.queues->pending;
}

Scheduler::Pending::~Pending() {
    {
        // Whoever waits is asleep by now or will see the new count.
        std::lock_guard lock(scheduler.queues->mutex);
        --scheduler.queues->pending;
    }
    scheduler.queues->posted.notify_all();
}

bool Scheduler::HasPending() const {
    return queues->pending > 0;
}

void Scheduler::Run(double steadyTime) {
    ErrorHearer errors;
    now = steadyTime;
    std::unique_lock lock(queues->mutex);
    // Those that come meanwhile wait for the next call.
    for (size_t count = queues->mainTasks.size(); count > 0; --count) {
        auto task = std::move(queues->mainTasks.front());
        queues->mainTasks.pop_front();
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
    std::unique_lock lock(queues->mutex);
    return queues->posted.wait_for(lock, std::chrono::duration<double>(seconds),
                                   [this] { return !queues->mainTasks.empty() || queues->pending == 0; });
}

bool Scheduler::WaitForPending(double seconds) {
    std::unique_lock lock(queues->mutex);
    return queues->posted.wait_for(lock, std::chrono::duration<double>(seconds),
                                   [this] { return queues->pending == 0; });
}

bool Scheduler::HasMainTasks() const {
    std::lock_guard lock(queues->mutex);
    return !queues->mainTasks.empty();
}

double Scheduler::NextTimer() const {
    return timers->empty() ? std::numeric_limits<double>::infinity() : timers->begin()->first;
}

} // namespace Engine
