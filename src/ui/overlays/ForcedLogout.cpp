/*
 * Ends the session in a fixed order: popup, report, login state, scene.
 */
#include "ui/overlays/ForcedLogout.h"

#include "client/core/ApiException.h"
#include "core/analytics/TavroAnalytics.h"
#include "session/SceneChanger.h"
#include "session/state/LoginState.h"
#include "ui/overlays/PopupLogin.h"
#include "ui/screens/PopupCanvas.h"

namespace Tavro::UI {

void ForcedLogout::LeadToSignup(const std::string& requestName, const std::string& screen) const {
    // Clearing must come before the new popup is created, or it would go with the others.
    popupCanvas->Clear();
    popupFactory->Create(popupCanvas->Parent()).ShowSessionInterrupted();
    auto unauthorized = std::make_exception_ptr(Client::ApiException(401, "Manually handled"));
    // Reported before the switch, while `activeScene` still names the scene where it happened.
    tavroAnalytics->TrackPopupForcedLogout(requestName, "", unauthorized, screen,
                                           Name(sceneChanger->activeScene.Get()));
    loginState->ClearLoginState();
    sceneChanger->SwitchScene(Scene::SignupScene);
}

} // namespace Tavro::UI
