/*
 * Runs the pages of the starting-level test on top of `FlowWalker`, which asks it for items, for a
 * redirect and for what to do at the end. Answers go to the test's state through `UpdateLevel`.
 * When the pages end, `Leave` moves the step on where needed and returns to the dashboard, unless
 * `LeaveSkills` starts a lesson instead. Up to version 3 the next page's id decides this; from
 * version 4 on, mostly the item's special actions do.
 */
#include "placement/flow/FlowStartingLevelController.h"

#include "core/analytics/TavroAnalytics.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "session/FeatureVersions.h"
#include "session/state/LoginState.h"

namespace Tavro::UI {

static constexpr int questionnaireFirstPageId = 15;
static constexpr int sectionDone = 100; ///< up to version 3: from here on, ids end the section
static constexpr int lastStepOfQuestions = 4;

FlowStartingLevelController::FlowStartingLevelController() : FlowWalker(questionnaireFirstPageId) {}

void FlowStartingLevelController::SetData(Data data) {
    onMoveBackToDashboard = std::move(data.onMoveBackToDashboard);
    onBackButton = std::move(data.onBackButton);
    onNextExercise = std::move(data.onNextExercise);
    onNextExerciseAndAnimate = std::move(data.onNextExerciseAndAnimate);
}

void FlowStartingLevelController::Init(int questionID) {
    // The signal goes out only if a page was really started.
    if (Start(questionID))
        signals->startingLevelTestItemInitializedSignal.Fire(Handle<FlowStartingLevelController>(this));
}

/// The dashboard's own callbacks take over once it is there.
void FlowStartingLevelController::ShowAfterLesson() {
    // Replaces all four actions: the three not named here become empty.
    SetData({.onMoveBackToDashboard = {*this, [this] { AnimateOut(); }}});
    // Must precede `AnimateIn`, which does nothing while the layer has no pages.
    Init(test->PageAfterLesson());
    AnimateIn();
}

// ---- Items

FlowWalker::Item FlowStartingLevelController::Find(int itemId) const {
    for (auto& item : test->StartingLevelItems())
        if (item && item->id == itemId) return FlowItem(*item);
    // An unknown id gives an empty item, which `Redirect` tests for before it leads anywhere.
    return {};
}

int FlowStartingLevelController::IntroFlowId() const {
    auto dashboard = test->StartingLevelDashboard();
    return dashboard ? dashboard->introFlowId : 0;
}

void FlowStartingLevelController::Complete(ScreenStartingLevelBase::Data& data) {
    // Bound to the layer's `answering` run, which ends as soon as the layer leaves or is cleared.
    data.handleAnswer = layer->answering.Guard([this](int answer) { UpdateLevel(answer); });
    data.sltState = &*test;
    test->progressbarShowing = HasTopBar();
}

void FlowStartingLevelController::UpdateFlowId(int itemId) {
    test->UpdateFlowId(itemId);
}

// ---- Answers

void FlowStartingLevelController::UpdateLevel(int buttonIndex) {
    // Turns the button's index round: 0 becomes 1, and 1 becomes 0.
    test->HandleUserAnswer(1 - buttonIndex, [this] { TrackLevelFound(); });
    // Asked only after the answer has been handled, since that answer may complete the section.
    if (authenticateUser->IsSLTv4Plus() && !sltV2->IsSectionDone()) onNextExercise();
}

void FlowStartingLevelController::TrackLevelFound() {
    tavroAnalytics->TrackStartingLevelTestLevelFound(TestVersion(*loginState, "1"));
}

/// Up to version 3: whoever has a level early is told so, once, and skips the rest.
int FlowStartingLevelController::Redirect(const Item& current, int nextId, int) {
    if (!current || current->type != Model::InfoFlowItemType::LevelQuestion) return nextId;
    auto dashboard = test->StartingLevelDashboard();
    if (authenticateUser->IsSLTv4Plus() || !dashboard || test->endLevelShown) return nextId;
    // Applies up to step 4 with a level found; at step 5 the walker keeps its next page.
    if (test->State()->step > lastStepOfQuestions || !test->State()->levelFound) return nextId;
    if (!Find(dashboard->levelFoundEarlyFlowId)) return nextId;
    // Marked only once the page is known to exist, so a missing page doesn't use up the single
    // showing.
    test->endLevelShown = true;
    return dashboard->levelFoundEarlyFlowId;
}

void FlowStartingLevelController::Leave(const Item& current, int nextId, int optionId) {
    if (authenticateUser->IsSLTv4Plus()) {
        if (LeaveSkills(current, nextId, optionId)) return;
    } else if (nextId >= sectionDone) {
        test->IncreaseStep();
    }
    signals->returnToDashboardFromExercisesSignal.Fire();
    onMoveBackToDashboard();
}

bool FlowStartingLevelController::LeaveSkills(const Item& current, int nextId, int optionId) {
    using enum SpecialActionType;
    auto does = [&](SpecialActionType type) { return current && current->HasSpecialActionOfType(type); };
    // The first matching branch wins: an item that ends the flow moves the step on, even if it
    // also has one of the actions below.
    if (nextId <= 0 || does(IncreaseStep) || does(FromSltToPd)) {
        sltV2->IncreaseStep();
    } else if (does(NlpWasOkDifficult) || does(NlpWasTooDifficult)) {
        auto* option = current->FindOption(optionId);
        // Without a matching option the answer counts as false, the same as for any option that
        // lacks this action.
        sltV2->HandleUserAnswerFromJsonIds(option && option->IsSpecialActionOfType(NlpWasOkDifficult));
    } else if ((does(ToShortTest) || does(ToLongTest)) &&
               sltV2->CurrentSkillArea() == Model::SkillArea::Speaking &&
               activeScene->scene.Get() == Scene::ExerciseSceneSltV4) {
        // Only a Speaking section in the version 4 exercise scene goes straight on to a lesson;
        // elsewhere these actions lead back to the dashboard.
        onNextExerciseAndAnimate();
        return true;
    }
    return false;
}

} // namespace Tavro::UI
