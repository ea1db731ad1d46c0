#pragma once

#include "core/text/StringCheckedData.h"
#include "core/text/TextUtilities.h"
#include "model/content/ItemResults.h"

#include <string>
#include <vector>

namespace Tavro::UI {

/// The texts that an item accepts beside its answer, without empty ones.
template<class Alternative>
std::vector<std::string> CleanAlternatives(const Model::List<Model::Ref<Alternative>>& alternatives) {
    std::vector<std::string> texts;
    for (auto& alternative : alternatives) {
        std::string text = alternative ? TextUtilities::CleanAnswer(alternative->text.OrEmpty()) : "";
        if (!text.empty()) texts.push_back(std::move(text));
    }
    return texts;
}

/// What a typed answer is worth.
struct CheckedInputResults {
    enum class CorrectnessCategory {
        FullyCorrect = 0,
        CorrectExceptCasingAccent = 1,
        AlternativeCorrect = 2,
        AlternativeCorrectExceptCasingAccent = 3,
        NearCorrect = 4,
        Incorrect = 5
    };

    Model::SessionItemResultCode answerResultCode{};
    std::vector<Model::SessionItemResultTag> resultTags;
    CorrectnessCategory correctnessResult = CorrectnessCategory::Incorrect;
    int alternativeIndex = -1; ///< of the alternative that matched

    std::string markup; ///< the answer with its mistakes marked, safe to show
};

/// A typed text beside the answer that it is judged by.
struct ComparedAnswer {
    StringCheckedData data;
    int alternativeIndex = -1; ///< of the alternative that matched
};

/// The first of the answers that matches counts, the target before its alternatives and when none does.
ComparedAnswer CompareToAnswers(const std::string& typed, const std::string& target,
                                const std::vector<std::string>& alternatives);

/// Letter case and accents are forgiven, but noted. `listened` says that the learner had heard the answer
/// before.
CheckedInputResults CheckTypedAnswer(const std::string& typed, const std::string& target,
                                     const std::vector<std::string>& alternatives, bool listened = false);

/// How long an answer may get, so that each right one can be typed. In 16-bit units.
size_t LongestAnswer(size_t usual, const std::string& target, const std::vector<std::string>& alternatives);

/// Whether few enough characters are wrong: up to half of a short text, a third of a longer one. Letter case
/// and accents count here.
bool IsNearCorrect(const std::string& typed, const std::string& target);

} // namespace Tavro::UI
