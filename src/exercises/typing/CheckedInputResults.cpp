/*
 * Judges a typed answer against the target and its alternatives, and prepares the text that shows
 * the result. CheckTypedAnswer() first looks for a match through CompareToAnswers(); only if there
 * is none does it ask IsNearCorrect() whether the answer came close. The comparison it gets back
 * also supplies the casing and accent flags, from which the tags, the category and the markup
 * follow.
 */
#include "exercises/typing/CheckedInputResults.h"

#include "core/text/NeedlemanWunsch.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"
#include "ui/UIExtensions.h"
#include "ui/theme/Colours.h"

#include <algorithm>

namespace Tavro::UI {

using Category = CheckedInputResults::CorrectnessCategory;
using Model::SessionItemResultCode;
using Model::SessionItemResultTag;

static constexpr size_t shortText = 10; // in 16-bit units; from here on the stricter share counts
static constexpr float shareOfShort = 0.5f;
static constexpr float shareOfLong = 0.3f;

static Category CategoryOf(bool alternative, bool casingAndAccentsCorrect) {
    if (alternative)
        return casingAndAccentsCorrect ? Category::AlternativeCorrect
                                       : Category::AlternativeCorrectExceptCasingAccent;
    return casingAndAccentsCorrect ? Category::FullyCorrect : Category::CorrectExceptCasingAccent;
}

// Never less than usual; a longer target or alternative raises it.
size_t LongestAnswer(size_t usual, const std::string& target, const std::vector<std::string>& alternatives) {
    size_t longest = std::max(usual, Unicode::ToUtf16(target).size());
    for (auto& alternative : alternatives)
        longest = std::max(longest, Unicode::ToUtf16(alternative).size());
    return longest;
}

bool IsNearCorrect(const std::string& typed, const std::string& target) {
    StringCheckedData data(typed, target);
    auto alignment = NeedlemanWunsch::Compare(data.userAnswerCleanedAndAccentsRemoved, target);
    size_t length = Unicode::ToUtf16(target).size();
    // The limit drops at ten units: a target of 9 allows 4.5, so four operations, while one of 10
    // allows only three. One of 20 allows six.
    float allowed = (length < shortText ? shareOfShort : shareOfLong) * float(length);
    return float(NeedlemanWunsch::GetOperations(alignment).size()) <= allowed;
}

ComparedAnswer CompareToAnswers(const std::string& typed, const std::string& target,
                                const std::vector<std::string>& alternatives) {
    StringCheckedData data(typed, target);
    // A matching target skips the loop, so an alternative is never reported for it. The index
    // counts the list passed in; CleanAlternatives() leaves out empty texts, so it can differ from
    // the position in the item.
    for (size_t i = 0; i < alternatives.size() && !data.isAnswerRegardedAsCorrect; ++i) {
        StringCheckedData other(typed, alternatives[i]);
        if (other.isAnswerRegardedAsCorrect) return {std::move(other), int(i)};
    }
    return {std::move(data)};
}

CheckedInputResults CheckTypedAnswer(const std::string& typed, const std::string& target,
                                     const std::vector<std::string>& alternatives, bool listened) {
    auto [data, alternativeIndex] = CompareToAnswers(typed, target, alternatives);
    CheckedInputResults results{.alternativeIndex = alternativeIndex};

    auto& tags = results.resultTags;
    // Casing and accents are tagged only for a correct answer. One that matches the second
    // alternative but for its casing gets IncorrectCasing and UsedAlternative, index 1 and
    // AlternativeCorrectExceptCasingAccent.
    bool correct = data.isAnswerRegardedAsCorrect;
    if (correct && !data.isLetterCasingCorrect) tags.push_back(SessionItemResultTag::IncorrectCasing);
    if (correct && !data.areAccentsCorrect) tags.push_back(SessionItemResultTag::IncorrectAccents);
    if (listened) tags.push_back(SessionItemResultTag::Listened);
    if (results.alternativeIndex >= 0) tags.push_back(SessionItemResultTag::UsedAlternative);

    if (correct) {
        bool exact = data.isLetterCasingCorrect && data.areAccentsCorrect;
        results.answerResultCode = SessionItemResultCode::Correct;
        results.correctnessResult = CategoryOf(results.alternativeIndex >= 0, exact);
        results.markup = exact ? EscapeMarkup(data.targetAnswerApostrophesFixed)
                               : TextUtilities::GetCasingAccentsMistakeHighlightedText(data);
    } else if (IsNearCorrect(typed, target)) {
        results.answerResultCode = SessionItemResultCode::NearCorrect;
        results.correctnessResult = Category::NearCorrect;
        results.markup = TextUtilities::GetMistakeHighlightedTextWithCasingAccentInDifferentColor(data).text;
    } else {
        // The category isn't set here because it starts out as Incorrect. The typed text is
        // escaped before it is coloured, so that it can't bring in markup of its own.
        results.answerResultCode = SessionItemResultCode::Incorrect;
        results.markup = Coloured(EscapeMarkup(data.userAnswerOriginal), Colours::red);
    }
    return results;
}

} // namespace Tavro::UI
