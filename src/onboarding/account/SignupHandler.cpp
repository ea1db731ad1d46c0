/*
 * Gets a learner an account in the middle of the questionnaire and then lets it go on. TryToSignup
 * either continues at once, enters an account that is already there, or sends a signup. If the
 * address is taken, the same password is tried as a login, and only when that is refused does
 * accountExistsFlow take over. What was typed stays in signupState until a signup or login
 * succeeds, because the later attempts read it again. Testers' accounts take a shorter way that
 * also saves a finished questionnaire.
 */
#include "onboarding/account/SignupHandler.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/analytics/TavroAnalytics.h"
#include "core/preferences/UserPreferences.h"
#include "core/services/BrazeHandler.h"
#include "core/services/MobileAttribution.h"
#include "core/settings/BuildSettings.h"
#include "core/util/Errors.h"
#include "model/service/Account.h"
#include "model/service/ClientConfig.h"
#include "model/service/Questionnaire.h"
#include "model/service/SignIn.h"
#include "onboarding/account/FinishedQuestionnaire.h"
#include "onboarding/account/SignupState.h"
#include "session/AuthenticateUser.h"
#include "session/ConfigFetcher.h"
#include "session/TokenRefresher.h"
#include "session/state/ConfigState.h"
#include "session/state/LoginState.h"
#include "ui/overlays/FailurePopup.h"

namespace Tavro::UI {

static constexpr auto raffleHeader = "X-Tavro-RafflePD";

// ---- Signup

void SignupHandler::TryToSignup(Action onSuccess) {
    // Kept in a member because the way through a login ends there too, several answers later.
    onQuestionnaireNotCompleted = std::move(onSuccess);
    // Comes before the check for a login: someone logged in with a finished questionnaire must
    // enter the account, not go on with the questions.
    if (loginState->QuestionnaireCompleted()) return EnterAccount(); // the dashboard didn't come before
    if (userPreferences->ignoreQuestionnaireSignup.Get() || loginState->IsLoggedIn())
        return onQuestionnaireNotCompleted();
    HandleEmailSignup(signupState->SignupName().Get().OrEmpty(), signupState->SignupEmail().Get().OrEmpty());
}

void SignupHandler::HandleEmailSignup(const std::string& firstname, const std::string& email) {
    // Throws when something is missing, so it comes before all that only an answer takes back.
    Signups signup = SendSignup({.email = email, .password = signupState->password, .firstname = firstname});
    ShowSpinner();
    // OnValue hands the new tokens to tokenRefresher before OnSignedUp runs, so the configuration
    // fetched there is asked for after the tokens are in. The subscription belongs to the session,
    // not to the life of this handler.
    signup.OnValue([this](auto& response) { tokenRefresher->OnNext(response); })
        .Subscribe(
            authenticateUser->session, [this](auto&) { OnSignedUp(); },
            [this, email](std::exception_ptr error) { OnSignupFailed(email, error); });
}

// Adds what both kinds of signup share, so callers give only address, password and name. The
// configured interface language wins; without a configuration, or when it names no language,
// UiLanguage decides.
SignupHandler::Signups SignupHandler::SendSignup(Model::SignupRequest request) {
    auto config = configState->Current();
    request.uuid = configState->ConfigUuid();
    request.version = buildSettings->version;
    request.uiLanguage = config && config->uiLanguage ? *config->uiLanguage : UiLanguage();
    request.questionnaire = signupState->questionnaireVersion;
    // Set before the request is created, so the header follows the present preference.
    SetPDRaffleState();
    return requests->Create("signup", client->Create().UserApi().SignupWithHttpInfoAsync(Make(request)));
}

// Zero or less removes the header, so that a choice from an earlier attempt doesn't linger.
void SignupHandler::SetPDRaffleState() {
    int pdraffle = userPreferences->pdRaffleOn.Get();
    if (pdraffle > 0)
        client->UserApi().SetHeader(raffleHeader, GetRaffleString(pdraffle));
    else
        client->UserApi().RemoveHeader(raffleHeader);
}

// Choices count from 1: 1 gives "off", 3 gives "v2v3" and 11 gives "v8v9". Outside that range, as
// for 0 or 12, the text is empty.
std::string GetRaffleString(int pdraffle) {
    static constexpr const char* values[] = {"off",  "v1v2", "v2v3", "v2v4", "v2v5", "v3v6",
                                             "v4v7", "v5v7", "v6v8", "v7v9", "v8v9"};
    return pdraffle >= 1 && pdraffle <= int(std::size(values)) ? values[pdraffle - 1] : "";
}

void SignupHandler::OnSignedUp() {
    HideSpinner();
    brazeHandler->SendEventSignup();
    tavroAnalytics->Signup(AuthenticationMethod::Email);
    mobileAttribution->Signup(AuthenticationMethod::Email);
    // Forgets the typed password and the rest now that the account exists.
    signupState->Clear();
    RefreshConfig();
    data.signupCompleted();
    onQuestionnaireNotCompleted();
}

void SignupHandler::OnSignupFailed(const std::string& email, const std::exception_ptr& error) {
    HideSpinner();
    log.Error("Email Signup Error {exception}", error);
    // 409 means that the address is taken. That leads to a login instead of a message; any other
    // failure is shown.
    if (StatusOf(error) == AccountExistErrorCode) return TryToLoginEmail(email);
    failurePopup->ShowFailure(error, "Email Signup", "signup");
}

// ---- Login, where the address has an account: perhaps this learner's own, whose answer got lost

void SignupHandler::TryToLoginEmail(const std::string& email) {
    spinner.LendTo(*authenticateUser, data.overlay);
    // The password is still in signupState, since a failed signup doesn't clear it.
    auto request = Make(Model::LoginRequest{.email = email, .password = signupState->password});
    authenticateUser->TryToLogin("Signup-Login", request, {*this, [this] { OnLoggedIn(); }},
                                 {*this, [this](auto error) { OnLoginFailed(error); }});
}

void SignupHandler::OnLoggedIn() {
    tavroAnalytics->TrackAccountExistsLogin(true);
    signupState->Clear();
    EnterAccount();
}

// Reached after a login as well as straight from TryToSignup, when someone logged in has finished
// the questionnaire already.
void SignupHandler::EnterAccount() {
    spinner.LendTo(*authenticateUser, data.overlay);
    auto onFailed = [this](const std::exception_ptr& error) {
        HideSpinner();
        log.Error(error);
        failurePopup->ShowFailure(error, "EmailLogin", "Signup-Login");
    };
    authenticateUser->TryAuthenticate({*this, [this] { OnAuthenticated(); }}, {}, {*this, onFailed});
}

void SignupHandler::OnAuthenticated() {
    if (!loginState->IsLoggedIn()) return;
    // A finished questionnaire makes the local history useless, and onLoggedIn takes over.
    // Otherwise the learner goes on with the questions, as after a signup, and the spinner is
    // taken away.
    if (authenticateUser->IsQuestionnaireCompleted(loginState->Features())) {
        userPreferences->questionnaireHistory.Clear();
        return data.onLoggedIn();
    }
    onQuestionnaireNotCompleted();
    HideSpinner();
}

void SignupHandler::OnLoginFailed(const std::exception_ptr& error) {
    HideSpinner();
    tavroAnalytics->TrackAccountExistsLogin(false);
    log.Error("EmailLogin Error {exception}", error);
    // An answer means that the backend refused the login, so the learner is offered a mail.
    // Without one nothing is known about the password, and only the network is reported.
    if (WasAnswered(error)) return accountExistsFlow(signupState->SignupEmail().Get().OrEmpty());
    failurePopup->ShowNetworkIssue(error, "EmailLogin", "Signup-Login");
}

// ---- The learner's name

void SignupHandler::UpdateName(const std::string& name, Action onSuccess) {
    // Without an account there is nothing to rename; the questionnaire just goes on.
    if (userPreferences->ignoreQuestionnaireSignup.Get() || !loginState->IsLoggedIn()) return onSuccess();
    auto onUpdated = [this, name, onSuccess](auto&) {
        HideSpinner();
        // The local name changes only once the backend has taken the new one, so a failure leaves
        // both as they were.
        loginState->Change([&](auto&, Model::User& user) { user.firstName = name; });
        data.signupCompleted();
        onSuccess();
    };
    auto onFailed = [this](const std::exception_ptr& error) {
        HideSpinner();
        log.Error(error);
        failurePopup->ShowFailure(error, "Update name", "update-name");
    };
    ShowSpinner();
    auto request = Make(Model::UpdateNameRequest{.firstname = name});
    requests->Create("update-name", client->Create().UserApi().UpdateNameWithHttpInfoAsync(request))
        .Subscribe(authenticateUser->session, onUpdated, onFailed);
}

// ---- A tester's account

void SignupHandler::HandleEmailSignup(Action onSignupComplete, ErrorAction onError) {
    // Someone logged in already needs no new account, so this counts as done.
    if (loginState->IsLoggedIn()) return onSignupComplete();
    auto fail = [onError](const std::exception_ptr& error) {
        onError(error);
        log.Error("Email Signup Error {exception}", error);
    };
    if (!buildSettings->HasTestAccounts())
        return fail(std::make_exception_ptr(std::logic_error("This build has no test accounts")));

    std::string email = buildSettings->NewTestersAddress(*random);
    // No spinner is shown here, so the kept subscription is what makes IsBusy true until the last
    // step has ended.
    testersSignup =
        SendSignup({.email = email, .password = buildSettings->testAccountPassword, .firstname = "abc"})
            .Then([this, email](const LoginRef& response) {
                brazeHandler->SendEventSignup();
                mobileAttribution->Signup(AuthenticationMethod::Email);
                // The tokens must be in place before FinishTestAccount, which ends by refreshing
                // them.
                tokenRefresher->OnNext(response);
                signupState->Clear();
                userPreferences->questionnaireHistory.Clear();
                return FinishTestAccount(email);
            })
            .Subscribe(
                authenticateUser->session,
                [this, onSignupComplete](Done) {
                    // The caller goes on without waiting for the new configuration.
                    onSignupComplete();
                    RefreshConfig();
                },
                fail);
}

// Completes the questionnaire prepared among the assets with this address and the name used at
// signup, then saves it. The stream ends only after the forced refresh, so whoever waits for it
// continues with the new tokens.
Stream<Done> SignupHandler::FinishTestAccount(const std::string& email) {
    auto prepared = assets->Read("questionnaire/QuestionnaireState.json");
    if (!prepared) throw std::runtime_error("There is no prepared questionnaire");
    auto state = FinishQuestionnaire(*prepared, email, "abc", userPreferences->studySchedule.Get(), *clock);
    auto save = client->Create().QuestionnaireApi().QuestionnaireStateWithHttpInfoAsync(state);
    // Only new tokens tell that the questionnaire is done.
    return requests->Create("saveQuestionnaire", save).Then([this](auto) {
        return tokenRefresher->ForceRefresh();
    });
}

// ---- Other

/// The backend may answer a learner differently from a visitor. Without an answer, the old one stays.
void SignupHandler::RefreshConfig() {
    configFetcher->Fetch().Subscribe(
        life, [this](auto& response) { configState->SetResponse(response); }, nullptr);
}

void SignupHandler::ShowSpinner() {
    // The overlay is optional; without one the request runs all the same, just with nothing shown.
    if (data.overlay) spinner.Show(*data.overlay);
}

} // namespace Tavro::UI
