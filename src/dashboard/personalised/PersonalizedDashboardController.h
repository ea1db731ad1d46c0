#pragma once

#include "dashboard/personalised/PersonalizedLessons.h"
#include "dashboard/shared/DashboardControllerBase.h"
#include "dashboard/shared/LessonStart.h"
#include "session/FeatureGates.h"

namespace Engine {
class Clock;
}

namespace Tavro {
struct ApplicationStateSignals;
class ObservableSessionItemProvider;
class PersonalizedDashboardState;
} // namespace Tavro

namespace Tavro::UI {

class DashboardLayout;
class FlowTutorialController;
class InfoFlow;
class ScreenLessonPD;
class ScreenLessonSkillBased;
class ScrollViewPdV3;

/// The dashboard of a learner with a programme. Which layout fills its page follows from the backend's
/// answer; each answer makes the page anew.
class PersonalizedDashboardController : public DashboardControllerBase {
public:
    void HideLessonSplash() override;

private:
    void LookOfPage(Build content) override;
    void OnFirstFrame() override;
    void OnReady() override;
    std::string GetViewNameForAnalytics() const override { return "personalized_dashboard"; }
    void ShowLoginPopupAndGoBackToSignupScene(const std::string& requestName) override;

    void UpdateUI();
    void ShowNextDay();

    // ---- Lessons
    void OnStartExercise(const PersonalizedLesson& lesson);
    Model::StudyType StudyTypeOf(const Model::PersonalizedDashboardLesson& lesson) const;
    /// What the splash's button does where there is no lesson after all.
    std::function<void()> Detour(const Model::Ref<Model::StartExerciseResponse>& answer);
    void GoOnWithoutLesson();
    Routine SkipRoleplays();
    void Refresh();

    // ---- Pages to read
    void OnStartInfoFlow(int flowId);
    void OnMoveBackToDashboard();
    /// Back to the dashboard.
    void LeavePages();
    void EndFirstWeek();
    Routine OpenLogo();

    Handle<ScrollViewPdV3> page;
    Handle<DashboardLayout> layout;
    bool ready = false; ///< the learner sees the page
    /// What an info flow has put over it.
    enum class Cover { None, Pages, ClosedLogo } cover = Cover::None;

    Inject<PersonalizedDashboardState> state;
    Inject<ObservableSessionItemProvider> sessionItemProvider;
    Inject<UserPreferences> userPreferences;
    Inject<Clock> clock;
    Inject<FlowTutorialController> tutorialController;
    Inject<ApplicationStateSignals> signals;
    Inject<Factory<ScreenLessonPD>> screenLessonPDFactory;
    Inject<Factory<ScreenLessonSkillBased>> screenLessonSkillBasedFactory;
    Inject<InfoFlow> infoFlowController;
    FeatureGates gates;
    LessonStart lessonStart{*this};
    RoutineSlot endOfWeek;
};

} // namespace Tavro::UI
