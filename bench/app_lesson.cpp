#include "app/AppOnPhone.h"
#include "lesson/ScreenExerciseBase.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace Tavro;

/// A learner who is at the dashboard of a course.
struct LearnerOnPhone : AppOnPhone {
    explicit LearnerOnPhone(Sandbox& sandbox) : AppOnPhone(sandbox) {
        auto learner = sandbox.LearnerNamed("lucia");
        Open();
        FillLogin(learner.email, learner.password);
        Touch("Iniciar sesión");
        Touch("En la cafetería");
    }
    void Touch(std::string_view what) {
        if (!WaitFor(what)) throw std::runtime_error("Not there: " + std::string(what) + "\n" + Describe());
        Advance(3); // until it can be touched
        Tap(what);
    }
};

static const std::string easyItem =
    R"({"sessionItem":{"easy":{"id":"a","exerciseItemId":1,"answer":{"target":"a cup of coffee",)"
    R"("translation":"una taza de café"},"image":{"url":"/images/lesson-coffee.png"},)"
    R"("options":[{"text":"a cup of coffee","correct":true},{"text":"a glass of milk"},)"
    R"({"text":"a piece of cake"},{"text":"a bottle of water"}]}}})";

/// A frame while the next exercise slides in, pictures and all. A phone's frame has 16.7 ms.
static void SlideBetweenItems(benchmark::State& state) {
    Sandbox sandbox;
    sandbox.Next("/exercise", {.status = 200, .body = easyItem, .times = 1000000});
    LearnerOnPhone app(sandbox);
    app.Touch("Empezar la lección 4");
    app.Touch("¡Vamos!");
    app.Advance(2);

    auto frame = [&] {
        app.device.clock.Advance(Engine::TestStage::frameSeconds);
        app.stage.Frame();
    };
    while (state.KeepRunningBatch(15)) { // 0.25 of the slide's 0.3 seconds
        state.PauseTiming();
        app.Advance(1);
        for (auto* screen : app.Root().GetInChildren<UI::ScreenExerciseBase>())
            screen->SkipCorrect(); // only the present item's does something
        while (app.scheduler.HasPending())
            app.scheduler.WaitForPending(1);
        frame();
        frame();
        state.ResumeTiming();
        for (int i = 0; i < 15; ++i)
            frame();
    }
}
BENCHMARK(SlideBetweenItems)->Unit(benchmark::kMillisecond);

static size_t CountNodes(const Engine::Node& node) {
    size_t count = 1;
    for (Engine::Node* child : node.Children())
        count += CountNodes(*child);
    return count;
}

/// Lessons from the dashboard and back. What the app holds afterwards mustn't grow with them: `growth` is in
/// bytes a lesson, from the second to the last, and covers sounds, pictures and subscriptions.
/// Some kilobytes of it are the test device's: it remembers each request.
static void LessonsInARow(benchmark::State& state) {
    Sandbox sandbox;
    LearnerOnPhone app(sandbox);
    auto play = [&] {
        // The backend forgets the lesson, so that all dashboards are alike.
        sandbox.Next("/start-exercise",
                     {.status = 200, .body = R"({"sessionId":"s","sessionSplash":{"new":["Coffee"]}})"});
        sandbox.Next("/exercise", {.status = 200, .body = easyItem});
        sandbox.Next("/exercise", {.status = 200, .body = "{}"});
        Preference<int>(*app.container.Get<Engine::Store>(), "KeyShowRatingScreen").Set(0); // not due
        app.Touch("Empezar la lección 4");
        app.Touch("¡Vamos!");
        app.Advance(2);
        for (auto* screen : app.Root().GetInChildren<UI::ScreenExerciseBase>())
            screen->SkipCorrect();
        app.Touch("Continuar");
        app.WaitFor("Empezar la lección 4");
        app.Advance(3);
        sandbox.ForgetRequests();
    };
    auto held = [] {
        auto heap = mallinfo2();
        return double(heap.uordblks + heap.hblkhd);
    };
    play();
    play();
    size_t nodes = CountNodes(app.Root());
    double before = held();
    int lessons = 0;
    for (auto _ : state) {
        play();
        ++lessons;
    }
    state.counters["growth"] = (held() - before) / lessons;
    state.counters["nodes"] = double(CountNodes(app.Root()));
    if (CountNodes(app.Root()) != nodes) state.SkipWithError("Lessons leave nodes behind");
}
BENCHMARK(LessonsInARow)->Iterations(18)->Unit(benchmark::kMillisecond);
