/*
 * Feeds the walker with the info items held in the dashboard state and writes the learner's place
 * back there. Start hands over the callbacks, Find and CanShow decide which pages exist, and
 * Redirect and Leave together handle the end. An answer whose special action ends the flow is
 * redirected to 0, finds no page there and so arrives in Leave, which advances the step before
 * going back.
 */
#include "placement/flow/InfoFlowController.h"

#include "model/service/WeekOneDashboard.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro::UI {

using Model::InfoFlowItemType;

static constexpr int infoFirstPageId = 61;

InfoFlowController::InfoFlowController() : FlowWalker(infoFirstPageId) {}

void InfoFlowController::Start(int questionID, Data data) {
    // Both callbacks must be in place before the walker starts: it reads onBackButton to decide on
    // the button, and calls onMoveBackToDashboard if there is no page.
    onMoveBackToDashboard = std::move(data.onMoveBackToDashboard);
    onBackButton = std::move(data.onBackButton);
    FlowWalker::Start(questionID);
}

// ---- Items

static Model::Ref<Model::WeekOneDashboard> DashboardOf(const PersonalizedDashboardState& state) {
    auto& response = state.WeekOneDashboardResponse();
    return response ? response->dashboard : nullptr;
}

FlowWalker::Item InfoFlowController::Find(int itemId) const {
    for (auto& item : state->InfoFlowItems()) {
        // The list may hold null entries; of several items with one number the first wins.
        if (!item || item->id != itemId) continue;
        FlowItem found(*item);
        // Replaces all styles of this local item; the one in the state keeps its own.
        if (EndsWeek(found)) found.styleAttributes = {"completionScreen"};
        return found;
    }
    return {};
}

/// It is celebrated, though the backend has no styles for these pages.
bool InfoFlowController::EndsWeek(const FlowItem& item) const {
    auto dashboard = DashboardOf(*state);
    return dashboard && item.id == dashboard->postFlowId && item.type == InfoFlowItemType::InfoPrimary;
}

/// Level questions and reminders need the test.
bool InfoFlowController::CanShow(InfoFlowItemType type) const {
    if (type == InfoFlowItemType::LevelQuestion) log.Error("Level question is not supported outside of slt");
    return type != InfoFlowItemType::LevelQuestion && type != InfoFlowItemType::Reminder;
}

int InfoFlowController::IntroFlowId() const {
    auto dashboard = DashboardOf(*state);
    // Without a dashboard no page counts as the intro, because Start has already turned an item
    // number of 0 into 11.
    return dashboard ? dashboard->introFlowId : 0;
}

std::string InfoFlowController::ReplaceTags(const std::string& text) const {
    return tags.Replace(text, {{"#OVERALL_STARTING_LEVEL#", [this] {
                                    return localizationContext->GetString(state->GetActiveUserProgramLevel());
                                }}});
}

void InfoFlowController::UpdateFlowId(int itemId) {
    state->UpdateFlowId(itemId);
}

// ---- The end

static bool EndsFlow(const std::optional<FlowItem>& item, int optionId) {
    auto* option = item ? item->FindOption(optionId) : nullptr;
    // A missing option or action doesn't end the flow; the word may stand anywhere within the
    // action.
    return option && option->specialAction.OrEmpty().find("endInfoFlow") != std::string::npos;
}

/// Such an answer ends the flow, whatever it leads to.
int InfoFlowController::Redirect(const Item& current, int nextId, int optionId) {
    return EndsFlow(current, optionId) ? 0 : nextId;
}

void InfoFlowController::Leave(const Item& current, int, int optionId) {
    // A mere dead end also comes here, but goes back without advancing the step.
    if (EndsFlow(current, optionId)) {
        log.Information("End info flow");
        state->IncreaseStep();
        if (auto week = state->WeekOneState(); week && week->completed) ShowLogoAnimation();
    }
    onMoveBackToDashboard();
}

} // namespace Tavro::UI
