#pragma once

#include "core/log/Logger.h"
#include "core/util/Scene.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "engine/scene/Factory.h"
#include "ui/overlays/PopupError.h"
#include "ui/screens/TavroEventSystem.h"

#include <exception>

namespace Tavro {
struct ApplicationStateSignals;
class AuthenticateUser;
class DashboardState;
class ExerciseState;
class LoginState;
class ObservableSessionItemProvider;
class PersonalizedDashboardState;
class SceneChanger;
} // namespace Tavro

namespace Tavro::UI {

class FlowExerciseController;
class Recorder;

/// The way from a lesson back to where it was started: refreshes the dashboard behind an empty page and
/// changes the scene. One return at a time; a failed one can be tried again.
class DashboardReturn : public Owner {
public:
    explicit DashboardReturn(FlowExerciseController& flow);
    ~DashboardReturn() override;

    void ReturnToDashboard();
    /// The learner has left the lesson, though the dashboard may not be there yet.
    bool HasBegun() const { return hasBegun; }

private:
    static constexpr Logger log = LogFactory::Create<DashboardReturn>();

    Routine ReturnWithNewDashboard();
    Routine ReturnToTest();
    Routine LoadAndSwitch(Scene scene, float delay);
    void Refresh();

    void OnRefreshError(const std::exception_ptr& error);
    void ShowLoginPopupAndGoBackToSignupScene(const std::string& requestName);
    void ResultGenericError(const std::exception_ptr& error);
    void ResultNetworkError(const std::exception_ptr& error);
    void ShowAndTryAgain(PopupError::Data data);

    FlowExerciseController& flow;
    bool hasBegun = false;
    bool underWay = false;

    Inject<Factory<PopupGeneric>> popupFactory;
    Inject<Factory<PopupError>> popupErrorFactory;
    Inject<PopupCanvas> popupCanvas;
    Inject<LocalizationContext> localizationContext;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<Recorder> recorder;
    Inject<ObservableSessionItemProvider> sessionItemProvider;
    Inject<ExerciseState> exerciseState;
    Inject<DashboardState> dashboardState;
    Inject<PersonalizedDashboardState> personalizedDashboardState;
    Inject<LoginState> loginState;
    Inject<AuthenticateUser> authenticateUser;
    Inject<SceneChanger> sceneChanger;
    Inject<ApplicationStateSignals> signals;
    Inject<const BuildSettings> buildSettings;
};

} // namespace Tavro::UI
