#pragma once

#include <string>

namespace Engine {

enum class PlatformKind { Desktop, Android, IPhone };

/// What the app runs on. Nothing of it changes while the app runs, except the proxy.
class Platform {
public:
    virtual ~Platform() = default;

    virtual PlatformKind Kind() const = 0;
    virtual std::string Manufacturer() const = 0;
    virtual std::string Model() const = 0;
    /// The operating system with its version, such as "Android 14".
    virtual std::string System() const = 0;
    /// The language the system is set to, as "es" or "es-MX".
    virtual std::string Language() const = 0;
    /// The system's own HTTP proxy as "host:port"; empty when there is none.
    virtual std::string Proxy() const = 0;

    bool IsDesktop() const { return Kind() == PlatformKind::Desktop; }
    bool IsAndroid() const { return Kind() == PlatformKind::Android; }
    bool IsIPhone() const { return Kind() == PlatformKind::IPhone; }
};

} // namespace Engine
