#include "placement/screens/ScreenStartingLevelQuestion.h"

#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

using Model::InfoFlowItemType;

static constexpr int agrees = -2;
static constexpr int disagrees = 2;

void ScreenStartingLevelQuestion::OnOption(size_t index) {
    auto option = data.question.options[index];
    if (!data.sltV4) {
        data.handleAnswer(int(index));
        return Choose(option);
    }
    data.handleAnswer(index == 0 ? agrees : disagrees);
    int next = data.sltState->State()->nextFlowId;
    if (next > 0)
        data.nextQuestion(next, -1);
    else
        Choose(option);
}

bool ScreenStartingLevelQuestion::UpdateData(const Data& next) {
    auto& now = data.question.image;
    auto& then = next.question.image;
    if (next.question.type != InfoFlowItemType::ImagePrimary || !now || !then || now->url != then->url)
        return false;
    SetData(next);
    return true;
}

void ScreenStartingLevelQuestion::BuildFoot(Build foot) {
    if (data.question.type == InfoFlowItemType::LevelQuestion)
        return ScreenStartingLevelInfoOptions::BuildFoot(foot);
    if (data.question.options.empty()) return;
    auto& option = data.question.options.front();
    AddMainButton(foot, option.description, [this, &option] { Choose(option); });
}

} // namespace Tavro::UI
