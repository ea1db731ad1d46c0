#pragma once

#include <string>

namespace Tavro {

/// Paths of the backend, relative to its address, for callers that don't go through `TavroClient`.
struct EndpointResolver {
    static constexpr auto Signup = "signup";
    static constexpr auto Login = "login";
    static constexpr auto Logout = "logout";
    static constexpr auto Config = "config";
    static constexpr auto Dashboard = "dashboard";
    static constexpr auto SLTDashboard = "slt-dashboard";
    static std::string User(int id) { return "users/" + std::to_string(id); }
};

} // namespace Tavro
