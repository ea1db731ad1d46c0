/*
 * Pairs each kind of page around a lesson's items with the press that moves it on. LessonPages
 * gives the table out as a span. A caller must press only a page that passed isShown, because the
 * casts in Call throw std::bad_cast for another type.
 */
#include "devtools/player/LessonPages.h"

#include "lesson/FlowExerciseController.h"
#include "lesson/ScreenIntro.h"
#include "lesson/screens/ScreenCourseCompletion.h"
#include "lesson/screens/ScreenLesson.h"
#include "lesson/screens/ScreenLessonEnd.h"
#include "lesson/screens/ScreenLessonFeedback.h"
#include "lesson/screens/ScreenLessonMastery.h"
#include "lesson/screens/ScreenLessonSkillBased.h"
#include "lesson/screens/ScreenRating.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {
namespace {

template<class S>
bool Is(const Screen& screen) {
    return dynamic_cast<const S*>(&screen);
}

template<size_t index>
void PressButton(Screen& screen, FlowExerciseController&) {
    auto buttons = screen.node.GetInChildren<ButtonText>(true);
    // An index past the last button presses nothing: PressButton<2> needs three buttons at least.
    if (index < buttons.size()) buttons[index]->DoButtonPressed();
}

// S comes from the member pointer. For an inherited method that is the base which declares it, so
// the cast goes to that base.
template<class S>
void Call(void (S::*action)(), Screen& screen) {
    (dynamic_cast<S&>(screen).*action)();
}

template<auto action>
void Do(Screen& screen, FlowExerciseController&) {
    Call(action, screen);
}

using Answer = LessonPage::Answer;

constexpr LessonPage pages[] = {
    {Is<ScreenIntro>, PressButton<0>},
    {Is<ScreenLesson>, Do<&ScreenLesson::OnClickedGetStarted>},
    {Is<ScreenLessonMastery>, Do<&ScreenLessonMastery::OnClickContinue>},
    {Is<ScreenLessonEnd>, Do<&ScreenLessonEnd::OnCompleteLesson>, Answer::EndOnce},
    {Is<ScreenRating>, Do<&ScreenRating::OnClickExit>, Answer::OpinionOnce},
    {Is<ScreenLessonFeedback>, PressButton<2>, Answer::OpinionOnce}, // the middle one of five
    {Is<ScreenCourseCompletion>, PressButton<0>},
    {Is<ScreenLessonSkillBased>, Do<&ScreenLessonSkillBased::OnClickedGetStarted>},
};

} // namespace

// The span points at a table with static lifetime, so it can be kept.
std::span<const LessonPage> LessonPages() {
    return pages;
}

} // namespace Tavro::UI
