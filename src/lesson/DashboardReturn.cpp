/*
 * Leads out of a lesson, either to the dashboard or to the starting-level test, behind a loading
 * screen. The underWay flag lets one return run at a time, while hasBegun stays set once the
 * learner has left.
 */
#include "lesson/DashboardReturn.h"

#include "lesson/FlowExerciseController.h"
#include "media/recording/Recorder.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "session/state/ExerciseState.h"

namespace Tavro::UI {

static constexpr float loadingSlide = 0.3f;

DashboardReturn::DashboardReturn(FlowExerciseController& flow)
    : flow(flow),
      way({.origin = "ExerciseFlow",
           .onFailure = [&flow] { flow.StopWaiting(); },
           .tryAgain =
               [this] {
                   // Without this reset, ReturnToDashboard would take the failed return for a
                   // running one and do nothing.
                   underWay = false;
                   ReturnToDashboard();
               }}) {}

void DashboardReturn::ReturnToDashboard() {
    if (std::exchange(underWay, true)) return;
    hasBegun = true;
    recorder->StopConstantRecording();
    tavroEventSystem->DisableInput();
    // A test goes back to its own scene, so it neither fires the dashboard signal nor waits for
    // the backend.
    if (exerciseState->studyType == Model::StudyType::StartingLevelTest) {
        ReturnToTest();
        return;
    }
    signals->returnToDashboardFromExercisesSignal.Fire();
    ReturnWithNewDashboard();
}

void DashboardReturn::LeadToSignup() {
    // Marking a return as under way keeps a later ReturnToDashboard from starting another.
    hasBegun = underWay = true;
    // A return begun earlier may have disabled the input, which the signup needs.
    tavroEventSystem->EnableInput();
    way.LeadToSignup();
}

Routine DashboardReturn::ReturnWithNewDashboard() {
    flow.ShowLoadingScreen();
    flow.WaitForBackend();
    co_await Seconds(loadingSlide);
    way.Go();
}

Routine DashboardReturn::ReturnToTest() {
    flow.ShowLoadingScreen();
    co_await Seconds(loadingSlide);
    way.LoadAndSwitch(authenticateUser->IsSLTv1() ? Scene::StartingLevelScene : Scene::StartingLevelSceneV2,
                      0);
}

} // namespace Tavro::UI
