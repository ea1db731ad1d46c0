#pragma once

#include <string>
#include <string_view>

namespace Tavro {

/// Raises std::runtime_error for what isn't standard base64 with its padding.
std::string FromBase64(std::string_view text);

} // namespace Tavro
