/*
 * Asks the backend for the value of a feature flag and reduces the answer to on or off. The
 * yes-or-no questions go through IsOn, which sends no attributes and maps the answer with
 * ToBoolean.
 */
#include "client/FeatureFlagsService.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "model/service/Account.h"

namespace Tavro {

FeatureFlagsService::Responses FeatureFlagsService::FeatureFlagObservable(const std::string& feature,
                                                                          const std::string& trafficId,
                                                                          const Model::Map& attributes) {
    auto request = Make(Model::FeatureFlagRequest{.trafficId = trafficId, .attributes = attributes});
    return requests->Create("featureFlag",
                            client->Create().FeatureApi().FeatureFlagWithHttpInfoAsync({feature, request}));
}

bool FeatureFlagsService::ToBoolean(const Model::Ref<Model::FeatureFlagResponse>& response) {
    // A missing response counts as off, and so does a value written otherwise, such as "On" or
    // "true".
    bool on = response && response->value == "on";
    log.Information("ToBoolean {flag}, response {response}", on, response);
    return on;
}

Engine::Stream<bool> FeatureFlagsService::IsOn(const std::string& feature, const std::string& trafficId) {
    return FeatureFlagObservable(feature, trafficId).Map(ToBoolean);
}

} // namespace Tavro
