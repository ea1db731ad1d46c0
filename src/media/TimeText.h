#pragma once

#include <string>

namespace Tavro::UI {

/// Minutes and seconds, such as "00:07".
std::string TimeText(int seconds);

} // namespace Tavro::UI
