/*
 * Runs the scrolling page of the active goal, with the selector for other goals at its end.
 * SetGoals stores the data and CreateContent builds the page from it and from the active goal in
 * DashboardState. Taps on cards come back here to open a card or to start a lesson, and after most
 * changes the hint at a course is worked out again. A new goal goes through a popup and the
 * animated logo before the content is rebuilt.
 */
#include "dashboard/classic/ScrollViewGoals.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/localisation/LocalizationContext.h"
#include "core/preferences/TutorialTracker.h"
#include "dashboard/classic/GoalSelectorDashboard.h"
#include "dashboard/classic/GoalViewDashboard.h"
#include "engine/text/Markup.h"
#include "lesson/FlowTutorialController.h"
#include "session/state/DashboardState.h"
#include "session/state/ExerciseState.h"
#include "ui/UIExtensions.h"
#include "ui/overlays/PopupGeneric.h"
#include "ui/screens/PopupCanvas.h"
#include "ui/widgets/AnimatedLogo.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Listeners.h"

#include <algorithm>

namespace Tavro::UI {

using Model::Ref;

namespace {

constexpr float roomAtTheEnd = 46;
constexpr float secondsUntilHint = 1;
constexpr float secondsBeforeScrolling = 0.3f;
constexpr float secondsToGoals = 2;
constexpr float curtainSeconds = 1;

} // namespace

void ScrollViewGoals::Look(Build b) {
    goalsContainer = LookOfPage(b, roomAtTheEnd);
    // A drag by the learner ends the automatic scroll to the goals, which would otherwise pull
    // against the finger.
    scrollRect->node.Add<DragListener>().SetData({.onBegin = [this] { scrolling = Tween(); }});
    FadeLowerEdge(b);
}

void ScrollViewGoals::OnCreated() {
    ScrollViewBase::OnCreated();
    // The hint holds text that was already translated, so it has to be shown again in the new
    // language.
    localizationContext->uiLanguage.Changes(life, [this](auto&) { ShowCourseContinueTutorial(0); });
}

Handle<Node> ScrollViewGoals::GoalImage() const {
    // Null while there is no page, for instance before the first goals arrive.
    return view ? Handle<Node>(view->GoalImageFetcher().node) : nullptr;
}

// ---- Content

void ScrollViewGoals::SetGoals(Data next) {
    data = std::move(next);
    CreateContent(false, data.instant);
}

Ref<Model::Goal> ScrollViewGoals::FindGoal(int goalId) const {
    auto found = std::ranges::find(data.goals, goalId, [](auto& goal) { return goal->id; });
    return found == data.goals.end() ? nullptr : *found;
}

void ScrollViewGoals::CreateContent(bool goalChanged, bool instant) {
    tutorialController->Init();
    // Takes away the old page and its selector. When the active goal isn't among the goals, the
    // container stays empty and there is no selector either.
    goalsContainer->DestroyChildren();
    auto goal = FindGoal(dashboardState->activeGoal.Get());
    if (!goal) return;
    view = dashboardGoalViewFactory->Create(*goalsContainer);
    view->SetData({.goal = goal,
                   .onStartCourse = [this](int goal, int course) { OnStartCourse(goal, course); },
                   .onExpandCollapse = [this](int course) { ExpandCourse(course); },
                   .onLongPress = [this](int goal, int course,
                                         int lesson) { OnStartCourseHack(goal, course, lesson); }});

    if (tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::DashboardTutorial)) {
        tavroAnalytics->ShowTutorial(TutorialType::DashboardTutorial);
        ShowCourseContinueTutorial(0);
    } else if (CourseOfInterest() > 0 && !goalChanged && instant) {
        // Not done after a change of goal, because the last course may belong to the goal that was
        // just left.
        ExpandCourse(CourseOfInterest());
    } else {
        ShowCourseContinueTutorial(0);
        // 1 is the top of the page; ScrollToGoals moves to 0, the other end.
        SetScrollPos(1);
    }

    // Created after the page, so that it comes last in the container. It is built anew with each
    // page.
    goalSelectorFactory->Create(*goalsContainer)
        .SetData({.goals = data.goals, .onChangeGoal = [this](int id) { ChangeActiveGoal(id); }});
}

/// That of the last lesson, else the one that the backend names.
int ScrollViewGoals::CourseOfInterest() const {
    auto& last = exerciseState->activeCourse.Get();
    // The result is an id, not a position; CreateContent takes 0 or less as no course.
    return last ? last->id : dashboardState->activeCourse.Get();
}

void ScrollViewGoals::ExpandCourse(int courseId) {
    view->ExpandCourse(courseId);
    // The card is brought to the centre both when it opens and when it closes.
    if (auto* card = view->GetCourseView(courseId))
        ScrollToCenterCo(card->node, animationParams->dashboardExpandCollapseDuration);
    else
        log.Debug("Course view CourseID {0} returned null for autoscroll", courseId);
    // Asked for in either case, but CourseToContinue gives null while a card is open. The hint
    // therefore appears only if the tap has left them all closed.
    ShowCourseContinueTutorial(secondsUntilHint);
    stopping = StopScrolling();
}

void ScrollViewGoals::ScrollToGoals() {
    // Sets off after 0.3 seconds and arrives 2 seconds later, unless a drag ends it first.
    scrolling =
        Play(To(*this, &ScrollViewGoals::ScrollPos, &ScrollViewGoals::SetScrollPos, 0.f, secondsToGoals)
                 .Ease(Easing::OutCubic)
                 .Delay(secondsBeforeScrolling));
}

// ---- The hint that points at a course

CourseViewDashboard* CourseToContinue(const GoalViewDashboard& goal, int courseOfInterest) {
    // An open card needs no hint.
    if (goal.ExpandedCourse()) return nullptr;
    auto* last = goal.GetCourseView(courseOfInterest);
    // The last course is preferred as long as it isn't completed. Otherwise, or if this goal has
    // no such course, it is the first uncompleted one, and null when nothing is left to do.
    return last && !last->CourseCompleted() ? last : goal.RecommendedCourseView();
}

void ScrollViewGoals::ShowCourseContinueTutorial(float delay) {
    // The old hint goes at once, even if the new one has to wait or turns out not to be needed.
    tutorialController->HideTooltips();
    tutorial = ShowTutorialLater(delay);
}

Routine ScrollViewGoals::ShowTutorialLater(float delay) {
    co_await Seconds(delay);
    ShowTutorialNow();
}

// Chooses the course when the delay is over, not when the hint was asked for, so a card opened in
// the meantime still prevents it.
void ScrollViewGoals::ShowTutorialNow() {
    auto* card = view ? CourseToContinue(*view, CourseOfInterest()) : nullptr;
    if (!card) return;
    tutorialController->RemoveOldTips();
    tutorialController->ShowTooltipRight({.text = card->CourseStarted()
                                                      ? localizationContext->GetString("Continue")
                                                      : localizationContext->GetString("Tap to begin"),
                                          .target = card->CourseMainInfoRect(),
                                          .showPrimaryClickIndicator = true});
}

// ---- Lessons

Ref<Model::Course> ScrollViewGoals::FindCourse(int courseId) const {
    log.Debug("Course clicked {courseId}", courseId);
    // Searches all goals, not just the active one. If a course stands in several, the first is
    // returned.
    for (auto& goal : data.goals)
        for (auto& course : goal->courses)
            if (course->id == courseId) return course;
    log.Error("Cannot find course for {courseId}", courseId);
    return nullptr;
}

void ScrollViewGoals::OnStartCourse(int goalId, int courseId) {
    auto course = FindCourse(courseId);
    if (!course) return;
    // Takes the first lesson that isn't completed, in course order: if the first two of five are
    // done, the third starts. If all are done, this is logged and nothing starts.
    auto next = std::ranges::find_if(
        course->lessons, [](auto& lesson) { return lesson->status != Model::LessonStatus::Completed; });
    if (next == course->lessons.end())
        return log.Error("Cannot find lesson that wasn't done for {courseId}", courseId);
    data.onStartExercise(FindGoal(goalId), course, *next);
}

/// The marks of long courses go on beyond the last lesson.
void ScrollViewGoals::OnStartCourseHack(int goalId, int courseId, int lessonIndex) {
    auto course = FindCourse(courseId);
    // As an unsigned number a negative index becomes huge, so one comparison turns away both ends.
    if (course && size_t(lessonIndex) < course->lessons.size())
        data.onStartExercise(FindGoal(goalId), course, course->lessons[size_t(lessonIndex)]);
}

// ---- Another goal

void ScrollViewGoals::ChangeActiveGoal(int goalId) {
    log.Debug("ChangeActiveGoal to {goalId}", goalId);
    auto& popup = popupFactory->Create(popupCanvas->Parent());
    // Holds a handle rather than a reference, because the popup may be gone by the time a button's
    // action runs.
    auto hide = [shown = Handle<PopupGeneric>(popup)] {
        if (shown) shown->Hide();
    };
    // The goal must be among the goals in the data, since its name is read here; the selector gets
    // the same list. The name is escaped so that its characters aren't taken for markup.
    popup.SetData({.titleText = localizationContext->GetString("Change your goal?"),
                   .contentText = localizationContext->GetString(
                       "You'll go on with \"{0}\". Your progress in all goals is kept.",
                       EscapeMarkup(FindGoal(goalId)->name.OrEmpty())),
                   .buttonText = localizationContext->GetString("Change goal"),
                   .secondButtonText = localizationContext->GetString("Not now"),
                   .secondButtonAction = hide,
                   .onOk =
                       [self = Handle<ScrollViewGoals>(this), hide, goalId] {
                           // Closes the popup first. The page may have gone while the question was
                           // open, so it is checked before the change.
                           hide();
                           if (self) self->DoChangeActiveGoal(goalId);
                       },
                   .onClose = hide});
    popup.Show();
}

void ScrollViewGoals::DoChangeActiveGoal(int goalId) {
    data.animatedLogo->Inverse([self = Handle<ScrollViewGoals>(this), goalId] {
        // Runs later, when the page may no longer exist.
        if (!self) return;
        // A new answer may have come without it.
        if (self->FindGoal(goalId)) {
            // Has to come before CreateContent, which looks up the goal to show from this value.
            self->dashboardState->activeGoal.Set(goalId);
            self->CreateContent(true, false);
        }
        // Done even when the goal has disappeared, so that the logo's animation is continued in
        // both cases. The picture is asked for after the rebuild, to get that of the new page.
        self->data.animatedLogo->SetAndAnimate(self->GoalImage(), curtainSeconds, curtainSeconds);
    });
}

} // namespace Tavro::UI
