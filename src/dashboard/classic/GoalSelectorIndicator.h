/*
 * Shows the goals as dots; SetData builds them anew, SetActiveGoal just recolours them.
 */
#pragma once

#include "ui/View.h"

#include <vector>

namespace Tavro::UI {

/// A dot for each goal.
class GoalSelectorIndicator : public View {
public:
    struct Data {
        int goalCount = 0;
        // Matches no dot, so none is highlighted.
        int activeIndex = -1;
    };
    void SetData(Data data);
    void SetActiveGoal(int index);

private:
    void Look(Build b) override;

    Handle<Node> row;
    std::vector<Handle<Shape>> dots;
};

} // namespace Tavro::UI
