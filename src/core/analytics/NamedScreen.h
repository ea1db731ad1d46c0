#pragma once

#include <string_view>

namespace Tavro {

/// What analytics read of a screen. Every screen is one.
struct NamedScreen {
    virtual ~NamedScreen() = default;
    /// The name of its class, such as "ScreenLogin".
    virtual std::string_view ClassName() const = 0;
};

} // namespace Tavro
