#pragma once

#include <string>
#include <string_view>

namespace Tavro::UI {

/// The markup of a sentence in which the backend has marked what was said wrong and what right:
/// "I'm <red>v</red>ery happy". Everything else in it is shown as it is.
std::string MarkupOfTagged(std::string_view tagged);
/// The markup of something that was said wrong.
std::string MarkupOfWrong(std::string_view heard);

} // namespace Tavro::UI
