#pragma once

#include <string>
#include <string_view>

namespace Engine {
class Random;
}

namespace Tavro {

struct StringCheckedData;

namespace TextUtilities {

void ReplaceAll(std::string& text, std::string_view part, std::string_view replacement);
/// Every run of white space becomes one blank; nothing is trimmed.
std::string RemoveMultipleSpaces(std::string_view input);
/// Without the blanks around it.
std::string_view TrimBlanks(std::string_view text);
/// An answer as it counts, typed or expected: what a field takes of it, without surplus blanks. Keyboards add
/// them to the words that they complete, and editors to their texts.
std::string CleanAnswer(std::string_view text);
/// The curly apostrophe becomes the straight one.
std::string ReplaceApostrophes(std::string_view text);

/// A typed answer as markup, mistakes marked.
struct MarkedAnswer {
    std::string text;
    std::string corrected; // the same, with letter case and accents already put right
};

/// For an answer that is regarded as correct: the letters with the wrong case or accent in black.
std::string GetCasingAccentsMistakeHighlightedText(const StringCheckedData& data);
/// For any other answer: missing, surplus and wrong characters in red, wrong case or accents in black.
MarkedAnswer GetMistakeHighlightedTextWithCasingAccentInDifferentColor(const StringCheckedData& data);

/// The text before the first occurrence of the part; empty when there is none.
std::string_view SubstringBefore(std::string_view text, std::string_view part);
/// The text after the last occurrence of the part; empty when there is none.
std::string_view SubstringAfter(std::string_view text, std::string_view part);
std::string FirstThreeCharactersOf(std::string_view text);
/// For a name that stands alone: Spanish writes days and months small within a sentence.
std::string Capitalised(std::string_view text);
/// "05"
std::string TwoDigits(int number);
/// Capital letters and digits.
std::string RandomString(Engine::Random& random, int length);

} // namespace TextUtilities

} // namespace Tavro
