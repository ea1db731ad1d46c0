#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Stream.h"
#include "model/record/Any.h"

namespace Tavro::Model {
struct FeatureFlagResponse;
}

namespace Tavro {

class ObservableRequestFactory;
class TavroClient;

/// What the backend has switched on, for a visitor or for the signed-in learner.
class FeatureFlagsService {
public:
    using Responses = Engine::Stream<Model::Ref<Model::FeatureFlagResponse>>;

    Responses FeatureFlagObservable(const std::string& feature, const std::string& trafficId,
                                    const Model::Map& attributes = {});
    /// A flag is on when its value is "on", and nothing else.
    static bool ToBoolean(const Model::Ref<Model::FeatureFlagResponse>& response);

    Engine::Stream<bool> ShouldDisableQuestionnaire(const std::string& trafficId) {
        return IsOn("disable-questionnaire", trafficId);
    }
    Engine::Stream<bool> ShouldPrefillSignup(const std::string& trafficId) {
        return IsOn("prefill-signup", trafficId);
    }

    // The sign-in sets these from the learner's features.
    bool useMasteryV2 = true;
    bool useStartingLevel = false;
    bool useMainModeV2 = false;

private:
    static constexpr Logger log = LogFactory::Create<FeatureFlagsService>();

    Engine::Stream<bool> IsOn(const std::string& feature, const std::string& trafficId);

    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<TavroClient> client;
};

} // namespace Tavro
