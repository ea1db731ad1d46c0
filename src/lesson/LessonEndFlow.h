#pragma once

#include "engine/motion/Owner.h"
#include "engine/scene/Factory.h"
#include "lesson/LessonEnd.h"
#include "model/content/Envelope.h"
#include "ui/screens/Screen.h"

namespace Engine {
class Random;
}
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
class ScreenLessonEnd;
class ScreenLessonEndPD;
struct LessonContext;

/// The pages after a lesson's last item: how well it went, that it is done, how the learner found it.
class LessonEndFlow : public Owner {
public:
    explicit LessonEndFlow(FlowExerciseController& flow);
    ~LessonEndFlow() override;

    /// With a report on the learner's pronunciation, that comes first.
    void Begin(const Model::Ref<Model::SessionEndReport>& endReport);

private:
    LessonFacts Facts() const;
    template<class Page>
    void Show(const Factory<Page>& factory, typename Page::Data data);

    void ShowCompletionScreen();
    void ShowCourseCompleted(const LessonEnd& end);
    void ShowLessonCompleted(const LessonEnd& end);
    void ShowPracticeDay(const LessonEnd& end);
    void Track(const LessonEnd& end) const;
    void GoOnWithNextCourse() const;

    void ShowRatingOrDashboard();

    FlowExerciseController& flow;
    LessonFacts facts;

    Inject<Factory<ScreenCourseCompletion>> screenCourseCompletionFactory;
    Inject<Factory<ScreenLessonEnd>> screenLessonEndFactory;
    Inject<Factory<ScreenLessonEndPD>> screenLessonEndPDFactory;
    Inject<LessonContext> lesson;
    Inject<ExerciseState> exerciseState;
    Inject<DashboardState> dashboardState;
    Inject<PersonalizedDashboardState> personalizedDashboardState;
    Inject<LoginState> loginState;
    Inject<AuthenticateUser> authenticateUser;
    Inject<LocalizationContext> localizationContext;
    Inject<TavroAnalytics> tavroAnalytics;
};

} // namespace Tavro::UI
