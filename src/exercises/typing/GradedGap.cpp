#include "exercises/typing/GradedGap.h"

#include "core/text/TextUtilities.h"
#include "engine/text/Markup.h"
#include "exercises/typing/CheckedInputResults.h"
#include "exercises/typing/ClosestAlternative.h"
#include "model/record/Record.h"
#include "ui/Engine.h"

#include <algorithm>

namespace Tavro::UI {

using Model::SessionItemResultCode;
using Model::SessionItemResultTag;

GradedGap GradeGap(const std::string& typed, const std::string& target,
                   const std::vector<std::string>& alternatives, int check, bool listened) {
    auto [data, alternativeIndex] = CompareToAnswers(typed, target, alternatives);
    bool right = data.isAnswerRegardedAsCorrect;
    if (!right) {
        alternativeIndex = ClosestAlternative(data.userAnswerCleanedAndAccentsRemoved, target, alternatives);
        if (alternativeIndex >= 0) data = StringCheckedData(typed, alternatives[size_t(alternativeIndex)]);
    }
    GradedGap graded{.step = Make(Model::SessionItemStepResult{.userAnswer = typed,
                                                               .tags = std::vector<SessionItemResultTag>()}),
                     .answer = data.targetAnswerApostrophesFixed,
                     .alternativeIndex = alternativeIndex};

    auto& tags = graded.step->tags;
    bool exact = right && data.isLetterCasingCorrect && data.areAccentsCorrect;
    bool usedAlternative = right && alternativeIndex >= 0;
    // The spelling of an alternative isn't noted.
    if (right && !usedAlternative && !data.isLetterCasingCorrect)
        tags.Add(SessionItemResultTag::IncorrectCasing);
    if (right && !usedAlternative && !data.areAccentsCorrect)
        tags.Add(SessionItemResultTag::IncorrectAccents);
    if (listened) tags.Add(SessionItemResultTag::Listened);
    if (usedAlternative) tags.Add(SessionItemResultTag::UsedAlternative);

    if (right) {
        graded.step->resultCode =
            check == 1 ? SessionItemResultCode::Correct : SessionItemResultCode::NearCorrect;
        graded.corrected = EscapeMarkup(graded.answer);
        graded.marked =
            exact ? graded.corrected : TextUtilities::GetCasingAccentsMistakeHighlightedText(data);
    } else {
        graded.step->resultCode = SessionItemResultCode::Incorrect;
        auto marked = TextUtilities::GetMistakeHighlightedTextWithCasingAccentInDifferentColor(data);
        graded.marked = std::move(marked.text);
        graded.corrected = std::move(marked.corrected);
    }
    return graded;
}

SessionItemResultCode ResultOf(const std::vector<SessionItemResultCode>& parts) {
    for (auto worst : {SessionItemResultCode::Incorrect, SessionItemResultCode::NearCorrect})
        if (std::ranges::count(parts, worst) > 0) return worst;
    return SessionItemResultCode::Correct;
}

SessionItemResultCode ResultOf(const std::vector<GradedGap>& gaps) {
    std::vector<SessionItemResultCode> parts;
    for (auto& gap : gaps)
        parts.push_back(*gap.step->resultCode);
    return ResultOf(parts);
}

Model::List<Model::Text> AnswersOf(const std::vector<GradedGap>& gaps) {
    Model::List<Model::Text> answers;
    for (auto& gap : gaps)
        answers.Add(gap.step->userAnswer);
    return answers;
}

} // namespace Tavro::UI
