#pragma once

#include <string>
#include <string_view>

namespace Tavro {

/// The text as a JSON string, with its quotes.
std::string JsonQuoted(std::string_view text);

} // namespace Tavro
