#pragma once

#include "engine/motion/Owner.h"
#include "engine/scene/Factory.h"
#include "lesson/LessonEnd.h"
#include "model/content/Envelope.h"
#include "ui/screens/Screen.h"

namespace Engine {
class Clock;
class Random;
} // namespace Engine
namespace Tavro {
class AuthenticateUser;
class DashboardState;
class ExerciseState;
class LocalizationContext;
class LoginState;
class PersonalizedDashboardState;
class RequestStoreReview;
class UserPreferences;
} // namespace Tavro

namespace Tavro::UI {

class FlowExerciseController;
class LessonFeedback;
class ScreenCourseCompletion;
class ScreenFeedbackThankYou;
class ScreenLessonEnd;
class ScreenLessonEndPD;
class ScreenLessonFeedback;
class ScreenLessonMastery;
class ScreenLessonSkillBased;
class ScreenRating;
class ScreenRatingFeedback;
struct LessonContext;

/// The pages after a lesson's last item: how well it went, that it is done, how the learner found it.
class LessonEndFlow : public Owner {
public:
    explicit LessonEndFlow(FlowExerciseController& flow);

    /// With a report on the learner's pronunciation, that comes first.
    void Begin(const Model::Ref<Model::SessionEndReport>& endReport);

private:
    LessonFacts Facts() const;
    template<class Page>
    void Show(const Factory<Page>& factory, typename Page::Data data);

    void ShowLessonMastery(const Model::SessionEndReport& endReport);
    void ShowCompletionScreen();
    void ShowCourseCompleted(const LessonEnd& end);
    void ShowLessonCompleted(const LessonEnd& end);
    void ShowPracticeDay(const LessonEnd& end);
    void ShowSkillArea();
    void Track(const LessonEnd& end) const;
    void GoOnWithNextCourse() const;

    void ShowRatingOrDashboard();
    void AskForRating();
    void OnRated(int rating);
    void AskForRatingFeedback(int rating);
    void AskForDifficulty();
    void ShowThankYou(bool autoContinue);
    Routine ReturnSoon();

    FlowExerciseController& flow;
    LessonFacts facts;
    std::optional<bool> ratingIsDue; ///< asking counts a lesson, so it is asked once

    Inject<Factory<ScreenLessonMastery>> screenLessonMasteryFactory;
    Inject<Factory<ScreenCourseCompletion>> screenCourseCompletionFactory;
    Inject<Factory<ScreenLessonEnd>> screenLessonEndFactory;
    Inject<Factory<ScreenLessonEndPD>> screenLessonEndPDFactory;
    Inject<Factory<ScreenLessonSkillBased>> screenLessonSkillBasedFactory;
    Inject<Factory<ScreenRating>> screenRatingFactory;
    Inject<Factory<ScreenRatingFeedback>> screenRatingFeedbackFactory;
    Inject<Factory<ScreenLessonFeedback>> screenLessonFeedbackFactory;
    Inject<Factory<ScreenFeedbackThankYou>> screenRatingThankYouFactory;
    Inject<LessonContext> lesson;
    Inject<LessonFeedback> feedback;
    Inject<ExerciseState> exerciseState;
    Inject<DashboardState> dashboardState;
    Inject<PersonalizedDashboardState> personalizedDashboardState;
    Inject<LoginState> loginState;
    Inject<AuthenticateUser> authenticateUser;
    Inject<UserPreferences> userPreferences;
    Inject<RequestStoreReview> requestStoreReview;
    Inject<LocalizationContext> localizationContext;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<Random> random;
    Inject<Clock> clock;
};

} // namespace Tavro::UI
