#pragma once

#include <string_view>

namespace Engine {

/// Pages outside the app.
class Browser {
public:
    virtual ~Browser() = default;

    /// Opens a page in the system's browser. False when the address isn't a plain https one, or the system
    /// has no browser.
    bool Open(std::string_view address) { return IsSafe(address) && OpenPage(address); }
    /// Opens the system's settings of this app; false where there are none.
    virtual bool OpenAppSettings() = 0;

    static bool IsSafe(std::string_view address);

private:
    virtual bool OpenPage(std::string_view address) = 0;
};

} // namespace Engine
