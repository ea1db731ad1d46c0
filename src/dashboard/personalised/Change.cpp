/*
 * Reduces the dashboard's state to the one change worth telling. Its tests run from the greatest
 * to the smallest, so a week that ends together with its day counts as Week.
 */
#include "dashboard/personalised/Change.h"

#include "session/state/PersonalizedDashboardState.h"

namespace Tavro::UI {

Change ChangeOf(const PersonalizedDashboardState& state) {
    using Layout = PersonalizedDashboardState::Layout;
    switch (state.GetLayout()) {
    case Layout::WeekOne:
        if (state.IsWeekCompleted()) return Change::Week;
        if (state.IsPracticeDayCompleted()) return Change::Day;
        return state.IsSkillBasedLessonComplete() ? Change::Lesson : Change::None;
    case Layout::Third:
        if (!state.ShowOldResponse()) return Change::None;
        if (state.IsProgramCompleted()) return Change::Programme;
        if (state.IsLevelCompleted()) return Change::Level;
        // Day is what remains here: an old response that completes nothing greater counts as a
        // finished day.
        return state.IsWeekCompleted() ? Change::Week : Change::Day;
    case Layout::First:
        // With the whole programme done, there is no next day to lead to.
        return state.ShowOldResponse() && !state.IsProgramCompleted() ? Change::Day : Change::None;
    }
    return Change::None;
}

} // namespace Tavro::UI
