#include "onboarding/questionnaire/PageButtons.h"

#include "model/service/QuestionnaireContents.h"

#include <algorithm>

namespace Tavro::UI {

using Kind = Model::QuestionnaireContentsType;

Model::Ref<Model::QuestionnaireContents> FindContent(const Model::QuestionnaireQuestion& question,
                                                     Kind type) {
    auto found = std::ranges::find_if(question.contents,
                                      [type](auto& content) { return content && content->type == type; });
    return found == question.contents.end() ? nullptr : *found;
}

bool HasInterceptor(const Model::List<Model::Text>& interceptors, const char* name) {
    return std::ranges::count(interceptors, Model::Text(name)) > 0;
}

static bool MovesOnByItself(const Model::QuestionnaireQuestion& question) {
    return question.type == Model::QuestionnaireQuestionType::ProgramView ||
           FindContent(question, Kind::Slideshow) || FindContent(question, Kind::PreparingProgram) ||
           FindContent(question, Kind::PreparingProgramSimple);
}

/// Of the main button. Others only answer.
static PageAction ActionOf(const Model::QuestionnaireQuestion& question) {
    if (HasInterceptor(question.onLeaveInterceptors, "endQuestionnaire")) return PageAction::End;
    for (Kind typed : {Kind::SignupEmail, Kind::SignupName, Kind::SignupPassword})
        if (FindContent(question, typed)) return PageAction::Submit;
    bool signsUp = HasInterceptor(question.onLeaveInterceptors, "signup") ||
                   HasInterceptor(question.onLeaveInterceptors, "updateName");
    return signsUp ? PageAction::Nothing : PageAction::Answer;
}

static ButtonType TypeOf(const std::string& style) {
    if (style == "primary") return ButtonType::Primary;
    return style == "link" ? ButtonType::LinkDark : ButtonType::Basic;
}

std::vector<PageButton> ButtonsOf(const Model::QuestionnaireQuestion& question,
                                  const CheckRequirements& checkRequirements) {
    std::vector<PageButton> buttons;
    if (MovesOnByItself(question)) return buttons;
    bool hasPlans = bool(FindContent(question, Kind::StudySchedule));
    ButtonType type = question.options.size() < 2 ? ButtonType::Primary : ButtonType::Basic;
    for (auto& option : question.options) {
        if (!option || !checkRequirements(option->requirements)) continue;
        if (auto& style = option->buttonStyle.OrEmpty(); !style.empty()) type = TypeOf(style);
        PageAction action = type == ButtonType::Primary ? ActionOf(question) : PageAction::Answer;
        if (hasPlans) action = PageAction::ConfirmPlan;
        buttons.push_back({option->id, option->description.OrEmpty(), type, action});
    }
    return buttons;
}

} // namespace Tavro::UI
