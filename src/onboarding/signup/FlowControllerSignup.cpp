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
#include "onboarding/questionnaire/FlowQuestionnaireControllerNewImpl.h"
#include "onboarding/signup/SignupScene.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"
#include "ui/overlays/FailurePopup.h"
#include "ui/widgets/Header.h"

namespace Tavro::UI {

FlowControllerSignup::FlowControllerSignup(SignupScene& scene) : scene(scene) {}
FlowControllerSignup::~FlowControllerSignup() = default;

// ---- Start

void FlowControllerSignup::OnCreated() {
    loginState->User().Subscribe(life, [this](auto& user) { OnUserChanged(bool(user)); });
    MakeScreens();
    Begin();
    authenticateUser->loadQuestionnaire.Set(
        *this, [this] { flowQuestionnaireController->StartQuestionnaire(true); });
    if (buildSettings->BuildVariant() != BuildSettings::Variant::Production) ReadFeatureFlags();
}

void FlowControllerSignup::MakeScreens() {
    slidingScreenContainer = Build(*scene.content).Add<SlidingScreenContainer>();
    slidingScreenContainer->SetSceneContainer(*scene.sceneParent);
    header = Build(*scene.header).Add<Header>();
    header->SetData({.onBack = [this] { OnClickBack(); }});

    flowQuestionnaireController = &node.Add<FlowQuestionnaireControllerNewImpl>();
    lent = {.header = header,
            .overlay = scene.overlay,
            .sceneContainer = scene.sceneParent,
            .slidingScreenContainer = slidingScreenContainer,
            .moveToScreen = [this](Screen& screen) { MoveToScreen(screen); },
            .moveBack = [this] { OnClickBack(); },
            .closeQuestionnaire = [this] { MoveToGetStarted(); },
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
}

void FlowControllerSignup::Begin() {
    bool unfinished = !userPreferences->questionnaireHistory.Get().empty() &&
                      !userPreferences->questionnaireCompleted.Get();
    if (unfinished) {
        flowQuestionnaireController->StartQuestionnaire(true);
        header->Buttons().ShowBack(true);
    } else {
        LogOutAndClearStates();
        MoveToScreen(*screenGetStarted);
    }
    if (!unfinished || !loginState->IsLoggedIn())
        skipQuestionnaireHook->onSignupComplete.Set(*this, [this] { SkipToDashboard(); });
}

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

void FlowControllerSignup::Ask(const Stream<bool>& flag, bool FlowQuestionnaireController::Data::*feature) {
    auto take = [this, feature](bool on) {
        if (!on) return;
        lent.*feature = true;
        flowQuestionnaireController->UpdateFeatures(lent);
    };
    flag.Subscribe(life, take, [](std::exception_ptr error) { log.Error(error); });
}

// ---- Ways between the screens

bool FlowControllerSignup::IsAccountScreen(const Handle<Screen>& screen) const {
    return screen == Handle<Screen>(screenGetStarted) || screen == Handle<Screen>(screenLogin);
}

void FlowControllerSignup::MoveToScreen(Screen& screen) {
    auto& container = *slidingScreenContainer;
    bool withinGroup = currentScreen && currentScreen->Group() == screen.Group();
    if (back)
        withinGroup ? container.MoveBackToScreen(screen) : container.MoveBackToScreenScene(screen);
    else if (container.ActiveScreen())
        navigationStack.Push(withinGroup ? container.MoveToScreen(screen)
                                         : container.MoveToScreenSceneTransition(screen));
    else
        container.SetInitialScreen(screen);
    currentScreen = screen;
    back = false;
    // What lies before the start is nowhere to go back to.
    if (currentScreen == Handle<Screen>(screenGetStarted)) navigationStack.Clear();
}

void FlowControllerSignup::MoveToGetStarted() {
    if (currentScreen != Handle<Screen>(screenGetStarted)) MoveToScreen(*screenGetStarted);
    LogOutAndClearStates();
}

void FlowControllerSignup::OnClickBack() {
    back = true;
    Handle<Screen> previous = navigationStack.IsEmpty() ? screenGetStarted : navigationStack.Peek();
    if (IsAccountScreen(currentScreen)) {
        LeaveQuestionnaire(previous);
    } else if (flowQuestionnaireController->IsFirstInQuestionnaire() && IsAccountScreen(previous)) {
        if (loginState->IsLoggedIn())
            AskBeforeLeaving([this, previous] { LeaveQuestionnaire(previous); });
        else
            LeaveQuestionnaire(previous);
    } else {
        if (!navigationStack.IsEmpty()) navigationStack.Pop();
        flowQuestionnaireController->MoveBackInQuestionnaire();
    }
}

void FlowControllerSignup::LeaveQuestionnaire(Handle<Screen> screen) {
    if (!navigationStack.IsEmpty()) navigationStack.Pop();
    MoveToScreen(*screen);
    LogOutAndClearStates();
}

void FlowControllerSignup::AskBeforeLeaving(std::function<void()> leave) {
    if (!popupGeneric) popupGeneric = popupFactory->Create(*scene.overlay);
    auto close = [this] {
        popupGeneric->node.Destroy();
        back = false;
    };
    auto& user = loginState->User().Get();
    std::string email = EscapeMarkup(user ? user->email.OrEmpty() : std::string());
    popupGeneric->SetData(
        {.titleText = localizationContext->GetString("Leave the questionnaire title"),
         .contentText = localizationContext->GetString("Leave the questionnaire main text", email),
         .buttonText = localizationContext->GetString("Leave button"),
         .secondButtonText = localizationContext->GetString("Fill in the questionnaire"),
         .secondButtonAction = close,
         .onOk =
             [this, leave] {
                 popupGeneric->node.Destroy();
                 leave();
             },
         .onClose = close});
    popupGeneric->Show();
}

// ---- Ways into the app

void FlowControllerSignup::OnGetStarted() {
    tavroAnalytics->StartedOnboarding();
    log.Debug("waiting for feature flag");
    if (!lent.skipQuestionnaire) return flowQuestionnaireController->StartQuestionnaire(false);
    ShowSpinner();
    signupHandler->HandleEmailSignup({*this, [this] { SkipToDashboard(); }},
                                     {*this, [this](auto error) { OnSkipFailed(error); }});
}

/// A login that gets here has the learner's first scene on its way: there is nothing to be asked any more.
void FlowControllerSignup::ClearSignupInfo() {
    auto features = loginState->Features();
    if (!features || !features->questionnaire || !features->questionnaire->completed) return;
    flowQuestionnaireController->ClearSignupInfo();
    userPreferences->questionnaireCompleted.Set(true);
}

void FlowControllerSignup::SkipToDashboard() {
    userPreferences->questionnaireCompleted.Set(true);
    userPreferences->questionnaireHistory.Clear();
    LendSpinner();
    authenticateUser->TryAuthenticate({*this, [] { log.Verbose("Skipped to dashboard"); }}, {},
                                      {*this, [this](auto error) { OnSkipFailed(error); }});
}

void FlowControllerSignup::OnSkipFailed(const std::exception_ptr& error) {
    HideSpinner();
    log.Error(error);
    failurePopup->ShowFailure(error, "Skip questionnaire", "signup");
}

// ---- Log-out

void FlowControllerSignup::OnUserChanged(bool signedIn) {
    if (signedIn)
        onUserLoggedOut = [this] { MoveToGetStarted(); };
    else if (auto action = std::exchange(onUserLoggedOut, nullptr))
        action();
}

void FlowControllerSignup::LogOutAndClearStates() {
    onUserLoggedOut = nullptr; // it is for those whom something else logged out
    header->Buttons().ShowBack(false);
    header->Progress().Show(false);
    header->Progress().RestoreCover();
    header->ShowWholeHeader(false);

    userPreferences->questionnaireCompleted.Set(false);
    userPreferences->questionnaireHistory.Clear();
    signupState->Clear();
    authenticateUser->ForgetLearner();
}

void FlowControllerSignup::LendSpinner() {
    authenticateUser->actionShowSpinner.Set(*this, [this] { ShowSpinner(); });
    authenticateUser->actionHideSpinner.Set(*this, [this] { HideSpinner(); });
}

void FlowControllerSignup::ShowSpinner() {
    spinner.Show(*scene.overlay);
}

} // namespace Tavro::UI
