#include "core/text/StringCheckedData.h"

#include "core/text/TextUtilities.h"
#include "core/text/Unicode.h"

namespace Tavro {

// NOTE: the forms that are compared are composed first: a phone may send "é" as a letter and a mark.
StringCheckedData::StringCheckedData(std::string_view userAnswer, std::string_view targetAnswer)
    : userAnswerOriginal(TextUtilities::RemoveMultipleSpaces(userAnswer)),
      userAnswerApostrophesFixed(Unicode::Compose(TextUtilities::ReplaceApostrophes(userAnswerOriginal))),
      userAnswerCleanedAndAccentsRemoved(Unicode::RemoveAccents(userAnswerApostrophesFixed)),
      targetAnswerOriginal(targetAnswer),
      targetAnswerApostrophesFixed(Unicode::Compose(TextUtilities::ReplaceApostrophes(targetAnswerOriginal))),
      targetAnswerCleanedAndAccentsRemoved(Unicode::RemoveAccents(targetAnswerApostrophesFixed)),
      isAnswerRegardedAsCorrect(Unicode::EqualIgnoringCase(userAnswerCleanedAndAccentsRemoved,
                                                           targetAnswerCleanedAndAccentsRemoved)),
      areAccentsCorrect(Unicode::EqualIgnoringCase(userAnswerApostrophesFixed, targetAnswerApostrophesFixed)),
      isLetterCasingCorrect(userAnswerCleanedAndAccentsRemoved == targetAnswerCleanedAndAccentsRemoved) {}

} // namespace Tavro
