#pragma once

#include "core/log/Logger.h"
#include "core/util/BoundAction.h"
#include "core/util/Scene.h"
#include "engine/motion/Owner.h"
#include "model/record/Ref.h"
#include "session/FeatureGates.h"

#include <exception>

namespace Tavro::Model {
struct LoginRequest;
struct LoginResponse;
struct UserFeatures;
} // namespace Tavro::Model

namespace Tavro {

class DashboardRequests;
class DashboardState;
class ExerciseState;
class FeatureFlagsService;
class LevelTestState;
class ObservableRequestFactory;
class ObservableSessionItemProvider;
class Outbox;
class PersonalizedDashboardState;
class SceneChanger;
class TavroClient;
class TokenRefresher;
class UserPreferences;
struct BuildSettings;

/// Where a learner goes first.
enum class FirstStop { NoToken, Questionnaire, SignupScene, LevelTest, Personalised, Classic };

struct SessionFacts {
    bool hasToken = false;
    bool questionnaireCompleted = false;
    bool signupSceneIsThere = false; ///< and can show the questionnaire itself
    bool levelTestIsDue = false;
    bool hasPersonalizedDashboard = false;
};
FirstStop ChooseFirstStop(const SessionFacts& facts);

/// Signs learners in and leads them to their first scene.
class AuthenticateUser : public Engine::Owner, public FeatureGates {
public:
    // They belong to the screen that waits, and aren't called once it is gone. `{}` is for none.
    using Action = BoundAction<>;
    using ErrorAction = BoundAction<std::exception_ptr>;

    // ---- What screens lend to the sign-in
    BoundAction<> actionShowSpinner;
    BoundAction<> actionHideSpinner;
    /// Says that the app is too old: the name of the situation, and whether what is below is dimmed.
    BoundAction<std::string, bool> showVersionPopOver;
    /// Starts the questionnaire in the signup scene.
    BoundAction<> loadQuestionnaire;
    /// Says that the way to the first scene failed. Offers what it is given, another try, and the log-out.
    BoundAction<std::exception_ptr, std::function<void()>> offerAnotherTry;

    // ---- Sign-in

    /// Decides on the first scene, fetches what it shows and switches to it. `onFailed` hears of a missing
    /// token and of a classic dashboard that can't be fetched, `onException` of all other failures; without
    /// `onFailed` it hears of all. Only the last decision counts: it ends the one before, with what that has
    /// fetched and the scene that waits for its turn.
    void TryAuthenticate(Action onSuccess, Action onFailed, ErrorAction onException);
    /// The same for those who have no screen of their own that could tell of a failure.
    void LeadToFirstScene(Action onSuccess);
    /// Logs in by e-mail. `onSuccess` isn't called when the app is too old for this learner.
    void TryToLogin(const std::string& requestName, const Model::Ref<Model::LoginRequest>& request,
                    Action onSuccess, ErrorAction onException);
    /// At launch. Ends as soon as the decision has been started.
    Engine::Routine LoadInitialScene();
    /// Gets new tokens, whatever the old ones' age, and with them what the account can do now.
    void DoLoginRefresh(Action onDone);
    /// Somebody signs in from outside, whatever the app is doing. All of that ends, unheard, and the first
    /// scene is led to as at the start.
    void SignInAnew(const Model::Ref<Model::LoginResponse>& response);
    /// Forgets the learner and goes to the signup scene.
    void LogOut();
    /// Ends the session, and forgets tokens and login. For those who stay where they are.
    void ForgetLearner();
    /// What is done for the learner by those who outlive pages. Ends with the session, and can be used for
    /// the next one.
    Engine::Lifetime session;

    /// Takes what the account can do from the login response.
    void CheckFeatureList();
    /// Also remembers the answer.
    bool IsQuestionnaireCompleted(const Model::Ref<Model::UserFeatures>& features);
    void ShowSpinner();
    void HideSpinner();

    // ---- The generation of the starting-level test; 0 and all false until a learner was led to it
    int StartingLevelTestVersion() const { return levelTestVersion; }
    bool IsSLTv1() const { return levelTestVersion == 1; }
    bool IsSLTv4Plus() const { return levelTestVersion > 3; }
    bool IsSLTv5Plus() const { return levelTestVersion > 4; }
    bool IsSLTv7Plus() const { return levelTestVersion > 6; }
    bool IsSLTv8Plus() const { return levelTestVersion > 7; }

private:
    static constexpr Logger log = LogFactory::Create<AuthenticateUser>();

    void LoadLevelTest(const Action& onSuccess, const ErrorAction& onException);
    void LoadPersonalizedDashboard(const Action& onSuccess, const ErrorAction& onException);
    void LoadDashboard(const Action& onSuccess, const ErrorAction& onError);
    Engine::Routine Enter(Scene scene, float delay, Action onSuccess);
    void EndDecision();
    void EndSession();
    void ResetLevelTest();

    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Inject<const BuildSettings> settings;
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<TavroClient> client;
    Engine::Inject<FeatureFlagsService> features;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<DashboardRequests> dashboards;
    Engine::Inject<Outbox> outbox;
    Engine::Inject<DashboardState> dashboardState;
    Engine::Inject<PersonalizedDashboardState> personalizedDashboardState;
    Engine::Inject<ExerciseState> exerciseState;
    Engine::Inject<ObservableSessionItemProvider> sessionItems;
    Engine::Inject<LevelTestState, "first"> firstLevelTestState;
    Engine::Inject<LevelTestState, "later"> laterLevelTestState;
    Engine::Inject<TokenRefresher> tokenRefresher;
    Engine::Inject<SceneChanger> sceneChanger;

    Engine::Routine entering; ///< the switch to the first scene
    int levelTestVersion = 0;
};

} // namespace Tavro
