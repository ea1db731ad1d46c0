#include "placement/lessons/FlowExerciseControllerSltV4.h"

#include "core/settings/BuildSettings.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/lessons/ExerciseModeFetcherSltV4.h"
#include "placement/lessons/TestProgress.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"
#include "ui/screens/SlidingScreenContainer.h"

namespace Tavro::UI {

static constexpr int questionOnWriting = 84;

FlowExerciseControllerSltV4::FlowExerciseControllerSltV4(ExerciseScene& scene, Scene sceneIdentifier)
    : FlowExerciseController(scene, sceneIdentifier) {}

FlowExerciseControllerSltV4::~FlowExerciseControllerSltV4() = default;

ExerciseModeFetcher& FlowExerciseControllerSltV4::ModeFetcher() {
    return *injectedFetcher;
}

std::unique_ptr<LessonProgress> FlowExerciseControllerSltV4::MakeProgress() const {
    return std::make_unique<TestProgress>();
}

ExerciseModeFetcher::ExerciseScreenCreationData FlowExerciseControllerSltV4::CreateExerciseModeInputData() {
    auto creation = FlowExerciseController::CreateExerciseModeInputData();
    creation.common.showMiddleQuestionnaire = [this](const std::function<void()>& answered) {
        ShowSltFlowScreenInMiddleOfItem(questionOnWriting, answered);
    };
    return creation;
}

bool FlowExerciseControllerSltV4::ShouldShowSkipButton() const {
    if (levelTestStateV2->IsLaterWriting() && !buildSettings->isDebugMode) return false;
    return FlowExerciseController::ShouldShowSkipButton();
}

// ---- Items

void FlowExerciseControllerSltV4::OnFirstItem(const Item& item) {
    FlowExerciseController::OnFirstItem(item);
    if (item) levelTestStateV2->LessonStarted();
}

void FlowExerciseControllerSltV4::NextQuestion(const Result& result) {
    auto* exercise = dynamic_cast<ScreenExerciseBase*>(currentScreen.Get());
    if (result && exercise) levelTestStateV2->AddResult(result, exercise->CalculateScore());
    FlowExerciseController::NextQuestion(result);
}

void FlowExerciseControllerSltV4::SetSkipCallbacks(ScreenExerciseBase& screen) {
    topBar->EnableSkipButton();
    topBar->SetSkipCallback({screen, [this, &screen] {
                                 ++levelTestStateV2->skipCount;
                                 screen.SkipIncorrect();
                             }});
    topBar->SetOtherSkipCallback({screen, [this, &screen] {
                                      ++levelTestStateV2->skipCount;
                                      screen.SkipCorrect();
                                  }});
}

// ---- After a lesson

void FlowExerciseControllerSltV4::ShowLessonMasteryOrRegularEndFlow(
    const Model::Ref<Model::SessionEndReport>&) {
    next = Next::None;
    auto end = levelTestStateV2->FinishLesson();
    flowController->SetData({.onMoveBackToDashboard = {*this, [this] { OnMoveBackToDashboard(); }},
                             .onNextExercise = {*this, [this] { nextExercise = StartExercise(); }},
                             .onNextExerciseAndAnimate = {*this, [this] { showing = ShowNextLesson(); }}});
    if (end.startsNext) nextExercise = StartExercise();
    AnimateControllerIn(end.flowId);
}

void FlowExerciseControllerSltV4::AnimateControllerIn(int id) {
    slidingScreenContainer->MoveToScreen(nullptr);
    flowController->Init(id);
    flowController->AnimateIn();
}

void FlowExerciseControllerSltV4::OnMoveBackToDashboard() {
    if (next != Next::None) {
        showing = ShowNextLesson();
        return;
    }
    if (levelTestStateV2->IsSectionDone()) levelTestStateV2->ClearIndices();
    flowController->AnimateOut();
    ReturnToDashboard();
}

// ---- The next lesson of the section

Routine FlowExerciseControllerSltV4::StartExercise() {
    next = Next::OnItsWay;
    co_await First<bool>(requests->RequestInProgressSecond(), [](bool busy) { return !busy; });
    try {
        auto start = lessonStart.Start(*levelTestStateV2, false);
        co_await start;
    } catch (...) {
        OnError(std::current_exception());
        co_return;
    }
    BeginLesson([this](const Item& item) { OnNextPartOfExercise(item); });
}

void FlowExerciseControllerSltV4::OnNextPartOfExercise(const Item& item) {
    if (!item) return OnError(nullptr);
    levelTestStateV2->LessonStarted();
    Prepare(item);
    next = Next::Ready;
}

Routine FlowExerciseControllerSltV4::ShowNextLesson() {
    while (next != Next::Ready)
        co_await NextFrame();
    next = Next::None;
    flowController->AnimateOut();
    slidingScreenContainer->MoveToInitialScreen(*currentScreen);
}

// ---- Within an item

void FlowExerciseControllerSltV4::ShowSltFlowScreenInMiddleOfItem(int id,
                                                                  const std::function<void()>& dismissed) {
    flowController->SetData({.onMoveBackToDashboard = {*this, [this, dismissed] {
                                                           flowController->AnimateOut();
                                                           dismissed();
                                                       }}});
    flowController->Init(id);
    flowController->AnimateIn();
}

} // namespace Tavro::UI
