/*
 * Chooses a button by the kind of page and presses it: by position on the test's own pages, by
 * button type on the reminder.
 */
#include "devtools/player/LevelTestPages.h"

#include "placement/screens/ScreenStartingLevelQuestion.h"
#include "placement/screens/ScreenStartingLevelReminder.h"
#include "ui/controls/ButtonText.h"

#include <algorithm>

namespace Tavro::UI {

template<class Page>
static bool Is(const Screen& screen) {
    return dynamic_cast<const Page*>(&screen);
}

/// Or the last one there is. Pages that move on by themselves have none.
static void Press(Screen& screen, size_t index) {
    auto buttons = screen.node.GetInChildren<ButtonText>();
    // Index 1 with a single button gives min(1, 0), so button 0. The empty check comes first
    // because size() - 1 would wrap around.
    if (!buttons.empty()) buttons[std::min(index, buttons.size() - 1)]->DoButtonPressed();
}

static void PressLinks(Screen& screen) {
    for (auto* button : screen.node.GetInChildren<ButtonText>())
        if (button->Type() == ButtonType::LinkDark) return button->DoButtonPressed();
}

bool AnswerLevelTestPage(Screen& screen) {
    // Has to stay ahead of the base test, which would press button 0 on any question derived from
    // that base.
    if (Is<ScreenStartingLevelQuestion>(screen))
        Press(screen, 1);
    else if (dynamic_cast<const ScreenStartingLevelBase*>(&screen))
        Press(screen, 0);
    else if (Is<ScreenStartingLevelReminder>(screen))
        PressLinks(screen);
    else
        return false;
    // Means that the kind of page is known, even if it had no button to press.
    return true;
}

} // namespace Tavro::UI
