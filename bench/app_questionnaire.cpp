#include "Frames.h"
#include "LearnersApp.h"
#include "app/testing/AppStage.h"
#include "engine/layout/ScrollArea.h"
#include "media/testing/MediaStage.h"
#include "ui/screens/SlidingScreenContainer.h"

#include <fstream>

namespace Tavro {
namespace {

/// A new learner's phone. Of the backend only the questionnaire and its pictures are there.
struct App : LearnersApp {
    App() {
        std::ifstream file(TAVRO_SOURCE_DIR "/assets/questionnaire/questionnaire_es-419_v62.json");
        std::string served(std::istreambuf_iterator<char>(file), {});
        std::string answer = R"({"questionnaire": )" + served + R"(, "state": {"finished": false}})";
        std::string picture = UI::PictureFile(device.assets, "lesson-market");
        device.http.otherwise = [answer, picture](auto& request) {
            auto asksFor = [&](const char* part) { return request.address.find(part) != std::string::npos; };
            if (asksFor("/get-questionnaire")) return Engine::HttpResponse{.status = 200, .body = answer};
            if (asksFor(".png")) return Engine::HttpResponse{.status = 200, .body = picture};
            return Engine::HttpResponse{.status = 404};
        };
        OpenStart();
        Choose("Empezar");
    }
    void Choose(std::string_view option) {
        if (!AdvanceUntil([&] { return Sees(option); }, 30)) throw std::runtime_error(Describe());
        Advance(0.6f); // it may still slide
        Tap(option);
        Advance(0.6f);
    }
    /// To the page before the longest one.
    void AnswerUntilLongPage() {
        for (auto option :
             {"Para viajar", "Continuar", "Sí", "Sí", "Sí", "Hablo con soltura", "A sentirme como en casa"})
            Choose(option);
    }
    Engine::ScrollArea& Scroll() {
        auto& page = *Root().GetInChildren<UI::SlidingScreenContainer>()[0]->ActiveScreen();
        return *page.node.GetInChildren<Engine::ScrollArea>()[0];
    }
};

/// The longest page there is: from the touch until it begins to slide in. Budget: 20 ms.
void BuildLongPage(benchmark::State& state) {
    App app;
    app.AnswerUntilLongPage();
    for (auto _ : state) {
        app.stage.Picture().Refresh();
        double start = ProcessorTime();
        app.Tap("Continuar");
        app.stage.Picture().Refresh();
        state.SetIterationTime(ProcessorTime() - start);
        app.Advance(0.6f);
        app.Tap("Back");
        app.Advance(0.6f);
    }
}
BENCHMARK(BuildLongPage)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(50);

void SlideToLongPage(benchmark::State& state) {
    App app;
    app.AnswerUntilLongPage();
    bool isThere = false;
    TimeFrames(state, app, 20, [&] {
        if (std::exchange(isThere, true)) {
            app.Tap("Back");
            app.Advance(1);
        }
        app.Tap("Continuar");
    });
}
BENCHMARK(SlideToLongPage)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1000);

/// After strong flicks, up and down. Only a low phone has pages that scroll.
void ScrollLongPage(benchmark::State& state) {
    App app;
    TakeScreen(app, 667);
    app.AnswerUntilLongPage(); // the one before it scrolls as well
    auto& area = app.Scroll();
    TimeFrames(state, app, 60, [&] { area.SetVelocity({0, area.Vertical() > 0.5f ? 9000.f : -9000.f}); });
}
BENCHMARK(ScrollLongPage)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1200);

/// All that moves while one slide takes the place of another.
void SlidesFade(benchmark::State& state) {
    App app;
    app.Choose("Para viajar");
    TimeFrames(state, app, 300, [&] {
        while (!app.Sees("Continuar")) {
            app.Tap("Back");
            app.Advance(1);
        }
        app.Choose("Continuar");
    });
}
BENCHMARK(SlidesFade)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1200);

/// Pages forth and back. After fifty the app is to hold what it held after five.
void FiftyPages(benchmark::State& state) {
    App app;
    app.AnswerUntilLongPage();
    auto round = [&] {
        app.Choose("Continuar");
        app.Choose("Back");
    };
    for (int i = 0; i < 5; ++i)
        round();
    int nodes = Engine::Alive<Engine::Node>::Count();
    for (auto _ : state)
        round();
    if (Engine::Alive<Engine::Node>::Count() != nodes) state.SkipWithError("Pages leave nodes behind");
}
BENCHMARK(FiftyPages)->Iterations(25)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro
