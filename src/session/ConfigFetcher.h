#pragma once

#include "engine/inject/Inject.h"
#include "engine/reactive/Stream.h"
#include "model/record/Ref.h"

namespace Engine {
class Platform;
}
namespace Tavro::Model {
struct ConfigResponse;
}

namespace Tavro {

class ObservableRequestFactory;
class TavroClient;
struct BuildSettings;

/// Asks the backend how it wants to be used by this device. The answer is the caller's to keep; an empty one
/// is an error, so that it never takes the place of a configuration.
class ConfigFetcher {
public:
    Engine::Stream<Model::Ref<Model::ConfigResponse>> Fetch();

private:
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<const BuildSettings> settings;
    Engine::Inject<Engine::Platform> platform;
};

} // namespace Tavro
