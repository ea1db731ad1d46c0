#pragma once

#include "dashboard/shared/DashboardControllerBase.h"
#include "dashboard/shared/LessonSplashPresenter.h"
#include "model/content/ExerciseExchange.h"
#include "model/service/Dashboard.h"

namespace Tavro {
struct ApplicationStateSignals;
class DashboardState;
class ErrorHandler;
class ExerciseState;
class GoalProvider;
class ObservableSessionItemProvider;
} // namespace Tavro

namespace Tavro::UI {

class LevelTestFlow;
class MuteSwitchUtil;
class ScreenLesson;
class ScrollViewGoals;

/// The classic dashboard: goals, their courses, and the way into the next lesson.
class DashboardController : public DashboardControllerBase {
public:
    DashboardController();
    ~DashboardController() override;

    void HideLessonSplash() override { splash->Close(); }

    // For the automatic player.
    bool IsLessonScreenReady() const;
    const Handle<ScreenLessonStartBase>& LessonScreen() const { return splash->Splash(); }

private:
    static constexpr Logger log = LogFactory::Create<DashboardController>();

    void LookOfPage(Build content) override;
    void OnFirstFrame() override;
    std::string GetViewNameForAnalytics() const override { return "dashboard"; }

    void ShowGoals();
    void OnReady();

    void OnStartExercise(int goalId, int courseId, const Model::Ref<Model::Lesson>& lesson);
    void FillExerciseState(int goalId, int courseId, const Model::Ref<Model::Lesson>& lesson);
    Routine OnResponse(Model::Ref<Model::StartExerciseResponse> response);
    void ShowLessonSplash(const Model::SessionSplash& content);
    void StartLesson();

    Handle<ScrollViewGoals> scrollViewGoals;
    Handle<LessonSplashPresenter> splash;

    Inject<DashboardState> dashboardState;
    Inject<GoalProvider> goalProvider;
    Inject<ObservableSessionItemProvider> sessionItemProvider;
    Inject<ExerciseState> exerciseState;
    Inject<Factory<ScreenLesson>> screenLessonFactory;
    InjectOptional<LevelTestFlow> flowController;
    Inject<ApplicationStateSignals> signals;
    Inject<ErrorHandler> errorHandler;
    Inject<MuteSwitchUtil> muteSwitch;

    Model::List<Model::Ref<Model::Goal>> goals;
    Model::Ref<Model::Lesson> lesson;
    Subscription ready;
};

} // namespace Tavro::UI
