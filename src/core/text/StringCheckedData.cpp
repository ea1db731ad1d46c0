/*
 * Derives ever more lenient forms of both answers, each from the one before, and compares them
 * pairwise to set the flags.
 */
#include "core/text/StringCheckedData.h"

#include "core/text/TextUtilities.h"
#include "engine/text/Unicode.h"

namespace Tavro {

namespace Unicode = Engine::Unicode;

// Members are initialised in the order of their declaration, so the strings must stay declared
// before the flags that read them. Casing is compared without accents: "cafe" for "café" is
// regarded as correct with correct casing, and only `areAccentsCorrect` is false.
StringCheckedData::StringCheckedData(std::string_view userAnswer, std::string_view targetAnswer)
    : userAnswerOriginal(TextUtilities::RemoveMultipleSpaces(userAnswer)),
      userAnswerApostrophesFixed(TextUtilities::ReplaceApostrophes(userAnswerOriginal)),
      userAnswerCleanedAndAccentsRemoved(Unicode::RemoveAccents(userAnswerApostrophesFixed)),
      targetAnswerOriginal(targetAnswer),
      targetAnswerApostrophesFixed(TextUtilities::ReplaceApostrophes(targetAnswerOriginal)),
      targetAnswerCleanedAndAccentsRemoved(Unicode::RemoveAccents(targetAnswerApostrophesFixed)),
      isAnswerRegardedAsCorrect(Unicode::EqualIgnoringCase(userAnswerCleanedAndAccentsRemoved,
                                                           targetAnswerCleanedAndAccentsRemoved)),
      areAccentsCorrect(Unicode::EqualIgnoringCase(userAnswerApostrophesFixed, targetAnswerApostrophesFixed)),
      isLetterCasingCorrect(userAnswerCleanedAndAccentsRemoved == targetAnswerCleanedAndAccentsRemoved) {}

} // namespace Tavro
