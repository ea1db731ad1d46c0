#pragma once

#include <string>
#include <string_view>

namespace Tavro {

/// Adds the text as a JSON string, with its quotes. What isn't UTF-8 in it becomes U+FFFD: nobody could read
/// it back.
void AppendJsonQuoted(std::string& json, std::string_view text);

std::string JsonQuoted(std::string_view text);

} // namespace Tavro
