#pragma once

#include <string>

namespace Tavro::SandboxParts {

std::string Lower(std::string text); ///< Latin letters without accents only
std::string Base64(const std::string& bytes);

} // namespace Tavro::SandboxParts
