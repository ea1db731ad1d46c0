#pragma once

#include "dashboard/shared/DashboardControllerBase.h"
#include "dashboard/shared/LessonStart.h"
#include "lesson/WayToDashboard.h"
#include "model/service/StartingLevelDashboard.h"
#include "placement/state/TestInUse.h"

namespace Tavro {
struct ApplicationStateSignals;
class ErrorHandler;
struct ResumePoint;
class StartingLevelTestStateV2;
} // namespace Tavro

namespace Tavro::UI {

class FlowStartingLevelController;
class ScreenLesson;
class ScrollViewStartingLevel;

/// The dashboard of the starting-level test. Leads into its flows and lessons, and at the end to the
/// dashboard that the learner has from then on.
class StartingLevelDashboardController : public DashboardControllerBase {
public:
    void HideLessonSplash() override;

private:
    void LookOfPage(Build b) override;
    void OnFirstFrame() override;
    void OnReady() override;
    std::string GetViewNameForAnalytics() const override { return "SLT_dashboard"; }

    Scene ExerciseSceneOfThisVersion() const;
    void ShowItems();
    Routine GoOn(ResumePoint from);

    // ---- Flows
    void OnStartExercise(const Model::StartingLevelDashboardItem& item);
    void StartInfoFlow(int id, std::function<void()> onEnd);
    /// The flow that is shown next, or the one that is shown, ends here.
    void SetFlowEnd(std::function<void()> onEnd);
    void OnBackToHere();
    void OnFlowBackButton();
    void BackFromFlow();

    // ---- Lessons
    void StartExercise();

    // ---- The end of the test
    void PostFlow();
    void EndTest();

    Handle<ScrollViewStartingLevel> scrollViewGoals;
    Handle<LessonSplashPresenter> ownSplash; ///< up to version 3; later the flow has it

    TestInUse test;
    Inject<StartingLevelTestStateV2> sltV2;
    Inject<FlowStartingLevelController> flowController;
    Inject<Factory<ScreenLesson>> screenLessonFactory;
    Inject<AuthenticateUser> authenticateUser;
    Inject<ErrorHandler> errorHandler;
    Inject<ApplicationStateSignals> signals;
    LessonStart lessonStart{*this};
    WayToDashboard way{{.origin = "SLT_dashboard",
                        .onAnswer = [this] { HideSpinner(); },
                        .onFailure = [this] { HideSpinner(); },
                        .tryAgain =
                            [this] {
                                ShowSpinnerLater();
                                way.Go();
                            }}};
};

} // namespace Tavro::UI
