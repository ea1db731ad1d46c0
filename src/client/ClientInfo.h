#pragma once

#include "model/record/Ref.h"

namespace Engine {
class Platform;
}

namespace Tavro::Model {
struct ClientSystem;
}

namespace Tavro {

struct BuildSettings;

/// What the backend is told about this device.
class ClientInfo {
public:
    /// Goes along with recordings and written answers.
    static Model::Ref<Model::ClientSystem> GetSystemInfo(const Engine::Platform& platform,
                                                         const BuildSettings& settings);
    /// The system's language by its English name, such as "Spanish"; "Unknown" for rare ones.
    static std::string LanguageName(const Engine::Platform& platform);
};

} // namespace Tavro
