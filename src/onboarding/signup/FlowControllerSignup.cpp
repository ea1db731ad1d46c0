/*
 * Moves a learner between the account screens and the questionnaire, and from there into the app.
 * OnCreated builds the screens, then either takes up an unfinished questionnaire or shows the
 * get-started screen. Moves pass through SetCurrentScreen, which keeps currentScreen right, while
 * cameFrom holds the screen to which the questionnaire leads back. Leaving for an account screen
 * ends in LogOutAndClearStates, and skipping ends in SkipToDashboard, which authenticates the
 * learner. The questionnaire gets its callbacks through lent, so it asks this controller for moves
 * and spinners.
 */
#include "onboarding/signup/FlowControllerSignup.h"

#include "client/FeatureFlagsService.h"
#include "core/localisation/LocalizationContext.h"
#include "core/preferences/UserPreferences.h"
#include "core/settings/BuildSettings.h"
#include "engine/text/Markup.h"
#include "model/service/SignIn.h"
#include "onboarding/account/ScreenGetStarted.h"
#include "onboarding/account/ScreenLogin.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/account/SkipQuestionnaireHook.h"
#include "onboarding/signup/SignupScene.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"
#include "ui/overlays/FailurePopup.h"
#include "ui/widgets/Header.h"

namespace Tavro::UI {

FlowControllerSignup::FlowControllerSignup(SignupScene& scene) : scene(scene) {}

// ---- Start

void FlowControllerSignup::OnCreated() {
    // May fire before MakeScreens without harm: a signed-in user only stores an action, and a
    // signed-out one finds none to run.
    loginState->User().Subscribe(life, [this](auto& user) { OnUserChanged(bool(user)); });
    MakeScreens();
    Begin();
    authenticateUser->loadQuestionnaire.Set(
        *this, [this] { flowQuestionnaireController->StartQuestionnaire(true); });
    // In Production no flag is asked for, so prefillSignup and skipQuestionnaire keep the values
    // that lent starts with.
    if (buildSettings->BuildVariant() != BuildSettings::Variant::Production) ReadFeatureFlags();
}

void FlowControllerSignup::MakeScreens() {
    slidingScreenContainer = Build(*scene.content).Add<SlidingScreenContainer>();
    slidingScreenContainer->SetSceneContainer(*scene.sceneParent);
    header = Build(*scene.header).Add<Header>();
    header->SetData({.onBack = [this] { OnClickBack(); }});

    flowQuestionnaireController = node.Add<FlowQuestionnaireController>();
    // These callbacks look up screenGetStarted when they are called, so lent can be filled before
    // that screen exists.
    lent = {.header = header,
            .overlay = scene.overlay,
            .sceneContainer = scene.sceneParent,
            .moveToScreen = [this](Screen& screen) { MoveToScreen(screen); },
            .moveBackToScreen = [this](Screen& screen) { MoveBackToScreen(screen); },
            .closeQuestionnaire = [this] { LeaveFor(*screenGetStarted); },
            .skipToDashboard = [this] { SkipToDashboard(); },
            .showSpinner = [this] { ShowSpinner(); },
            .hideSpinner = [this] { HideSpinner(); }};
    flowQuestionnaireController->SetData(lent);

    screenGetStarted = screenGetStartedFactory->Create(scene.sceneParent->node);
    screenGetStarted->SetData({.onClickGetStarted = [this] { OnGetStarted(); },
                               .onClickLogin = [this] { MoveToScreen(*screenLogin); }});
    screenLogin = screenLoginFactory->Create(scene.sceneParent->node);
    screenLogin->SetData({.onLoginDone = [this] { ClearSignupInfo(); },
                          .onClickBack = [this] { OnClickBack(); },
                          .overlay = scene.overlay});
    scene.sceneParent->Reorganize();
    // Begin may go straight to the questionnaire, with no account screen left behind. The way back
    // needs a target even then, since LeaveFor is given *cameFrom.
    cameFrom = screenGetStarted;
}

void FlowControllerSignup::Begin() {
    // A history with entries and no completed mark counts as unfinished. After SkipToDashboard the
    // history is empty and the mark is set, so the next start shows the get-started screen.
    bool unfinished = !userPreferences->questionnaireHistory.Get().empty() &&
                      !userPreferences->questionnaireCompleted.Get();
    if (unfinished) {
        flowQuestionnaireController->StartQuestionnaire(true);
        header->ShowWholeHeader(true); // its arrow leads out, should the questionnaire not come
    } else {
        LogOutAndClearStates();
        MoveToScreen(*screenGetStarted);
    }
    // Withheld in one case only: an unfinished questionnaire of a learner who is logged in.
    if (!unfinished || !loginState->IsLoggedIn())
        skipQuestionnaireHook->Offer(life, [this] { SkipToDashboard(); });
}

// The waits add up, so the second flag is asked for about 0.6 seconds after the start.
// OnGetStarted doesn't wait for it, but goes by what lent holds at the tap.
Routine FlowControllerSignup::ReadFeatureFlags() {
    std::string trafficId = userPreferences->DeviceId();
    co_await Seconds(0.1f);
    Ask(featureFlagsService->ShouldPrefillSignup(trafficId),
        &FlowQuestionnaireController::Data::prefillSignup);
    if (!buildSettings->HasTestAccounts()) co_return; // who skips the questionnaire gets one
    co_await Seconds(0.5f);
    Ask(featureFlagsService->ShouldDisableQuestionnaire(trafficId),
        &FlowQuestionnaireController::Data::skipQuestionnaire);
}

// Takes over only a flag that is on. An off value or an error leaves lent as it was, so a feature
// once switched on stays on for the life of this controller.
void FlowControllerSignup::Ask(const Stream<bool>& flag, bool FlowQuestionnaireController::Data::*feature) {
    auto take = [this, feature](bool on) {
        if (!on) return;
        lent.*feature = true;
        flowQuestionnaireController->UpdateFeatures(lent);
    };
    flag.Subscribe(life, take, [](std::exception_ptr error) { log.Error(error); });
}

// ---- Ways between the screens

/// Gives back the one before.
Handle<Screen> FlowControllerSignup::SetCurrentScreen(Screen& screen) {
    skipQuestionnaireHook->showsGetStarted.Set(screen.Group() == Screen::ScreenGroup::Start);
    return std::exchange(currentScreen, screen);
}

// The first move has nothing to slide away from, and later ones slide within a group or change the
// scene between groups. Only a change of group sets cameFrom, so steps inside one group don't
// overwrite the way back.
void FlowControllerSignup::MoveToScreen(Screen& screen) {
    auto& container = *slidingScreenContainer;
    Handle<Screen> left = SetCurrentScreen(screen);
    if (!left) {
        container.SetInitialScreen(screen);
        screen.OnAnimatedIn(); // there is no slide that would tell it
    } else if (left->Group() == screen.Group()) {
        container.MoveToScreen(screen);
    } else {
        cameFrom = left;
        container.MoveToScreenSceneTransition(screen);
    }
}

// Leaves cameFrom alone. With no current screen, as when the arrow is used before a resumed
// questionnaire has shown a page, it takes the scene transition.
void FlowControllerSignup::MoveBackToScreen(Screen& screen) {
    auto& container = *slidingScreenContainer;
    Handle<Screen> left = SetCurrentScreen(screen);
    if (left && left->Group() == screen.Group())
        container.MoveBackToScreen(screen);
    else
        container.MoveBackToScreenScene(screen);
}

// The order of the cases matters: login always leads to get started, whatever the questionnaire
// says. After that, a later question steps back by one, and only the first question leads out.
void FlowControllerSignup::OnClickBack() {
    if (currentScreen == Handle<Screen>(screenLogin)) return LeaveFor(*screenGetStarted);
    if (!flowQuestionnaireController->IsFirstInQuestionnaire())
        return flowQuestionnaireController->MoveBackInQuestionnaire();
    // Leaving logs the learner out, so one who is logged in has to confirm it first.
    if (loginState->IsLoggedIn()) return AskBeforeLeaving();
    LeaveFor(*cameFrom);
}

// Clears the states even if the screen is already showing, in which case only the slide is left
// out.
void FlowControllerSignup::LeaveFor(Screen& accountScreen) {
    if (currentScreen != Handle<Screen>(accountScreen)) MoveBackToScreen(accountScreen);
    LogOutAndClearStates();
}

void FlowControllerSignup::AskBeforeLeaving() {
    auto& popup = popupFactory->Create(*scene.overlay);
    auto close = [&popup] { popup.Hide(); };
    // The address goes into a text with markup, so its special characters are escaped. Without a
    // current learner, the email of a default Learner is used.
    std::string email = EscapeMarkup(loginState->CurrentLearner().Get().value_or(Learner()).email);
    popup.SetData({.titleText = localizationContext->GetString("Leave the questionnaire title"),
                   .contentText = localizationContext->GetString("Leave the questionnaire main text", email),
                   .buttonText = localizationContext->GetString("Leave button"),
                   .secondButtonText = localizationContext->GetString("Fill in the questionnaire"),
                   .secondButtonAction = close,
                   .onOk =
                       [this, close] {
                           close();
                           LeaveFor(*cameFrom);
                       },
                   .onClose = close});
    popup.Show();
}

// ---- Ways into the app

void FlowControllerSignup::OnGetStarted() {
    tavroAnalytics->StartedOnboarding();
    log.Debug("waiting for feature flag");
    // With the flag on, an account is made at once and the questionnaire is passed over.
    if (!lent.skipQuestionnaire) return flowQuestionnaireController->StartQuestionnaire(false);
    if (signupHandler->IsBusy()) return; // the developers' panel was faster
    // Covers both steps: SkipToDashboard lends the same spinner on, and a failure in either step
    // comes to OnFailed, which hides it.
    ShowSpinner();
    signupHandler->HandleEmailSignup(
        {*this, [this] { SkipToDashboard(); }},
        {*this, [this](auto error) { OnFailed(error, "Skip questionnaire", "signup"); }});
}

/// A login that gets here has the learner's first scene on its way: there is nothing to be asked any more.
void FlowControllerSignup::ClearSignupInfo() {
    if (loginState->QuestionnaireCompleted()) flowQuestionnaireController->ClearSignupInfo();
}

void FlowControllerSignup::SkipToDashboard() {
    // Either of these two lines is enough to keep Begin from taking the questionnaire for
    // unfinished at the next start.
    userPreferences->questionnaireCompleted.Set(true);
    userPreferences->questionnaireHistory.Clear();
    spinner.LendTo(*authenticateUser, scene.overlay);
    authenticateUser->TryAuthenticate(
        {*this, [] { log.Verbose("Skipped to dashboard"); }}, {},
        {*this, [this](auto error) { OnFailed(error, "First scene", "First scene"); }});
}

// Shared by sign-up and first scene. It changes neither the screen nor the login, so the learner
// stays where the failure happened.
void FlowControllerSignup::OnFailed(const std::exception_ptr& error, const char* source,
                                    const char* requestName) {
    HideSpinner();
    log.Error(error);
    failurePopup->ShowFailure(error, source, requestName);
}

// ---- Log-out

void FlowControllerSignup::OnUserChanged(bool signedIn) {
    // Signing in arms the action and signing out uses it up. It is taken out before it runs,
    // because it leads to ForgetLearner, and a further log-out notice must not start it again.
    if (signedIn)
        onUserLoggedOut = [this] { LeaveFor(*screenGetStarted); };
    else if (auto action = std::exchange(onUserLoggedOut, nullptr))
        action();
}

// Needs the header and the questionnaire controller, so MakeScreens has to run first. Begin uses
// it for a fresh start and LeaveFor for each way out.
void FlowControllerSignup::LogOutAndClearStates() {
    onUserLoggedOut = nullptr; // it is for those whom something else logged out
    flowQuestionnaireController->StopQuestionnaire();
    header->Buttons().ShowBack(false);
    header->Progress().Show(false);
    header->Progress().RestoreCover();
    header->ShowWholeHeader(false);

    // The mark goes back to false, but with the history empty as well Begin still sees nothing
    // unfinished.
    userPreferences->questionnaireCompleted.Set(false);
    userPreferences->questionnaireHistory.Clear();
    signupState->Clear();
    authenticateUser->ForgetLearner();
}

void FlowControllerSignup::ShowSpinner() {
    spinner.Show(*scene.overlay);
}

} // namespace Tavro::UI
