#include "engine/device/Browser.h"

#include <algorithm>

namespace Engine {

bool Browser::IsSafe(std::string_view address) {
    constexpr std::string_view scheme = "https://";
    if (!address.starts_with(scheme) || address.size() == scheme.size()) return false;
    // Nothing that could end or escape an argument on the way to the system's browser.
    return std::ranges::all_of(address, [](char c) {
        return c > ' ' && c != 0x7f && std::string_view("\"'`\\<>^{|}").find(c) == std::string_view::npos;
    });
}

} // namespace Engine
