#pragma once

#include "core/log/Logger.h"
#include "core/util/Scene.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "engine/scene/Factory.h"
#include "ui/overlays/ForcedLogout.h"
#include "ui/overlays/PopupError.h"
#include "ui/screens/TavroEventSystem.h"

#include <exception>

namespace Tavro {
class AuthenticateUser;
class DashboardState;
class LoginState;
class PersonalizedDashboardState;
class SceneChanger;
} // namespace Tavro

namespace Tavro::UI {

/// Fetches the dashboard that the learner has now, and leads there. For those who have nothing else to show:
/// a failure is told and tried again, until the learner is there or signed out.
class WayToDashboard : public Owner {
public:
    struct Data {
        std::string origin;                     ///< for the analysts
        std::function<void()> onAnswer = [] {}; ///< the dashboard comes in a moment
        std::function<void()> onFailure;
        std::function<void()> tryAgain; ///< after a failure was told
    };
    explicit WayToDashboard(Data data);

    void Go();
    /// Makes a scene and, some time later, the active one.
    Routine LoadAndSwitch(Scene scene, float delay);
    /// The backend doesn't know the learner any more.
    void LeadToSignup() const;

private:
    static constexpr Logger log = LogFactory::Create<WayToDashboard>();

    void OnRefreshError(const std::exception_ptr& error);
    PopupError::Data About(const std::exception_ptr& error) const;
    void ResultGenericError(const std::exception_ptr& error);
    void ResultNetworkError(const std::exception_ptr& error);
    void ShowAndTryAgain(PopupError::Data popupData);

    Data data;
    ForcedLogout forcedLogout;
    Inject<Factory<PopupError>> popupErrorFactory;
    Inject<PopupCanvas> popupCanvas;
    Inject<LocalizationContext> localizationContext;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<DashboardState> dashboardState;
    Inject<PersonalizedDashboardState> personalizedDashboardState;
    Inject<LoginState> loginState;
    Inject<AuthenticateUser> authenticateUser;
    Inject<SceneChanger> sceneChanger;
    Inject<const BuildSettings> buildSettings;
};

} // namespace Tavro::UI
