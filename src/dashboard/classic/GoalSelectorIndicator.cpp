/*
 * Draws a centred row with one dot per goal and paints the active one blue.
 */
#include "dashboard/classic/GoalSelectorIndicator.h"

#include "engine/draw/Shape.h"

namespace Tavro::UI {

static constexpr float dotSize = 6;
static constexpr float gap = 7;

void GoalSelectorIndicator::Look(Build b) {
    row = b.Inset({}).Row({.gap = gap, .align = Align::MiddleCentre});
}

void GoalSelectorIndicator::SetData(Data data) {
    row->DestroyChildren();
    dots.clear();
    for (int i = 0; i < data.goalCount; ++i)
        dots.emplace_back(
            Build(*row).Named("Dot " + std::to_string(i)).Sized(dotSize, dotSize).Disc(Colours::dot));
    SetActiveGoal(data.activeIndex);
}

// Repaints each dot, so no earlier index has to be remembered. An index without a dot, such as -1,
// highlights none.
void GoalSelectorIndicator::SetActiveGoal(int index) {
    for (size_t i = 0; i < dots.size(); ++i)
        dots[i]->SetFill(int(i) == index ? Colours::blue : Colours::dot);
}

} // namespace Tavro::UI
