#include "placement/flow/InfoFlowController.h"

#include "core/text/TextRule.h"
#include "engine/text/Markup.h"
#include "model/service/WeekOneDashboard.h"
#include "placement/flow/FlowTags.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro::UI {

using Model::InfoFlowItemType;

static constexpr int questionnaireFirstPageId = 61;
static constexpr int firstFlow = 11;

InfoFlowController::InfoFlowController() : FlowWalker(questionnaireFirstPageId) {}
InfoFlowController::~InfoFlowController() = default;

void InfoFlowController::Start(int questionID, InfoFlow::Data next) {
    data = std::move(next);
    if (!Begin(questionID == 0 ? firstFlow : questionID, bool(data.onBackButton)))
        data.onMoveBackToDashboard();
}

FlowWalker::Item InfoFlowController::Find(int itemId) const {
    for (auto& item : state->InfoFlowItems())
        if (item && item->id == itemId) return FlowItem(*item);
    return {};
}

int InfoFlowController::IntroFlowId() const {
    auto& response = state->WeekOneDashboardResponse();
    auto dashboard = response ? response->dashboard : nullptr;
    return dashboard ? dashboard->introFlowId : 0;
}

/// Level questions and reminders need the test.
bool InfoFlowController::CanShow(InfoFlowItemType type) const {
    if (type == InfoFlowItemType::LevelQuestion) log.Error("Level question is not supported outside of slt");
    return type != InfoFlowItemType::LevelQuestion && type != InfoFlowItemType::Reminder;
}

ScreenStartingLevelBase::Data InfoFlowController::DataFor(const FlowItem& item) {
    return {.question = item,
            .nextQuestion = [this](int next, int option) { MoveToNext(next, option); },
            .replaceTags = [this](const std::string& text) { return ReplaceTags(text); }};
}

void InfoFlowController::UpdateFlowId(int itemId) {
    state->UpdateFlowId(itemId);
}

void InfoFlowController::OnBack() {
    data.onBackButton();
    layer->topBar->ShowBackButton(false);
}

bool InfoFlowController::Ends(const Item& current, int optionId) {
    auto* option = current ? current->FindOption(optionId) : nullptr;
    if (!option || option->specialAction.OrEmpty().find("endInfoFlow") == std::string::npos) return false;
    log.Information("End info flow");
    state->IncreaseStep();
    if (state->WeekOneState() && state->WeekOneState()->completed) ShowLogoAnimation();
    data.onMoveBackToDashboard();
    return true;
}

std::string InfoFlowController::ReplaceTags(const std::string& text) const {
    const TextRule rules[] = {
        {"#OVERALL_STARTING_LEVEL#",
         [this] { return localizationContext->GetString(state->GetActiveUserProgramLevel()); }},
        {"#FIRST_NAME#", [this] { return Engine::EscapeMarkup(loginState->GetUserName()); }},
    };
    return tagReplacer.Replace(FlowTags::Strong(ApplyRules(text, rules)));
}

} // namespace Tavro::UI
