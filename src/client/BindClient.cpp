/*
 * Registers the client's services in the container, so that other classes get them by injection
 * and needn't know how they are made. The validators share one interface and are told apart by
 * name.
 */
#include "client/BindClient.h"

#include "client/FeatureFlagsService.h"
#include "client/HostResolver.h"
#include "client/ProxyResolver.h"
#include "client/TavroClient.h"
#include "client/UserAgentResolver.h"
#include "client/Validator.h"
#include "client/items/ObservableSessionItemProvider.h"
#include "client/request/BackendEventsImpl.h"
#include "client/request/ObservableRequestFactory.h"

namespace Tavro {

void BindClient(Engine::Container& container) {
    container.Bind<HostResolver>().One();
    container.Bind<ProxyResolver>().One();
    // Its constructor reads the platform and the build settings, so an eager one settles both
    // texts at the start instead of at the first request.
    container.Bind<UserAgentResolver>().One().Eager();
    container.Bind<TavroClient>().One();
    container.Bind<ObservableRequestFactory>().One();
    container.Bind<ObservableSessionItemProvider>().One();
    container.Bind<FeatureFlagsService>().One();
    container.Bind<BackendEvents>().One<BackendEventsImpl>();

    container.Bind<Validator>("general").One<ValidatorGeneral>();
    container.Bind<Validator>("name").One<ValidatorName>();
    container.Bind<Validator>("email").One<ValidatorEmail>();
    container.Bind<Validator>("password").One<ValidatorPassword>();
}

} // namespace Tavro
