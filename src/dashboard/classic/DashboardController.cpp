#include "dashboard/classic/DashboardController.h"

#include "dashboard/classic/ScrollViewGoals.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "lesson/screens/ScreenLesson.h"
#include "session/ApplicationStateSignals.h"
#include "session/SceneChanger.h"
#include "session/state/DashboardState.h"
#include "session/state/ErrorHandler.h"
#include "session/state/ExerciseState.h"
#include "ui/widgets/AnimatedLogo.h"

namespace Tavro::UI {

using namespace Model;

static constexpr float logoSeconds = 1;

void DashboardController::LookOfPage(Build b) {
    scrollViewGoals = b.Inset({}).Add<ScrollViewGoals>();
    splash = b.Target().Add<LessonSplashPresenter>(scrollViewGoals->node);

    AddMenuButton(Build(scrollViewGoals->Page()));
}

// ---- Start

void DashboardController::OnFirstFrame() {
    DashboardControllerBase::OnFirstFrame();
    try {
        dashboardMenu->SetData({.scrollToBottom = [this] { scrollViewGoals->ScrollToGoals(); }});
        ShowGoals();
        Start();
    } catch (...) {
        errorHandler->DoErrorAction("Dasboard controller", std::current_exception());
    }
    signals->dashboardLoadedSignal.Fire(Handle<DashboardController>(this));
}

void DashboardController::ShowGoals() {
    bool fromLesson = CameFromLesson();
    if (fromLesson) animatedLogo->Hide();
    scrollViewGoals->SetGoals({.goals = dashboardState->Goals(),
                               .instant = fromLesson,
                               .animatedLogo = animatedLogo,
                               .onStartExercise = [this](auto& goal, auto& course, auto& lesson) {
                                   OnStartExercise(goal, course, lesson);
                               }});
}

void DashboardController::OnReady() {
    DashboardControllerBase::OnReady();
    animatedLogo->SetAndAnimate(scrollViewGoals->GoalImage(), logoSeconds, 0);
}

// ---- The way into a lesson

void DashboardController::OnStartExercise(const Ref<Goal>& goal, const Ref<Course>& course,
                                          const Ref<Lesson>& lesson) {
    auto& screen = screenLessonFactory->Create(*content);
    lessonStart.Start(*splash, screen,
                      {.lesson = {.goal = goal,
                                  .course = course,
                                  .lesson = lesson,
                                  .userLevel = ExerciseState::GetUserLevelFromGoalLevel(goal->level),
                                  .goalLevel = *goal->level},
                       .fill = [&screen, number = lesson->lessonNumber](const LessonStart::Splash& says) {
                           screen.SetData({.lessonNumber = number,
                                           .sessionSplash = says.texts,
                                           .onClickedNext = says.onClickedNext,
                                           .onClickedBack = says.onClickedBack,
                                           .reviewComplete = says.texts->reviewDone});
                       }});
}

} // namespace Tavro::UI
