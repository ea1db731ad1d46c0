#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Tavro {

enum class Operation {
    INS,    // a character of the second text is missing from the first
    DEL,    // a character of the first text has no counterpart
    CHANGE, // the two texts hold different characters
};

/// One step of turning a first text into a second one.
struct CharacterOperation {
    Operation operation;
    char32_t target; // the character concerned, as the first text has it; for INS as the second has it
    char32_t to;     // CHANGE only: what the second text has
    int index;       // see `GetOperations`

    bool operator==(const CharacterOperation&) const = default;
};

/// For logs: "[CharacterOperation CHANGE a -> b @ 3]".
std::string ToString(const CharacterOperation& operation);

/// Two texts of equal length, one column under the other.
struct Alignment {
    std::u32string first;
    std::u32string second;

    bool operator==(const Alignment&) const = default;
};

/// Global alignment of two texts, code point by code point. Letter case counts.
namespace NeedlemanWunsch {

/// Written where the other text has a character that this one lacks. A typed underscore can't be told from
/// it.
constexpr char32_t mismatchChar = U'_';

Alignment Compare(std::string_view a, std::string_view b);

/// One operation for each column that differs. Backward lists the last column first, with column numbers;
/// forward numbers are places in the second text.
std::vector<CharacterOperation> GetOperations(const Alignment& alignment, bool backward = true);

} // namespace NeedlemanWunsch

} // namespace Tavro
