#pragma once

#include "model/record/Text.h"

namespace Tavro {

/// A whole number that the server sent as text, such as the version of a feature. `otherwise` when it is
/// absent or anything else.
int VersionNumber(const Model::Text& text, int otherwise = 1);

/// "1.10.0" of "v1.10.0", for texts in which the word "version" comes before it.
std::string WithoutLetter(std::string_view version);

/// Compares major, minor and patch, as in "v1.10.0" and "1.9.12"; missing parts count as 0. A minimum that
/// can't be read refuses nobody.
bool IsVersionAtLeast(std::string_view version, std::string_view minimum);

} // namespace Tavro
