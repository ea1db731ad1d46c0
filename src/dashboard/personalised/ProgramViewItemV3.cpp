/*
 * Draws one level as a column of weeks joined by a line, with the level's badge below, and
 * animates the completion of a week or of the level. SetData stores the data first, because the
 * steps after it read the level from there: AddWeeks lays out line, rows, tooltip and scroll
 * target, and AddBadge the pictures. Which handles these two leave empty depends on the level's
 * status, and the two Play methods use that to decide whether there is anything to animate.
 * Otherwise they return an empty sequence, so a caller may append the result in either case.
 */
#include "dashboard/personalised/ProgramViewItemV3.h"

#include "core/localisation/LocalizationContext.h"
#include "dashboard/personalised/ProgramViewItemV3WeekRow.h"
#include "dashboard/shared/LevelNames.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "lesson/FlowTutorialController.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Tavro::UI {

using Model::UserProgramItemStatus;
using WeekState = ProgramViewItemV3WeekRow::WeekState;

namespace {

constexpr Edges cardPadding{0, 20, 0, 18};
constexpr float betweenLines = 8;
constexpr float fromWeekToWeek = 50;
constexpr float weekSize = ProgramViewItemV3WeekRow::size;
constexpr float line = 4;
constexpr Vec2 besideDot{-33.5f, 0};

constexpr float medal = 88, trophy = 110;
constexpr float touchWidth = 220;

// In the first weeks the page shows the beginning of the programme, too.
constexpr int firstWeeks = 6;
constexpr float aboveFirstWeeks = 136;
constexpr float fromWeekToMedal = 150; ///< its lower edge
constexpr float halfLowWindow = 280;   ///< less a margin

constexpr float completionVolume = 0.6f;
constexpr float secondsOfVolume = 2;
constexpr float secondsToFill = 0.2f;
constexpr float medalAtFirst = 1.5f, trophyAtFirst = 1.2f;

/// The one that the learner is in; before the first or after the last one while it is another level's turn.
int ActiveWeekOf(const Model::UserProgramItemV3& level) {
    // For weeks 5 to 8, a completed level gives 9 and one not yet begun gives 4, so comparing with
    // the result marks all weeks complete or all incomplete. In progress with 2 weeks done it
    // gives 5 + 2 = 7.
    if (level.status == UserProgramItemStatus::Completed) return level.lastPracticeWeek + 1;
    if (level.status != UserProgramItemStatus::InProgress) return level.firstPracticeWeek - 1;
    return level.firstPracticeWeek + level.progress->numerator;
}

} // namespace

void ProgramViewItemV3::Look(Build b) {
    node.Add<Shape>(Plate::largeCard);
    node.Add<VerticalGroup>(
        LinearStyle{.padding = cardPadding, .spacing = betweenLines, .align = Align::UpperCentre});
    path = b.Named("Weeks").Sized(weekSize, 0).Box();
    weeksText = b.Column({.padding = {0, betweenLines, 0, 0}}).Text(Type::small.In(Colours::slate).Centred());
    Build level =
        b.Named("Level").Column({.width = touchWidth, .gap = betweenLines, .align = Align::UpperCentre});
    // The callback is looked up at the click and not here, since the data arrives only after the
    // look is built.
    level.Target().Add<ButtonNoLinkedGraphic>().SetData({.onPointerClicked = [this] {
        if (auto open = data.onOpenPopover) open();
    }});
    badge = level.Named("Badge").Sized(medal, medal).Box();
    levelText = level.Text(Type::h2.In(Colours::blue).Centred().Underlined());
}

void ProgramViewItemV3::SetData(Data next) {
    data = std::move(next);
    auto& level = *data.userProgramItem;
    AddWeeks();
    weeksText->SetText(localizationContext->GetString(level.practiceWeeksText.OrEmpty(),
                                                      level.firstPracticeWeek, level.lastPracticeWeek));
    AddBadge();
    if (level.level) levelText->SetText(localizationContext->GetString(NameOfLevel(*level.level)));
}

bool ProgramViewItemV3::HasSectionTrophy() const {
    return data.userProgramItem->level == Model::GoalLevel::Advanced;
}

// ---- Weeks

float ProgramViewItemV3::PlaceOf(int week) const {
    // The top edge of a week's disc: 0 for the level's first week, 100 for its third.
    return float(week - data.userProgramItem->firstPracticeWeek) * fromWeekToWeek;
}

void ProgramViewItemV3::AddWeeks() {
    auto& level = *data.userProgramItem;
    int first = level.firstPracticeWeek, last = level.lastPracticeWeek, active = ActiveWeekOf(level);
    // The last disc's top plus its size: four weeks need 150 + 36 = 186.
    float height = PlaceOf(last) + weekSize;
    path->rect.SetHeight(height); // the tooltip finds its place before the first layout
    path->Get<LayoutElement>()->SetPreferredHeight(height);

    Build weeks(*path);
    // Runs from the middle of the first disc to the middle of the disc of week `to`, hence the
    // offset of half a disc. Nothing is drawn if `to` is the first week or comes before it, as in
    // a level not yet begun.
    auto addLine = [&](int to, Colour colour) {
        if (to > first) weeks.Pin({0.5f, 1}, {line, PlaceOf(to)}, {0, -weekSize / 2}).Fill({.fill = colour});
    };
    addLine(last, Colours::stone);
    // Lies over the grey line. The active week of a completed level is one past the last, so it is
    // limited to keep the line from running on below the path. With week 7 active in weeks 5 to 8,
    // 100 of the 150 are blue.
    addLine(std::min(active, last), Colours::blue);
    for (int week = first; week <= last; ++week) {
        auto state = week < active    ? WeekState::Complete
                     : week == active ? WeekState::CurrentlyActive
                                      : WeekState::Incomplete;
        auto& row = weeks.Pin({0.5f, 1}, {weekSize, weekSize}, {0, -PlaceOf(week)})
                        .Add<ProgramViewItemV3WeekRow>(state, week);
        // Stays empty if no row is active; then there is no tooltip, and PlayWeekCompletion has
        // nothing to play.
        if (week == active) currentlyActiveWeek = row;
    }
    if (currentlyActiveWeek) ShowWeekTooltip();
    scrollFocusPoint = weeks.Pin({0.5f, 1}, {}, {0, -ScrollFocusPlace()}).Named("Focus").Box();
}

/// Not by the tutorial controller: it belongs to the path, whatever hints come and go beside it.
void ProgramViewItemV3::ShowWeekTooltip() {
    weekTooltip = tooltipLeftFactory->Create(*path);
    weekTooltip->SetData({.text = localizationContext->GetString("Week {0}", data.activePracticeWeek),
                          .target = currentlyActiveWeek->node,
                          .offset = besideDot,
                          .animationType = TooltipAnimationType::HorizontalBounce,
                          .saysWhere = true});
    weekTooltip->Show();
}

/// How far below the path's top.
float ProgramViewItemV3::ScrollFocusPlace() const {
    int first = data.userProgramItem->firstPracticeWeek, last = data.userProgramItem->lastPracticeWeek;
    // The active week counts through the whole programme and may belong to another level, so it is
    // brought to the nearest week of this one.
    int active = std::clamp(data.activePracticeWeek, first, last);
    float middle = PlaceOf(active) + weekSize / 2;
    // From week 7 on, the active week itself is the target. Before that, the result may be
    // negative, which is a place above the path.
    if (active > firstWeeks) return middle;
    float aboveBeginning = (first == 1 ? weekSize / 2 : middle) - aboveFirstWeeks;
    // But no higher than what is about to change can be seen on a low screen.
    float change = middle + (active == last ? fromWeekToMedal : weekSize / 2);
    // In weeks 1 to 4 with week 2 active, the beginning gives 18 - 136 = -118 and the change 86 -
    // 280 = -194, so -118 is taken. With week 4 active the medal counts too: 168 + 150 - 280 = 38
    // wins, and the focus moves down.
    return std::max(aboveBeginning, change - halfLowWindow);
}

Tween ProgramViewItemV3::PlayWeekCompletion() {
    Sequence completion;
    if (!currentlyActiveWeek) return completion;
    // Runs when the sequence plays, not when it is built, so tooltip and sound wait for that
    // moment. The handle is checked because the view may be gone by then.
    completion.Call([self = Handle<ProgramViewItemV3>(this)] {
        if (self) self->BeginWeekCompletion();
    });
    completion.Append(currentlyActiveWeek->AnimateToComplete());
    return completion;
}

void ProgramViewItemV3::BeginWeekCompletion() {
    tutorialController->HideTooltips();
    // The path's own tooltip was not created through the tutorial controller, so it is hidden
    // separately. It exists whenever there is an active week, which the caller has checked.
    weekTooltip->Hide();
    audioEffectController->PlayWeekOrDayCompleted(completionVolume);
    audioEffectController->SetAudioSourceVolume(secondsOfVolume);
}

// ---- Level

void ProgramViewItemV3::AddBadge() {
    auto& level = *data.userProgramItem;
    bool completed = level.status == UserProgramItemStatus::Completed;
    if (HasSectionTrophy())
        badge->Get<LayoutElement>()->SetMin({trophy, trophy}).SetPreferred({trophy, trophy});
    Build pictures(*badge);
    // The empty picture is left out only for a completed level that has a badge. A level in
    // progress gets both pictures, with the badge invisible above the empty one, ready for
    // PlayLevelCompletion. Without a level, or before the start, the empty one stays alone.
    if (!completed || !level.level) emptyImage = pictures.Art(badgeWithoutLevel);
    if (!level.level || level.status == UserProgramItemStatus::NotStarted) return;
    levelImage = pictures.Art(BadgeOfLevel(*level.level));
    levelImage->SetAlpha(completed ? 1 : 0);
}

Tween ProgramViewItemV3::PlayLevelCompletion() {
    Sequence completion;
    if (!emptyImage || !levelImage) return completion;
    // Enlarged while still invisible, so the jump in size is not seen. The pictures then
    // cross-fade for 0.2 s, and after that the badge settles to its normal size for another 0.2 s.
    levelImage->node.rect.SetScale(HasSectionTrophy() ? trophyAtFirst : medalAtFirst);
    completion.Append(DOFade(*emptyImage, 0, secondsToFill).OnStart([this] {
        audioEffectController->PlayLevelCompleted();
    }));
    completion.Join(DOFade(*levelImage, 1, secondsToFill));
    completion.Append(DOScale(levelImage->node, 1, secondsToFill).Ease(Easing::OutQuad));
    return completion;
}

} // namespace Tavro::UI
