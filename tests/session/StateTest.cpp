/*
 * Checks the session's smaller parts: comparing versions, fetching the configuration, and the
 * states that hold the login, the dashboard, the running exercise and the error actions. Where
 * services are needed, a test makes a SessionWorld of its own, hands responses to a state or
 * scripts the backend, and then reads the state's properties or what its listeners heard. The rest
 * call plain functions or a lone handler without a world.
 */
#include "SessionWorld.h"

#include "core/localisation/LocalizationContext.h"
#include "model/content/ChoiceItems.h"
#include "model/content/ItemResults.h"
#include "model/content/ModeSessionItem.h"
#include "model/service/Dashboard.h"
#include "session/ConfigFetcher.h"
#include "session/VersionText.h"
#include "session/state/ConfigState.h"
#include "session/state/DashboardState.h"
#include "session/state/ErrorHandler.h"
#include "session/state/ExerciseState.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::ElementsAre;

TEST(VersionTextTest, ComparesNumbersNotTexts) {
    struct Case {
        const char* version;
        const char* minimum;
        bool enough;
    };
    // Parts are compared from the left as numbers: 9 is less than 10, so 1.9.12 doesn't reach
    // 1.10.0, and 12 against 2 decides before the 99 matters. A minimum with fewer parts, such as
    // 1.9, is met. An empty version, or a minimum that is empty or no number, counts as enough, so
    // that nobody is locked out by it.
    for (auto& c : std::vector<Case>{{"v1.9.12", "2.0.0", false},
                                     {"v1.9.12", "1.9.12", true},
                                     {"v1.9.12", "1.10.0", false},
                                     {"v1.9.12", "1.9.2.99", true},
                                     {"v1.9.12", "1.9", true},
                                     {"v1.9.12", "2", false},
                                     {"v1.9.12", "", true},
                                     {"v1.9.12", "next", true},
                                     {"", "2.0.0", true}})
        EXPECT_EQ(IsVersionAtLeast(c.version, c.minimum), c.enough) << c.minimum;
    // The whole text has to be a number that fits an int. Anything else gives 1: trailing letters,
    // an empty or absent text, and eleven nines, which would overflow.
    for (auto& [text, number] : std::vector<std::pair<Text, int>>{
             {"7", 7}, {"abc", 1}, {"7b", 1}, {"", 1}, {{}, 1}, {"99999999999", 1}})
        EXPECT_EQ(VersionNumber(text), number) << text;
}

TEST(ConfigTest, AnEmptyAnswerIsAnError) {
    SessionWorld world;
    // A success without a body. The subscriber must hear an error rather than an empty
    // configuration, or nothing at all, which would leave the string empty.
    world.Answer("/config", 204, "");
    std::string heard;
    world.Get<ConfigFetcher>().Fetch().Subscribe(
        world.life, [&](auto&) { heard = "a configuration"; },
        [&](std::exception_ptr error) { heard = MessageOf(error); });
    world.stage.Advance(0.1f);
    EXPECT_EQ(heard, "Absent value: configuration");
}

TEST(LogOutTest, LeavesNothingOfTheLearnerForTheNext) {
    SessionWorld world;
    world.SignIn();
    auto& dashboard = world.Get<DashboardState>();
    auto& exercise = world.Get<ExerciseState>();
    // Fills what belongs to one learner in two separate states; forgotten then looks at both, so a
    // state that misses the log-out is noticed.
    auto learn = [&] {
        dashboard.SetResponse(FromJson<DashboardResponse>(world.dashboard));
        exercise.activeCourse.Set(Make(Course{.id = 11}));
    };
    auto forgotten = [&] {
        return dashboard.activeGoal.Get() == 0 && !dashboard.Response().Get() && !exercise.activeCourse.Get();
    };
    learn();
    world.Get<AuthenticateUser>().LogOut();
    // Checked before time passes: the data is gone when LogOut returns, while the signup scene is
    // given up to a second.
    EXPECT_TRUE(forgotten());
    world.stage.Advance(1);
    EXPECT_EQ(world.Get<SceneChanger>().activeScene.Get(), Scene::SignupScene);

    // A link signs in, also the same learner.
    world.SignIn();
    learn();
    world.Get<AuthenticateUser>().SignInAnew(world.Login(3600));
    EXPECT_TRUE(forgotten());
    // No time has passed since the call, so the boot scene is already the active one when
    // SignInAnew returns.
    EXPECT_EQ(world.Get<SceneChanger>().activeScene.Get(), Scene::SceneChanger);
}

TEST(LoginStateTest, TellsOnlyWhatHasChanged) {
    SessionWorld world;
    auto& state = world.Get<LoginState>();
    auto& language = world.Get<LocalizationContext>().uiLanguage;
    std::vector<std::string> learners;
    int others = 0;
    // Two listeners with different scope: one hears only when the learner's id changes, the other
    // also when something about the learner does.
    state.LearnerId().Changes(world.life, [&](auto&) { ++others; });
    state.CurrentLearner().Changes(
        world.life, [&](auto& learner) { learners.push_back(learner ? learner->firstName : "nobody"); });

    auto first = world.Login(100);
    state.SetResponse(first);
    state.SetResponse(world.Login(100));
    // The second response equals the first in content, so the state keeps the object it has. Is
    // compares identity, which tells the two apart.
    EXPECT_TRUE(state.Response().Get().Is(first));
    // Differs from the language that is in force once nobody is signed in, "es". Later responses
    // for the same learner must not undo this choice.
    language.Set("en");                  // in the settings
    state.SetResponse(world.Login(200)); // the same learner
    auto changed = world.Login(200);
    // A changed schedule reaches the state but not the learner's listener: the list at the end has
    // just one "Mariana".
    changed->user->exerciseSchedule = Make(UserExerciseSchedule{.practiceDaysPerWeek = 4});
    state.SetResponse(changed);
    EXPECT_EQ(language.Get(), "en");
    EXPECT_EQ(state.GetUserName(), "Mariana");
    // Taken from a new login instead of altering the last one, because the state holds the very
    // object it was given, and a change in place would leave it nothing to compare with.
    changed = world.Login(200);
    changed->user->firstName = "Mari";
    state.SetResponse(changed);
    // Five responses, but one learner id, hence a single change. Clearing the state makes it two,
    // adds "nobody" and brings the language back to "es".
    EXPECT_EQ(others, 1);
    state.ClearLoginState();
    EXPECT_EQ(others, 2);
    EXPECT_THAT(learners, ElementsAre("Mariana", "Mari", "nobody"));
    EXPECT_EQ(language.Get(), "es");
}

TEST(ExerciseStateTest, DescribesTheRunningItem) {
    SessionWorld world;
    auto& state = world.Get<ExerciseState>();
    state.activeGoal.Set(Make(Goal{.id = 1}));
    state.activeCourse.Set(Make(Course{.id = 2}));
    state.activeLesson.Set(Make(Lesson{.lessonId = 3, .lessonNumber = 4}));
    state.studyType = StudyType::NewOnly;
    IModeSessionItem item(ExerciseModeType::Easy, Make(SessionItemEasy{.id = "item", .exerciseItemId = 5}));
    state.SetExerciseData(item);
    // Goal, course, lesson and exercise item, in this order. The lesson counts by its id, 3; its
    // number, 4, appears only in the metadata below.
    EXPECT_EQ(state.GetActiveExerciseIds(), (ActiveExerciseIds{1, 2, 3, 5}));
    EXPECT_EQ(state.ModeName(), "Easy");

    auto data = state.GetItemMetaData(item);
    EXPECT_FALSE(data->sessionId); // the lesson has only just been asked for
    EXPECT_EQ(data->sessionItemId, "item");
    EXPECT_EQ(data->lessonNumber, 4);
    EXPECT_EQ(data->studyType, StudyType::NewOnly);
}

TEST(ExerciseStateTest, AGoalIsTheLevelAfterTheLearners) {
    using S = ExerciseState;
    // Without a level the learner is treated like a beginner, one step below Elementary. At the
    // top there is nothing higher, so Advanced stays Advanced.
    EXPECT_EQ(S::GetGoalLevelFromUserLevel({}), GoalLevel::Elementary);
    EXPECT_EQ(S::GetGoalLevelFromUserLevel(UserLevel::Elementary), GoalLevel::Basic);
    EXPECT_EQ(S::GetGoalLevelFromUserLevel(UserLevel::Upperintermediate), GoalLevel::Advanced);
    EXPECT_EQ(S::GetGoalLevelFromUserLevel(UserLevel::Advanced), GoalLevel::Advanced);
    // The way back goes one step down and stops at Beginner. The two don't undo each other at the
    // top: an advanced learner gets the goal Advanced, which leads back to Upperintermediate.
    EXPECT_EQ(S::GetUserLevelFromGoalLevel({}), UserLevel::Beginner);
    EXPECT_EQ(S::GetUserLevelFromGoalLevel(GoalLevel::Advanced), UserLevel::Upperintermediate);
    EXPECT_EQ(S::GetUserLevelFromGoalLevel(GoalLevel::Beginner), UserLevel::Beginner);
}

TEST(DashboardStateTest, AFailedFetchKeepsTheOldDashboard) {
    SessionWorld world;
    struct Screen : Engine::Trackable {
    } screen;
    auto& state = world.Get<DashboardState>();
    EXPECT_FALSE(state.Goals());
    std::string heard;
    auto refresh = [&] {
        state.Refresh(Make(DashboardRequest{}), {screen, [&] { heard += "ok "; }},
                      {screen, [&](auto error) { heard += std::to_string(StatusOf(error)); }});
        // Long enough for the repeated attempts of one refresh to be over before the next reply is
        // queued.
        world.stage.Advance(3);
    };
    world.Answer("/dashboard", 200,
                 R"({"goals":[{"id":7,"courses":[{"id":8}]}],"selectedGoalId":7,"selectedCourseId":8})");
    refresh();
    // A refresh uses up all three and reports one 500. Were any left, the pages queued below would
    // have to wait behind them and the text heard would differ.
    for (int attempt = 0; attempt < 3; attempt++)
        world.Answer("/dashboard", 500);
    refresh();
    // Both arrive with status 200 but hold no dashboard; they are reported as 204 and don't
    // replace the old one.
    for (const char* page : {"null", "{}"}) {
        world.Answer("/dashboard", 200, page);
        refresh();
    }
    EXPECT_EQ(heard, "ok 500204204");
    EXPECT_EQ(state.Goals()[0]->id, 7);
    state.SetResponse(nullptr);
    // Dropping the response leaves the chosen goal and course alone, so the selection outlives the
    // page it came from.
    EXPECT_EQ(state.activeGoal.Get(), 7);
    EXPECT_EQ(state.activeCourse.Get(), 8);
}

TEST(ErrorHandlerTest, ALessonThatIsGoneIsntLeftAgain) {
    ErrorHandler handler;
    std::vector<std::string> calls;
    // Hides the enumeration of the same name within this test. Actions are tied to such an object
    // and end with it.
    struct Scene : Engine::Trackable {
    } boot;
    handler.showPopup.Set(boot, [&] { calls.push_back("popup"); });
    {
        // Lives until the closing brace, so its action is there for the first error and gone for
        // the second.
        Scene lesson;
        handler.errorAction.Set(lesson, [&] { calls.push_back("leave"); });
        handler.DoErrorAction("start", std::make_exception_ptr(std::runtime_error("!")));
    }
    handler.DoErrorAction("start", std::make_exception_ptr(std::runtime_error("!")));
    // The first error calls both actions, popup first; the second finds only the one of the boot
    // scene, which still lives.
    EXPECT_THAT(calls, ElementsAre("popup", "leave", "popup"));
}

} // namespace
} // namespace Tavro
