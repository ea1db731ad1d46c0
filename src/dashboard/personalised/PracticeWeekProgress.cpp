/*
 * Shows a practice week as dots on a bar and, on request, turns the finished day or the whole week
 * into a tick. DaysOnBar works out place, number and state of the days from the week's progress;
 * SetData builds a dot and a text for each and remembers the current day. Both completion
 * animations start from that current day, so SetData has to come first. They share CreateTick,
 * which also moves the particles, so PlayParticles belongs after one of them. The folding runs
 * through SetFolded, which also puts a completed programme straight into its end state.
 */
#include "dashboard/personalised/PracticeWeekProgress.h"

#include "dashboard/personalised/ProgressDay.h"
#include "dashboard/personalised/SmallTick.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/HalfDiscs.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float barLength = 306.8f;
constexpr float barThickness = 2;
constexpr float weekBarHeight = 62;
constexpr float lineTop = 28;
constexpr float textsTop = 46;
constexpr float textToEdge = 6; ///< the first and the last day may have a long name

// Ticks come large and settle.
constexpr float largeDayTick = 36.6f, dayTick = 22;
constexpr float largeWeekTick = 52.8f, weekTick = 44;

constexpr float secondsToFade = 0.2f;
constexpr float secondsToResize = 0.2f;
constexpr float secondsToFold = 0.2f;
// Counted from the start of the folding, not from its end: the bar is folded at 0.2 s, so the
// single dot stands alone for 0.7 s.
constexpr float secondsBeforeTick = 0.9f;

} // namespace

std::vector<DayOnBar> DaysOnBar(const Model::PracticeWeek& week) {
    using enum ProgressDot::DotState;
    int done = week.progress->numerator, count = week.progress->denominator;
    std::vector<DayOnBar> days;
    // Spreads the days evenly around the bar's middle: five days stand at -153.4, -76.7, 0, 76.7
    // and 153.4. A single day goes to 0, which also avoids dividing by zero. With two of five
    // done, days 0 and 1 are Done, day 2 is Active and takes its number from activePracticeDay,
    // and the rest are Undone. If all are done, there is no Active day.
    for (int i = 0; i < count; ++i)
        days.push_back({.x = count > 1 ? barLength * (float(i) / float(count - 1) - 0.5f) : 0,
                        .number = i == done ? week.activePracticeDay : week.firstPracticeDay + i,
                        .state = i < done    ? Done
                                 : i == done ? Active
                                             : Undone});
    return days;
}

// ---- Look

void PracticeWeekProgress::Look(Build b) {
    node.rect.SetSize({Space::cardWidth, weekBarHeight});
    node.Add<LayoutElement>().SetPreferred({Space::cardWidth, weekBarHeight});
    Build line = b.Pin({0.5f, 1}, {barLength, barThickness}, {0, -lineTop}).Box();
    barBackground = line.Fill({.fill = Colours::track});
    barFill = line.Box();
    particle = HalfDiscs(line);
    dots = line.Box();
    dayTexts = b.Box().Target().Add<Engine::Group>();
}

// ---- Data

void PracticeWeekProgress::SetData(const PracticeWeek::Data& data) {
    auto week = DaysOnBar(*data.practiceWeek);
    for (const DayOnBar& day : week)
        AddDay(day, data);
    auto done = std::ranges::count(week, ProgressDot::DotState::Done, &DayOnBar::state);
    // With the whole week done the count equals the number of days, so it is held at the last one.
    current = std::min(size_t(done), days.size() - 1);
    // The fill reaches from the first dot to the current one: for the third of five days that is 0
    // - (-153.4) = 153.4, half the bar.
    float filled = days[current].x - days[0].x;
    Build(*barFill).Pin({0, 0.5f}, {filled, barThickness}).Fill({.fill = Colours::blue});
    if (data.isProgramCompleted) CreateProgramCompleted();
}

void PracticeWeekProgress::AddDay(const DayOnBar& day, const PracticeWeek::Data& data) {
    using enum ProgressDot::DotState;
    bool isCurrent = day.state == Active;
    auto& dot = Build(*dots).Add<ProgressDot>();
    dot.node.rect.SetX(day.x);
    // In a completed week the current dot is drawn as Done, while its text below still gets the
    // Active state and the longer wording.
    dot.SetData(isCurrent && data.weekCompleted ? Done : day.state);

    auto& text = Build(dayTexts->node).Pin({0.5f, 1}, {}).Add<ProgressDay>();
    std::string number = std::to_string(day.number);
    text.SetData(
        isCurrent ? localizationContext->GetString(data.practiceWeek->activePracticeDayText.OrEmpty(), number)
                  : number,
        day.state);
    // Read after the text is set, because its width decides how far out it may stand. On a card
    // 340 wide, a text of 60 could go to (340 - 60) / 2 - 6 = 134, so the text of a day at 153.4
    // is moved in to 134 while its dot stays.
    float farthest = (Space::cardWidth - text.node.rect.Width()) / 2 - textToEdge;
    text.node.rect.SetPosition({std::clamp(day.x, -farthest, farthest), -textsTop});
    days.push_back({day.x, dot, text});
}

// Reaches the end of WeekAnimateCompletion without any motion. It runs after the days are added,
// since SetFolded moves just the dots that exist by then.
void PracticeWeekProgress::CreateProgramCompleted() {
    SetFolded(1);
    barBackground->SetAlpha(0);
    CreateTick(0, largeWeekTick);
    tickmarkCircle->SetAlpha(1);
}

// ---- Completion

Tween PracticeWeekProgress::AnimateCompletion() {
    MarkCurrentDayAsDone();
    Node& tick = CreateTick(days[current].x, largeDayTick);
    Sequence ticked;
    ticked.Append(DOFade(*tickmarkCircle, 1, secondsToFade));
    // The tick is built at its large size, so the target is a ratio: 22 / 36.6, about 0.6.
    ticked.Append(DOScale(tick, dayTick / tick.rect.Width(), secondsToResize).Ease(Easing::OutQuad));
    return Play(ticked);
}

Tween PracticeWeekProgress::WeekAnimateCompletion() {
    MarkCurrentDayAsDone();
    // All dots meet in the middle, and the finished one has to cover the others. The tick is
    // created afterwards and so comes in front of it.
    days[current].dot->node.MoveToFront();
    Node& tick = CreateTick(0, largeWeekTick);
    Sequence folding;
    folding.Insert(0, DOFade(*barBackground, 0, secondsToFold / 2));
    folding.Insert(
        0, To(*this, &PracticeWeekProgress::Folded, &PracticeWeekProgress::SetFolded, 1, secondsToFold));
    folding.CallAt(secondsBeforeTick, [this] { tickmarkCircle->SetAlpha(1); });
    folding.Insert(secondsBeforeTick,
                   DOScale(tick, weekTick / tick.rect.Width(), secondsToResize).Ease(Easing::OutQuad));
    return Play(folding);
}

void PracticeWeekProgress::MarkCurrentDayAsDone() {
    days[current].dot->SetData(ProgressDot::DotState::Done);
    days[current].text->MarkAsDone();
}

// The new tick sits in a group with alpha 0, and tickmarkCircle then refers to that group; the
// callers decide when it is shown.
Node& PracticeWeekProgress::CreateTick(float x, float size) {
    Node& tick = TickOnLine(Build(*dots), size);
    tick.rect.SetX(x);
    tickmarkCircle = tick.Add<Engine::Group>(0.f);
    particle->node.rect.SetX(x);
    return tick;
}

// Scales the fill and fades the texts by the same share that draws the dots together: at 0.5 a dot
// at 153.4 stands at 76.7. Day.x keeps the unfolded place, so each step is computed from it and
// not from the step before. The bar's background is left to the callers.
void PracticeWeekProgress::SetFolded(float share) {
    folded = share;
    barFill->rect.SetScale({1 - share, 1});
    dayTexts->SetAlpha(1 - share);
    for (auto& day : days)
        day.dot->node.rect.SetX(day.x * (1 - share));
}

void PracticeWeekProgress::PlayParticles() {
    particle->Fire();
}

} // namespace Tavro::UI
