/*
 * Fills the page with the day's card, the weekly goal and the programme. After a completed day,
 * picture, lessons and programme come from the old response, so that the learner still sees the
 * day just finished, while greeting and weekly goal are already the present ones.
 */
#include "dashboard/personalised/FirstLayout.h"

#include "dashboard/personalised/PracticeDay.h"
#include "dashboard/personalised/ProgramView.h"
#include "dashboard/personalised/WeeklyGoal.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro::UI {

void FirstLayout::LookOfPage(Build page) {
    auto now = state->Response();
    // For any other change both names stand for the same response.
    auto shown = change == Change::Day ? state->GetOldOrNewResponse() : now;
    // Dereferenced without a test: the response has to come with its practice day.
    auto& day = *shown->practiceDay;

    page.Add<PracticeDay>().SetData({.headerImage = shown->headerImage,
                                     .greeting = now->greeting,
                                     .practiceDayTitle = day.title,
                                     .practiceDayNumber = day.number,
                                     .lessons = day.lessons,
                                     .dayCompleted = change == Change::Day,
                                     .scrollRect = data.page->Area(),
                                     .onStartExercise = data.onStartExercise,
                                     .onClickedDayComplete = data.onNextDay});
    page.Column({.padding = Edges::Sides(0, Space::blocks)}).Add<WeeklyGoal>().SetData(now->weeklyGoal);
    page.Add<ProgramView>().SetData(shown->userProgram);
}

Routine FirstLayout::Tell() {
    co_return; // the day's card has a button that leads on
}

} // namespace Tavro::UI
