#include "LearnerOnPhone.h"
#include "lesson/FlowExerciseController.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"

namespace Tavro {
namespace {

/// Takes the starting-level test.
struct TestTaker : LearnerOnPhone {
    using LearnerOnPhone::LearnerOnPhone;

    void Begin(const std::string& learnerKey) {
        LogIn(learnerKey);
        container.Get<ApplicationStateSignals>()->initialExerciseSceneLoadedSignal.Subscribe(
            life, [this](auto& controller) { lesson = controller; });
    }
    StartingLevelTestState& State() {
        if (container.Get<AuthenticateUser>()->IsSLTv4Plus())
            return *container.Get<StartingLevelTestStateV2>();
        return *container.Get<StartingLevelTestState>();
    }
    /// One thing that a learner does. False when there is nothing to do yet.
    bool Step() {
        auto& flow = *container.Get<UI::FlowStartingLevelController>();
        if (flow.Layer().node.ActiveSelf()) {
            auto* page = dynamic_cast<UI::ScreenStartingLevelBase*>(flow.CurrentScreen().Get());
            if (!page || page->GetData().question.options.empty()) return false;
            auto text = page->GetData().question.options.front().description;
            if (!CanTap(text)) return false;
            path.push_back(std::to_string(page->GetData().question.id));
            Tap(text);
            return true;
        }
        Scene scene = ActiveScene();
        if (scene == Scene::ExerciseScene || scene == Scene::ExerciseSceneSltV4) {
            auto* exercise =
                lesson ? dynamic_cast<UI::ScreenExerciseBase*>(lesson->CurrentScreen().Get()) : nullptr;
            if (!exercise || !exercise->Results()) return GoOn();
            if (exercise->Results().Get() != last) path.push_back(Name(exercise->ExerciseModeType()));
            last = exercise->Results().Get();
            Advance(1);
            exercise->SkipCorrect(); // some are skipped part by part
            return true;
        }
        auto& state = State();
        if (!state.State() || !state.StartingLevelDashboard()) return false;
        auto& items = state.StartingLevelDashboard()->dashboardItems;
        size_t step = size_t(std::max(state.State()->step, 0));
        bool endedEarly = state.State()->levelFound && !container.Get<AuthenticateUser>()->IsSLTv4Plus();
        bool over = endedEarly || step >= items.size();
        std::string text = over ? "Ver mi programa" : items[step]->name.OrEmpty();
        if (!CanTap(text)) return false;
        path.push_back(text);
        Tap(text);
        return true;
    }
    void TakeAll() {
        for (int i = 0; i < 300; ++i) {
            if (ActiveScene() == Scene::DashboardScene || ActiveScene() == Scene::PersonalizedDashboardScene)
                return;
            if (!Await(
                    [this] {
                        return Step() || ActiveScene() == Scene::DashboardScene ||
                               ActiveScene() == Scene::PersonalizedDashboardScene;
                    },
                    20)) {
                Shot("stuck.png");
                std::string way;
                for (auto& p : path)
                    way += p + " ";
                ADD_FAILURE() << way << "\n" << Describe();
                return;
            }
        }
    }
    Engine::Lifetime life;
    Engine::Handle<UI::FlowExerciseController> lesson;
    void* last = nullptr;
    std::vector<std::string> path;
};

TEST(LevelTestJourney, LeadsToTheDashboard) {
    for (const char* who : {"carmen", "pablo"}) {
        Sandbox sandbox;
        TestTaker taker(sandbox);
        taker.Begin(who);
        taker.TakeAll();
        std::string way;
        for (auto& p : taker.path)
            way += p + " ";
        std::cout << who << ": " << way << "\n";
        for (auto& line : taker.device.console.Lines())
            if (line.kind == Engine::ConsoleLine::Kind::Error ||
                line.kind == Engine::ConsoleLine::Kind::Exception)
                std::cout << line.text << "\n";
    }
}

} // namespace
} // namespace Tavro
