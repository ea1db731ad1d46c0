#pragma once

#include "core/log/Logger.h"
#include "dashboard/shared/ScrollViewBase.h"
#include "engine/scene/Factory.h"
#include "model/service/Dashboard.h"

namespace Tavro {
class DashboardState;
class ExerciseState;
class LocalizationContext;
class TavroAnalytics;
class TutorialTracker;
} // namespace Tavro

namespace Tavro::UI {

class AnimatedLogo;
class CourseViewDashboard;
class FlowTutorialController;
class GoalSelectorDashboard;
class GoalViewDashboard;
class PopupCanvas;
class PopupGeneric;

/// The body of the classic dashboard: the active goal with its courses, and below it the way to other goals.
class ScrollViewGoals : public ScrollViewBase {
public:
    struct Data {
        Model::List<Model::Ref<Model::Goal>> goals;
        bool instant = false; ///< the learner comes from a lesson: its course opens
        Handle<AnimatedLogo> animatedLogo;
        std::function<void(const Model::Ref<Model::Goal>&, const Model::Ref<Model::Course>&,
                           const Model::Ref<Model::Lesson>&)>
            onStartExercise;
    };
    void SetGoals(Data next);

    /// Of the active goal; null without one.
    Handle<Node> GoalImage() const;
    /// Slides down to the other goals, unless the learner scrolls meanwhile.
    void ScrollToGoals();

private:
    static constexpr Logger log = LogFactory::Create<ScrollViewGoals>();

    void Look(Build b) override;
    void OnCreated() override;
    void CreateContent(bool goalChanged, bool instant);
    void ExpandCourse(int courseId);
    int CourseOfInterest() const;

    void ShowCourseContinueTutorial(float delay);
    Routine ShowTutorialLater(float delay);
    void ShowTutorialNow();

    /// Null without such a goal.
    Model::Ref<Model::Goal> FindGoal(int goalId) const;
    Model::Ref<Model::Course> FindCourse(int courseId) const;
    void OnStartCourse(int goalId, int courseId);
    void OnStartCourseHack(int goalId, int courseId, int lessonIndex);
    void ChangeActiveGoal(int goalId);
    void DoChangeActiveGoal(int goalId);

    Handle<Node> goalsContainer;
    Handle<GoalViewDashboard> view;

    Inject<FlowTutorialController> tutorialController;
    Inject<LocalizationContext> localizationContext;
    Inject<Factory<GoalViewDashboard>> dashboardGoalViewFactory;
    Inject<Factory<GoalSelectorDashboard>> goalSelectorFactory;
    Inject<Factory<PopupGeneric>, "twoButtonLink"> popupFactory;
    Inject<PopupCanvas> popupCanvas;
    Inject<DashboardState> dashboardState;
    Inject<ExerciseState> exerciseState;
    Inject<TutorialTracker> tutorialTracker;
    Inject<TavroAnalytics> tavroAnalytics;

    Data data;
    RoutineSlot tutorial;
    RoutineSlot stopping;
    TweenSlot scrolling;
};

/// The card that a hint invites to tap: that of the last lesson, else the first with something to do. None
/// once a card is open.
CourseViewDashboard* CourseToContinue(const GoalViewDashboard& goal, int courseOfInterest);

} // namespace Tavro::UI
