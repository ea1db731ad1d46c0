/*
 * Shows a week as a line of day dots with a locked mark at its end, and folds the card to one
 * title with a tick when the week is over. SetData builds the dots anew and works out the current
 * dot, which with usePrevious stands one day back. AnimateDayCompletion and AnimateWeekCompletion
 * then play that one step, or jump to the present state where they have no such step to play. The
 * folded share, from 0 to 1, sets the line's place and the card's height together.
 */
#include "dashboard/personalised/PracticeWeekOne.h"

#include "dashboard/personalised/CompletionPanel.h"
#include "dashboard/personalised/ProgressDotContainerLocked.h"
#include "dashboard/personalised/ProgressDotContainerWeekOne.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/HalfDiscs.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {
namespace {

constexpr float top = 20;
constexpr float textX = 14;
constexpr float textWidth = 300;
constexpr float widthBeforeTick = 254;
constexpr float titleToDescription = 2;
constexpr float textToLine = 28;
constexpr float lineToEnd = 34; ///< of the labels
constexpr float bottom = 26;
constexpr float labelToEdge = 6;
constexpr float lockLabel = 34; ///< half of it, with some room beside it
constexpr float lineWidth = 280.7f;
constexpr float lineHeight = 2;

constexpr float seconds = 0.4f;
constexpr float secondsForParticles = 1.4f;
constexpr float secondsForLabels = 0.15f; ///< before they slide over each other

} // namespace

// ---- Look

void PracticeWeekOne::Look(Build b) {
    node.Add<Shape>(Plate::largeCard);
    node.Add<VerticalGroup>(LinearStyle{.padding = {0, 0, 0, bottom}, .align = Align::UpperCentre});
    Build texts = b.Named("Week").Box();
    // Its content is placed by hand, so the group around it can't work out a height;
    // SetFoldedShare sets one.
    week = texts;
    week->Add<LayoutElement>().SetPreferredWidth(Space::cardWidth);
    Build open = texts.At(textX, top, textWidth, 0).Column({.gap = titleToDescription});
    openTexts = open.Target().Add<Engine::Group>();
    title = open.Text(Type::h2);
    description = open.Text(Type::small.In(Colours::slate));
    // Lies at the same spot as the open title, unseen until the week is over. It is narrower, 254
    // instead of 300, to leave room for the tick.
    titleComplete = texts.At(textX, top, widthBeforeTick, 0).Text(Type::h2);
    titleCompleteFade = titleComplete->node.Add<Engine::Group>(0.f);

    Build days = texts.Pin({0, 1}, {lineWidth, lineHeight}, {textX, 0}).Named("Line").Box();
    line = days;
    // Pinned to the line's right end, where the locked mark stands, so that AnimateBarAway can
    // fold the days towards it.
    Build bar = days.Pin({1, 0.5f}, {lineWidth, lineHeight}).Named("Days").Box();
    practiceWeekBar = bar.Target().Add<Engine::Group>();
    practiceWeekProgress = bar.Bar(Colours::blue);
    lockedContainer = days.Add<ProgressDotContainerLocked>();
    lockedContainer->node.rect.SetAnchors({1, 0.5f});
    completed = b.Add<CompletionPanel>();
}

// ---- Data

void PracticeWeekOne::SetData(Data next) {
    data = std::move(next);
    auto& info = *data.info;
    title->SetText(localizationContext->GetString(info.title.OrEmpty()));
    titleComplete->SetText(localizationContext->GetString(info.completionTitle.OrEmpty()));
    description->SetText(localizationContext->GetString(info.description.OrEmpty()));
    completed->SetData({.text = localizationContext->GetString("Practice day completed!"),
                        .buttonText = localizationContext->GetString("Go to the next day"),
                        .onClicked = data.completedAction});
    AddDays();
    // Measures the texts, so it has to come after they are set. It also unfolds a card that was
    // filled before.
    SetFoldedShare(0);
    if (IsCompleted()) ShowWeekCompleted();
}

void PracticeWeekOne::AddDays() {
    auto& info = *data.info;
    int count = info.lastPracticeDay - info.firstPracticeDay + 1;
    // A negative active day means that all are over. With days 1 to 7, day 3 gives index 2, and -1
    // gives 7, one past the last dot.
    int active = info.activePracticeDay < 0 ? count : info.activePracticeDay - info.firstPracticeDay;
    current = std::clamp(active, 0, count);
    // The first day has none before it to start from. Dropping the flag also makes both routines
    // jump instead of animate.
    if (current == 0) data.usePrevious = false;
    // With index 2 as the present day, the second dot is shown as active until a routine moves on.
    if (data.usePrevious) --current;

    using State = ProgressDotContainerWeekOne::State;
    // ShowPresentState fills the card again, so the dots of the last filling have to go first.
    for (auto& old : std::exchange(dayDots, {}))
        old->node.Destroy();
    for (int i = 0; i < count; ++i) {
        auto& day = Build(practiceWeekBar->node).Add<ProgressDotContainerWeekOne>();
        // The first dot stands at the line's start and the last one short of its end, which
        // belongs to the locked mark: of 7 days the last is at 6/7.
        float share = float(i) / count;
        day.node.rect.SetAnchors({share, 0.5f});
        // The room is measured from the dot to the card's left edge and to the lock's label. Of 7
        // days, the first has 14 - 6 = 8 at its left, and the last has 280.7 / 7 - 34, about 6, at
        // its right.
        day.SetData({.state = i < current    ? State::Done
                              : i == current ? State::Active
                                             : State::Undone,
                     .activeText = info.activePracticeDayText.OrEmpty(),
                     .dayNumber = info.firstPracticeDay + i,
                     .roomAtLeft = textX + lineWidth * share - labelToEdge,
                     .roomAtRight = lineWidth * (1 - share) - lockLabel});
        dayDots.push_back(day);
    }
    // The blue part ends at the current dot: index 2 of 7 fills 2/7.
    practiceWeekProgress->SetAmount(float(current) / count);
}

// Sets at once what AnimateBarAway and AnimateTitleChange fade and fold to.
void PracticeWeekOne::ShowWeekCompleted() {
    lockedContainer->SetTickmarkInstantly();
    practiceWeekBar->SetAlpha(0);
    openTexts->SetAlpha(0);
    titleCompleteFade->SetAlpha(1);
    SetFoldedShare(1);
}

void PracticeWeekOne::ShowPresentState() {
    // A copy, as SetData replaces the member. Only the flag differs, so the current dot is no
    // longer put one day back.
    Data present = data;
    present.usePrevious = false;
    SetData(present);
}

/// The card is as high as its texts need.
void PracticeWeekOne::SetFoldedShare(float share) {
    folded = share;
    float texts =
        title->PreferredSize(textWidth).y + titleToDescription + description->PreferredSize(textWidth).y;
    float lastTitle = titleComplete->PreferredSize(widthBeforeTick).y;
    float openLine = top + texts + textToLine;
    // Negative, because the line hangs from the upper edge. With texts 60 high it stands 20 + 60 +
    // 28 = 108 down; folded, with a title 24 high, it stands at 20 + 12 = 32, level with the
    // title's middle.
    line->rect.SetY(-std::lerp(openLine, top + lastTitle / 2, folded));
    // The group adds bottom below this box, so it is taken off here to leave the same room under
    // the folded title as above it.
    week->Get<LayoutElement>()->SetPreferredHeight(
        std::lerp(openLine + lineToEnd, top + lastTitle + top - bottom, folded));
}

// ---- What a lesson has completed

Routine PracticeWeekOne::AnimateDayCompletion() {
    // The step needs a next dot: of 7, index 5 can play and index 6 can't, as the week's last day
    // belongs to AnimateWeekCompletion.
    if (!data.usePrevious || current + 1 == int(dayDots.size())) {
        ShowPresentState();
        if (data.isV7Plus && !IsCompleted()) co_await completed->Open();
        co_return;
    }
    using State = ProgressDotContainerWeekOne::State;
    auto today = dayDots[current], next = dayDots[current + 1];
    co_await Play(AnimateTick(*today));

    // Both labels leave in their old states before they come back in their new ones, so that the
    // change itself isn't seen.
    Sequence leaving;
    leaving.Append(today->AnimateCompletionTickmarkOut());
    leaving.Join(today->AnimateDayTextState(false, seconds, State::Active));
    leaving.Join(next->AnimateDayTextState(false, seconds, State::Undone));
    co_await Play(leaving);

    Sequence arriving;
    arriving.Append(AnimateBarToNext());
    arriving.Join(today->AnimateDayTextState(true, seconds, State::Done));
    arriving.Join(next->AnimateDayTextState(true, seconds, State::Active));
    arriving.Join(next->SetAndAnimateDotToActive());
    co_await Play(arriving);

    // Not earlier, because AnimateBarToNext takes current + 1 as its goal.
    ++current;
    if (data.isV7Plus) co_await completed->Open();
}

// Calls activateButton on both paths without a check, so it must not be empty.
Routine PracticeWeekOne::AnimateWeekCompletion(std::function<void()> activateButton) {
    // The counterpart of the day's condition: only the step from the last dot is played, index 6
    // of 7.
    if (!data.usePrevious || current + 1 != int(dayDots.size())) {
        ShowPresentState();
        activateButton();
        co_return;
    }
    co_await Play(AnimateTick(*dayDots[current]));
    co_await Play(dayDots[current]->AnimateCompletionTickmarkOut());

    // The line fills to its end while the lock's text appears; the tick is appended, so it waits
    // for both.
    Sequence toTheLock;
    toTheLock.Append(AnimateBarToNext());
    toTheLock.Join(lockedContainer->FadeText(true, seconds));
    toTheLock.Append(lockedContainer->AnimateCompletionTickmarkIn());
    co_await Play(toTheLock);

    ++current;
    co_await Play(AnimateBarAway());
    // Comes before the title change, so the learner needn't wait for the last 0.4 seconds.
    activateButton();
    co_await Play(AnimateTitleChange());
}

/// With some time to enjoy it.
Tween PracticeWeekOne::AnimateTick(ProgressDotContainerWeekOne& day) {
    Sequence all;
    all.Append(day.AnimateCompletionTickmarkIn());
    // Holds the dot by reference, so the dot has to stand until the sequence is over; AddDays
    // destroys the old ones.
    all.Call([&day] { HalfDiscs(Build(day.node)).Fire(); });
    return all.Interval(secondsForParticles);
}

Tween PracticeWeekOne::AnimateBarToNext() {
    // Goes one day further: with index 2 of 7, from 2/7 to 3/7.
    return To(*practiceWeekProgress, &Meter::Amount, &Meter::SetAmount, float(current + 1) / dayDots.size(),
              seconds);
}

/// All days fold into the tick at their end.
Tween PracticeWeekOne::AnimateBarAway() {
    Sequence all;
    // The dots are anchored at shares of the bar, so narrowing it slides them together without
    // moving any by itself.
    all.Append(DOWidth(practiceWeekBar->node, 0, seconds).Ease(Easing::InOutExpo));
    all.Join(DOFade(*practiceWeekBar, 0, seconds).Ease(Easing::InOutExpo));
    for (auto& day : dayDots)
        all.Join(day->FadeTextOut(secondsForLabels));
    return all;
}

/// The tick rises beside the title, and what stands below the card follows.
Tween PracticeWeekOne::AnimateTitleChange() {
    Sequence all;
    // Each step goes through SetFoldedShare, so the line and the card's height stay in step.
    all.Append(To(*this, &PracticeWeekOne::FoldedShare, &PracticeWeekOne::SetFoldedShare, 1.f, seconds));
    all.Join(lockedContainer->FadeText(false, seconds));
    all.Join(DOFade(*openTexts, 0, seconds / 2)); // one title after the other, so that both can be read
    // Waits 0.2 seconds and takes 0.2 more, so it ends together with the fold at 0.4.
    all.Join(DOFade(*titleCompleteFade, 1, seconds / 2).Delay(seconds / 2));
    return all;
}

} // namespace Tavro::UI
