#pragma once

#include "ui/Engine.h"

#include <string>
#include <string_view>

namespace Tavro::UI {

/// Raises std::runtime_error for what isn't standard base64 with its padding.
std::string FromBase64(std::string_view text);

} // namespace Tavro::UI
