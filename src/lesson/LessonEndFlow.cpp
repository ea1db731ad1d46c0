#include "lesson/LessonEndFlow.h"

#include "core/device/RequestStoreReview.h"
#include "core/localisation/LocalizationContext.h"
#include "core/preferences/UserPreferences.h"
#include "engine/device/Random.h"
#include "lesson/FlowExerciseController.h"
#include "lesson/screens/ScreenCourseCompletion.h"
#include "lesson/screens/ScreenLessonEnd.h"
#include "model/content/ExerciseExtensions.h"
#include "model/record/Record.h"
#include "model/service/User.h"
#include "session/AuthenticateUser.h"
#include "session/state/DashboardState.h"
#include "session/state/ExerciseState.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

#include <algorithm>

namespace Tavro::UI {

using Model::Ref;

LessonEndFlow::LessonEndFlow(FlowExerciseController& flow) : flow(flow) {}
LessonEndFlow::~LessonEndFlow() = default;

template<class Page>
void LessonEndFlow::Show(const Factory<Page>& factory, typename Page::Data data) {
    Page& page = factory.Create(flow.ScreenParent());
    page.SetData(std::move(data));
    flow.Show(page);
}

LessonFacts LessonEndFlow::Facts() const {
    auto goals = dashboardState->Goals();
    LessonFacts now{.course = exerciseState->activeCourse.Get(), .lessonId = lesson->lessonId};
    auto goal = std::ranges::find_if(goals, [&](auto& one) { return one && one->id == lesson->goalId; });
    if (goal != goals.end()) now.goal = *goal;

    now.hasPersonalizedDashboard = authenticateUser->HasPersonalizedDashboard();
    if (!now.hasPersonalizedDashboard) return now;
    auto& dashboard = *personalizedDashboardState;
    now.practiceDay = dashboard.GetPracticeDayNumber();
    now.lessonIndex = dashboard.GetPracticeDayActiveLessonIndex();
    now.lessonsOfDay = int(dashboard.GetPracticeDayLessons().size());
    now.skillArea = dashboard.GetSkillAreaForCurrentStep();
    now.hasWeekOne = authenticateUser->IsPDv6plus() && dashboard.WeekOneDashboardResponse();
    now.levelProgress = dashboard.GetActiveUserProgramProgress();
    now.weekProgress = dashboard.GetWeeklyGoalProgress();
    return now;
}

// ---- How it went

void LessonEndFlow::Begin(const Ref<Model::SessionEndReport>&) {
    facts = Facts();
    ShowCompletionScreen();
}

void LessonEndFlow::ShowCompletionScreen() {
    LessonEnd end = EndOf(facts);
    Track(end);
    switch (end.page) {
    case LessonEnd::Page::CourseCompletion: return ShowCourseCompleted(end);
    case LessonEnd::Page::LessonEnd: return ShowLessonCompleted(end);
    case LessonEnd::Page::PracticeDay: return ShowPracticeDay(end);
    case LessonEnd::Page::SkillArea: return ShowPracticeDay(end);
    }
}

void LessonEndFlow::Track(const LessonEnd& end) const {
    if (!facts.hasPersonalizedDashboard) return;
    auto features = loginState->Features();
    std::string version = features && features->personalizedDashboard
                              ? features->personalizedDashboard->version.OrEmpty()
                              : std::string();
    if (end.completesDay) tavroAnalytics->TrackPersonalisedDashboardDayComplete(version, facts.practiceDay);
    if (end.completesLevel)
        tavroAnalytics->TrackPersonalisedDashboardLevelComplete(
            version, personalizedDashboardState->GetActiveUserProgramLevel());
    if (end.completesWeek) tavroAnalytics->TrackPersonalisedDashboardWeekComplete(version);
}

static Ref<Model::Progress> Share(const LessonEnd& end) {
    return Make(Model::Progress{.numerator = end.done, .denominator = end.total});
}

void LessonEndFlow::ShowCourseCompleted(const LessonEnd& end) {
    Show(*screenCourseCompletionFactory,
         {.courseName = facts.course->name.OrEmpty(), .progress = Share(end), .onClickedContinue = [this] {
              ShowRatingOrDashboard();
              GoOnWithNextCourse();
          }});
}

void LessonEndFlow::GoOnWithNextCourse() const {
    auto goals = dashboardState->Goals();
    int chosen = dashboardState->activeGoal.Get();
    auto goal = std::ranges::find_if(goals, [&](auto& one) { return one && one->id == chosen; });
    if (goal == goals.end()) return;
    if (auto next = NextCourse(*goal, lesson->courseId)) exerciseState->activeCourse.Set(next);
}

void LessonEndFlow::ShowLessonCompleted(const LessonEnd& end) {
    auto& played = exerciseState->activeLesson.Get();
    Show(*screenLessonEndFactory,
         {.courseName = facts.course ? facts.course->name.OrEmpty() : "",
          .lessonName = localizationContext->GetString("Lesson {0}", played ? played->lessonNumber : 1),
          .progress = Share(end),
          .onClickedContinue = [this] { ShowRatingOrDashboard(); },
          .sessionSplash = lesson->splash});
}

void LessonEndFlow::ShowPracticeDay(const LessonEnd& end) {
    Show(*screenLessonEndPDFactory, {.practiceDay = facts.practiceDay,
                                     .lessonNumber = end.done,
                                     .lessonNumberMax = end.total,
                                     .lessonName = localizationContext->GetString("Lesson"),
                                     .onClickedContinue = [this] { ShowRatingOrDashboard(); },
                                     .sessionSplash = lesson->splash});
}

// ---- How the learner found it

void LessonEndFlow::ShowRatingOrDashboard() {
    flow.ReturnToDashboard();
}

} // namespace Tavro::UI
