#include "session/AuthenticateUser.h"

#include "client/FeatureFlagsService.h"
#include "client/TavroClient.h"
#include "client/core/ApiException.h"
#include "client/items/ObservableSessionItemProvider.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/preferences/UserPreferences.h"
#include "core/settings/BuildSettings.h"
#include "model/service/Dashboard.h"
#include "model/service/SignIn.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/User.h"
#include "session/DashboardRequests.h"
#include "session/Outbox.h"
#include "session/SceneChanger.h"
#include "session/TokenRefresher.h"
#include "session/VersionText.h"
#include "session/state/CheckedAnswers.h"
#include "session/state/DashboardState.h"
#include "session/state/ExerciseState.h"
#include "session/state/LevelTestState.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro {

using Engine::Routine;

// A login state that doesn't come by then won't come at all.
static constexpr double longestWaitForLogin = 30;

// ---- The first scene

FirstStop ChooseFirstStop(const SessionFacts& facts) {
    if (!facts.hasToken) return FirstStop::NoToken;
    if (!facts.questionnaireCompleted)
        return facts.signupSceneIsThere ? FirstStop::Questionnaire : FirstStop::SignupScene;
    if (facts.levelTestIsDue) return FirstStop::LevelTest;
    return facts.hasPersonalizedDashboard ? FirstStop::Personalised : FirstStop::Classic;
}

void AuthenticateUser::TryAuthenticate(Action onSuccess, Action onFailed, ErrorAction onException) {
    EndDecision();
    ResetLevelTest();
    ShowSpinner();
    CheckFeatureList();

    std::string token = preferences->jwtToken.Get();
    FirstStop stop = ChooseFirstStop({
        .hasToken = !token.empty(),
        .questionnaireCompleted = preferences->questionnaireCompleted.Get(),
        .signupSceneIsThere = bool(loadQuestionnaire),
        .levelTestIsDue = features->useStartingLevel,
        .hasPersonalizedDashboard = loginState->IsLoggedIn() && HasPersonalizedDashboard(),
    });
    // Whoever has no special answer to these failures hears of them like of all others.
    ErrorAction failed = onException;
    if (onFailed) failed = {*this, [onFailed](std::exception_ptr) { onFailed(); }};

    switch (stop) {
    case FirstStop::NoToken:
        return failed(std::make_exception_ptr(Client::ApiException(0, "Nobody is signed in")));
    case FirstStop::Questionnaire: loadQuestionnaire(); return HideSpinner();
    case FirstStop::SignupScene:
        sceneChanger->SwitchScene(Scene::SignupScene);
        onSuccess();
        return HideSpinner();
    default: break;
    }

    client->Create().SetJwtToken(token);
    if (stop == FirstStop::LevelTest) return LoadLevelTest(onSuccess, onException);
    if (stop == FirstStop::Personalised) return LoadPersonalizedDashboard(onSuccess, onException);
    LoadDashboard(onSuccess, failed);
}

void AuthenticateUser::LoadLevelTest(const Action& onSuccess, const ErrorAction& onException) {
    auto known = loginState->Features();
    auto test = known ? known->startingLevelTest : nullptr;
    levelTestVersion = test ? VersionNumber(test->version) : 1;
    LevelTestState* state = IsSLTv4Plus() ? &*laterLevelTestState : &*firstLevelTestState;

    auto request = Make(Model::SLTDashboardRequest{.language = settings->studyLanguage});
    auto call = client->Create().StartingLevelTestApi().GetSLTDashboardWithHttpInfoAsync(request);
    auto store = [state](auto& response) {
        CheckAnswer(*response);
        state->SetResponse(response);
    };
    auto enter = [=, this] {
        if (state->IsCompleted()) { // since the login
            if (HasPersonalizedDashboard()) return LoadPersonalizedDashboard(onSuccess, onException);
            return LoadDashboard(onSuccess, onException);
        }
        Enter(IsSLTv1() ? Scene::StartingLevelScene : Scene::StartingLevelSceneV2, 0.5f, onSuccess);
    };
    auto fail = [onException](std::exception_ptr error) {
        onException(error);
        log.Error(error);
    };
    dashboards->Fetch("slt-dashboard", call, store, {*this, enter}, {*this, fail});
}

void AuthenticateUser::LoadPersonalizedDashboard(const Action& onSuccess, const ErrorAction& onException) {
    auto enter = [=, this] { Enter(Scene::PersonalizedDashboardScene, 0.5f, onSuccess); };
    auto fail = [onException](std::exception_ptr error) {
        onException(error);
        log.Error(error);
    };
    personalizedDashboardState->Refresh({*this, enter}, {*this, fail});
}

void AuthenticateUser::LoadDashboard(const Action& onSuccess, const ErrorAction& onError) {
    auto enter = [=, this] { Enter(Scene::DashboardScene, 2.5f, onSuccess); };
    dashboardState->Refresh(Make(Model::DashboardRequest{.language = settings->studyLanguage}),
                            {*this, enter}, onError);
}

Routine AuthenticateUser::Enter(Scene scene, float delay, Action onSuccess) {
    onSuccess();
    ShowSpinner();
    entering = sceneChanger->SwitchScene(scene, false, delay);
    co_await entering;
    HideSpinner();
}

void AuthenticateUser::EndDecision() {
    dashboards->GiveUp();
    entering.Stop();
}

void AuthenticateUser::LeadToFirstScene(Action onSuccess) {
    auto fail = [=, this](const std::exception_ptr& error) {
        HideSpinner();
        log.Error(error);
        offerAnotherTry(error, [=, this] { LeadToFirstScene(onSuccess); });
    };
    TryAuthenticate(onSuccess, {}, {*this, fail});
}

Routine AuthenticateUser::LoadInitialScene() {
    co_await Engine::NextFrame();
    if (preferences->jwtToken.Get().empty()) {
        sceneChanger->SwitchScene(Scene::SignupScene);
        co_return;
    }
    using Response = LoginState::ResponseRef;
    auto loggedIn =
        Engine::First<Response>(loginState->Response(), [this](auto&) { return loginState->IsLoggedIn(); });
    try {
        co_await loggedIn.Timeout(*scheduler, longestWaitForLogin);
    } catch (const Engine::TimeoutError&) {
        log.Error("The stored token didn't lead to a login");
        sceneChanger->SwitchScene(Scene::SignupScene);
        co_return;
    }
    co_await Engine::NextFrame(); // whoever stores the login finishes first
    LeadToFirstScene({*this, [] { log.Information("TryAuthenticate Succeeded"); }});
}

// ---- What the account can do

void AuthenticateUser::CheckFeatureList() {
    if (!loginState->IsLoggedIn()) return;
    auto known = loginState->Features();
    auto test = known ? known->startingLevelTest : nullptr;
    auto mainMode = known ? known->mainMode : nullptr;
    features->useStartingLevel = test && test->on && !test->completed;
    features->useMainModeV2 = mainMode && mainMode->on;
    log.Information(IsQuestionnaireCompleted(known) ? "Questionnaire Completed"
                                                    : "Questionnaire not completed");
}

bool AuthenticateUser::IsQuestionnaireCompleted(const Model::Ref<Model::UserFeatures>& known) {
    auto questionnaire = known ? known->questionnaire : nullptr;
    if (settings->isDebugMode)
        preferences->questionnaireCompleted.Set(questionnaire && questionnaire->completed);
    else if (questionnaire)
        preferences->questionnaireCompleted.Set(true); // the entry alone says so, whatever stands in it
    return preferences->questionnaireCompleted.Get();
}

void AuthenticateUser::DoLoginRefresh(Action onDone) {
    tokenRefresher->ForceRefresh().Subscribe(
        session,
        [=, this](auto&) {
            CheckFeatureList();
            onDone();
        },
        [](std::exception_ptr error) { log.Error(error); });
}

// ---- Login

void AuthenticateUser::TryToLogin(const std::string& requestName,
                                  const Model::Ref<Model::LoginRequest>& request, Action onSuccess,
                                  ErrorAction onException) {
    ResetLevelTest();
    auto goOn = [=, this](auto&) {
        if (loginState->RequiredVersionOk()) return onSuccess();
        preferences->questionnaireCompleted.Set(true);
        preferences->questionnaireHistory.Clear();
        HideSpinner();
        showVersionPopOver(requestName, true);
    };
    ShowSpinner();
    requests->Create(requestName, client->Create().UserApi().LoginWithHttpInfoAsync(request))
        .OnValue([this](auto& response) { tokenRefresher->OnNext(response); })
        .Subscribe(session, goOn, onException);
}

// ---- The end of a session

void AuthenticateUser::SignInAnew(const Model::Ref<Model::LoginResponse>& response) {
    sceneChanger->StartOver();
    EndSession();
    tokenRefresher->OnNextSkipCheck(response);
    LeadToFirstScene({});
}

void AuthenticateUser::LogOut() {
    ForgetLearner();
    sceneChanger->SwitchScene(Scene::SignupScene);
}

void AuthenticateUser::ForgetLearner() {
    EndSession();
    client->Logout();
    tokenRefresher->Forget();
    loginState->ClearLoginState();
}

void AuthenticateUser::EndSession() {
    EndDecision();
    HideSpinner();
    session.End();
    if (!preferences->jwtToken.Get().empty()) requests->EndSession(); // what visitors ask for is nobody's
    outbox->EndSession();
    sessionItems->Forget();
    personalizedDashboardState->ClearAll();
    dashboardState->Clear();
    exerciseState->Clear();
    ResetLevelTest();
    levelTestVersion = 0;
}

void AuthenticateUser::ResetLevelTest() {
    firstLevelTestState->Reset();
    laterLevelTestState->Reset();
}

static void Run(const BoundAction<>& action) {
    try {
        action();
    } catch (const std::exception& error) {
        LogFactory::Create<AuthenticateUser>().Error(error);
    }
}

void AuthenticateUser::ShowSpinner() {
    Run(actionShowSpinner);
}

void AuthenticateUser::HideSpinner() {
    Run(actionHideSpinner);
}

} // namespace Tavro
