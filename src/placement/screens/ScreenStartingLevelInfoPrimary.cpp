#include "placement/screens/ScreenStartingLevelInfoPrimary.h"

#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

void ScreenStartingLevelInfoPrimary::BuildFoot(Build foot) {
    if (data.question.options.empty()) return;
    auto& option = data.question.options.front();
    AddMainButton(foot, option.description, [this, &option] { Choose(option); });
}

} // namespace Tavro::UI
