/*
 * Builds the first week's page from the dashboard response and then tells what has changed.
 * LookOfPage must come first: it sets step and, through AddRows or AddCards, the handles that
 * OnCreated and Tell work on. OnCreated puts the rows back to how they were, and Tell plays the
 * way from there to the present. Cards yield only current, so done and next stay empty with them
 * and nothing is ticked off.
 */
#include "dashboard/personalised/WeekOneLayout.h"

#include "dashboard/personalised/PersonalizedCard.h"
#include "dashboard/personalised/ProgramViewWeekOneDashboard.h"
#include "dashboard/personalised/SkillBasedWeekOneDashboardItemGroupComponent.h"
#include "dashboard/personalised/WeekOneDashboardItemGroupComponent.h"
#include "dashboard/personalised/WeekOneDashboardTextBlock.h"
#include "dashboard/shared/Invitation.h"
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float lessonIsSeenDone = 0.3f;
constexpr float secondsToWeek = 0.5f;

} // namespace

// ---- Look

void WeekOneLayout::LookOfPage(Build page) {
    auto answer = state->WeekOneDashboardResponse();
    auto& dashboard = *answer->dashboard;
    step = answer->state->step;

    page.Add<WeekOneDashboardTextBlock>().SetData(
        dashboard.preInfo, gates.IsPDv6plus() ? dashboard.headerImage : Model::Ref<Model::Image>());
    for (auto& group : dashboard.itemGroups) {
        if (!IsShown(*group)) continue;
        if (gates.IsPDv6plus())
            AddRows(page, group);
        else
            AddCards(page, group);
    }
    if (current && change != Change::None) current->Get<Invitation>()->HoldBack(); // until the story is there
    program = page.Add<ProgramViewWeekOneDashboard>();
    program->SetData({.info = dashboard.postInfo,
                      .wasDayOrWeekCompletedOnLoad = change > Change::Lesson,
                      .isV7Plus = gates.IsPDv7plus(),
                      .onRequestPostFlow =
                          [this, flow = dashboard.postFlowId] {
                              if (data.onStartInfoFlow) data.onStartInfoFlow(flow);
                          },
                      .completedAction = data.onNextDay});
}

/// From version 7 on there is only the present day. One that has just been completed is still that.
bool WeekOneLayout::IsShown(const Model::WeekOneDashboardItemGroup& group) const {
    if (!gates.IsPDv7plus()) return true;
    // After a completed day or week, step already belongs to the next day. With step 4 the group
    // that holds step 3 is shown.
    int presented = change > Change::Lesson ? step - 1 : step;
    return std::ranges::any_of(group.items, [=](auto& item) { return item->step == presented; });
}

void WeekOneLayout::AddRows(Build page, const Model::Ref<Model::WeekOneDashboardItemGroup>& group) {
    auto& rows = page.Add<SkillBasedWeekOneDashboardItemGroupComponent>();
    rows.SetData({.itemGroup = group, .currentStep = step, .onStartExercise = data.onStartExercise});
    if (auto* lesson = rows.Lesson(step)) {
        next = *lesson;
        current = lesson->node;
    }
    if (change == Change::None) return;
    // A group without the step leaves the handles alone, so done and next may come from different
    // groups.
    if (auto* lesson = rows.Lesson(step - 1)) done = *lesson;
}

void WeekOneLayout::AddCards(Build page, const Model::Ref<Model::WeekOneDashboardItemGroup>& group) {
    auto& cards = page.Add<WeekOneDashboardItemGroupComponent>();
    cards.SetData({.itemGroup = group,
                   .currentStep = step,
                   .onStartExercise = data.onStartExercise,
                   .onInfoFlow = data.onStartInfoFlow});
    if (auto* active = cards.ActiveItem()) current = active->node;
}

/// Shows how things were before the lesson.
void WeekOneLayout::OnCreated() {
    DashboardLayout::OnCreated();
    if (done) done->SetStateActive();
    if (done && next) next->SetStateLocked();
    // The rows have only just been added, and scrolling needs their final positions.
    data.page->Page().RebuildLayout();
    // Begins at the completed lesson, so that its tick is seen. At step 0 the page stays at its
    // top, with the introduction.
    const Node* start = done ? &done->node : current.Get();
    if (start && step != 0) data.page->ScrollToMiddle(*start);
}

// ---- What has changed

Routine WeekOneLayout::Tell() {
    if (change > Change::Lesson)
        co_await TellDayOrWeek();
    else if (done)
        co_await Play(data.page->TickOff(*done));
    // This happens when no shown group holds the step, as after a completed day from version 7 on.
    if (!current) { // the week's card leads on; it has grown
        auto& week = program->AnimationScrollTarget();
        if (IsVisible(week)) data.page->ScrollToMiddle(week, secondsToWeek);
        co_return;
    }
    co_await Play(data.page->LeadTo(*current));
    current->Get<Invitation>()->Show();
}

Routine WeekOneLayout::TellDayOrWeek() {
    // Not awaited: the tick goes on while the page begins to scroll 0.3 seconds later.
    if (done) Play(data.page->TickOff(*done));
    co_await Seconds(lessonIsSeenDone);
    data.page->ScrollToMiddle(program->AnimationScrollTarget(), secondsToWeek);
    // Waits as long as the scrolling takes, so the completion animation starts 0.8 seconds after
    // the tick, with its target in view.
    co_await Seconds(secondsToWeek);
    if (change == Change::Week)
        co_await program->StartWeekCompletionAnimation();
    else
        co_await program->StartDayCompletionAnimation();
}

} // namespace Tavro::UI
