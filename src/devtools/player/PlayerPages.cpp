/*
 * Two tables tell the automatic player how to move on from pages without exercises: one for those
 * around a lesson's items, one for those around the test's lessons and the first week's cards.
 * FindPage picks the first row whose isShown accepts the screen, and the caller then runs its
 * press. Do casts by reference and throws std::bad_cast on a wrong type, so the two must come from
 * the same row.
 */
#include "devtools/player/PlayerPages.h"

#include "lesson/ScreenIntro.h"
#include "lesson/screens/ScreenCourseCompletion.h"
#include "lesson/screens/ScreenLessonEnd.h"
#include "lesson/screens/ScreenLessonFeedback.h"
#include "lesson/screens/ScreenLessonMastery.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "lesson/screens/ScreenRating.h"
#include "placement/screens/ScreenStartingLevelQuestion.h"
#include "placement/screens/ScreenStartingLevelReminder.h"
#include "ui/controls/ButtonText.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

template<class S>
bool Is(const Screen& screen) {
    return dynamic_cast<const S*>(&screen);
}

/// Or the last one there is. Pages that move on by themselves have none.
template<size_t index>
void PressButton(Screen& screen) {
    auto buttons = screen.node.GetInChildren<ButtonText>(true);
    // PressButton<2> takes button 2 of five, but button 1 of two, since min(2, 1) is 1.
    if (!buttons.empty()) buttons[std::min(index, buttons.size() - 1)]->DoButtonPressed();
}

// Presses the first button of the dark link type and leaves the page alone if it has none.
void PressLink(Screen& screen) {
    for (auto* button : screen.node.GetInChildren<ButtonText>())
        if (button->Type() == ButtonType::LinkDark) return button->DoButtonPressed();
}

template<auto action>
void Do(Screen& screen) {
    // The lambda's parameter serves just to deduce S, the class that declares the method.
    auto call = [&]<class S>(void (S::*)()) { (dynamic_cast<S&>(screen).*action)(); };
    call(action);
}

using Answer = PlayerPage::Answer;

// The rating and the feedback share OpinionOnce, so a caller that records answers presses
// whichever of them comes first and not the other.
constexpr PlayerPage lessonPages[] = {
    {Is<ScreenIntro>, PressButton<0>},
    {Is<ScreenLessonStartBase>, Do<&ScreenLessonStartBase::OnClickedGetStarted>},
    {Is<ScreenLessonMastery>, Do<&ScreenLessonMastery::OnClickContinue>},
    {Is<ScreenLessonEnd>, Do<&ScreenLessonEnd::OnCompleteLesson>, Answer::EndOnce},
    {Is<ScreenRating>, Do<&ScreenRating::OnClickExit>, Answer::OpinionOnce},
    {Is<ScreenLessonFeedback>, PressButton<2>, Answer::OpinionOnce}, // the middle one of five
    {Is<ScreenCourseCompletion>, PressButton<0>},
};

// The question stands before ScreenStartingLevelBase, whose test would also accept a class derived
// from it and press button 0 instead of 1.
constexpr PlayerPage flowPages[] = {
    {Is<ScreenStartingLevelQuestion>, PressButton<1>},
    {Is<ScreenStartingLevelBase>, PressButton<0>},
    {Is<ScreenStartingLevelReminder>, PressLink},
};

} // namespace

std::span<const PlayerPage> LessonPages() {
    return lessonPages;
}

std::span<const PlayerPage> FlowPages() {
    return flowPages;
}

// The result points into the table behind the span and lasts as long as that does; for the two
// tables here that is the whole run.
const PlayerPage* FindPage(std::span<const PlayerPage> pages, const Screen& screen) {
    auto found = std::ranges::find_if(pages, [&](auto& page) { return page.isShown(screen); });
    return found == pages.end() ? nullptr : &*found;
}

} // namespace Tavro::UI
