#pragma once

namespace Tavro {
class PersonalizedDashboardState;
}

namespace Tavro::UI {

/// What the learner's last lesson has completed, the smallest first. Of several the greatest is told.
enum class Change { None, Lesson, Day, Week, Level, Programme };
Change ChangeOf(const PersonalizedDashboardState& state);

} // namespace Tavro::UI
