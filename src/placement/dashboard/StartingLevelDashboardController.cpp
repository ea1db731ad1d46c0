#include "placement/dashboard/StartingLevelDashboardController.h"

#include "core/analytics/TavroAnalytics.h"
#include "lesson/screens/ScreenLesson.h"
#include "placement/dashboard/ScrollViewStartingLevel.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/lessons/NextTestLesson.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "session/FeatureVersions.h"
#include "session/SceneChanger.h"
#include "session/state/ErrorHandler.h"
#include "session/state/LoginState.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/AnimatedLogo.h"

namespace Tavro::UI {

using namespace Model;
using ItemType = StartingLevelDashboardItemItemType;

void StartingLevelDashboardController::LookOfPage(Build b) {
    scrollViewGoals = b.Inset({}).Add<ScrollViewStartingLevel>();
    ownSplash = b.Target().Add<LessonSplashPresenter>(scrollViewGoals->node);
    AddMenuButton(Build(scrollViewGoals->Page()));
}

// ---- Start

Scene StartingLevelDashboardController::ExerciseSceneOfThisVersion() const {
    return authenticateUser->IsSLTv4Plus() ? Scene::ExerciseSceneSltV4 : Scene::ExerciseScene;
}

void StartingLevelDashboardController::OnFirstFrame() {
    splash = authenticateUser->IsSLTv4Plus() ? flowController->Layer().splash : ownSplash;
    DashboardControllerBase::OnFirstFrame();
    try {
        animatedLogo->Hide();
        ShowItems();
        // After a lesson, the page that follows it may be on view.
        SetFlowEnd([this] { OnBackToHere(); });
        if (auto resumed = test->TakeResumePoint()) GoOn(*resumed);
        Start();
    } catch (...) {
        errorHandler->DoErrorAction("Starting level dashboard controller", std::current_exception());
    }
    signals->startingLevelTestDashboardLoadedSignal.Fire(Handle<StartingLevelDashboardController>(this));
}

void StartingLevelDashboardController::OnReady() {
    scrollViewGoals->OnReady();
}

void StartingLevelDashboardController::ShowItems() {
    scrollViewGoals->CreateItems({.dashboard = test->StartingLevelDashboard(),
                                  .state = test->State(),
                                  .version = authenticateUser->StartingLevelTestVersion(),
                                  .selectedId = test->selectedID,
                                  .onStartExercise = [this](auto& item) { OnStartExercise(item); },
                                  .onStartPostFlow = [this] { PostFlow(); }});
}

// ---- Flows

/// The page comes in together with this scene. What was there before belongs to whoever was signed in then.
Routine StartingLevelDashboardController::GoOn(ResumePoint from) {
    flowController->HideAndClear();
    if (from.page < 0) co_return;
    if (from.where == ResumePoint::Where::LastFlow) SetFlowEnd([this] { EndTest(); });
    co_await First<Handle<Node>>(scenes->Active(),
                                 [this](auto& active) { return active.Get() == scenes->Of(node); });
    flowController->Init(from.page);
    flowController->AnimateIn();
}

void StartingLevelDashboardController::OnStartExercise(const StartingLevelDashboardItem& item) {
    if (!item.itemType) return;
    test->BeginItem(item.id);
    if (item.itemType == ItemType::InfoFlow)
        StartInfoFlow(item.flowId, [this] { OnBackToHere(); });
    else if (authenticateUser->IsSLTv4Plus())
        StartInfoFlow(item.preFlowId, [this] { StartExercise(); });
    else
        StartExercise();
}

void StartingLevelDashboardController::StartInfoFlow(int id, std::function<void()> onEnd) {
    SetFlowEnd(std::move(onEnd));
    SlideContent(0, -content->rect.Width());
    flowController->Init(id);
    flowController->AnimateIn();
}

void StartingLevelDashboardController::SetFlowEnd(std::function<void()> onEnd) {
    flowController->SetData({.onMoveBackToDashboard = {*this, std::move(onEnd)},
                             .onBackButton = {*this, [this] { OnFlowBackButton(); }}});
}

void StartingLevelDashboardController::OnBackToHere() {
    ShowItems();
    flowController->AnimateOut();
    SlideContent(content->rect.Width(), 0, [this] { scrollViewGoals->OnReady(); });
    signals->startingLevelTestDashboardLoadedSignal.Fire(Handle<StartingLevelDashboardController>(this));
}

void StartingLevelDashboardController::OnFlowBackButton() {
    BackFromFlow();
    test->UpdateFlowId(-1);
}

void StartingLevelDashboardController::BackFromFlow() {
    flowController->AnimateOutLeft();
    SlideContent(-content->rect.Width(), 0, [this] { scrollViewGoals->OnReady(); });
}

// ---- Lessons

/// The lesson begins by itself.
void StartingLevelDashboardController::StartExercise() {
    test->UpdateFlowId(-1);
    NextLesson next = NextTestLesson(*test);
    next.resetLesson = authenticateUser->IsSLTv4Plus() && sltV2->ResetLesson();
    lessonStart.Start(*splash, screenLessonFactory->Create(*content),
                      {.lesson = next, .scene = ExerciseSceneOfThisVersion()});
}

void StartingLevelDashboardController::HideLessonSplash() {
    if (!authenticateUser->IsSLTv4Plus()) return splash->Close();
    if (splash->GetState() == LessonSplashPresenter::State::Closed) return;
    splash->GiveUp();
    BackFromFlow();
}

// ---- The end of the test

void StartingLevelDashboardController::PostFlow() {
    StartInfoFlow(test->StartingLevelDashboard()->postFlowId, [this] { EndTest(); });
}

void StartingLevelDashboardController::EndTest() {
    flowController->SetData({});
    flowController->ShowLogoAnimation();
    tavroAnalytics->TrackStartingLevelTestComplete(TestVersion(*loginState, "1"));
    test->Complete();
    ShowSpinnerLater();
    way.Go();
}

} // namespace Tavro::UI
