#pragma once

#include <string>

namespace Engine {
class Platform;
}

namespace Tavro {

struct BuildSettings;

/// How the app names itself to the backend. Both texts stay as they were when the app started.
class UserAgentResolver {
public:
    UserAgentResolver();

    /// Such as "Android/Android 14".
    const std::string userAgent;
    /// Such as "Tavro/v1.4.2".
    const std::string tavroClientVersion;

private:
    UserAgentResolver(const Engine::Platform& platform, const BuildSettings& settings);
};

} // namespace Tavro
