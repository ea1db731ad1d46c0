#pragma once

#include <string>

namespace Tavro::SandboxParts {

std::string Lower(std::string text); ///< Latin letters without accents only
/// The length of a text as the app's backend counts it: in 16-bit units.
std::size_t Units(const std::string& text);
std::string Base64(const std::string& bytes);

} // namespace Tavro::SandboxParts
