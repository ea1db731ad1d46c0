#include "devtools/player/LessonPages.h"

#include "lesson/FlowExerciseController.h"
#include "lesson/ScreenIntro.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {
namespace {

template<class S>
bool Is(const Screen& screen) {
    return dynamic_cast<const S*>(&screen);
}

void PressFirstButton(Screen& screen, FlowExerciseController&) {
    auto buttons = screen.node.GetInChildren<ButtonText>(true);
    if (!buttons.empty()) buttons.front()->DoButtonPressed();
}

constexpr LessonPage pages[] = {
    {Is<ScreenIntro>, PressFirstButton},
};

} // namespace

std::span<const LessonPage> LessonPages() {
    return pages;
}

} // namespace Tavro::UI
