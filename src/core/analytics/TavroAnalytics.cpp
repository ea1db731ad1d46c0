/*
 * Turns what the app reports into a Call: a row that fixes log level, log text, event name and
 * parameters, plus the values of this one occasion. Parameters pick their values by position, so
 * the order of the values, the holes of the log text and the numbers in the row have to change
 * together. Nothing is written or sent here; the Call goes to Report, ReportRequestError or
 * ReportPopup, which a derived class implements. Failed requests and popups share RequestError for
 * the request's own line, and most role-play events share ReportRoleplay, which reads the running
 * lesson through Exercise().
 */
#include "core/analytics/TavroAnalytics.h"

#include "core/analytics/ActiveExercise.h"
#include "core/analytics/AnalyticsRow.h"
#include "core/analytics/NamedScreen.h"
#include "core/log/Logging.h"
#include "core/util/Errors.h"
#include "engine/text/Unicode.h"

namespace Tavro {

using enum LogLevel;
using enum AnalyticsParameter::Form;
using Row = const AnalyticsRow;
using Text = const std::string&;

// The parameter has no name because its type alone picks the overload; the value passed is not
// read.
EnumTable TableOf(AuthenticationMethod) {
    return NamesFromSource<AuthenticationMethod>::named;
}
// TrackRoleplayBotError sends these names as event values, so renaming an enumerator also changes
// the data that analysts receive.
EnumTable TableOf(RoleplayBotError) {
    return NamesFromSource<RoleplayBotError>::named;
}

std::string ActiveExerciseIds::ToString() const {
    // Doubled braces stand for literal ones, since single braces mark holes. The ids 1, 2, 3, 4
    // give "ActiveExerciseIds { GoalId = 1, CourseId = 2, LessonId = 3, ExerciseItemId = 4 }".
    return FillTemplate("ActiveExerciseIds {{ GoalId = {0}, CourseId = {1}, LessonId = {2}, "
                        "ExerciseItemId = {3} }}",
                        std::array<LogValue, 4>{goalId, courseId, lessonId, exerciseItemId});
}

// A flag travels as text, so log and event show the same word. Changing the spelling here changes
// the values sent with "tavro_account_exist_conflict", but not the "on" and "off" of the push
// settings event.
static std::string TrueOrFalse(bool value) {
    return value ? "True" : "False";
}

// ---- Account and navigation

void TavroAnalytics::StartedOnboarding() {
    // A Call holds only a reference to its row. A static row outlives every Call, and being
    // constant it is built once; what differs between calls belongs in the values. Parameters not
    // listed keep a null name, which tells the sender to skip them.
    static constexpr Row row{Information, "StartedOnboarding", "tavro_start_onboarding"};
    Report({row, {}});
}

void TavroAnalytics::ShowScreen(const NamedScreen& screen, int viewId, Text nameOverride) {
    static constexpr Row row{
        Information, "ShowScreen {screen}", "screen_view", {{{"screen_name", 0}, {"view_id", 1}}}};
    // An empty override means none was given. The class name is copied into a string because it
    // comes as a view, while the other branch is a string already. The view id goes out as a
    // number, even when it is the default 0.
    Report({row, {nameOverride.empty() ? std::string(screen.ClassName()) : nameOverride, viewId}});
}

void TavroAnalytics::ShowScene(Scene scene) {
    static constexpr Row row{Information, "ShowScene {scene}", "level_start", {{{"level_name", 0}}}};
    Report({row, {Name(scene)}});
}

void TavroAnalytics::Login(AuthenticationMethod method) {
    static constexpr Row row{Information, "Login {method}", "login", {{{"method", 0}}}};
    Report({row, {Name(method)}});
}

// The event and its parameter equal those of Login, and only the log line differs. A caller that
// reports both for one new learner therefore produces two "login" events.
void TavroAnalytics::Signup(AuthenticationMethod method) {
    // NOTE: the analysts count a sign-up as the first login.
    static constexpr Row row{Information, "Signup {method}", "login", {{{"method", 0}}}};
    Report({row, {Name(method)}});
}

void TavroAnalytics::TrackAccountExistsLogin(bool loggedIn) {
    static constexpr Row row{
        Information, "TrackAccountExistsLogin {loggedIn}", "tavro_account_exist_conflict", {{{"value", 0}}}};
    Report({row, {TrueOrFalse(loggedIn)}});
}

void TavroAnalytics::ShowTutorial(TutorialType tutorialType) {
    static constexpr Row row{
        Information, "ShowTutorial {tutorialType}", "tavro_show_tutorial", {{{"item_name", 0}}}};
    Report({row, {Name(tutorialType)}});
}

void TavroAnalytics::SetFeatureFlag(Text name, Text property) {
    // The row names no event, so its pointer stays null and the flag reaches the log but not the
    // analytics service.
    static constexpr Row row{Information, "SetFeatureFlag {name} {property}"};
    Report({row, {name, property}});
}

// ---- Requests and errors

void TavroAnalytics::TrackRequestDuration(Text request, int millis) {
    // The duration keeps its numeric form: 1200 is logged as "1200ms" and sent as the number 1200.
    // Adding `Decimal` would turn it into text.
    static constexpr Row row{Information,
                             "TrackRequestLength {request} took {millis}ms",
                             "tavro_request_duration",
                             {{{"method", 0}, {"tavro_duration", 1}}}};
    Report({row, {request, millis}});
}

/// The analytics service refuses a longer value: 99 units of UTF-16. Half a pair is left out.
static std::string CutToLimit(std::string_view text) {
    std::string cut;
    int units = 0;
    for (char32_t character : Engine::Unicode::Decode(text)) {
        // Characters above 0xFFFF need a surrogate pair, hence two units. The count is raised
        // before the check, so a character that doesn't fit is dropped whole: after 98 plain
        // letters an emoji would make 100 units, and the result ends at 98.
        units += character > 0xFFFF ? 2 : 1;
        if (units > 99) break;
        Engine::Unicode::Append(cut, character);
    }
    return cut;
}

// Builds the Call without reporting it, because the popup methods need the same line next to their
// own. The row must stay static, since the returned Call refers to it after this function has
// ended.
TavroAnalytics::Call TavroAnalytics::RequestError(Text requestName, const std::exception_ptr& exception) {
    static constexpr Row row{Information,
                             "TrackRequestError {requestName} {status} {exception}",
                             "tavro_api_exception",
                             {{{"item_name", 0}, {"value", 3}, {"score", 4}}}};
    // The log line shows the status and description of the error found here, at positions 1 and 2.
    // The event skips both and takes the shortened message at 3 and the status of the exception as
    // it was passed in at 4, so the two statuses can differ.
    auto cause = FindStatusError(exception);
    return {row,
            {requestName, StatusOf(cause), DescribeError(cause), CutToLimit(MessageOf(exception)),
             StatusOf(exception)}};
}

// The exception is handed on beside the Call because the values hold only texts and numbers drawn
// from it, and an implementation may want to report the exception itself.
void TavroAnalytics::TrackRequestError(Text requestName, const std::exception_ptr& exception) {
    ReportRequestError(RequestError(requestName, exception), exception);
}

// The popups' lines leave two holes open: what went wrong stands in the line of the request.
static constexpr std::array<AnalyticsParameter, 6> popupParameters{{{"item_name", 0},
                                                                    {"item_variant", 1},
                                                                    {"screen_name", 2},
                                                                    {"screen_class", 3},
                                                                    {"value", 4},
                                                                    {"score", 5}}};

void TavroAnalytics::TrackPopupError(Text requestName, Text requestVariant,
                                     const std::exception_ptr& exception, Text screenName, Text sceneName) {
    static constexpr Row row{Error,
                             "TrackPopupError - requestName {requestName}:{requestVariant}  - errorInfo "
                             "{{errorInfo}} - exception{{exception}}",
                             "tavro_popup_error", popupParameters};
    // The order of the values follows popupParameters, which fills all six places a row has: the
    // scene's name at 3 goes out as "screen_class", the message at 4 as "value" and the status at
    // 5 as "score". The second Call describes the failed request, so the implementation gets both
    // in one step.
    ReportPopup({row,
                 {requestName, requestVariant, screenName, sceneName, CutToLimit(MessageOf(exception)),
                  StatusOf(exception)}},
                RequestError(requestName, exception), exception);
}

void TavroAnalytics::TrackPopupForcedLogout(Text requestName, Text requestVariant,
                                            const std::exception_ptr& exception, Text screenName,
                                            Text sceneName) {
    static constexpr Row row{
        Error,
        "TrackPopupForcedLogout - requestName {requestName}:{requestVariant}  - errorInfo "
        "{{errorInfo}} - exception{{exception}}",
        "tavro_popup_error_forced_logout", popupParameters};
    // Same values in the same order as in TrackPopupError, since both rows use popupParameters; a
    // change of order there has to be made in both methods.
    ReportPopup({row,
                 {requestName, requestVariant, screenName, sceneName, CutToLimit(MessageOf(exception)),
                  StatusOf(exception)}},
                RequestError(requestName, exception), exception);
}

void TavroAnalytics::TrackFeatureNotSupportedByClient(Text situationName) {
    static constexpr Row row{Error,
                             "tavro_feature_not_supported_by_client {situationName}",
                             "tavro_feature_not_supported_by_client",
                             {{{"situationName", 0}}}};
    Report({row, {situationName}});
}

// ---- Lessons

void TavroAnalytics::StartExerciseCourse(int goalId, int courseId, int lessonId) {
    // A text as second argument makes a constant parameter, a number makes a position in the
    // values. The ids are sent as text because of `Decimal`, and "item_id" carries the course:
    // goal 1, course 12, lesson 40 go out as "1", "12" and "40".
    static constexpr Row row{Information,
                             "StartExerciseCourse {goalId}, {courseId}, {lessonId}",
                             "select_content",
                             {{{"content_type", "start_exercise"},
                               {"goal_id", 0, Decimal},
                               {"item_id", 1, Decimal},
                               {"lesson_id", 2, Decimal}}}};
    Report({row, {goalId, courseId, lessonId}});
}

void TavroAnalytics::LessonIntroCantSpeakListenNow(int goalId, int courseId, int lessonId) {
    static constexpr Row row{Information,
                             "LessonIntroCantSpeakListenNow {goalId}, {courseId}, {lessonId}",
                             "tavro_select_content_not_now",
                             {{{"content_type", "skill_based_cant_speak_listen"},
                               {"goal_id", 0, Decimal},
                               {"item_id", 1, Decimal},
                               {"lesson_id", 2, Decimal}}}};
    Report({row, {goalId, courseId, lessonId}});
}

void TavroAnalytics::TrackFirstLessonFeedbackAnswer(int answerId, int courseId, int lessonId) {
    // The event lists its parameters in another order than the values. Answer 3 for course 12,
    // lesson 40 is stored as 3, 12, 40, so "coid" reads position 1, "lesson_id" 2 and "answer_id"
    // 0.
    static constexpr Row row{Information,
                             "Lesson Feedback Given {answerID} for course {coid}, lessonID {lessonID}",
                             "tavro_firstlesson_feedback_rating",
                             {{{"coid", 1, Decimal}, {"lesson_id", 2, Decimal}, {"answer_id", 0, Decimal}}}};
    Report({row, {answerId, courseId, lessonId}});
}

void TavroAnalytics::TrackPronunciationModeMisjudgedClick(int courseId, int lessonId, Text sessionId) {
    // The session id is text already and must stay without `Decimal`, which expects an integer and
    // throws on anything else.
    static constexpr Row row{Information,
                             "Misjudged clicked for course {0}, lessonID {1}, sessionID {2}",
                             "tavro_pronunciation_misjudged",
                             {{{"course_id", 0, Decimal}, {"lesson_id", 1, Decimal}, {"session_id", 2}}}};
    Report({row, {courseId, lessonId, sessionId}});
}

void TavroAnalytics::TrackMainModeV2InputFieldClick(int itemId) {
    static constexpr Row row{Information,
                             "MainModeV2InputField clicked for item {0}",
                             "tavro_main_modeV2_input_click",
                             {{{"item_id", 0, Decimal}}}};
    Report({row, {itemId}});
}

// ---- Pictures and sounds

void TavroAnalytics::TrackMissingImage(Text unitUrl) {
    static constexpr Row row{
        Error, "TrackMissingImage {unitURL}", "tavro_missing_image", {{{"item_name", 0}}}};
    Report({row, {unitUrl}});
}

void TavroAnalytics::TrackMissingAudio(Text unitUrl) {
    static constexpr Row row{
        Error, "TrackMissingAudio {unitURL}", "tavro_missing_audio", {{{"item_name", 0}}}};
    Report({row, {unitUrl}});
}

void TavroAnalytics::TrackImageLoadingTime(Text url, int milliseconds) {
    static constexpr Row row{Information,
                             "TrackImageLoadingTime for url: {url} - duration (ms) was: {milliseconds}",
                             "tavro_image_loading_duration",
                             {{{"url", 0}, {"tavro_duration", 1}}}};
    Report({row, {url, milliseconds}});
}

void TavroAnalytics::TrackImageLoadingFailed(Text eventName, Text url, int itemId) {
    // Not static, unlike most rows: the event name changes with the caller, and a static row would
    // keep the first one for good. The row borrows the characters of `eventName`, so row and name
    // have to live until Report returns, and Report must not keep the Call.
    const Row row{Error,
                  "{eventName} for url: {url} - study item ID: {itemId}",
                  eventName.c_str(),
                  {{{"url", 1}, {"exercise_item_id", 2}}}};
    Report({row, {eventName, url, itemId}});
}

void TavroAnalytics::TrackAudioLoadingFail(Text url, Text errorMessage, int64_t errorCode) {
    static constexpr Row row{
        Error,
        "tavro_audio_loading_fail Url: {0}, ExerciseItemId: {1}, ExerciseMode: {2}, Message: {3} Code: {4}",
        "tavro_audio_loading_fail",
        {{{"url", 0}, {"exercise_item_id", 1}, {"exercise_mode", 2}, {"message", 3}, {"code", 4}}}};
    // Item and mode are read when the failure is reported, not when loading began, so a late
    // failure counts for the exercise that is current by then. The mode's name is copied so that
    // the Call owns its text.
    Report({row, {url, Exercise().ItemId(), std::string(Exercise().ModeName()), errorMessage, errorCode}});
}

void TavroAnalytics::TrackAudioLoadingDuration(Text url, int milliseconds) {
    // Position 1 holds the time although "tavro_duration" stands last. With 250 ms and item 7 the
    // values are url, 250, 7, mode, and the event reads them as 0, 2, 3, 1.
    static constexpr Row row{
        Information,
        "tavro_audio_loading_duration Url: {0}, Milliseconds: {1}, ExerciseItemId: {2}, ExerciseMode: {3}",
        "tavro_audio_loading_duration",
        {{{"url", 0}, {"exercise_item_id", 2}, {"exercise_mode", 3}, {"tavro_duration", 1}}}};
    Report({row, {url, milliseconds, Exercise().ItemId(), std::string(Exercise().ModeName())}});
}

// ---- Personalised dashboard

void TavroAnalytics::TrackPersonalisedDashboardDayComplete(Text pdVersion, int practiceDayNumber) {
    static constexpr Row row{Information,
                             "TrackPersonalisedDashboardDayComplete - pdVersion {pdVersion} - "
                             "practiceDayNumber {practiceDayNumber}",
                             "tavro_pd_day_completed",
                             {{{"pd_version", 0}, {"practice_day_number", 1}}}};
    Report({row, {pdVersion, practiceDayNumber}});
}

void TavroAnalytics::TrackPersonalisedDashboardWeekComplete(Text pdVersion) {
    static constexpr Row row{Information,
                             "TrackPersonalisedDashboardWeekComplete - pdVersion {pdVersion}",
                             "tavro_pd_week_completed",
                             {{{"pd_version", 0}}}};
    Report({row, {pdVersion}});
}

void TavroAnalytics::TrackPersonalisedDashboardLevelComplete(Text pdVersion, Text level) {
    static constexpr Row row{
        Information,
        "TrackPersonalisedDashboardLevelComplete - pdVersion {pdVersion} - level {level}",
        "tavro_pd_level_completed",
        {{{"pd_version", 0}, {"level", 1}}}};
    Report({row, {pdVersion, level}});
}

// TrackPersonalisedDashboardProgramDetail sends the same event name, so renaming it here alone
// would separate the two.
void TavroAnalytics::TrackPersonalisedDashboardNextDayButton(Text pdVersion) {
    static constexpr Row row{Information,
                             "TrackPersonalisedDashboardNextDayButton - pdVersion {pdVersion}",
                             "tavro_pd_next_day_button",
                             {{{"pd_version", 0}}}};
    Report({row, {pdVersion}});
}

void TavroAnalytics::TrackPersonalisedDashboardProgramDetail(Text source) {
    // NOTE: shares its event with the next-day button; the parameter tells them apart.
    static constexpr Row row{Information,
                             "TrackPersonalisedDashboardProgramView - source {source}",
                             "tavro_pd_next_day_button",
                             {{{"tavro_pd_program_details", 0}}}};
    // The text is passed on whole, with its "source=" prefix, both to the log and as the
    // parameter's value.
    Report({row, {source}});
}

// ---- Starting-level test and reminders

void TavroAnalytics::TrackStartingLevelTestLevelFound(Text sltVersion) {
    static constexpr Row row{Information,
                             "TrackStartingLevelTestLevelFound - sltVersion {sltVersion}",
                             "tavro_slt_level_found",
                             {{{"slt_version", 0}}}};
    Report({row, {sltVersion}});
}

void TavroAnalytics::TrackStartingLevelTestComplete(Text sltVersion) {
    static constexpr Row row{Information,
                             "TrackStartingLevelTestComplete - sltVersion {sltVersion}",
                             "tavro_slt_completed",
                             {{{"slt_version", 0}}}};
    Report({row, {sltVersion}});
}

void TavroAnalytics::TrackStartingLevelView(int viewId, Text sltVersion) {
    // The view id is sent as text here, while ShowScreen sends it as a number: view 12 is "12" in
    // this event and 12 in "screen_view".
    static constexpr Row row{Information,
                             "TrackStartingLevelView: {0}, version: {1}",
                             "tavro_slt_screen_view",
                             {{{"view_id", 0, Decimal}, {"slt_version", 1}}}};
    Report({row, {viewId, sltVersion}});
}

void TavroAnalytics::TrackStartingLevelTestReminderOrdered(int viewId, Text sltVersion) {
    static constexpr Row row{Information,
                             "TrackStartingLevelTestReminderOrdered: {0}, {1}",
                             "tavro_slt_reminder_ordered",
                             {{{"view_id", 0, Decimal}, {"slt_version", 1}}}};
    Report({row, {viewId, sltVersion}});
}

void TavroAnalytics::PushNotificationPrompt(int viewId, Text sltVersion) {
    static constexpr Row row{Information,
                             "PushNotificationPrompt: {0}, {1}",
                             "tavro_push_prompt",
                             {{{"view_id", 0, Decimal}, {"slt_version", 1}}}};
    Report({row, {viewId, sltVersion}});
}

void TavroAnalytics::PushNotificationSettingsViewToggle(bool notificationsOn, Text pdVersion,
                                                        Text sltVersion) {
    static constexpr Row row{
        Information,
        "PushNotificationSettingsViewToggle toggle state is: {0} in pd version: {1}, slt version:{2}",
        "tavro_push_settings_toggle",
        {{{"toggle_state", 3}, {"pd_version", 1}, {"slt_version", 2}}}};
    // The toggle state is stored twice. The log text reads "True" or "False" at position 0, and
    // the event reads "on" or "off" at position 3, for which the log text has no hole.
    Report({row, {TrueOrFalse(notificationsOn), pdVersion, sltVersion, notificationsOn ? "on" : "off"}});
}

// ---- Questionnaire

void TavroAnalytics::TrackQuestionnaireDone() {
    static constexpr Row row{Information, "tavro_questionnaire_done", "tavro_questionnaire_done"};
    Report({row, {}});
}

void TavroAnalytics::TrackQuestionnaireStarted() {
    static constexpr Row row{Information, "tavro_questionnaire_started", "tavro_questionnaire_started"};
    Report({row, {}});
}

void TavroAnalytics::TrackQuestionnaireResumed() {
    static constexpr Row row{Information, "tavro_questionnaire_resumed", "tavro_questionnaire_resumed"};
    Report({row, {}});
}

void TavroAnalytics::TrackQuestionnaireStateMismatch() {
    // Logged as an error, unlike the other questionnaire steps, but sent in the same way, without
    // parameters.
    static constexpr Row row{Error, "tavro_questionnaire_state_mismatch",
                             "tavro_questionnaire_state_mismatch"};
    Report({row, {}});
}

// ---- Role-play bot

static constexpr auto roleplayLog = "{0} GoalId: {1}, CourseId: {2}, LessonId: {3}";

// `name` goes only to the log, as value 0, and `event` only to the analytics service. The ids come
// from the running lesson, so no caller has to pass them, but there must be one.
void TavroAnalytics::ReportRoleplay(const char* name, const char* event) {
    auto ids = Exercise().Ids();
    // Built anew for each call because `event` varies; it stays valid since Report is done with
    // the Call before this method returns. "item_id" carries the course id, as in
    // StartExerciseCourse.
    Row row{Information, roleplayLog, event, {{{"goal_id", 1}, {"item_id", 2}, {"lesson_id", 3}}}};
    Report({row, {name, ids.goalId, ids.courseId, ids.lessonId}});
}

void TavroAnalytics::TrackRoleplayBotIntroExit() {
    ReportRoleplay("RoleplayBotIntroExit", "tavro_roleplay_bot_intro_exit");
}

void TavroAnalytics::TrackRoleplayBotIntroToWordList() {
    ReportRoleplay("RoleplayBotIntroToWordList", "tavro_roleplay_bot_intro_to_wordlist");
}

void TavroAnalytics::TrackRoleplayBotIntroToConversation() {
    ReportRoleplay("RoleplayBotIntroToConversation", "tavro_roleplay_bot_intro_to_conversation");
}

void TavroAnalytics::TrackRoleplayBotFeedBack() {
    ReportRoleplay("RoleplayBotFeedBack", "tavro_roleplay_bot_feedback");
}

void TavroAnalytics::TrackRoleplayBotFeedbackShown() {
    ReportRoleplay("RoleplayBotFeedBackShown", "tavro_roleplay_bot_feedback_shown");
}

void TavroAnalytics::TrackRoleplayBotMisjudged() {
    ReportRoleplay("RoleplayBotMisjudged", "tavro_roleplay_bot_misjudged");
}

// The three exit methods send separate events and don't call one another, so a caller reports each
// step itself.
void TavroAnalytics::TrackRoleplayBotExit() {
    ReportRoleplay("RoleplayBotExit", "tavro_roleplay_bot_exit");
}

void TavroAnalytics::TrackRoleplayBotExitEnd() {
    ReportRoleplay("RoleplayBotExitEnd", "tavro_roleplay_bot_exit_end");
}

void TavroAnalytics::TrackRoleplayBotExitCancel() {
    ReportRoleplay("RoleplayBotExitCancel", "tavro_roleplay_bot_exit_cancel");
}

void TavroAnalytics::TrackRoleplayBotError(RoleplayBotError errorType) {
    // Has its own row instead of using ReportRoleplay, because the event needs one parameter more,
    // "ErrorType" at position 4.
    static constexpr Row row{Information,
                             roleplayLog,
                             "tavro_roleplay_bot_error",
                             {{{"ErrorType", 4}, {"goal_id", 1}, {"item_id", 2}, {"lesson_id", 3}}}};
    auto ids = Exercise().Ids();
    std::string reason = Name(errorType);
    // The reason appears twice: inside the sentence that fills the log's first hole, and bare as
    // the fifth value, which only the event reads. For hints_not_available the log begins with
    // "TrackRoleplayBotError - reason: hints_not_available".
    Report(
        {row, {"TrackRoleplayBotError - reason: " + reason, ids.goalId, ids.courseId, ids.lessonId, reason}});
}

} // namespace Tavro
