/*
 * Composes the two texts by which the app names itself to the backend, once, in the constructor. A
 * platform that is neither iPhone nor Android is called "Editor".
 */
#include "client/UserAgentResolver.h"

#include "core/settings/BuildSettings.h"
#include "engine/device/Platform.h"
#include "engine/inject/Inject.h"

namespace Tavro {

static std::string NameOf(const Engine::Platform& platform) {
    if (platform.IsIPhone()) return "iOS";
    return platform.IsAndroid() ? "Android" : "Editor";
}

UserAgentResolver::UserAgentResolver()
    : UserAgentResolver(*Engine::Inject<Engine::Platform>(), *Engine::Inject<const BuildSettings>()) {}

UserAgentResolver::UserAgentResolver(const Engine::Platform& platform, const BuildSettings& settings)
    : userAgent(NameOf(platform) + "/" + platform.System()),
      tavroClientVersion("Tavro/" + settings.version) {}

} // namespace Tavro
