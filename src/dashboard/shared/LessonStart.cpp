/*
 * Leads from a tap to the lesson's scene. `Start` opens the splash and asks for a session; the
 * answer then leads to a detour, to an error or to `LoadLesson`, which fills the splash or begins
 * the lesson directly. All steps hang on `run`, which ends together with the splash's `start`, so
 * closing the splash stops what is still pending.
 */
#include "dashboard/shared/LessonStart.h"

#include "core/util/Errors.h"
#include "dashboard/shared/DashboardControllerBase.h"
#include "dashboard/shared/LessonSplashPresenter.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "media/sounds/MuteSwitchUtil.h"
#include "session/SceneChanger.h"
#include "session/state/ErrorHandler.h"
#include "session/state/ExerciseState.h"

namespace Tavro::UI {

using namespace Model;

static constexpr float skeletonStays = 0.3f; // where the lesson begins by itself

LessonStart::LessonStart(DashboardControllerBase& dashboard) : dashboard(dashboard) {}

void LessonStart::Start(LessonSplashPresenter& presenter, ScreenLessonStartBase& screen, Way next) {
    way = std::move(next);
    splash = presenter;
    BoundAction<> goBack{dashboard, [&page = dashboard] { page.HideLessonSplash(); }};
    splash->Open(screen, way.fill ? ScreenSkeleton::Style::Lesson : ScreenSkeleton::Style::Exercise, goBack);
    run.Begin();
    // Only after `Open`, which closes the previous splash and begins `start` anew. Tied earlier,
    // `run` would hang on the start before this one.
    run.EndWith(splash->start);
    session.Start(way.lesson).Subscribe(run.life, [this](auto answer) { OnAnswer(answer); });
    errorHandler->errorAction = goBack;
    muteSwitch->EnforceMuteSwitch();
}

void LessonStart::OnAnswer(const Outcome<Ref<StartExerciseResponse>>& answer) {
    // An answer or a 204 may lead to a detour, and with a 204 the detour is asked with null. A
    // status of 500 goes straight to `Fail`, as does a 204 for which the detour gives nothing.
    bool mayDetour = !answer.error || StatusOf(answer.error) == 204;
    if (mayDetour && TakeDetour(answer.value.value_or(nullptr))) return;
    if (answer.error) return Fail(answer.error);
    GoOn();
}

bool LessonStart::TakeDetour(const Ref<StartExerciseResponse>& answer) {
    // A way with a `detour` needs `fill` as well, because the detour's button reaches the splash
    // through it.
    auto onClickedNext = way.detour ? way.detour(answer) : nullptr;
    if (!onClickedNext) return false;
    Fill(Make(SessionSplash{.reviewDone = true}), std::move(onClickedNext));
    return true;
}

Routine LessonStart::GoOn() {
    return run.Keep(LoadLesson());
}

Routine LessonStart::LoadLesson() {
    try {
        co_await splash->LoadLesson(way.scene);
        // Read after the scene has loaded. Only a lesson with texts waits for its item here.
        auto texts = exerciseState->SessionSplash();
        if (texts)
            co_await First<bool>(sessionItemProvider->OnItemReady(),
                                 [](bool itemReady) { return itemReady; });
        // It takes both to stop at the splash: texts without `fill`, or `fill` without texts,
        // begin the lesson at once.
        if (texts && way.fill)
            Fill(texts, [this] { BeginLesson(); });
        else
            BeginLesson();
    } catch (const std::exception&) {
        // Reported here, so whoever awaits `GoOn` doesn't get the exception.
        Fail(std::current_exception());
    }
}

void LessonStart::Fill(const Ref<SessionSplash>& texts, std::function<void()> onClickedNext) {
    // Capturing by reference works because the presenter calls this before it returns, or not at
    // all.
    splash->Fill([&] {
        way.fill({.texts = texts,
                  .onClickedNext = run.Guard(std::move(onClickedNext)),
                  .onClickedBack = [&page = dashboard] { page.HideLessonSplash(); }});
    });
}

void LessonStart::BeginLesson() {
    if (way.beforeScene) way.beforeScene();
    splash->ShutOff();
    // Without `fill` the learner has seen only the skeleton, so it is given 0.3; otherwise the
    // delay is 0.
    sceneChanger->SwitchScene(way.scene, true, way.fill ? 0 : skeletonStays);
}

void LessonStart::Fail(const std::exception_ptr& error) {
    dashboard.OnError(error, "startExercise");
}

} // namespace Tavro::UI
