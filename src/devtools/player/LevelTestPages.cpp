#include "devtools/player/LevelTestPages.h"

#include "placement/screens/ScreenStartingLevelInfoOptions.h"
#include "placement/screens/ScreenStartingLevelInfoPrimary.h"
#include "placement/screens/ScreenStartingLevelProgress.h"
#include "placement/screens/ScreenStartingLevelQuestion.h"
#include "placement/screens/ScreenStartingLevelReminder.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/OptionButton.h"

#include <algorithm>

namespace Tavro::UI {

template<class Page>
static bool Is(const Screen& screen) {
    return dynamic_cast<const Page*>(&screen);
}

/// Pages that move on by themselves may have none.
template<class Button>
static void Press(Screen& screen, size_t index) {
    auto buttons = screen.node.GetInChildren<Button>();
    if (index < buttons.size()) buttons[index]->DoButtonPressed();
}

static void PressLinks(Screen& screen) {
    for (auto* button : screen.node.GetInChildren<ButtonText>())
        if (button->Type() == ButtonType::LinkDark) return button->DoButtonPressed();
}

bool AnswerLevelTestPage(Screen& screen) {
    if (Is<ScreenStartingLevelQuestion>(screen))
        Press<OptionButton>(screen, 1);
    else if (Is<ScreenStartingLevelInfoOptions>(screen))
        Press<OptionButton>(screen, 0);
    else if (Is<ScreenStartingLevelInfoPrimary>(screen) || Is<ScreenStartingLevelProgress>(screen))
        Press<ButtonText>(screen, 0);
    else if (Is<ScreenStartingLevelReminder>(screen))
        PressLinks(screen);
    else
        return false;
    return true;
}

} // namespace Tavro::UI
