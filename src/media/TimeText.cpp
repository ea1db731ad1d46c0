#include "media/TimeText.h"

#include <cstdio>

namespace Tavro::UI {

std::string TimeText(int seconds) {
    char text[32];
    std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60 % 60, seconds % 60);
    return text;
}

} // namespace Tavro::UI
