/*
 * Takes the learner's answer to a level question, reports it and then leads on; with sltV4 the
 * state may name the next page in place of the option. An ImagePrimary item with the same picture
 * URL is then shown on this page, with a single button instead of the answers.
 */
#include "placement/screens/ScreenStartingLevelQuestion.h"

namespace Tavro::UI {

using Model::InfoFlowItemType;

static constexpr int agrees = -2;
static constexpr int disagrees = 2;

void ScreenStartingLevelQuestion::OnOption(size_t index) {
    if (!run.Finish()) return;
    Data told = data; // the next item may be shown here
    auto& option = told.question.options[index];
    // Before sltV4 the answer is the option's index. With it, the first option sends -2 and any
    // other sends 2.
    if (!told.sltV4) {
        told.handleAnswer(int(index));
        return told.nextQuestion(option.followUpQuestion, option.id);
    }
    told.handleAnswer(index == 0 ? agrees : disagrees);
    // Read only after handleAnswer, which may change the state. Zero or less means that the
    // option's own follow-up counts.
    int next = told.sltState->State()->nextFlowId;
    if (next > 0)
        told.nextQuestion(next, -1);
    else
        told.nextQuestion(option.followUpQuestion, option.id);
}

bool ScreenStartingLevelQuestion::UpdateData(const Data& next) {
    auto& now = data.question.image;
    auto& then = next.question.image;
    // The null checks come before the URLs are compared, so an item without a picture gets a page
    // of its own.
    if (next.question.type != InfoFlowItemType::ImagePrimary || !now || !then || now->url != then->url)
        return false;
    SetData(next);
    FadeInContent();
    OnAnimatedIn();
    return true;
}

void ScreenStartingLevelQuestion::BuildFoot(Build foot) {
    if (data.question.type == InfoFlowItemType::LevelQuestion)
        return ScreenStartingLevelInfoOptions::BuildFoot(foot);
    if (data.question.options.empty()) return;
    AddButton(foot, data.question.options.front(), ButtonType::Primary,
              [this] { Choose(data.question.options.front()); });
}

} // namespace Tavro::UI
