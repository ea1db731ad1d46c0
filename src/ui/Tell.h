#pragma once

#include "ui/Engine.h"

#include <functional>
#include <type_traits>

namespace Tavro::UI {

/// Calls an action if there is one. It is a copy, since whoever keeps the action may go with the call.
template<class... Args>
void Tell(std::function<void(Args...)> action, std::type_identity_t<Args>... args) {
    if (action) action(args...);
}

} // namespace Tavro::UI
