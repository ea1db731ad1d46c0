#include "session/FeatureVersions.h"

#include "model/service/User.h"
#include "session/state/LoginState.h"

namespace Tavro {

std::string DashboardVersion(const LoginState& loginState) {
    auto features = loginState.Features();
    auto dashboard = features ? features->personalizedDashboard : nullptr;
    return dashboard ? dashboard->version.OrEmpty() : "";
}

std::string TestVersion(const LoginState& loginState, const std::string& otherwise) {
    auto features = loginState.Features();
    auto test = features ? features->startingLevelTest : nullptr;
    return test && test->version ? *test->version : otherwise;
}

} // namespace Tavro
