#pragma once

#include "core/preferences/TutorialType.h"
#include "core/services/ServiceCall.h"
#include "core/util/Scene.h"

#include <exception>

namespace Tavro {

struct ActiveExercise;
struct AnalyticsRow;
struct NamedScreen;

enum class AuthenticationMethod { Email };
EnumTable TableOf(AuthenticationMethod);

// Analysts know these by their names as they stand.
enum class RoleplayBotError {
    not_recognised_transcription,
    forced_end_of_conversation,
    feedback_not_available,
    transcript_not_available,
    interlocutor_not_available,
    translation_not_available,
    hints_not_available,
    interlocutor_audio_not_available,
};
EnumTable TableOf(RoleplayBotError);

/// Hears what learners do and what goes wrong for them. Where that goes is decided by what is bound: only to
/// the log on a desktop, also to the analytics service on a phone.
class TavroAnalytics {
public:
    virtual ~TavroAnalytics() = default;

    // ---- Account and navigation
    void StartedOnboarding();
    /// `nameOverride` takes the place of the screen's class name.
    void ShowScreen(const NamedScreen& screen, int viewId = 0, const std::string& nameOverride = {});
    void ShowScene(Scene scene);
    void Login(AuthenticationMethod method);
    void Signup(AuthenticationMethod method);
    /// The learner's UUID; empty when nobody is signed in.
    virtual void SetUserId(const std::string& id) = 0;
    void TrackAccountExistsLogin(bool loggedIn);
    void ShowTutorial(TutorialType tutorialType);
    void SetFeatureFlag(const std::string& name, const std::string& property);

    // ---- Requests and errors
    void TrackRequestDuration(const std::string& request, int millis);
    void TrackRequestError(const std::string& requestName, const std::exception_ptr& exception);
    /// A popup tells the learner about a failed request. Screen and scene are the active ones.
    void TrackPopupError(const std::string& requestName, const std::string& requestVariant,
                         const std::exception_ptr& exception, const std::string& screenName,
                         const std::string& sceneName);
    /// The backend rejected the session, and a popup signs the learner out.
    void TrackPopupForcedLogout(const std::string& requestName, const std::string& requestVariant,
                                const std::exception_ptr& exception, const std::string& screenName,
                                const std::string& sceneName);
    void TrackFeatureNotSupportedByClient(const std::string& situationName);

    // ---- Lessons
    void StartExerciseCourse(int goalId, int courseId, int lessonId);
    void LessonIntroCantSpeakListenNow(int goalId, int courseId, int lessonId);
    void TrackFirstLessonFeedbackAnswer(int answerId, int courseId, int lessonId);
    void TrackPronunciationModeMisjudgedClick(int courseId, int lessonId, const std::string& sessionId);
    void TrackMainModeV2InputFieldClick(int itemId);

    // ---- Pictures and sounds
    void TrackMissingImage(const std::string& unitUrl);
    void TrackMissingAudio(const std::string& unitUrl);
    void TrackImageLoadingTime(const std::string& url, int milliseconds);
    /// `eventName` is one of the names below.
    void TrackImageLoadingFailed(const std::string& eventName, const std::string& url, int itemId);
    void TrackAudioLoadingFail(const std::string& url, const std::string& errorMessage, int64_t errorCode);
    void TrackAudioLoadingDuration(const std::string& url, int milliseconds);

    static constexpr auto EventImageLoadingFailedMainModeV2 = "tavro_img_loading_fail_mainmode_v2";
    static constexpr auto EventImageLoadingFailedMediumTyping = "tavro_img_loading_fail_med_typing";
    static constexpr auto EventImageLoadingFailedListeningComp = "tavro_img_loading_fail_listening_comp";
    static constexpr auto EventImageLoadingFailedReadingComp = "tavro_img_loading_fail_reading_comp";
    static constexpr auto EventImageLoadingFailedMatchingMode = "tavro_img_loading_fail_matching_mode";
    static constexpr auto EventImageLoadingFailedNlpWriting = "tavro_img_loading_fail_nlp_writing";

    // ---- Personalised dashboard
    void TrackPersonalisedDashboardDayComplete(const std::string& pdVersion, int practiceDayNumber);
    void TrackPersonalisedDashboardWeekComplete(const std::string& pdVersion);
    void TrackPersonalisedDashboardLevelComplete(const std::string& pdVersion, const std::string& level);
    void TrackPersonalisedDashboardNextDayButton(const std::string& pdVersion);
    /// `source` begins with "source=".
    void TrackPersonalisedDashboardProgramDetail(const std::string& source);

    // ---- Starting-level test and reminders
    void TrackStartingLevelTestLevelFound(const std::string& sltVersion);
    void TrackStartingLevelTestComplete(const std::string& sltVersion);
    void TrackStartingLevelView(int viewId, const std::string& sltVersion);
    void TrackStartingLevelTestReminderOrdered(int viewId, const std::string& sltVersion);
    void PushNotificationPrompt(int viewId, const std::string& sltVersion);
    void PushNotificationSettingsViewToggle(bool notificationsOn, const std::string& pdVersion,
                                            const std::string& sltVersion);

    // ---- Questionnaire
    void TrackQuestionnaireDone();
    void TrackQuestionnaireStarted();
    void TrackQuestionnaireResumed();
    void TrackQuestionnaireStateMismatch();

    // ---- Role-play bot, only while a lesson runs
    void TrackRoleplayBotIntroExit();
    void TrackRoleplayBotIntroToWordList();
    void TrackRoleplayBotIntroToConversation();
    void TrackRoleplayBotFeedBack();
    void TrackRoleplayBotFeedbackShown();
    void TrackRoleplayBotMisjudged();
    void TrackRoleplayBotExit();
    void TrackRoleplayBotExitEnd();
    void TrackRoleplayBotExitCancel();
    void TrackRoleplayBotError(RoleplayBotError errorType);

protected:
    /// One operation: how it is logged and sent, and its values.
    struct Call {
        const AnalyticsRow& row;
        std::vector<ServiceValue> values;
    };
    virtual void Report(const Call& call) = 0;
    virtual void ReportRequestError(const Call& call, const std::exception_ptr& exception) = 0;
    virtual void ReportPopup(const Call& popup, const Call& requestError,
                             const std::exception_ptr& exception) = 0;
    virtual const ActiveExercise& Exercise() const = 0;

private:
    static Call RequestError(const std::string& requestName, const std::exception_ptr& exception);
    void ReportRoleplay(const char* name, const char* event);
};

} // namespace Tavro
