/*
 * Chains the lessons of a test section with the pages between them. When a lesson ends,
 * ShowLessonMasteryOrRegularEndFlow closes it in the test state, may start loading the next and
 * opens the pages. Loading runs through StartExercise and OnNextPartOfExercise, and `next` records
 * how far it has come. When the pages end, OnFlowEnded either waits for that lesson and shows it,
 * or returns to the dashboard. The same flow controller also serves a questionnaire in the middle
 * of an exercise, with other callbacks.
 */
#include "placement/lessons/FlowExerciseControllerSltV4.h"

#include "core/settings/BuildSettings.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/lessons/ExerciseModeFetcherSltV4.h"
#include "placement/lessons/NextTestLesson.h"
#include "placement/lessons/TestProgress.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "ui/UIExtensions.h"
#include "ui/screens/SlidingScreenContainer.h"

namespace Tavro::UI {

static constexpr int questionOnWriting = 84;

FlowExerciseControllerSltV4::FlowExerciseControllerSltV4(ExerciseScene& scene, Scene sceneIdentifier)
    : FlowExerciseController(scene, sceneIdentifier) {}

ExerciseModeFetcher& FlowExerciseControllerSltV4::ModeFetcher() {
    return *injectedFetcher;
}

std::unique_ptr<LessonProgress> FlowExerciseControllerSltV4::MakeProgress() const {
    return std::make_unique<TestProgress>();
}

/// Before version 5 there is a question after the writing lesson, as after all others.
ExerciseModeFetcher::ExerciseScreenCreationData FlowExerciseControllerSltV4::CreateExerciseModeInputData() {
    auto creation = FlowExerciseController::CreateExerciseModeInputData();
    if (authenticateUser->IsSLTv5Plus())
        creation.common.showMiddleQuestionnaire = [this](const std::function<void()>& answered) {
            ShowSltFlowScreenInMiddleOfItem(questionOnWriting, answered);
        };
    return creation;
}

bool FlowExerciseControllerSltV4::ShouldShowSkipButton() const {
    // A debug build keeps the button even here.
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
    // The score has to be read before the base class moves on, while currentScreen is still the
    // answered exercise. Without a result nothing is added.
    if (result && exercise) levelTestStateV2->AddResult(result, exercise->CalculateScore());
    FlowExerciseController::NextQuestion(result);
}

void FlowExerciseControllerSltV4::SetSkipCallbacks(ScreenExerciseBase& screen) {
    // Wraps either skip method so that the skip is counted first. The action is bound to the
    // screen, which the lambda holds by reference.
    auto counted = [this, &screen](void (ScreenExerciseBase::*skip)()) {
        return BoundAction<>(screen, [this, &screen, skip] {
            // Asked before the skip itself runs, and a screen that can't be skipped doesn't raise
            // the count.
            if (screen.CanBeSkipped()) ++levelTestStateV2->skipCount;
            (screen.*skip)();
        });
    };
    topBar->SetSkipCallback(counted(&ScreenExerciseBase::SkipIncorrect));
    topBar->SetOtherSkipCallback(counted(&ScreenExerciseBase::SkipCorrect));
}

// ---- Between two lessons

void FlowExerciseControllerSltV4::ShowLessonMasteryOrRegularEndFlow(
    const Model::Ref<Model::SessionEndReport>&) {
    topBar->RemoveSkipCallback();
    // Forgets the Ready of the lesson before, which would otherwise pass for the coming one.
    next = Next::None;
    // Must be read before FinishLesson, after which the test may already stand in another skill
    // area; OnFlowEnded compares the two.
    section = levelTestStateV2->CurrentSkillArea();
    auto end = levelTestStateV2->FinishLesson();
    // onNextExercise only begins to load, and the pages stay; the other two mean that the learner
    // has finished reading.
    flowController->SetData({.onMoveBackToDashboard = {*this, [this] { OnFlowEnded(); }},
                             .onNextExercise = {*this, [this] { nextExercise = StartExercise(); }},
                             .onNextExerciseAndAnimate = {*this, [this] { OnFlowEnded(); }}});
    // Started before the pages open, so that reading time serves as loading time.
    if (end.startsNext) nextExercise = StartExercise();
    slidingScreenContainer->MoveToScreen(nullptr);
    flowController->Init(end.flowId);
    flowController->AnimateIn();
}

void FlowExerciseControllerSltV4::OnFlowEnded() {
    auto& test = *levelTestStateV2;
    // Either the test says so, or its skill area has changed since the lesson ended, as from
    // Grammar to Reading.
    bool isSectionOver = test.IsSectionDone() || test.CurrentSkillArea() != section;
    if (isSectionOver) test.ClearIndices();
    // Within a section, None means that nobody has asked for another lesson, so this also leads to
    // the dashboard.
    if (!isSectionOver && next != Next::None) {
        showing = ShowNextLesson();
        return;
    }
    // Drops a lesson that is still loading, so that it can't begin after the learner has left.
    nextExercise = Routine();
    flowController->AnimateOut();
    ReturnToDashboard();
}

Routine FlowExerciseControllerSltV4::StartExercise() {
    next = Next::OnItsWay;
    // What was told of the last lesson arrives first.
    co_await First<bool>(requests->RequestInProgressSecond(), [](bool busy) { return !busy; });
    try {
        auto start = lessonSession.Start(NextTestLesson(*levelTestStateV2));
        co_await start;
    } catch (...) {
        OnError(std::current_exception());
        co_return;
    }
    // Items of this lesson arrive in OnNextPartOfExercise and not in OnFirstItem, which is why
    // that method reports the start of the lesson as well.
    BeginLesson([this](const Item& item) { OnNextPartOfExercise(item); });
}

void FlowExerciseControllerSltV4::OnNextPartOfExercise(const Item& item) {
    if (!item) return OnError(nullptr);
    Prepare(item);
    levelTestStateV2->LessonStarted();
    // Set last: from the next frame on, ShowNextLesson may put currentScreen on display, so it has
    // to be prepared by then.
    next = Next::Ready;
}

/// The last page stays until the lesson comes, but no longer than a second.
Routine FlowExerciseControllerSltV4::ShowNextLesson() {
    tavroEventSystem->DisableInput();
    WaitForBackend();
    // Looks once per frame; if the lesson was ready before the pages ended, this doesn't wait at
    // all.
    while (next != Next::Ready)
        co_await NextFrame();
    StopWaiting();
    LeaveFlow();
    slidingScreenContainer->MoveToScreen(currentScreen);
}

/// Whoever plays by themselves goes on with the exercises.
void FlowExerciseControllerSltV4::LeaveFlow() {
    flowController->AnimateOut();
    signals->initialExerciseSceneLoadedSignal.Fire(Handle<FlowExerciseController>(this));
}

/// From here the learner can go back, which they can't from the page.
void FlowExerciseControllerSltV4::ShowSpinner() {
    flowController->AnimateOut();
    FlowExerciseController::ShowSpinner();
}

// ---- Within an item

/// The exercise isn't over: it only moves aside, and goes on once it is back.
void FlowExerciseControllerSltV4::ShowSltFlowScreenInMiddleOfItem(int id,
                                                                  const std::function<void()>& dismissed) {
    // Captured by value below, so the way back starts from the width measured now.
    float width = slidingScreenContainer->node.rect.Width();
    // Takes the place of the callbacks for the pages between lessons; those are set anew when the
    // lesson ends.
    flowController->SetData({.onMoveBackToDashboard = {*this, [=, this] {
                                                           LeaveFlow();
                                                           // The exercise hears of the answer only once it is
                                                           // back in place. With a width of 400 it left from 0
                                                           // to -400 and now returns from 400 to 0, always
                                                           // moving left.
                                                           slide = Play(
                                                               SlideExercise(width, 0).OnComplete(dismissed));
                                                       }}});
    slide = Play(SlideExercise(0, -width));
    flowController->Init(id);
    flowController->AnimateIn();
}

Tween FlowExerciseControllerSltV4::SlideExercise(float from, float to) {
    Node& exercise = slidingScreenContainer->node;
    // Jumps to the start first, since the tween is given only its end.
    exercise.rect.SetX(from);
    return DOMoveX(exercise, to, animationParams->slidingScreenDuration)
        .Ease(animationParams->slidingScreenOutCurve);
}

} // namespace Tavro::UI
