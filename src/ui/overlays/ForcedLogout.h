#pragma once

#include "engine/inject/Inject.h"
#include "engine/scene/Factory.h"
#include "ui/View.h"

namespace Tavro {
class LoginState;
class SceneChanger;
class TavroAnalytics;
} // namespace Tavro

namespace Tavro::UI {

class PopupCanvas;
class PopupLogin;

/// For whoever learns from a refused request that the session has ended.
class ForcedLogout {
public:
    /// Tells the learner, and lets them sign in again. The analysts hear which request it was, and where.
    void LeadToSignup(const std::string& requestName, const std::string& screen) const;

private:
    Inject<Factory<PopupLogin>> popupFactory;
    Inject<PopupCanvas> popupCanvas;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<LoginState> loginState;
    Inject<SceneChanger> sceneChanger;
};

} // namespace Tavro::UI
