#pragma once

#include "engine/device/Clock.h"

#include <optional>
#include <string_view>

namespace Tavro {

/// When an access token expires. The token may be any garbage; nothing when it doesn't say.
std::optional<Engine::WallTime> ExpiryOf(std::string_view jwt);

} // namespace Tavro
