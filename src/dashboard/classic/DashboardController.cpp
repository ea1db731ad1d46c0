#include "dashboard/classic/DashboardController.h"

#include "client/core/ApiException.h"
#include "client/items/ObservableSessionItemProvider.h"
#include "dashboard/classic/CourseCardState.h"
#include "dashboard/classic/ScrollViewGoals.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "lesson/LevelTestFlow.h"
#include "lesson/screens/ScreenLesson.h"
#include "media/sounds/MuteSwitchUtil.h"
#include "session/ApplicationStateSignals.h"
#include "session/SceneChanger.h"
#include "session/state/DashboardState.h"
#include "session/state/ErrorHandler.h"
#include "session/state/ExerciseState.h"
#include "session/state/GoalProvider.h"
#include "ui/controls/IconButtons.h"
#include "ui/screens/SceneTransition.h"
#include "ui/widgets/AnimatedLogo.h"

#include <algorithm>

namespace Tavro::UI {

using namespace Model;

static constexpr float logoSeconds = 1;
static constexpr auto startExercise = "startExercise";

DashboardController::DashboardController() = default;
DashboardController::~DashboardController() = default;

void DashboardController::LookOfPage(Build b) {
    scrollViewGoals = b.Inset({}).Add<ScrollViewGoals>();
    splash = b.Target().Add<LessonSplashPresenter>(scrollViewGoals->node);

    // It scrolls with the goal's picture.
    auto& button =
        Build(scrollViewGoals->Page()).Pin({0, 1}, {44, 44}).Named("Menu").Add<IconButtonBasicMediumBurger>();
    button.node.Add<LayoutElement>().SetIgnored(true);
    menuButton = button;
}

// ---- Start

void DashboardController::OnFirstFrame() {
    if (auto* transition = node.Get<SceneTransition>())
        ready = transition->callback.Subscribe(life, [this] {
            ready.End();
            OnReady();
        });
    try {
        menuButton->SetData({.onPointerClicked = [this] { OnMenuButtonClicked(); }});
        float height = node.rect.Height();
        menuButton->node.rect.SetPosition({12, -((height - 667) * 0.5f + 10)});
        dashboardMenu->SetData({.scrollToBottom = [this] { scrollViewGoals->ScrollToGoals(); }});
        ShowGoals();
        Start();
    } catch (...) {
        errorHandler->DoErrorAction("Dasboard controller", std::current_exception());
    }
    // Another learner may sign in by a link while this page is open.
    dashboardState->Response().Changes(life, [this](auto& response) {
        if (!response) return;
        HideLessonSplash();
        ShowGoals();
    });
    signals->dashboardLoadedSignal.Fire(Handle<DashboardController>(this));
}

void DashboardController::ShowGoals() {
    // A lesson makes the dashboard ready before it leaves, so it may still be the active scene.
    bool fromLesson = sceneChanger->previousScene.Get() == Scene::ExerciseScene ||
                      sceneChanger->activeScene.Get() == Scene::ExerciseScene;
    if (fromLesson) animatedLogo->Hide();
    goals = CheckedGoals(goalProvider->GetGoals());
    scrollViewGoals->SetGoals({.goals = goals,
                               .instant = fromLesson,
                               .animatedLogo = animatedLogo,
                               .onStartExercise = [this](int goal, int course, auto& next) {
                                   OnStartExercise(goal, course, next);
                               }});
}

void DashboardController::OnReady() {
    if (flowController) flowController->HideAndClear();
    animatedLogo->SetAndAnimate(scrollViewGoals->GoalImage(), logoSeconds, 0);
}

// ---- The way into a lesson

void DashboardController::OnStartExercise(int goalId, int courseId, const Ref<Lesson>& next) {
    FillExerciseState(goalId, courseId, next);
    splash->Open(screenLessonFactory->Create(*content));
    sessionItemProvider->StartExercise(goalId, courseId, next->lessonId, {}, StudyType::Regular)
        .Subscribe(splash->start.life, [this](Outcome<Ref<StartExerciseResponse>> outcome) {
            if (outcome.error) return OnError(outcome.error, startExercise);
            // Without a session there is nothing to learn in.
            if (!outcome.value || !*outcome.value)
                return OnError(
                    std::make_exception_ptr(Client::ApiException(204, "The lesson has no session")),
                    startExercise);
            exerciseState->startExerciseResponse.Set(*outcome.value);
            splash->start.Keep(OnResponse(*outcome.value));
        });
    errorHandler->errorAction.Set(*this, [this] { HideLessonSplash(); });
    muteSwitch->EnforceMuteSwitch();
}

void DashboardController::FillExerciseState(int goalId, int courseId, const Ref<Lesson>& next) {
    auto& goal = *std::ranges::find(goals, goalId, [](auto& goal) { return goal->id; });
    auto& course = *std::ranges::find(goal->courses, courseId, [](auto& course) { return course->id; });
    log.Debug("Start exercising lesson {@lesson} {@course}", next->lessonId, courseId);
    lesson = next;
    exerciseState->activeLesson.Set(next);
    exerciseState->activeCourse.Set(course);
    exerciseState->activeGoal.Set(goal);
    exerciseState->studyType = StudyType::Regular;
    exerciseState->userLevel = ExerciseState::GetUserLevelFromGoalLevel(goal->level);
    exerciseState->goalLevel = *goal->level;
}

Routine DashboardController::OnResponse(Ref<StartExerciseResponse> response) {
    log.Debug("OnResponse {session}", response->sessionId.OrEmpty());
    try {
        co_await splash->LoadLesson(Scene::ExerciseScene);
        if (!response->sessionSplash) {
            StartLesson();
            co_return;
        }
        co_await First<bool>(sessionItemProvider->OnItemReady(), [](bool itemReady) { return itemReady; });
        ShowLessonSplash(*response->sessionSplash);
    } catch (const std::exception&) {
        OnError(std::current_exception(), startExercise);
    }
}

void DashboardController::ShowLessonSplash(const SessionSplash& texts) {
    log.Debug("ShowLessonSplash");
    splash->Fill([&](ScreenLessonStartBase& screen) {
        dynamic_cast<ScreenLesson&>(screen).SetData(
            {.lessonNumber = lesson->lessonNumber,
             .sessionSplash = Make(SessionSplash(texts)),
             .onClickedNext = splash->start.Guard([this] { StartLesson(); }),
             .onClickedBack = [this] { HideLessonSplash(); },
             .reviewComplete = texts.reviewDone});
    });
}

void DashboardController::StartLesson() {
    sceneChanger->SwitchScene(Scene::ExerciseScene, true);
    content->GetOrAdd<Engine::Group>().blocksTouches = false; // the dashboard takes no more taps
}

bool DashboardController::IsLessonScreenReady() const {
    return LessonScreen() && LessonScreen()->IsReady();
}

} // namespace Tavro::UI
