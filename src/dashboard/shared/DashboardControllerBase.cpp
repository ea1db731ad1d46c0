/*
 * Holds what dashboards have in common: building content and menu, starting up, the menu button,
 * the spinner and the handling of failed requests. Look puts the page into a content node of its
 * own, which the menu is given and SlideContent moves. Start clears the audio and renews the
 * registration for notifications, while OnReady waits for the scene transition to report. Failures
 * end either in an error popup or, for status 401, in a forced way back to signup.
 */
#include "dashboard/shared/DashboardControllerBase.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/localisation/LocalizationContext.h"
#include "core/preferences/UserPreferences.h"
#include "core/services/NotificationRegistration.h"
#include "core/util/Errors.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "engine/layout/LayoutElement.h"
#include "lesson/LevelTestFlow.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "media/audio/AudioRepository.h"
#include "session/AuthenticateUser.h"
#include "session/FeatureVersions.h"
#include "session/SceneChanger.h"
#include "session/state/LoginState.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"
#include "ui/overlays/PopupError.h"
#include "ui/screens/SceneTransition.h"
#include "ui/widgets/AnimatedLogo.h"

namespace Tavro::UI {

static constexpr float menuOpens = 0.3f;

void DashboardControllerBase::Look(Build b) {
    Build all = b.Named("Content").Box();
    content = all;
    LookOfPage(all);
    animatedLogo = all.Add<AnimatedLogo>();
    // Stands beside the content and not in it, so that moving the content leaves the menu in
    // place. The content has to exist by then.
    dashboardMenu = b.Add<ScreenDashboardMenu>(*content);
}

// ---- Start

void DashboardControllerBase::OnFirstFrame() {
    if (auto* transition = node.Get<SceneTransition>())
        appeared = transition->callback.Subscribe(life, [this] {
            // The subscription ends first, so that OnReady runs for the first report alone.
            appeared.End();
            OnReady();
        });
}

void DashboardControllerBase::OnReady() {
    levelTestFlow->HideAndClear();
}

void DashboardControllerBase::Start() {
    audioRepository->Clear();
    log.Information("Start dashboard");
    RequestNotificationPermission();
}

void DashboardControllerBase::RequestNotificationPermission() {
    // Goes on only where the permission is there and the preference is on, so a learner who hasn't
    // agreed is left alone here.
    if (notificationRegistration->GetNotificationType() <= 0 || !userPreferences->pushEnabled.Get()) return;
    notificationRegistration->RegisterForNotifications();
    tavroAnalytics->PushNotificationPrompt(-1, TestVersion(*loginState));
}

/// Whoever leads here makes the dashboard before they leave, so their scene may still be the active one.
bool DashboardControllerBase::CameFromLesson() const {
    bool isHere = scenes->Active().Get().Get() == scenes->Of(node);
    // While the lesson is still the active scene, the active one is asked. Once this dashboard's
    // scene is active, the lesson has become the previous one.
    Scene before = (isHere ? sceneChanger->previousScene : sceneChanger->activeScene).Get();
    return before == Scene::ExerciseScene || before == Scene::ExerciseSceneSltV4;
}

// ---- Menu

void DashboardControllerBase::AddMenuButton(Build page) {
    menuButton = page.At(12, 50, 44, 44, Hold::Top).Named("Menu").Add<IconButtonBasicMediumBurger>();
    // Keeps the button at its fixed place even if the page arranges its children in a layout.
    menuButton->node.GetOrAdd<LayoutElement>().SetIgnored(true);
    menuButton->SetData({.onPointerClicked = [this] { OnMenuButtonClicked(); }});
}

/// A double tap opens the menu once.
void DashboardControllerBase::OnMenuButtonClicked() {
    dashboardMenu->Show();
    menuButton->SetInteractable(false);
    EnableMenuButtonAgain();
}

Routine DashboardControllerBase::EnableMenuButtonAgain() {
    // The button stays off for 0.3 seconds, which is what swallows the second tap.
    co_await Seconds(menuOpens);
    menuButton->SetInteractable(true);
}

void DashboardControllerBase::LogOut() {
    levelTestFlow->HideAndClear();
    authenticateUser->LogOut();
}

void DashboardControllerBase::SlideContent(float from, float to, std::function<void()> onThere) {
    // Jumps to the start before the slide is played, wherever the content stood.
    content->rect.SetX(from);
    contentSlide = Play(DOMoveX(*content, to, animationParams->slidingScreenDuration)
                            .Ease(animationParams->slidingScreenOutCurve)
                            .OnComplete(std::move(onThere)));
}

// ---- Lessons

bool DashboardControllerBase::IsLessonScreenReady() const {
    return LessonScreen() && LessonScreen()->IsReady();
}

// ---- Waiting

void DashboardControllerBase::ShowSpinner() {
    spinner.Show(popupCanvas->Parent());
}

void DashboardControllerBase::ShowSpinnerLater() {
    // Kept in a field so that HideSpinner can drop the wait when the answer comes early.
    waiting = LosePatience();
}

Routine DashboardControllerBase::LosePatience() {
    co_await Seconds(Spinner::patience);
    ShowSpinner();
}

void DashboardControllerBase::HideSpinner() {
    // The wait is dropped before the spinner is hidden, or it could still show one afterwards.
    waiting = Routine();
    spinner.Hide();
}

// ---- Failures

void DashboardControllerBase::OnError(const std::exception_ptr& error, const std::string& requestName,
                                      std::function<void()> onRead) {
    // For 401 no error popup is made and onRead isn't called, since the learner is led away to
    // signup.
    if (StatusOf(error) == 401) return ShowLoginPopupAndGoBackToSignupScene(requestName);
    log.Error(error);

    auto& popup = errorPopupFactory->Create(popupCanvas->Parent());
    PopupError::Data data;
    data.requestName = requestName;
    data.errorSource = "Lesson";
    data.exception = error;
    data.errorType = PopupError::ErrorType::Default;
    data.buttonText = localizationContext->GetString("Ok");
    // The popup stands under the popup canvas and can outlast the dashboard, so both are held by
    // handles and checked. It is hidden even if the dashboard is gone, but onRead is then skipped.
    // Confirming and closing do the same.
    data.onOk = data.onClose = [self = Handle<DashboardControllerBase>(this),
                                shown = Handle<PopupError>(popup), onRead] {
        if (shown) shown->Hide();
        if (!self) return;
        self->HideLessonSplash();
        if (onRead) onRead();
    };
    popup.SetData(std::move(data));
    popup.Show();
}

void DashboardControllerBase::ShowLoginPopupAndGoBackToSignupScene(const std::string& requestName) {
    // The level test is hidden and cleared before the way to signup begins, as LogOut does before
    // it logs out.
    levelTestFlow->HideAndClear();
    forcedLogout.LeadToSignup(requestName, GetViewNameForAnalytics());
}

} // namespace Tavro::UI
