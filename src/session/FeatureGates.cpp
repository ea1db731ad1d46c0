#include "session/FeatureGates.h"

#include "model/service/User.h"
#include "session/VersionText.h"
#include "session/state/LoginState.h"

namespace Tavro {

static Model::Ref<Model::UserFeaturesPersonalizedDashboard> DashboardOf(const LoginState& login) {
    auto features = login.Features();
    return features ? features->personalizedDashboard : nullptr;
}

bool FeatureGates::HasPersonalizedDashboard() const {
    auto dashboard = DashboardOf(*loginState);
    return dashboard && dashboard->on;
}

int FeatureGates::PersonalizedDashboardVersion() const {
    auto dashboard = DashboardOf(*loginState);
    return dashboard ? VersionNumber(dashboard->version) : 1;
}

} // namespace Tavro
