#pragma once

#include "dashboard/shared/DashboardControllerBase.h"
#include "dashboard/shared/LessonSplashPresenter.h"
#include "model/service/StartingLevelDashboard.h"
#include "placement/lessons/TestLessonStart.h"

namespace Tavro {
struct ApplicationStateSignals;
class DashboardState;
class ErrorHandler;
class PersonalizedDashboardState;
class StartingLevelTestStateV2;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class FlowStartingLevelController;
class MuteSwitchUtil;
class ScreenLesson;
class ScrollViewStartingLevel;

/// The dashboard of the starting-level test. Leads into its flows and lessons, and at the end to the
/// dashboard that the learner has from then on.
class StartingLevelDashboardController : public DashboardControllerBase {
public:
    StartingLevelDashboardController();
    ~StartingLevelDashboardController() override;

    void LogOut() override;
    void HideLessonSplash() override;

private:
    static constexpr Logger log = LogFactory::Create<StartingLevelDashboardController>();

    void LookOfPage(Build b) override;
    void OnFirstFrame() override;
    std::string GetViewNameForAnalytics() const override { return "SLT_dashboard"; }
    void ShowLoginPopupAndGoBackToSignupScene(const std::string& requestName) override;

    StartingLevelTestState& State() const;
    Scene ExerciseSceneOfThisVersion() const;
    void ShowItems();
    void GoOnWithFlow();

    // ---- Flows
    void OnStartExercise(const Model::StartingLevelDashboardItem& item);
    void StartInfoFlow(int id, std::function<void()> onEnd);
    void OnBackToHere();
    void OnFlowBackButton();
    void SlideContent(float from, float to);

    // ---- Lessons
    void StartExercise();
    Routine LoadLesson();

    // ---- The end of the test
    void PostFlow();
    Routine EndTest();
    void FetchDashboard();
    Routine LeaveTo(Scene scene);

    Handle<ScrollViewStartingLevel> scrollViewGoals;
    Handle<LessonSplashPresenter> ownSplash; ///< up to version 3; later the flow has it
    Handle<LessonSplashPresenter> splash;
    TweenSlot slide;
    RoutineSlot ending;

    Inject<StartingLevelTestState> sltV1;
    Inject<StartingLevelTestStateV2> sltV2;
    Inject<FlowStartingLevelController> flowController;
    Inject<Factory<ScreenLesson>> screenLessonFactory;
    Inject<AuthenticateUser> authenticateUser;
    Inject<DashboardState> dashboardState;
    Inject<PersonalizedDashboardState> personalizedDashboardState;
    Inject<ObservableSessionItemProvider> sessionItemProvider;
    Inject<ErrorHandler> errorHandler;
    Inject<MuteSwitchUtil> muteSwitch;
    Inject<AnimationParams> animationParams;
    Inject<ApplicationStateSignals> signals;
    Inject<const BuildSettings> buildSettings;
    TestLessonStart lessonStart;
};

} // namespace Tavro::UI
