#pragma once

#include "engine/reactive/Lifetime.h"

namespace Engine {

/// Moves work between the main thread and the workers, and calls back after a time. The stage calls `Run` at
/// the start of each frame with the steady clock's time, so a test decides how fast time goes by.
class Scheduler {
public:
    explicit Scheduler(int workers = 4);
    ~Scheduler();
    Scheduler(const Scheduler&) = delete;
    Scheduler& operator=(const Scheduler&) = delete;

    /// From any thread: runs `task` on the main thread, in the order of the calls.
    void OnMain(std::function<void()> task);
    /// Runs `task` on a worker. It never waits for the main thread, and for another only while that one draws
    /// a bitmap that both need.
    void OnWorker(std::function<void()> task);

    /// Waits for the workers to finish what they are doing and takes no more jobs. What the jobs use has to
    /// live until then.
    void Close();

    /// Main thread: runs `task` once `seconds` of steady time have passed, unless `owner` ends before.
    Subscription After(Lifetime& owner, double seconds, std::function<void()> task);
    /// Main thread: runs `task` every `seconds`, the first time after that time.
    Subscription Every(Lifetime& owner, double seconds, std::function<void()> task);

    /// Says that something real is under way whose answer will come through `OnMain`: a request, a job on a
    /// worker. A test lets no time pass meanwhile.
    class Pending {
    public:
        explicit Pending(Scheduler& scheduler);
        ~Pending();
        Pending(const Pending&) = delete;
        Pending& operator=(const Pending&) = delete;

    private:
        Scheduler& scheduler;
    };
    bool HasPending() const;

    // For the stage.
    void Run(double steadyTime);
    /// Waits until there is something for the main thread or nothing is pending; false after `seconds`.
    bool WaitForMain(double seconds);
    /// Waits until nothing is pending; false after `seconds`.
    bool WaitForPending(double seconds);
    bool HasMainTasks() const;
    /// When the next timer is due, in steady time; infinite without one.
    double NextTimer() const;
    /// Called from any thread when the main thread has something to do. Once another one is set, the last has
    /// returned for good, and what it talked to may go.
    void SetWake(std::function<void()> wake);

private:
    struct Timer;
    struct Timers;
    struct Queues;
    void Work();

    double now = 0;
    std::shared_ptr<Timers> timers; ///< owners may end after the scheduler
    std::unique_ptr<Queues> queues;
};

} // namespace Engine
