/*
 * Checks two implementations of the analytics interface side by side: one turns operations into
 * calls to outside services, the other only writes log lines. Both come from the fixture's
 * container, so they share its session, its log and its recorder. A test calls an operation, then
 * compares the recorder's new calls or the log's messages with the expected text. The log keeps
 * growing during a test, while NewCalls gives a call only once.
 */
#include "core/CoreFixture.h"
#include "core/analytics/NamedScreen.h"
#include "core/analytics/TavroAnalyticsFirebase.h"
#include "core/util/Errors.h"

using namespace Tavro;
using testing::ElementsAre;
using testing::IsEmpty;

struct Analytics : CoreTest {
    std::shared_ptr<TavroAnalytics> phone = container.New<TavroAnalyticsFirebase>();
    std::shared_ptr<TavroAnalytics> desktop = container.New<TavroAnalyticsLogging>();
};

struct ScreenLogin : NamedScreen {
    std::string_view ClassName() const override { return "ScreenLogin"; }
};

// Makes an error that carries another one inside. The inner error is rethrown first, because
// throw_with_nested attaches whatever is being handled at that moment. The outer catch then turns
// the pair into a pointer. The inner pointer must not be null, since rethrowing null is undefined.
template<class Outer>
std::exception_ptr Wrap(const std::exception_ptr& inner, Outer outer) {
    try {
        try {
            std::rethrow_exception(inner);
        } catch (...) {
            std::throw_with_nested(outer);
        }
    } catch (...) {
        return std::current_exception();
    }
}

TEST_F(Analytics, OperationsAreLoggedAndSentByTheirRows) {
    struct Case {
        std::function<void(TavroAnalytics&)> operation;
        const char* line;
        const char* call;
    };
    // Values may come in another order in the log line than in the call: feedback answer 1 for
    // course 2 and lesson 3 is sent as "2 3 1". Item 4 and the mode Listening are in no argument;
    // they come from TestSession. An empty argument still adds its space, hence the trailing one
    // after v3.
    std::vector<Case> cases{
        {[](auto& a) { a.ShowScreen(ScreenLogin(), 7); }, "ShowScreen ScreenLogin",
         "LogEvent screen_view ScreenLogin 7"},
        {[](auto& a) { a.ShowScreen(ScreenLogin(), 0, "Welcome"); }, "ShowScreen Welcome",
         "LogEvent screen_view Welcome 0"},
        {[](auto& a) { a.ShowScene(Scene::DashboardScene); }, "ShowScene DashboardScene",
         "LogEvent level_start DashboardScene"},
        {[](auto& a) { a.Signup(AuthenticationMethod::Email); }, "Signup Email", "LogEvent login Email"},
        {[](auto& a) { a.StartExerciseCourse(5, 6, 7); }, "StartExerciseCourse 5, 6, 7",
         "LogEvent select_content start_exercise 5 6 7"},
        {[](auto& a) { a.TrackFirstLessonFeedbackAnswer(1, 2, 3); },
         "Lesson Feedback Given 1 for course 2, lessonID 3",
         "LogEvent tavro_firstlesson_feedback_rating 2 3 1"},
        {[](auto& a) { a.TrackAccountExistsLogin(true); }, "TrackAccountExistsLogin True",
         "LogEvent tavro_account_exist_conflict True"},
        {[](auto& a) { a.PushNotificationSettingsViewToggle(false, "v3", ""); },
         "PushNotificationSettingsViewToggle toggle state is: False in pd version: v3, slt version:",
         "LogEvent tavro_push_settings_toggle off v3 "},
        {[](auto& a) { a.TrackImageLoadingFailed(a.EventImageLoadingFailedMatchingMode, "u", 9); },
         "tavro_img_loading_fail_matching_mode for url: u - study item ID: 9",
         "LogEvent tavro_img_loading_fail_matching_mode u 9"},
        {[](auto& a) { a.TrackAudioLoadingFail("u", "gone", 404); },
         "tavro_audio_loading_fail Url: u, ExerciseItemId: 4, ExerciseMode: Listening, Message: gone Code: "
         "404",
         "LogEvent tavro_audio_loading_fail u 4 Listening gone 404"},
        {[](auto& a) { a.TrackAudioLoadingDuration("u", 80); },
         "tavro_audio_loading_duration Url: u, Milliseconds: 80, ExerciseItemId: 4, ExerciseMode: Listening",
         "LogEvent tavro_audio_loading_duration u 4 Listening 80"},
        {[](auto& a) { a.TrackRoleplayBotExit(); }, "RoleplayBotExit GoalId: 1, CourseId: 2, LessonId: 3",
         "LogEvent tavro_roleplay_bot_exit 1 2 3"},
        {[](auto& a) { a.TrackRoleplayBotError(RoleplayBotError::hints_not_available); },
         "TrackRoleplayBotError - reason: hints_not_available GoalId: 1, CourseId: 2, LessonId: 3",
         "LogEvent tavro_roleplay_bot_error hints_not_available 1 2 3"},
        {[](auto& a) { a.SetUserId("id"); }, "SetUserId id", "SetUserId id"},
    };
    for (auto& [operation, line, call] : cases) {
        operation(*phone);
        // The operation must make exactly this one call. Looking also uses it up, so that the
        // check after the desktop's turn sees only what the desktop would send.
        EXPECT_THAT(NewCalls(), ElementsAre(call));
        operation(*desktop);
        // Lines of earlier cases are still in the log, so only the last one counts.
        EXPECT_EQ(log.Messages().back(), line);
        EXPECT_THAT(NewCalls(), IsEmpty());
    }
    // The phone sends nothing to the services for a feature flag.
    phone->SetFeatureFlag("a", "b");
    EXPECT_THAT(NewCalls(), IsEmpty());
}

TEST_F(Analytics, ARequestsErrorIsLoggedByItsCause) {
    auto notFound = std::make_exception_ptr(StatusError(404, "no lesson"));
    auto plain = std::make_exception_ptr(std::runtime_error("innermost"));
    // The chain is outer, then middle, then innermost; the desktop's line is expected to name the
    // last of them.
    auto twice = Wrap(Wrap(plain, std::logic_error("middle")), std::logic_error("outer"));
    desktop->TrackRequestError("r", Wrap(notFound, std::logic_error("outer")));
    desktop->TrackRequestError("r", twice);
    // Without an error the line says null, with -1, the same number that an error without a status
    // gets.
    desktop->TrackRequestError("r", nullptr);
    EXPECT_THAT(log.Messages(), ElementsAre("TrackRequestError r 404 StatusError 404: no lesson",
                                            "TrackRequestError r -1 runtime_error: innermost",
                                            "TrackRequestError r -1 null"));

    // The phone reports the outermost error instead: the 404 inside doesn't show, and the event
    // carries the outer text with -1.
    phone->TrackRequestError("r", Wrap(notFound, std::logic_error("outer")));
    EXPECT_THAT(NewCalls(),
                ElementsAre("LogException logic_error: outer", "LogEvent tavro_api_exception r outer -1"));
}

TEST_F(Analytics, LongMessagesAreCutBetweenCharacters) {
    // With "yz" the message has 100 bytes and 99 of them are kept, so the z goes. The emoji takes
    // four bytes in UTF-8 and only one would fit after the 98, so it is dropped whole rather than
    // cut into an invalid character.
    std::string message(98, 'x');
    phone->TrackRequestError("r", std::make_exception_ptr(StatusError(503, message + "yz")));
    EXPECT_EQ(NewCalls().back(), "LogEvent tavro_api_exception r " + message + "y 503");
    phone->TrackRequestError("r", std::make_exception_ptr(StatusError(503, message + "😀")));
    EXPECT_EQ(NewCalls().back(), "LogEvent tavro_api_exception r " + message + " 503");
}

TEST_F(Analytics, APopupLeavesTheErrorToItsRequestsLine) {
    auto error = std::make_exception_ptr(StatusError(500, "down"));
    desktop->TrackPopupError("login", "x", error, "ScreenLogin", "SignupScene");
    // The braces belong to the expected text. The error's own message isn't in this line.
    auto line = "TrackPopupError - requestName login:x  - errorInfo {errorInfo} - exception{exception}";
    EXPECT_THAT(log.Messages(), ElementsAre(line));

    phone->TrackPopupError("login", "x", error, "ScreenLogin", "SignupScene");
    // The desktop's line is still in the log, so this only asks that the request's line is among
    // the messages.
    EXPECT_THAT(log.Messages(),
                testing::IsSupersetOf({std::string("TrackRequestError login 500 StatusError 500: down")}));
    // One popup makes two calls, first the exception and then the event, which ends with the bare
    // message and the status.
    EXPECT_THAT(NewCalls(),
                ElementsAre("LogException StatusError 500: down",
                            "LogEvent tavro_popup_error login x ScreenLogin SignupScene down 500"));
}
