#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// Makes any text safe to stand inside marked-up text: it is shown exactly as it is, tags included.
/// Text that a person typed, a name, or anything from outside goes through this first.
std::string EscapeMarkup(std::string_view plain);

} // namespace Engine
