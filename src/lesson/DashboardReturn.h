#pragma once

#include "lesson/WayToDashboard.h"

namespace Tavro {
struct ApplicationStateSignals;
class ExerciseState;
} // namespace Tavro

namespace Tavro::UI {

class FlowExerciseController;
class Recorder;

/// The way from a lesson back to where it was started: refreshes the dashboard behind a page that looks
/// like it and changes the scene. One return at a time; a failed one can be tried again.
class DashboardReturn : public Owner {
public:
    explicit DashboardReturn(FlowExerciseController& flow);

    void ReturnToDashboard();
    /// The backend doesn't know the learner any more.
    void LeadToSignup();
    /// The learner has left the lesson, though the dashboard may not be there yet.
    bool HasBegun() const { return hasBegun; }

private:
    Routine ReturnWithNewDashboard();
    Routine ReturnToTest();

    FlowExerciseController& flow;
    WayToDashboard way;
    bool hasBegun = false;
    bool underWay = false;

    Inject<TavroEventSystem> tavroEventSystem;
    Inject<Recorder> recorder;
    Inject<ExerciseState> exerciseState;
    Inject<AuthenticateUser> authenticateUser;
    Inject<ApplicationStateSignals> signals;
};

} // namespace Tavro::UI
