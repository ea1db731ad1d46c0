#include "placement/dashboard/StartingLevelDashboardController.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/settings/BuildSettings.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "lesson/screens/ScreenLesson.h"
#include "media/sounds/MuteSwitchUtil.h"
#include "placement/dashboard/ScrollViewStartingLevel.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/flow/FlowTags.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "session/SceneChanger.h"
#include "session/state/DashboardState.h"
#include "session/state/ErrorHandler.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"
#include "ui/screens/SceneTransition.h"
#include "ui/widgets/AnimatedLogo.h"

#include <algorithm>

namespace Tavro::UI {

using namespace Model;

static constexpr auto startExercise = "startExercise";
static constexpr float beforeSwitch = 0.3f;
static constexpr float dashboardSettles = 0.5f;

StartingLevelDashboardController::StartingLevelDashboardController() = default;
StartingLevelDashboardController::~StartingLevelDashboardController() = default;

void StartingLevelDashboardController::LookOfPage(Build b) {
    scrollViewGoals = b.Inset({}).Add<ScrollViewStartingLevel>();
    ownSplash = b.Target().Add<LessonSplashPresenter>(scrollViewGoals->node);
    menuButton = b.At(12, 50, 44, 44, Hold::Top).Named("Menu").Add<IconButtonBasicMediumBurger>();
}

// ---- Start

StartingLevelTestState& StartingLevelDashboardController::State() const {
    return authenticateUser->IsSLTv4Plus() ? *sltV2 : *sltV1;
}

Scene StartingLevelDashboardController::ExerciseSceneOfThisVersion() const {
    return authenticateUser->IsSLTv4Plus() ? Scene::ExerciseSceneSltV4 : Scene::ExerciseScene;
}

void StartingLevelDashboardController::OnFirstFrame() {
    splash = authenticateUser->IsSLTv4Plus() ? flowController->Layer().splash : ownSplash;
    try {
        menuButton->SetData({.onPointerClicked = [this] { OnMenuButtonClicked(); }});
        dashboardMenu->SetData({.scrollToBottom = [] { log.Warning("Not Implemented"); }});
        animatedLogo->Hide();
        // After a lesson, its page may still be on view.
        bool fromLesson = sceneChanger->activeScene.Get() == ExerciseSceneOfThisVersion();
        flowController->SetData({.onMoveBackToDashboard = {*this, [this] { OnBackToHere(); }}});
        ShowItems();
        if (!fromLesson) GoOnWithFlow();
        Start();
    } catch (...) {
        errorHandler->DoErrorAction("Starting level dashboard controller", std::current_exception());
    }
    signals->startingLevelTestDashboardLoadedSignal.Fire(Handle<StartingLevelDashboardController>(this));
}

void StartingLevelDashboardController::ShowItems() {
    auto& state = State();
    auto version = TestVersion(*loginState);
    scrollViewGoals->CreateItems({.dashboard = state.StartingLevelDashboard(),
                                  .state = state.State(),
                                  .version = authenticateUser->IsSLTv8Plus()   ? 8
                                             : authenticateUser->IsSLTv7Plus() ? 7
                                             : authenticateUser->IsSLTv4Plus() ? 4
                                             : authenticateUser->IsSLTv1()     ? 1
                                                                               : 2,
                                  .selectedId = state.selectedID,
                                  .onStartExercise = [this](auto& item) { OnStartExercise(item); },
                                  .onStartPostFlow = [this] { PostFlow(); }});
}

/// Whoever closed the app within a flow goes on there.
void StartingLevelDashboardController::GoOnWithFlow() {
    auto& state = State();
    auto dashboard = state.StartingLevelDashboard();
    if (!state.State() || !dashboard) return;
    int page = state.State()->viewId;
    if (state.State()->step < 0) {
        page = dashboard->introFlowId;
    } else if (authenticateUser->IsSLTv4Plus()) {
        bool beforeLesson = std::ranges::any_of(dashboard->dashboardItems, [&](auto& item) {
            return item && item->preFlowId == page &&
                   item->itemType == StartingLevelDashboardItemItemType::Exercise;
        });
        if (beforeLesson || state.State()->inExerciseFlow) return;
    }
    if (page >= 0) flowController->Init(page);
}

// ---- Flows

void StartingLevelDashboardController::OnStartExercise(const StartingLevelDashboardItem& item) {
    if (!item.itemType) return;
    State().selectedID = item.id;
    if (item.itemType == StartingLevelDashboardItemItemType::InfoFlow)
        return StartInfoFlow(item.flowId, [this] { OnBackToHere(); });
    if (authenticateUser->IsSLTv4Plus())
        return StartInfoFlow(item.preFlowId, [this] {
            State().UpdateFlowId(-1);
            StartExercise();
        });
    State().SetFlowId(item.flowId);
    StartExercise();
}

void StartingLevelDashboardController::StartInfoFlow(int id, std::function<void()> onEnd) {
    flowController->SetData(
        {.onMoveBackToDashboard = {*this, onEnd}, .onBackButton = {*this, [this] { OnFlowBackButton(); }}});
    SlideContent(0, -content->rect.Width());
    flowController->Init(id);
    flowController->AnimateIn();
}

void StartingLevelDashboardController::OnBackToHere() {
    ShowItems();
    flowController->AnimateOut();
    SlideContent(content->rect.Width(), 0);
    signals->startingLevelTestDashboardLoadedSignal.Fire(Handle<StartingLevelDashboardController>(this));
}

void StartingLevelDashboardController::OnFlowBackButton() {
    flowController->AnimateOutLeft();
    SlideContent(-content->rect.Width(), 0);
    State().UpdateFlowId(-1);
}

void StartingLevelDashboardController::SlideContent(float from, float to) {
    content->rect.SetX(from);
    slide = Play(DOMoveX(*content, to, animationParams->slidingScreenDuration)
                     .Ease(animationParams->slidingScreenOutCurve)
                     .OnComplete([this] {
                         if (content->rect.Position().x == 0) scrollViewGoals->OnReady();
                     }));
}

// ---- Lessons

void StartingLevelDashboardController::StartExercise() {
    sltV2->ResumeSection();
    splash->Open(screenLessonFactory->Create(*content), ScreenSkeleton::Style::Exercise);
    bool resetLesson = authenticateUser->IsSLTv4Plus() && sltV2->ResetLesson();
    lessonStart.Start(State(), resetLesson)
        .Subscribe(
            splash->start.life, [this](auto&) { splash->start.Keep(LoadLesson()); },
            [this](std::exception_ptr error) { OnError(error, startExercise); });
    errorHandler->errorAction.Set(*this, [this] { HideLessonSplash(); });
    muteSwitch->EnforceMuteSwitch();
}

/// The lesson begins by itself.
Routine StartingLevelDashboardController::LoadLesson() {
    Scene scene = ExerciseSceneOfThisVersion();
    try {
        co_await splash->LoadLesson(scene);
        co_await First<bool>(sessionItemProvider->OnItemReady(), [](bool itemReady) { return itemReady; });
        sceneChanger->SwitchScene(scene, true, beforeSwitch);
    } catch (const std::exception&) {
        OnError(std::current_exception(), startExercise);
    }
}

void StartingLevelDashboardController::HideLessonSplash() {
    splash->Close();
    if (!authenticateUser->IsSLTv4Plus()) return;
    flowController->AnimateOutLeft();
    SlideContent(-content->rect.Width(), 0);
}

// ---- The end of the test

void StartingLevelDashboardController::PostFlow() {
    StartInfoFlow(State().StartingLevelDashboard()->postFlowId, [this] { ending = EndTest(); });
}

Routine StartingLevelDashboardController::EndTest() {
    tavroAnalytics->TrackStartingLevelTestComplete(TestVersion(*loginState).value_or("1"));
    flowController->ShowLogoAnimation();
    State().Complete();
    // The backend makes the dashboard by what it was told.
    co_await First<bool>(State().Saving(), [](bool saving) { return !saving; });
    FetchDashboard();
}

void StartingLevelDashboardController::FetchDashboard() {
    BoundAction<std::exception_ptr> onError{
        *this, [this](std::exception_ptr error) { OnError(error, "dashboard"); }};
    if (authenticateUser->HasPersonalizedDashboard())
        return personalizedDashboardState->Refresh(
            {*this, [this] { LeaveTo(Scene::PersonalizedDashboardScene); }}, onError);
    dashboardState->Refresh(Make(DashboardRequest{.language = buildSettings->studyLanguage}),
                            {*this, [this] { LeaveTo(Scene::DashboardScene); }}, onError);
}

Routine StartingLevelDashboardController::LeaveTo(Scene scene) {
    co_await sceneChanger->LoadScene(scene);
    sceneChanger->SwitchScene(scene, true, dashboardSettles);
}

// ---- Out

void StartingLevelDashboardController::LogOut() {
    flowController->HideAndClear();
    DashboardControllerBase::LogOut();
}

void StartingLevelDashboardController::ShowLoginPopupAndGoBackToSignupScene(const std::string& requestName) {
    flowController->HideAndClear();
    DashboardControllerBase::ShowLoginPopupAndGoBackToSignupScene(requestName);
}

} // namespace Tavro::UI
