#pragma once

#include "engine/device/Clock.h"

#include <optional>
#include <string_view>

namespace Tavro {

// The access token may be any garbage. They give nothing when it doesn't say.

/// When it expires, by the backend's clock.
std::optional<Engine::WallTime> ExpiryOf(std::string_view jwt);
/// How long it is valid from its issue on.
std::optional<std::chrono::milliseconds> LifeOf(std::string_view jwt);

} // namespace Tavro
