#pragma once

#include "engine/text/TextLayout.h"

#include <optional>
#include <string_view>
#include <vector>

namespace Tavro {

/// A piece of a text as the backend names it: in UTF-16 units, `end` is the first one behind it.
struct SentPiece {
    int begin = 0;
    int end = 0;
};

/// A piece that can be shown, in characters as labels count them.
struct TextPiece {
    size_t sent; ///< its place in what was sent
    Engine::TextRange characters;

    bool operator==(const TextPiece&) const = default;
};

/// The pieces in the text's order. One that goes beyond the text ends with it. What is then still empty or
/// backwards, or begins within the one before, is left out with a line in the log.
std::vector<TextPiece> PiecesOf(std::string_view text, const std::vector<SentPiece>& sent);

/// The character that has this unit. There is none beyond the text.
std::optional<int> CharacterAtUnit(std::string_view text, int unit);

} // namespace Tavro
