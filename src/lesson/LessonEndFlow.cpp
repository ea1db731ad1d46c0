#include "lesson/LessonEndFlow.h"

#include "core/device/RequestStoreReview.h"
#include "core/localisation/LocalizationContext.h"
#include "core/preferences/UserPreferences.h"
#include "engine/device/Random.h"
#include "lesson/FlowExerciseController.h"
#include "lesson/LessonFeedback.h"
#include "lesson/screens/ScreenCourseCompletion.h"
#include "lesson/screens/ScreenFeedbackThankYou.h"
#include "lesson/screens/ScreenLessonEnd.h"
#include "lesson/screens/ScreenLessonFeedback.h"
#include "lesson/screens/ScreenLessonMastery.h"
#include "lesson/screens/ScreenLessonSkillBased.h"
#include "lesson/screens/ScreenRating.h"
#include "lesson/screens/ScreenRatingFeedback.h"
#include "model/content/ExerciseExtensions.h"
#include "model/record/Record.h"
#include "session/AuthenticateUser.h"
#include "session/FeatureVersions.h"
#include "session/state/DashboardState.h"
#include "session/state/ExerciseState.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

#include <algorithm>

namespace Tavro::UI {

using Model::Ref;

static constexpr float thanksAreRead = 1.6f;
static constexpr int best = 5;
static constexpr int oneIn = 5; // of the happiest learners, who are asked for words instead of a review
static constexpr auto difficultyPicture = "60";

LessonEndFlow::LessonEndFlow(FlowExerciseController& flow) : flow(flow) {}

template<class Page>
void LessonEndFlow::Show(const Factory<Page>& factory, typename Page::Data data) {
    Page& page = factory.Create(flow.ScreenParent());
    page.SetData(std::move(data));
    flow.Show(page);
}

LessonFacts LessonEndFlow::Facts() const {
    auto goals = dashboardState->Goals();
    LessonFacts now{.course = exerciseState->activeCourse.Get(), .lessonId = lesson->lessonId};
    auto goal = std::ranges::find_if(goals, [&](auto& one) { return one->id == lesson->goalId; });
    if (goal != goals.end()) now.goal = *goal;

    now.hasPersonalizedDashboard = exerciseState->IsFromPersonalizedDashboard();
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

void LessonEndFlow::Begin(const Ref<Model::SessionEndReport>& endReport) {
    facts = Facts();
    flow.HideTopBar();
    if (endReport && !userPreferences->ShouldSkipSpeaking(clock->Utc()))
        ShowLessonMastery(*endReport);
    else
        ShowCompletionScreen();
}

void LessonEndFlow::ShowLessonMastery(const Model::SessionEndReport& endReport) {
    Show(*screenLessonMasteryFactory,
         {.initialMasteryProgress = Model::AsFloat(endReport.initialPronunciationMastery),
          .overallMasteryProgress = Model::AsFloat(endReport.pronunciationMastery),
          .onContinue = [this] { ShowCompletionScreen(); },
          .onSendFeedback = [this](const std::string& text) { feedback->SendRemark(text); }});
}

void LessonEndFlow::ShowCompletionScreen() {
    LessonEnd end = EndOf(facts);
    Track(end);
    switch (end.page) {
    case LessonEnd::Page::CourseCompletion: return ShowCourseCompleted(end);
    case LessonEnd::Page::LessonEnd: return ShowLessonCompleted(end);
    case LessonEnd::Page::PracticeDay: return ShowPracticeDay(end);
    case LessonEnd::Page::SkillArea: return ShowSkillArea();
    }
}

void LessonEndFlow::Track(const LessonEnd& end) const {
    if (!facts.hasPersonalizedDashboard) return;
    std::string version = DashboardVersion(*loginState);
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
    auto goal = std::ranges::find_if(goals, [&](auto& one) { return one->id == chosen; });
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

void LessonEndFlow::ShowSkillArea() {
    auto& splash = lesson->splash;
    Show(*screenLessonSkillBasedFactory,
         {.title = splash && !splash->news.empty() ? splash->news[0].OrEmpty() : "",
          .skillArea = facts.skillArea,
          .onClickedNext =
              [this] {
                  if (personalizedDashboardState->IsInWeekOne() &&
                      facts.skillArea == Model::SkillArea::NotDefined)
                      personalizedDashboardState->IncreaseStep();
                  ShowRatingOrDashboard();
              },
          .sessionSplash = splash,
          .isCompleted = true});
}

// ---- How the learner found it

void LessonEndFlow::ShowRatingOrDashboard() {
    if (ratingIsDue) return;
    ratingIsDue = userPreferences->ShowRatingScreen();
    if (*ratingIsDue)
        AskForRating();
    else if (AsksForDifficulty(facts))
        AskForDifficulty();
    else
        flow.ReturnToDashboard();
}

void LessonEndFlow::AskForRating() {
    Show(*screenRatingFactory, {.onSubmitRating = [this](int rating) { OnRated(rating); },
                                .onReturnDashboard = [this] { flow.ReturnToDashboard(); }});
}

void LessonEndFlow::OnRated(int rating) {
    if (rating < best || random->Int(0, oneIn) == 0) return AskForRatingFeedback(rating);
    requestStoreReview->Request();
    ShowThankYou(false);
    feedback->SendRating(best, {});
}

void LessonEndFlow::AskForRatingFeedback(int rating) {
    Show(*screenRatingFeedbackFactory,
         {.title = localizationContext->GetString("Share feedback"),
          .description = localizationContext->GetString("Your feedback"),
          .onSendFeedback = [this, rating](const std::string& text) { feedback->SendRating(rating, text); },
          .onReturnToDashboard = [this] { flow.ReturnToDashboard(); }});
}

void LessonEndFlow::AskForDifficulty() {
    Show(*screenLessonFeedbackFactory,
         {.title = localizationContext->GetString("Lesson level"),
          .description = localizationContext->GetString("How did you find the level of the lesson?"),
          .imageId = difficultyPicture,
          .onOptionSelected = [this](int difficulty) {
              feedback->SendDifficulty(difficulty);
              tavroAnalytics->TrackFirstLessonFeedbackAnswer(difficulty, lesson->courseId, lesson->lessonId);
              ShowThankYou(true);
          }});
}

void LessonEndFlow::ShowThankYou(bool autoContinue) {
    Show(*screenRatingThankYouFactory,
         {.autoContinue = autoContinue, .onClickContinue = [this] { flow.ReturnToDashboard(); }});
    if (autoContinue) ReturnSoon();
}

Routine LessonEndFlow::ReturnSoon() {
    co_await Seconds(thanksAreRead);
    flow.ReturnToDashboard();
}

} // namespace Tavro::UI
