#pragma once

#include "session/state/DashboardState.h"

namespace Tavro {

/// Gives the learner's goals to those who don't care where they come from.
class GoalProvider {
public:
    virtual ~GoalProvider() = default;
    virtual DashboardState::GoalList GetGoals() const = 0;
};

class GoalProviderState : public GoalProvider {
public:
    DashboardState::GoalList GetGoals() const override { return dashboard->Goals(); }

private:
    Engine::Inject<DashboardState> dashboard;
};

} // namespace Tavro
