#pragma once

#include "model/service/QuestionnaireQuestion.h"
#include "onboarding/widgets/PageDelegates.h"
#include "ui/controls/ButtonType.h"

#include <vector>

namespace Tavro::UI {

/// What a button of the questionnaire does.
enum class PageAction {
    Answer,
    Submit,      ///< what was typed
    ConfirmPlan, ///< the chosen one
    End,         ///< of the questionnaire
    Nothing
};

struct PageButton {
    int optionId = 0;
    std::string text;
    ButtonType type = ButtonType::Primary;
    PageAction action = PageAction::Answer;
    bool waits = false; ///< until the page has what it asks for

    bool operator==(const PageButton&) const = default;
};

/// Whether slides or bars lead on in place of buttons.
bool MovesOnByItself(const Model::QuestionnaireQuestion& question);
/// In the order of the options. Pages that move on by themselves have none.
std::vector<PageButton> ButtonsOf(const Model::QuestionnaireQuestion& question,
                                  const CheckRequirements& checkRequirements);

} // namespace Tavro::UI
