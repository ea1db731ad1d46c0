#pragma once

#include <functional>

namespace Engine {

enum class Permission { Microphone, Notifications };

enum class PermissionAnswer {
    Granted,
    Denied,
    DeniedForGood, ///< the system won't ask again; only its settings page can change it
};

class Permissions {
public:
    virtual ~Permissions() = default;

    virtual bool Granted(Permission permission) const = 0;
    /// Asks the learner where the system does; the answer comes on the main thread.
    virtual void Request(Permission permission, std::function<void(PermissionAnswer)> answered) = 0;
};

} // namespace Engine
