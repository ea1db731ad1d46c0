#include "placement/flow/FlowStartingLevelController.h"

#include "core/analytics/TavroAnalytics.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr int questionnaireFirstPageId = 15;
static constexpr int firstFlow = 11;
static constexpr int sectionDone = 100; ///< up to version 3: from here on, ids end the section
static constexpr int lastStepOfQuestions = 4;

FlowStartingLevelController::FlowStartingLevelController() : FlowWalker(questionnaireFirstPageId) {}
FlowStartingLevelController::~FlowStartingLevelController() = default;

StartingLevelTestState& FlowStartingLevelController::State() const {
    return authenticateUser->IsSLTv4Plus() ? *sltV2 : *sltV1;
}

void FlowStartingLevelController::Init(int questionID) {
    bool shown = Begin(questionID == 0 ? firstFlow : questionID, bool(data.onBackButton));
    signals->startingLevelTestItemInitializedSignal.Fire(Handle<FlowStartingLevelController>(this));
    if (!shown) data.onMoveBackToDashboard();
}

/// The dashboard's own callbacks take over once it is there.
void FlowStartingLevelController::ShowAfterLesson() {
    SetData({.onMoveBackToDashboard = {*this, [this] { HideAndClear(); }}});
    Init(State().State() ? State().State()->viewId : 0);
}

// ---- Items

FlowWalker::Item FlowStartingLevelController::Find(int itemId) const {
    for (auto& item : State().StartingLevelItems())
        if (item && item->id == itemId) return FlowItem(*item);
    return {};
}

int FlowStartingLevelController::IntroFlowId() const {
    auto dashboard = State().StartingLevelDashboard();
    return dashboard ? dashboard->introFlowId : 0;
}

ScreenStartingLevelBase::Data FlowStartingLevelController::DataFor(const FlowItem& item) {
    State().progressbarShowing = layer->topBar->IsTopbarShowing();
    return {.question = item,
            .nextQuestion = [this](int next, int option) { MoveToNext(next, option); },
            .handleAnswer = [this](int answer) { UpdateLevel(answer); },
            .replaceTags = [this](const std::string& text) { return tags.Replace(text); },
            .sltV4 = authenticateUser->IsSLTv4Plus(),
            .sltState = &State()};
}

void FlowStartingLevelController::UpdateFlowId(int itemId) {
    State().UpdateFlowId(itemId);
}

// ---- Answers

void FlowStartingLevelController::UpdateLevel(int buttonIndex) {
    State().HandleUserAnswer(1 - buttonIndex, [this] { TrackLevelFound(); });
    if (authenticateUser->IsSLTv4Plus() && !sltV2->IsSectionDone()) data.onNextExercise();
}

void FlowStartingLevelController::TrackLevelFound() {
    tavroAnalytics->TrackStartingLevelTestLevelFound(TestVersion(*loginState).value_or("1"));
}

void FlowStartingLevelController::OnBack() {
    data.onBackButton();
    layer->topBar->ShowBackButton(false);
}

/// Up to version 3: whoever has a level early is told so, once, and skips the rest.
int FlowStartingLevelController::Redirect(int nextId) {
    auto& state = State();
    if (authenticateUser->IsSLTv4Plus() || !state.State() || state.endLevelShown) return nextId;
    if (state.State()->step > lastStepOfQuestions || !state.State()->levelFound) return nextId;
    state.endLevelShown = true;
    return state.StartingLevelDashboard()->levelFoundEarlyFlowId;
}

void FlowStartingLevelController::Leave(const Item& current, int nextId, int optionId) {
    if (authenticateUser->IsSLTv4Plus()) {
        if (LeaveSkills(current, nextId, optionId)) return;
    } else if (nextId >= sectionDone) {
        State().IncreaseStep();
    }
    data.onMoveBackToDashboard();
    signals->returnToDashboardFromExercisesSignal.Fire();
}

bool FlowStartingLevelController::LeaveSkills(const Item& current, int nextId, int optionId) {
    using enum SpecialActionType;
    auto does = [&](SpecialActionType type) { return current && current->HasSpecialActionOfType(type); };
    if (nextId <= 0 || does(IncreaseStep) || does(FromSltToPd)) {
        sltV2->IncreaseStep();
    } else if (does(NlpWasOkDifficult) || does(NlpWasTooDifficult)) {
        auto* option = current->FindOption(optionId);
        sltV2->HandleUserAnswerFromJsonIds(option && option->IsSpecialActionOfType(NlpWasOkDifficult));
    } else if ((does(ToShortTest) || does(ToLongTest)) &&
               sltV2->CurrentSkillArea() == Model::SkillArea::Speaking &&
               activeScene->scene.Get() == Scene::ExerciseSceneSltV4) {
        data.onNextExerciseAndAnimate();
        return true;
    }
    return false;
}

} // namespace Tavro::UI
