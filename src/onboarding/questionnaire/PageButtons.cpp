/*
 * Turns a page of the questionnaire into its buttons, each with a text, a look, an action and
 * whether it waits. ButtonsOf drops the options that the learner may not see and hands the others
 * to ButtonOf, which settles the action. Nothing is kept between calls, so the buttons have to be
 * built again once an answer changes which options apply.
 */
#include "onboarding/questionnaire/PageButtons.h"

#include "model/service/QuestionnaireContents.h"
#include "onboarding/questionnaire/QuestionContents.h"

#include <algorithm>

namespace Tavro::UI {

using Kind = Model::QuestionnaireContentsType;

bool MovesOnByItself(const Model::QuestionnaireQuestion& question) {
    return FindContent(question, Kind::Slideshow) || FindContent(question, Kind::PreparingProgram) ||
           FindContent(question, Kind::PreparingProgramSimple);
}

/// Of the main button. Others only answer.
static PageAction ActionOf(const Model::QuestionnaireQuestion& question) {
    // Ending comes first: a page that ends the questionnaire does so even where it has a field to
    // type in.
    if (HasInterceptor(question.onLeaveInterceptors, "endQuestionnaire")) return PageAction::End;
    for (Kind typed : {Kind::SignupEmail, Kind::SignupName, Kind::SignupPassword})
        if (FindContent(question, typed)) return PageAction::Submit;
    // Without such a field, a page that signs up or updates the name leaves its primary button
    // without an action.
    bool signsUp = HasInterceptor(question.onLeaveInterceptors, "signup") ||
                   HasInterceptor(question.onLeaveInterceptors, "updateName");
    return signsUp ? PageAction::Nothing : PageAction::Answer;
}

static ButtonType TypeOf(const std::string& style) {
    if (style == "primary") return ButtonType::Primary;
    return style == "link" ? ButtonType::LinkDark : ButtonType::Basic;
}

static PageButton ButtonOf(const Model::QuestionnaireQuestion& question,
                           const Model::QuestionnaireOption& option, ButtonType type) {
    PageButton button{.optionId = option.id, .text = option.description.OrEmpty(), .type = type};
    // Before the rest, so that such an answer neither confirms a plan nor waits, even on a page
    // with plans.
    if (LeadsPast(option)) return button;
    // Here the look doesn't matter: a Basic button confirms too.
    if (FindContent(question, Kind::StudySchedule))
        button.action = PageAction::ConfirmPlan;
    else if (type == ButtonType::Primary)
        button.action = ActionOf(question);
    button.waits = button.action == PageAction::ConfirmPlan || button.action == PageAction::Submit ||
                   FindContent(question, Kind::DaySelection) ||
                   question.scroll == Model::QuestionnaireQuestionScroll::AfterDelay;
    return button;
}

std::vector<PageButton> ButtonsOf(const Model::QuestionnaireQuestion& question,
                                  const CheckRequirements& checkRequirements) {
    std::vector<PageButton> buttons;
    if (question.type == Model::QuestionnaireQuestionType::ProgramView || MovesOnByItself(question))
        return buttons;
    ButtonType type = question.options.size() < 2 ? ButtonType::Primary : ButtonType::Basic;
    for (auto& option : question.options) {
        if (!option || !checkRequirements(option->requirements)) continue;
        if (auto& style = option->buttonStyle.OrEmpty(); !style.empty()) type = TypeOf(style);
        buttons.push_back(ButtonOf(question, *option, type));
    }
    return buttons;
}

} // namespace Tavro::UI
