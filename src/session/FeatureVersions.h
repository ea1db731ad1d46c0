#pragma once

#include <string>

namespace Tavro {

class LoginState;

// Which versions a learner has, as the login response names them. For the analysts; who decides by a version
// asks `AuthenticateUser`.

std::string DashboardVersion(const LoginState& loginState);
/// Of the starting-level test.
std::string TestVersion(const LoginState& loginState, const std::string& otherwise = "");

} // namespace Tavro
