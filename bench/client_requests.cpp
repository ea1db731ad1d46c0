// One /exercise call through the request wrapper, beside the same bytes through the bare exchange; and what
// many calls leave behind. No frame is waited for.
#include "client/ClientWorld.h"
#include "engine/device/DesktopDevice.h"
#include "sandbox/Sandbox.h"

#include <benchmark/benchmark.h>
#include <filesystem>
#include <malloc.h>
#include <time.h>

using namespace Tavro;

namespace {

// Logs a learner in and starts a session against a sandbox once, so that the benchmarks repeat
// just the exercise call. Both ways of sending start the call and then turn the scheduler in
// RunUntil until the callback sets a flag on the stack. Only a successful answer sets it, so
// neither returns before its call has succeeded.
struct Exchange {
    Exchange() {
        // Wrapped calls go out through the same client that Bare uses directly, so the difference
        // between the two is the wrapper's.
        world.container.Bind<Engine::HttpClient>().To(network);
        auto learner = sandbox.LearnerNamed("lucia");
        auto login = world.Client().UserApi().Login(
            Make(Model::LoginRequest{.email = learner.email, .password = learner.password}));
        world.Client().SetJwtToken(*login->token);
        auto start = world.Client().ExerciseApi().StartExercise(
            Make(Model::StartExerciseRequest{.goalId = 1, .courseId = 11, .lessonId = 1104}));
        request = Make(Model::ExerciseRequest{.sessionId = start->sessionId});
        // The body is put into wire form once, here, so Bare's time has no serialising in it.
        bare = {
            .method = "POST",
            .address = sandbox.Address() + "/exercise",
            .headers = {{"Authorization", "Bearer " + *login->token}, {"Content-Type", "application/json"}},
            .body = Engine::ShareBytes(ToWire(request))};
    }

    void Bare() {
        bool answered = false;
        network.Send(bare, [&](const Engine::HttpResponse& response) { answered = response.Ok(); });
        RunUntil(answered);
    }
    void Wrapped() {
        bool answered = false;
        auto began = Now();
        world.Requests()
            .Create("exercise", world.Client().ExerciseApi().ExerciseWithHttpInfoAsync(request))
            .Subscribe(world.life, [&](const auto& outcome) { answered = outcome.value.has_value(); });
        onMain += Now() - began;
        RunUntil(answered);
        // Emptied after each call, or the recorded events would pile up and LeftBehind would count
        // them as held memory.
        world.analytics.events.clear();
    }

    // The order matters: the world needs the sandbox's address, and the network needs the world's
    // scheduler and the clock. Destruction runs in reverse, so the network goes first.
    Sandbox sandbox;
    ClientWorld world{sandbox.Address()};
    Engine::SystemClock clock;
    Engine::CurlClient network{world.scheduler, clock};
    Model::Ref<Model::ExerciseRequest> request;
    Engine::HttpRequest bare;
    double onMain = 0; ///< seconds

private:
    /// This thread's own time, so that other programs don't count.
    static double Now() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
    }
    // Only Run is added to `onMain`; the wait before it is not. The flag comes by reference so
    // that the loop sees what the callback wrote.
    void RunUntil(const bool& answered) {
        while (!answered) {
            world.scheduler.WaitForMain(1);
            auto began = Now();
            world.scheduler.Run(0);
            onMain += Now() - began;
        }
    }
};

void BareExchange(benchmark::State& state) {
    Exchange exchange;
    for (auto _ : state)
        exchange.Bare();
}
BENCHMARK(BareExchange)->UseRealTime()->Unit(benchmark::kMicrosecond);

void WrappedCall(benchmark::State& state) {
    Exchange exchange;
    for (auto _ : state)
        exchange.Wrapped();
    // Seconds to microseconds a call: 0.5 s over 1000 calls gives 500. The login isn't in it, as
    // only Wrapped and RunUntil add to the sum.
    state.counters["main thread, µs"] = exchange.onMain * 1e6 / double(state.iterations());
}
BENCHMARK(WrappedCall)->UseRealTime()->Unit(benchmark::kMicrosecond);

// Listing /proc/self/fd opens a descriptor of its own, which is counted too, equally in both runs.
double CountIn(const char* folder) {
    return double(std::distance(std::filesystem::directory_iterator(folder), {}));
}

/// What is held after 500 and after 5,000 calls should be the same.
void LeftBehind(benchmark::State& state) {
    Exchange exchange;
    for (auto _ : state) {
        for (int i = 0; i < state.range(0); ++i) {
            exchange.Wrapped();
            // The sandbox lives in this process, so requests it remembered would show up in the
            // figures below.
            exchange.sandbox.ForgetRequests();
        }
    }
    exchange.world.AdvanceTo(10); // lets the time-outs pass that no longer matter
    state.counters["KB"] = double(mallinfo2().uordblks) / 1024;
    state.counters["threads"] = CountIn("/proc/self/task");
    state.counters["files and sockets"] = CountIn("/proc/self/fd");
}
// One iteration, so the argument is the total number of calls, each time on a new Exchange.
BENCHMARK(LeftBehind)->Arg(500)->Arg(5000)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
