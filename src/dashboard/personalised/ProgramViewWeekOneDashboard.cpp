/*
 * Shows the first week as a title, the status of the starting test, the card with the days and a
 * button that leads on. The card decides whether the week is complete, and the button and its lock
 * follow that answer. SetData sets this state at the start, and the two animation routines bring
 * it up to date once the card has played its part.
 */
#include "dashboard/personalised/ProgramViewWeekOneDashboard.h"

#include "dashboard/personalised/PracticeWeekOne.h"
#include "dashboard/shared/PersonalTexts.h"
#include "engine/draw/Picture.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {
namespace {

constexpr float lessonsToTitle = 24;
constexpr float textsToCard = 16;
constexpr float tickToText = 6;
constexpr float lockToEdge = 20;

} // namespace

void ProgramViewWeekOneDashboard::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = {0, lessonsToTitle, 0, 0}});
    Build texts = b.Column({.padding = Edges::Sides(Space::headingMargin, 0), .gap = Space::titleToText});
    title = texts.Text(Type::h1);
    Build status = texts.Row({.gap = tickToText});
    status.Sized(18, 18).Icon(Icons::rightDisc, Colours::green, 18);
    sltStatusText = status.Text(Type::small.In(Colours::slate));

    practiceWeekOne =
        b.Column({.padding = {Space::cardMargin, textsToCard, Space::cardMargin, 0}}).Add<PracticeWeekOne>();
    weekCompleteButton = b.Column({.padding = {Space::textMargin, Space::blocks, Space::textMargin, 0}})
                             .Add<ButtonText>(ButtonType::PrimaryLight);
    // Built on the button's own node, so it moves with the button. It is pinned to the middle of
    // the right edge and then moved 20 to the left.
    buttonLock = Build(weekCompleteButton->node)
                     .Pin({1, 0.5f}, {18, 18}, {-lockToEdge, 0})
                     .Icon(Icons::locked, Colours::white, 18);
}

void ProgramViewWeekOneDashboard::SetData(Data next) {
    auto& info = *next.info;
    title->SetText(
        PersonalText(localizationContext->GetString(info.title.OrEmpty()), signedIn->CurrentLearner().Get()));
    sltStatusText->SetText(localizationContext->GetString(info.startingLevelTestTitle.OrEmpty()));
    // The card needs its data before IsCompleted is asked below. Both callbacks are moved out of
    // `next`, while `info` stays valid because `next.info` is left in place.
    practiceWeekOne->SetData({.info = info.practiceWeek,
                              .usePrevious = next.wasDayOrWeekCompletedOnLoad,
                              .isV7Plus = next.isV7Plus,
                              .completedAction = std::move(next.completedAction)});
    weekCompleteButton->SetData({.text = localizationContext->GetString("See my whole program"),
                                 .onPointerClicked = std::move(next.onRequestPostFlow)});
    SetButtonInteractability(practiceWeekOne->IsCompleted());
}

// Button and lock change together: the lock fades to 0 when the button can be pressed and to 1
// when it can't.
void ProgramViewWeekOneDashboard::SetButtonInteractability(bool interactable) {
    weekCompleteButton->SetInteractable(interactable);
    Change(buttonIconFade,
           DOFade(*buttonLock, interactable ? 0 : 1, animationParams->buttonAnimationDuration));
}

Node& ProgramViewWeekOneDashboard::AnimationScrollTarget() const {
    return practiceWeekOne->node;
}

Routine ProgramViewWeekOneDashboard::StartDayCompletionAnimation() {
    co_await practiceWeekOne->AnimateDayCompletion();
    // Asked again after the wait, since the day just completed may have been the last one of the
    // week.
    SetButtonInteractability(practiceWeekOne->IsCompleted());
}

Routine ProgramViewWeekOneDashboard::StartWeekCompletionAnimation() {
    // The card calls back when the button may open. The callback holds `this`, so the view has to
    // outlive the routine.
    return practiceWeekOne->AnimateWeekCompletion([this] { SetButtonInteractability(true); });
}

} // namespace Tavro::UI
