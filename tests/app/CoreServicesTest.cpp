/*
 * Runs the core services against a recorder instead of the real ones and checks which calls a
 * learner's actions lead to. The fixture binds one TestSession for the learner, the config, the
 * backend events and the exercise, so a change of session.learner reaches the services without
 * further calls. Start must come before NewCalls, as it fetches the recorder; NewCalls then hands
 * out what was added since it was last asked. The tests go through a sign-up and sign-out on
 * Android, the silence of a desktop, and the language of the legal pages.
 */
#include "app/compose/CoreServices.h"
#include "core/TestSession.h"
#include "core/analytics/TavroAnalytics.h"
#include "core/device/ExternalUrls.h"
#include "core/localisation/LocalizationContext.h"
#include "core/log/LogCapture.h"
#include "core/services/BrazeHandler.h"
#include "core/services/MobileAttribution.h"
#include "core/services/NotificationRegistration.h"
#include "core/services/ServiceRecorder.h"
#include "core/util/Errors.h"
#include "engine/testing/TestStage.h"

#include <gmock/gmock.h>

using namespace Tavro;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// The session is declared before the app and therefore destroyed after it: the container is bound
// to it and must not outlive it.
struct CoreServices : testing::Test {
    void Start(Engine::PlatformKind kind) {
        // Set before anything is bound or made, so that no service is chosen for another platform.
        app.device.platform.kind = kind;
        BindCoreServices(app.container);
        app.container.Bind<SignedInLearner, ServerConfig, BackendEvents, ActiveExercise>().To(session);
        log.emplace();
        recorder = app.container.Get<ServiceRecorder>();
        // The answer has to be there before Start, as the dependency check is the first call the
        // services make.
        recorder->Answer("CheckAndFixDependencies", "Available");
        app.container.Start();
    }
    /// Each call since the last look, as "service operation first-value".
    std::vector<std::string> NewCalls() {
        std::vector<std::string> texts;
        // `seen` lives in the fixture, so a second look begins where the first one ended. A call
        // without values leaves a space at the end, as in "AppsFlyer Start ".
        for (auto& calls = recorder->Calls(); seen < calls.size(); seen++)
            texts.push_back(calls[seen].service + " " + calls[seen].operation + " " + calls[seen].TextAt(0));
        return texts;
    }

    TestSession session;
    Engine::TestStage app{{TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"}};
    std::optional<LogCapture> log;
    std::shared_ptr<ServiceRecorder> recorder;
    // Index of the first call that NewCalls has not yet returned.
    size_t seen = 0;
};

} // namespace

TEST_F(CoreServices, EveryServiceCanBeMadeOnEveryPlatform) {
    for (auto kind :
         {Engine::PlatformKind::Desktop, Engine::PlatformKind::Android, Engine::PlatformKind::IPhone}) {
        Engine::TestStage app({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"});
        app.device.platform.kind = kind;
        BindCoreServices(app.container);
        app.container.Bind<SignedInLearner, ServerConfig, BackendEvents, ActiveExercise>().To(session);
        EXPECT_NO_THROW(app.container.ResolveAll()) << int(kind);
    }
}

TEST_F(CoreServices, ALearnersWayOnAndroid) {
    Start(Engine::PlatformKind::Android);
    auto& container = app.container;
    auto analytics = container.Get<TavroAnalytics>();
    auto notifications = container.Get<NotificationRegistration>();
    // The empty user id means that nobody is signed in yet; the same call comes back after signing
    // out.
    EXPECT_THAT(NewCalls(),
                ElementsAre("Firebase CheckAndFixDependencies ", "Crashlytics SetCollectionEnabled 1",
                            "Crashlytics SetUserId ", "AppsFlyer Initialize ", "AppsFlyer Start "));

    // Signs up.
    std::string id = "0b9c5d0e-1f5e-4c9e-8a3b-2d1f00112233";
    analytics->Signup(AuthenticationMethod::Email);
    container.Get<MobileAttribution>()->Signup(AuthenticationMethod::Email);
    container.Get<BrazeHandler>()->SendEventSignup();
    // Setting the learner is enough to pass id, name and address on. The sign-up event was sent
    // before, so it stands ahead of ChangeUser in the list.
    session.learner.Set(Learner{*Uuid::Parse(id), "Mariana", "mariana@example.org"});
    EXPECT_THAT(NewCalls(),
                ElementsAre("FirebaseAnalytics LogEvent login",
                            "AppsFlyer SendEvent af_complete_registration", "Braze LogCustomEvent lx_signup",
                            "Crashlytics SetUserId " + id, "Braze ChangeUser " + id,
                            "Braze SetFirstName Mariana", "Braze SetEmail mariana@example.org",
                            "Braze SetCountry CO", "AppsFlyer SetCustomerUserId " + id));
    // Tells the listeners of the same learner again, which must not send the profile to Braze a
    // second time.
    session.learner.Notify();
    EXPECT_THAT(NewCalls(), Not(testing::Contains(HasSubstr("Braze"))));

    // A request fails.
    analytics->TrackRequestError("goals", std::make_exception_ptr(StatusError(503, "goals: 503")));
    EXPECT_THAT(NewCalls(), ElementsAre("Crashlytics LogException StatusError 503: goals: 503",
                                        "FirebaseAnalytics LogEvent tavro_api_exception"));

    // Says no to notifications, and yes later.
    notifications->PushPromptResponse(false);
    EXPECT_THAT(NewCalls(), IsEmpty());
    // Cleared before each further answer, so that the prompt counts as not yet shown.
    container.Get<UserPreferences>()->pushPermissionShown.Clear();
    notifications->PushPromptResponse(true); // the system's own prompt is refused
    EXPECT_THAT(NewCalls(), ElementsAre("Braze RequestPushPermissionPrompt "));
    container.Get<UserPreferences>()->pushPermissionShown.Clear();
    // With this answer the system's prompt is granted, and the subscription call follows. Without
    // it, as above, the request stays alone.
    recorder->Answer("RequestPushPermissionPrompt", 1);
    notifications->PushPromptResponse(true);
    EXPECT_THAT(NewCalls(),
                ElementsAre("Braze RequestPushPermissionPrompt ", "Braze SetPushSubscription OptedIn"));

    // Signs out.
    session.learner.Set(std::nullopt);
    EXPECT_THAT(NewCalls(), ElementsAre("Crashlytics SetUserId "));

    for (auto& line : log->Messages())
        EXPECT_THAT(line, Not(testing::AnyOf(HasSubstr("Mariana"), HasSubstr("example.org"))));
    // Looks through the calls of the whole test and all their values, as NewCalls shows just the
    // first value. Braze is left out because it was given name and address above.
    for (auto& call : recorder->Calls()) {
        for (size_t i = 0; call.service != "Braze" && i < call.values.size(); i++)
            EXPECT_THAT(call.TextAt(i), Not(testing::AnyOf(HasSubstr("Mariana"), HasSubstr("example.org"))));
    }
}

TEST_F(CoreServices, ADesktopTellsNoServiceOfTheLearner) {
    Start(Engine::PlatformKind::Desktop);
    session.learner.Set(Learner{{}, "Mariana", "mariana@example.org"});
    app.container.Get<TavroAnalytics>()->Login(AuthenticationMethod::Email);
    app.container.Get<BrazeHandler>()->SendEventSignup();
    // Nothing was read before, so the calls made during Start count too. Crashlytics may still
    // appear: its name contains none of the three words.
    EXPECT_THAT(NewCalls(), Not(testing::Contains(testing::AnyOf(HasSubstr("Braze"), HasSubstr("AppsFlyer"),
                                                                 HasSubstr("Analytics")))));
}

TEST_F(CoreServices, LegalPagesOpenInTheLearnersLanguage) {
    Start(Engine::PlatformKind::Desktop);
    auto urls = app.container.Get<ExternalUrls>();
    urls->OpenTermsOfUse();
    // The same ExternalUrls object is used again, so the language has to be looked up at each
    // opening. Both the folder and the page name change with it.
    app.container.Get<LocalizationContext>()->SetLanguage(UiLanguage::Es419);
    urls->OpenTermsOfUse();
    EXPECT_THAT(app.device.browser.opened, ElementsAre("https://www.tavro.example/en/terms-of-use",
                                                       "https://www.tavro.example/es/terminos-de-uso"));
}
