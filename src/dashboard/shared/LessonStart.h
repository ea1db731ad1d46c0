#pragma once

#include "core/util/Scene.h"
#include "dashboard/shared/LessonSession.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro {
class ErrorHandler;
class SceneChanger;
} // namespace Tavro

namespace Tavro::UI {

class DashboardControllerBase;
class LessonSplashPresenter;
class MuteSwitchUtil;
class ScreenLessonStartBase;

/// The way from a tap on a dashboard into a lesson: asks for a session, shows the splash, makes the lesson's
/// scene behind it and leads there. A dashboard says what is its own:
///
///     auto& screen = screenLessonFactory->Create(*content);
///     lessonStart.Start(*splash, screen, {
///         .lesson = {.goal = goal, .course = course, .lesson = lesson},
///         .fill = [&screen](const LessonStart::Splash& says) {
///             screen.SetData({.sessionSplash = says.texts, .onClickedNext = says.onClickedNext, ...});
///         }});
///
/// Whatever fails reaches the dashboard's `OnError`, whose popup takes the splash away. Closing the splash
/// ends all that was started here, at any time.
class LessonStart : public Owner {
public:
    /// What the splash shows and does.
    struct Splash {
        Model::Ref<Model::SessionSplash> texts;
        std::function<void()> onClickedNext;
        std::function<void()> onClickedBack;
    };

    struct Way {
        NextLesson lesson;
        Scene scene = Scene::ExerciseScene;
        /// Called once the lesson is ready. Without it nothing is to be read: the lesson begins by itself.
        std::function<void(const Splash&)> fill;
        /// The learner is about to leave for the lesson.
        std::function<void()> beforeScene;
        /// What the splash's button does in place of the lesson. It is asked about each answer; an absent one
        /// means that there is nothing to study. Where it gives nothing, the lesson comes as usual, or there
        /// is an error without a session. The splash has no texts then, and no scene is made behind it.
        std::function<std::function<void()>(const Model::Ref<Model::StartExerciseResponse>&)> detour;
    };

    explicit LessonStart(DashboardControllerBase& dashboard);

    /// Once the splash has begun to slide in, the page takes no more taps: two of them start one lesson.
    void Start(LessonSplashPresenter& splash, ScreenLessonStartBase& screen, Way way);
    /// From a detour that ends before exercises after all: the lesson comes as usual. Ends when it is there.
    Routine GoOn();

private:
    void OnAnswer(const Engine::Outcome<Model::Ref<Model::StartExerciseResponse>>& answer);
    bool TakeDetour(const Model::Ref<Model::StartExerciseResponse>& answer);
    Routine LoadLesson();
    void Fill(const Model::Ref<Model::SessionSplash>& texts, std::function<void()> onClickedNext);
    void BeginLesson();
    void Fail(const std::exception_ptr& error);

    DashboardControllerBase& dashboard;
    Handle<LessonSplashPresenter> splash;
    Way way;
    ScreenRun run; ///< a splash may outlive its dashboard

    LessonSession session;
    Inject<ExerciseState> exerciseState;
    Inject<ObservableSessionItemProvider> sessionItemProvider;
    Inject<SceneChanger> sceneChanger;
    Inject<ErrorHandler> errorHandler;
    Inject<MuteSwitchUtil> muteSwitch;
};

} // namespace Tavro::UI
