#pragma once

#include "engine/inject/Inject.h"

namespace Tavro {

class LoginState;

/// Which generation of the personalised dashboard the learner gets, as the login response says now.
class FeatureGates {
public:
    bool HasPersonalizedDashboard() const;
    /// Also read where the dashboard is off: other screens go by it, too.
    int PersonalizedDashboardVersion() const;
    bool IsPDv3plus() const { return PersonalizedDashboardVersion() > 2; }
    bool IsPDv6plus() const { return PersonalizedDashboardVersion() > 5; }
    bool IsPDv7plus() const { return PersonalizedDashboardVersion() > 6; }

protected:
    Engine::Inject<LoginState> loginState;
};

} // namespace Tavro
