#pragma once

#include <string>
#include <string_view>

namespace Tavro {

/// A typed answer beside the expected one, in three forms each, and what their comparison says.
struct StringCheckedData {
    StringCheckedData(std::string_view userAnswer, std::string_view targetAnswer);

    std::string userAnswerOriginal; // as typed, each run of white space one blank
    std::string userAnswerApostrophesFixed;
    std::string userAnswerCleanedAndAccentsRemoved;
    std::string targetAnswerOriginal;
    std::string targetAnswerApostrophesFixed;
    std::string targetAnswerCleanedAndAccentsRemoved;

    bool isAnswerRegardedAsCorrect; // right, letter case and accents aside
    bool areAccentsCorrect;
    bool isLetterCasingCorrect;
};

} // namespace Tavro
