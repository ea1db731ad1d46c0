/*
 * Fills the page with the day's lessons, the card of the week and the whole programme, then tells
 * what the last lesson has changed. LookOfPage gives the parts their data according to `change`,
 * OnCreated brings the week into view, and Tell picks the routine for the change. The longer
 * routines block touches while they play the card, scroll to the programme and animate it. The
 * popover is made on first use and lives outside the page.
 */
#include "dashboard/personalised/ThirdLayout.h"

#include "dashboard/personalised/PopoverUserProgram.h"
#include "dashboard/personalised/PracticeDayV3.h"
#include "dashboard/personalised/PracticeWeek.h"
#include "dashboard/personalised/ProgramViewV3.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float weekBelowTop = 0.45f;
static constexpr float changeIsTakenIn = 1.5f;
static constexpr float secondsThere = 1.5f;
static constexpr float secondsBack = 1.2f;

void ThirdLayout::LookOfPage(Build page) {
    auto shown = state->GetOldOrNewResponseV3();
    auto& day = *shown->practiceDay;
    bool told = change != Change::None, programmeDone = state->IsProgramCompleted();

    page.Add<PracticeDayV3>().SetData({.greeting = day.greeting,
                                       .practiceDayTitle = day.title,
                                       .practiceDayNumber = day.number,
                                       .lessons = day.lessons,
                                       .dayCompleted = told || programmeDone,
                                       .scrollRect = data.page->Area(),
                                       .onStartExercise = data.onStartExercise});
    Build card = page.Column({.padding = Edges::Sides(Space::cardMargin, Space::blocks)});
    // `change > Change::Day` relies on the order of the enum: week, level and programme have to
    // come after day. A finished programme is shown as such at once when there is nothing to tell.
    // Otherwise TellProgramme brings the card there.
    practiceWeek = card.Add<PracticeWeek>();
    practiceWeek->SetData({.practiceWeek = shown->practiceWeek,
                           .dayCompleted = change == Change::Day,
                           .weekCompleted = change > Change::Day,
                           .isProgramCompleted = !told && programmeDone,
                           .completedAction = data.onNextDay});
    program = page.Add<ProgramViewV3>();
    program->SetData({.userProgram = shown->userProgram, .onOpenPopover = [this] { ShowPopover(); }});
    explanation = shown->userProgram->bottomDescription->details;
}

/// It covers the dashboard, so it can't stand on the page.
void ThirdLayout::ShowPopover() {
    // Made once and shown again after that, with the explanation kept from LookOfPage.
    if (!popover) {
        popover = Build(*data.page->node.Parent()).Add<PopoverUserProgram>();
        popover->SetData(explanation);
    }
    popover->Show();
}

void ThirdLayout::OnDestroyed() {
    // The popover hangs on the page's parent, so it doesn't go away with the content of the page.
    if (popover) popover->node.Destroy();
}

void ThirdLayout::OnCreated() {
    DashboardLayout::OnCreated();
    if (change == Change::None) return;
    // The new parts need their final places before the scroll position can be worked out from
    // them.
    data.page->Page().RebuildLayout();
    ScrollBelowTop(data.page->Area(), practiceWeek->node, weekBelowTop);
}

// ---- What has changed. The week's card and the programme tell it side by side.

Routine ThirdLayout::Tell() {
    switch (change) {
    case Change::Programme: return TellProgramme();
    case Change::Level: return TellLevel();
    case Change::Week: return TellWeek();
    default: return TellDay();
    }
}

Routine ThirdLayout::TellDay() {
    co_await practiceWeek->ExpandCompleted();
}

Routine ThirdLayout::TellWeek() {
    {
        Untouchable untilTold(*data.page);
        // Not awaited: the card expands while the seconds below run.
        practiceWeek->ExpandWeekCompleted();
        co_await Seconds(3);
        ScrollToProgramme();
        // The scroll takes 1.5 of these 2 seconds, so the week rests in view for a moment before
        // it changes.
        co_await Seconds(2);
        co_await Play(program->PlayWeekCompletion());
    }
    co_await ShowWayOn();
}

Routine ThirdLayout::TellLevel() {
    {
        Untouchable untilTold(*data.page);
        practiceWeek->ExpandWeekCompleted();
        co_await Seconds(3);
        ScrollToProgramme();
        co_await Seconds(1.5f);
        // Not awaited either, so the badge begins to fill 0.8 seconds after the week starts to
        // change.
        Play(program->PlayWeekCompletion());
        co_await Seconds(0.8f);
        co_await Play(program->PlayLevelCompletion());
    }
    co_await ShowWayOn();
}

Routine ThirdLayout::TellProgramme() {
    // Touches stay blocked to the end, since no way on is shown after a finished programme.
    Untouchable untilTold(*data.page);
    practiceWeek->ProgramCompleted();
    co_await Seconds(3);
    ScrollToProgramme();
    co_await Seconds(1.5f);
    Play(program->PlayWeekCompletion());
    co_await Seconds(0.5f);
    co_await Play(program->PlayLevelCompletion());
}

void ThirdLayout::ScrollToProgramme() {
    // Without a level in progress there is no target, and the page stays where it is.
    if (auto week = program->GetScrollFocusPoint()) data.page->ScrollToMiddle(*week, secondsThere);
}

Routine ThirdLayout::ShowWayOn() {
    float place = data.page->ScrollPos();
    co_await Seconds(changeIsTakenIn);
    // Gives way to the learner: a changed position means the page was scrolled, and Dragging also
    // catches a finger that holds it still.
    bool leftByLearner = data.page->ScrollPos() != place || data.page->Area().Dragging();
    // With four corners in view the way on can be seen in full, so scrolling back would gain
    // nothing.
    if (leftByLearner || CountCornersVisible(practiceWeek->WayOn()) == 4) co_return;
    ScrollBelowTop(data.page->Area(), practiceWeek->node, weekBelowTop, secondsBack);
}

} // namespace Tavro::UI
