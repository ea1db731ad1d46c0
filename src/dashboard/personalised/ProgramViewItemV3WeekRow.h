#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// A week on the way to a level: its number in a disc, or the learner's dot.
class ProgramViewItemV3WeekRow : public View {
public:
    static constexpr float size = 36;

    enum class WeekState { Incomplete, CurrentlyActive, Complete };
    ProgramViewItemV3WeekRow(WeekState state, int week) : state(state), week(week) {}

    /// The dot gives way to a tick.
    Tween AnimateToComplete();

private:
    void Look(Build b) override;
    void LookOfDot(Build b);

    WeekState state;
    int week;
    Handle<Node> animatedCurrentWeek;
};

} // namespace Tavro::UI
