#pragma once

#include "core/log/Logger.h"
#include "dashboard/shared/LessonSplashPresenter.h"
#include "engine/inject/Inject.h"
#include "engine/scene/Factory.h"
#include "ui/View.h"
#include "ui/overlays/ForcedLogout.h"
#include "ui/overlays/Spinner.h"
#include "ui/screens/PopupCanvas.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro {
class AuthenticateUser;
class LocalizationContext;
class LoginState;
class NotificationRegistration;
class SceneChanger;
class TavroAnalytics;
class UserPreferences;
} // namespace Tavro

namespace Tavro::UI {

class AnimatedLogo;
class AudioRepository;
class ButtonBase;
class LevelTestFlow;
class PopupError;
class ScreenDashboardMenu;

/// What all dashboards have in common: the side menu, the logo that parts over the page, and what happens
/// when a request fails.
///
/// A dashboard puts its page into `content` in `LookOfPage` and adds the menu's button there.
class DashboardControllerBase : public View {
public:
    void LogOut();
    /// What closes the splash of a lesson that couldn't start.
    virtual void HideLessonSplash() { splash->Close(); }
    /// For the automatic player.
    bool IsLessonScreenReady() const;
    const Handle<ScreenLessonStartBase>& LessonScreen() const { return splash->Splash(); }

    /// For every request that failed. An `ApiException` with status 401 leads to the signup scene, any other
    /// failure is told. `onRead` follows when the learner has closed the popup.
    void OnError(const std::exception_ptr& error, const std::string& requestName,
                 std::function<void()> onRead = {});

    void ShowSpinner();
    /// For what is usually quick: the spinner comes after a second.
    void ShowSpinnerLater();
    void HideSpinner();

protected:
    void Look(Build b) override;
    virtual void LookOfPage(Build content) = 0;
    /// It scrolls with the page it stands on.
    void AddMenuButton(Build page);
    void OnFirstFrame() override;

    /// The learner sees the page, and no more of what the level test had over it. Comes once.
    virtual void OnReady();
    virtual std::string GetViewNameForAnalytics() const { return "base_dashboard"; }
    /// Frees memory and renews the registration for notifications. Each dashboard calls it as it starts.
    void Start();
    void OnMenuButtonClicked();
    /// Makes way for the pages of a flow, which slide beside it; or comes back in their place.
    void SlideContent(float from, float to, std::function<void()> onThere = {});
    /// Those of the level test count, too.
    bool CameFromLesson() const;
    virtual void ShowLoginPopupAndGoBackToSignupScene(const std::string& requestName);

    Handle<Node> content; ///< the whole dashboard, without the menu; it gives way to menu and flows
    Handle<ButtonBase> menuButton;
    Handle<ScreenDashboardMenu> dashboardMenu;
    Handle<AnimatedLogo> animatedLogo;
    Handle<LessonSplashPresenter> splash; ///< made by `LookOfPage`, beside the page

    Inject<Scenes> scenes;
    Inject<LocalizationContext> localizationContext;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<SceneChanger> sceneChanger;
    Inject<LoginState> loginState;
    Inject<AnimationParams> animationParams;

private:
    static constexpr Logger log = LogFactory::Create<DashboardControllerBase>();

    TweenSlot contentSlide;
    Subscription appeared;

    void RequestNotificationPermission();
    Routine EnableMenuButtonAgain();
    Routine LosePatience();

    OwnSpinner spinner;
    RoutineSlot waiting;
    ForcedLogout forcedLogout;
    Inject<Factory<PopupError>> errorPopupFactory;
    Inject<PopupCanvas> popupCanvas;
    Inject<AuthenticateUser> authenticateUser;
    Inject<LevelTestFlow> levelTestFlow;
    Inject<NotificationRegistration> notificationRegistration;
    Inject<UserPreferences> userPreferences;
    Inject<AudioRepository> audioRepository;
};

} // namespace Tavro::UI
