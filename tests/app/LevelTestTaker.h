#pragma once

#include "ProgrammeLearner.h"
#include "placement/dashboard/ScrollViewStartingLevel.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"

namespace Tavro {

/// Takes the starting-level test, its pages, its lessons and its dashboard, before there is a programme.
struct LevelTestTaker : ProgrammeLearner {
    using ProgrammeLearner::ProgrammeLearner;

    /// The same phone later: what was stored is still there.
    explicit LevelTestTaker(LevelTestTaker& before) : ProgrammeLearner(before.sandbox) {
        TakeOver(before);
        answersRight = before.answersRight;
        Open();
    }

    void Begin(const std::string& learnerKey) {
        LogIn(learnerKey);
        FollowLessons();
    }

    bool answersRight = true; ///< or skips
    size_t option = 0;        ///< that is chosen where there are several; 0 agrees with a result

    /// Pages by their numbers, exercises by their modes, and what was touched on the dashboard.
    std::vector<std::string> way;

    /// One thing that a learner does. False when there is nothing to do yet.
    bool Step() {
        if (!Test().State() || !Test().StartingLevelDashboard()) return false;
        if (FlowIsOpen()) return AnswerPage();
        if (ActiveScene() == Scene::ExerciseScene || ActiveScene() == Scene::ExerciseSceneSltV4) {
            return answersRight ? AnswerExercise() : SkipPart();
        }
        bool isThere =
            ActiveScene() == Scene::StartingLevelScene || ActiveScene() == Scene::StartingLevelSceneV2;
        return isThere && UseDashboard();
    }
    void TakeUntil(const std::function<bool()>& isThere) {
        while (!isThere())
            if (!Await([&] { return isThere() || Step(); }, 30))
                throw std::runtime_error("The way ends here, after " + testing::PrintToString(way) + ":\n" +
                                         Describe());
    }
    /// To the dashboard that comes after the test.
    void TakeAll() {
        TakeUntil([this] {
            return ActiveScene() == Scene::DashboardScene ||
                   ActiveScene() == Scene::PersonalizedDashboardScene;
        });
    }
    void TakeUntilPage(int id) {
        TakeUntil([this, id] { return FlowIsOpen() && Test().State()->viewId == id; });
    }

    bool FlowIsOpen() { return container.Get<UI::FlowStartingLevelController>()->Layer().node.ActiveSelf(); }
    StartingLevelTestState& Test() {
        if (container.Get<AuthenticateUser>()->IsSLTv4Plus())
            return *container.Get<StartingLevelTestStateV2>();
        return *container.Get<StartingLevelTestState>();
    }

private:
    bool AnswerExercise() {
        size_t before = modes.size();
        bool did = TakeStep(Manner::Right);
        if (modes.size() > before) way.push_back(Name(modes.back()));
        return did;
    }
    /// Some exercises are skipped part by part.
    bool SkipPart() {
        Engine::Handle<UI::ScreenExerciseBase> exercise = ExerciseShown();
        if (!exercise || !exercise->Results()) return GoOn();
        if (!std::exchange(skipped, exercise->Results()).Is(exercise->Results()))
            way.push_back(Name(exercise->ExerciseModeType()));
        Advance(1);
        if (exercise) exercise->SkipIncorrect();
        return true;
    }
    bool AnswerPage() {
        for (auto& item : Test().StartingLevelItems()) {
            if (item->id != Test().State()->viewId || item->options.empty()) continue;
            auto& chosen = item->options[std::min(option, item->options.size() - 1)];
            if (!CanTap(*chosen->description)) return false;
            way.push_back(std::to_string(item->id));
            Tap(*chosen->description);
            return true;
        }
        return false;
    }
    bool UseDashboard() {
        auto pages = Root().GetInChildren<UI::ScrollViewStartingLevel>();
        if (pages.empty()) return false;
        auto button = pages.back()->ContinueButton();
        if (button && button->Interactable()) {
            Tap(button->node);
            way.push_back("programme");
            return true;
        }
        size_t step = size_t(std::max(Test().State()->step, 0));
        auto& items = Test().StartingLevelDashboard()->dashboardItems;
        if (step >= items.size() || !CanTap(*items[step]->name)) return false;
        way.push_back(*items[step]->name);
        Tap(*items[step]->name);
        return true;
    }

    Model::Ref<Model::SessionItemResult> skipped; ///< last
};

} // namespace Tavro
