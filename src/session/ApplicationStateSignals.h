#pragma once

#include "engine/reactive/Event.h"
#include "engine/scene/Handle.h"

namespace Tavro::UI {
class DashboardController;
class FlowExerciseController;
class FlowStartingLevelController;
class PersonalizedDashboardController;
class StartingLevelDashboardController;
} // namespace Tavro::UI

namespace Tavro {

/// What the controllers tell the developers' automatic player: where the learner is now, and who can be
/// driven there. Each fires its own signal.
struct ApplicationStateSignals {
    template<class Controller>
    using Signal = Engine::Event<Engine::Handle<Controller>>;

    /// The first item of a lesson can be done.
    Signal<UI::FlowExerciseController> initialExerciseSceneLoadedSignal;
    Signal<UI::FlowStartingLevelController> startingLevelTestItemInitializedSignal;
    Signal<UI::DashboardController> dashboardLoadedSignal;
    Signal<UI::PersonalizedDashboardController> personalizedDashboardLoadedSignal;
    Signal<UI::StartingLevelDashboardController> startingLevelTestDashboardLoadedSignal;
    Engine::Event<> returnToDashboardFromExercisesSignal;
};

} // namespace Tavro
