#pragma once

#include "core/log/Logger.h"
#include "core/preferences/UserPreferences.h"
#include "engine/inject/Inject.h"
#include "engine/input/Input.h"
#include "engine/motion/Owner.h"
#include "model/content/ExerciseModeType.h"
#include "session/state/UserInterfaceState.h"
#include "ui/Engine.h"

#include <functional>
#include <memory>

namespace Engine {
class Console;
}

namespace Tavro {
struct ApplicationStateSignals;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class DashboardControllerBase;
class FlowExerciseController;
class FlowStartingLevelController;
class ScreenExerciseBase;
class StartingLevelDashboardController;

/// Plays the app by itself, so that testers can run through lessons without touching the screen: skips every
/// item, presses the buttons that a learner would press, and opens the next lesson. An error in the log stops
/// it, and so does an item of the mode that the tester waits for.
///
/// It learns where the learner is from the application's signals, so make it before the first page that it is
/// to know. Only debug builds let it play.
class DebugAutoPlayer : public Owner {
public:
    DebugAutoPlayer();

    /// Begins or stops as the preferences say. `onAutoplayStopped` hears when it stops by itself, too.
    void SetAutoplayState(std::function<void()> onAutoplayStopped);
    void StopAutoplay();

private:
    static constexpr Logger log = LogFactory::Create<DebugAutoPlayer>();

    void FollowSignals();
    void LeaveTest();
    void FollowLog();
    void Begin();

    void AutomaticallyLoadNextLesson() { dashboardAutoplayCoroutine = StartNextLesson(); }
    Routine StartNextLesson();
    void AutomaticallyLoadNextLessonFromPersonalizedDashboard() {
        dashboardAutoplayCoroutine = StartNextPersonalizedLesson();
    }
    Routine StartNextPersonalizedLesson();
    Routine BeginLesson(Handle<DashboardControllerBase> dashboard);
    void StartAutoPlayExercises() { exerciseAutoplayCoroutine = PlayExercises(); }
    Routine PlayExercises();
    bool IsOnLevelTestPage() const;
    void StartAutoPlaySltScreens();
    Routine PlaySltScreens();
    void AutomaticallyLoadNextSltLesson() { dashboardAutoplayCoroutine = StartNextSltLesson(); }
    Routine StartNextSltLesson();
    /// False when the player stops here.
    bool SkipExercise(ScreenExerciseBase& screen);
    void OnException(const char* what);
    void RequestDebuggerBreak();

    Handle<DashboardControllerBase> dashboardController;
    Handle<DashboardControllerBase> personalizedDashboardController;
    Handle<FlowExerciseController> flowExerciseController;
    Handle<StartingLevelDashboardController> startingLevelDashboardController;
    Handle<FlowStartingLevelController> flowStartingLevelController;
    RoutineSlot dashboardAutoplayCoroutine;
    RoutineSlot exerciseAutoplayCoroutine;
    RoutineSlot sltScreenAutoplayCoroutine;

    bool isAutoplayEnabled = false;
    bool shouldIgnoreModeMatchOnce = false; ///< it stopped at this item and now goes on
    float lessonExerciseWaitTime = 1;
    float dashboardWaitTime = 5;
    Model::Opt<Model::ExerciseModeType> stopOnExerciseType;
    std::function<void()> onAutoplayStoppedCallback;

    Inject<UserPreferences> userPreferences;
    Inject<const BuildSettings> buildSettings;
    Inject<ApplicationStateSignals> signals;
    Inject<ActiveScene> activeScene;
    Inject<Console> console;
    Inject<Input> input;
    Inject<Scheduler> scheduler;
};

} // namespace Tavro::UI
