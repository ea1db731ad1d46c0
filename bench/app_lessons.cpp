#include "Memory.h"
#include "app/tour/Tour.h"
#include "core/preferences/UserPreferences.h"
#include "devtools/player/DebugAutoPlayer.h"
#include "model/content/ExerciseExchange.h"
#include "model/record/Record.h"
#include "model/service/Dashboard.h"
#include "sandbox/Sandbox.h"
#include "session/ApplicationStateSignals.h"
#include "session/state/DashboardState.h"

#include <benchmark/benchmark.h>
#include <csignal>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

using namespace Tavro;

/// The backend in a process of its own, so that its memory doesn't count. To be made before any thread.
struct Elsewhere {
    std::string address, email, password;

    Elsewhere() {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        process = fork();
        if (process == 0) {
            Sandbox sandbox;
            auto learner = sandbox.LearnerNamed("lucia");
            std::string text = sandbox.Address() + " " + learner.email + " " + learner.password;
            if (write(ends[1], text.data(), text.size()) > 0) pause();
            _exit(0);
        }
        char text[200]{};
        if (read(ends[0], text, sizeof text - 1) <= 0) throw std::runtime_error("no sandbox");
        std::istringstream(text) >> address >> email >> password;
    }
    ~Elsewhere() {
        kill(process, SIGTERM);
        waitpid(process, nullptr, 0);
    }
    pid_t process;
};

/// Once it has a dashboard, that stays as it is: there is always a next lesson. They take turns, so that all
/// modes are played.
struct EndlessCourse : Engine::HttpClient {
    explicit EndlessCourse(Engine::Scheduler& scheduler) : scheduler(scheduler), network(scheduler, clock) {}

    Engine::HttpExchange Send(Engine::HttpRequest request, Done done, Thread thread) override {
        bool isEndless = !dashboard.empty();
        if (isEndless && request.address.ends_with("/start-exercise"))
            request.body = NextLesson(*request.body);
        if (!isEndless || !request.address.ends_with("/dashboard"))
            return network.Send(std::move(request), std::move(done), thread);
        scheduler.OnMain([done, body = dashboard] { done({.status = 200, .body = body}); });
        return {};
    }
    Engine::SharedBytes NextLesson(const std::string& start) {
        constexpr int lessons[] = {1101, 1102, 1103, 1104, 1105, 1106, 1107, 1201};
        auto request = *Model::FromJson<Model::StartExerciseRequest>(start);
        request.lessonId = lessons[started++ % std::size(lessons)];
        return Engine::ShareBytes(Model::ToJson(Model::Make(request)));
    }

    Engine::Scheduler& scheduler;
    Engine::SystemClock clock;
    Engine::CurlClient network;
    std::string dashboard;
    size_t started = 0;
};

/// Lessons in a row by the automatic player. After the last one the app is to hold what it held after the
/// tenth: by then it had played each once.
static void FiftyLessons(benchmark::State& state) {
    for (auto _ : state) {
        Elsewhere sandbox;
        Tour tour(sandbox.address, "shots/lessons");
        Engine::TestStage& phone = tour.phone;
        Engine::Container& container = phone.container;
        EndlessCourse course(phone.scheduler);
        container.Bind<Engine::HttpClient>().To(course);
        tour.LogIn(sandbox.email, sandbox.password);
        tour.PlayLesson();
        course.dashboard = Model::ToJson(container.Get<DashboardState>()->Response().Get());

        int lessons = 1;
        Engine::Lifetime life;
        container.Get<ApplicationStateSignals>()->dashboardLoadedSignal.Subscribe(life,
                                                                                  [&](auto&) { ++lessons; });
        auto& preferences = *container.Get<UserPreferences>();
        preferences.autoPlayExerciseSkipTime.Set(1);
        preferences.autoPlayDashboardSkipTime.Set(1);
        preferences.autoPlayExercises.Set(true);
        container.Get<UI::DebugAutoPlayer>()->SetAutoplayState(nullptr);
        phone.device.console.SetEnabled(false); // it keeps every line

        for (int last : {10, 50}) {
            if (!phone.AdvanceUntil([&] { return lessons == last; }, 3000))
                throw std::runtime_error("The player got stuck:\n" + phone.Describe());
            phone.Advance(0.9f);
            phone.device.Forget();
            ReportAlive(state, Engine::WhatIsAlive(), last);
        }
    }
}
BENCHMARK(FiftyLessons)->Unit(benchmark::kSecond)->Iterations(1);
