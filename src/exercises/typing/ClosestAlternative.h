#pragma once

#include <string>
#include <vector>

namespace Tavro::UI {

/// Which of the texts that are accepted beside `target` a wrong answer comes closest to; -1 is the target
/// itself. `answer` has its accents removed. Letter case counts.
int ClosestAlternative(const std::string& answer, const std::string& target,
                       const std::vector<std::string>& alternatives);

} // namespace Tavro::UI
