#include "session/BindSession.h"

#include "core/analytics/ActiveExercise.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "session/ConfigFetcher.h"
#include "session/DashboardRequests.h"
#include "session/DeepLinkManager.h"
#include "session/Outbox.h"
#include "session/SceneChanger.h"
#include "session/TokenRefresher.h"
#include "session/help/Zendesk.h"
#include "session/state/ConfigState.h"
#include "session/state/DashboardState.h"
#include "session/state/ErrorHandler.h"
#include "session/state/ExerciseState.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro {

static void BindStates(Engine::Container& container) {
    container.Bind<ConfigState, HeldConfiguration, ServerConfig>().One();
    container.Bind<LoginState, SignedInLearner>().One().OnStart([](auto& state) { state.Initialize(); });
    container.Bind<ExerciseState, ActiveExercise>().One();
    container.Bind<Outbox>().One();
    container.Bind<DashboardRequests>().One();
    container.Bind<DashboardState>().One();
    container.Bind<PersonalizedDashboardState>().One();
    container.Bind<UserInterfaceState>().One();
    container.Bind<ActiveScene>().One();
    container.Bind<ErrorHandler>().One();
    container.Bind<ApplicationStateSignals>().One();
}

void BindSession(Engine::Container& container) {
    BindStates(container);
    container.Bind<TokenRefresher, TokenRenewal>().One();
    container.Bind<SceneChanger>().One();
    container.Bind<ConfigFetcher>().One();
    container.Bind<AuthenticateUser>().One();
    container.Bind<DeepLinkManager>().One();
    container.Bind<Zendesk>().One();
}

} // namespace Tavro
