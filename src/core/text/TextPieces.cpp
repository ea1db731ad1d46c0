/*
 * Turns places counted in UTF-16 units into places counted in whole characters, by a lookup table
 * built anew for each call. `PiecesOf` clamps places outside the text, while `CharacterAtUnit`
 * gives nothing for them.
 */
#include "core/text/TextPieces.h"

#include "core/log/Logger.h"
#include "engine/text/Unicode.h"

#include <algorithm>

namespace Tavro {
namespace {

/// For each UTF-16 unit of a text the character that it belongs to, and at the end how many there are.
std::vector<int> CharactersOfUnits(std::string_view text) {
    std::vector<int> characters;
    int count = 0;
    // Both units of a character above 0xFFFF get its number: "a", such a character and "b" give 0,
    // 1, 1, 2 and the final 3.
    for (char32_t code : Engine::Unicode::Decode(text))
        characters.insert(characters.end(), code > 0xFFFF ? 2 : 1, count++);
    characters.push_back(count);
    return characters;
}

} // namespace

std::vector<TextPiece> PiecesOf(std::string_view text, const std::vector<SentPiece>& sent) {
    constexpr Logger log = LogFactory::Create<TextPiece>();
    std::vector<int> characters = CharactersOfUnits(text);
    int length = int(characters.size()) - 1;
    auto characterAt = [&](int unit) { return characters[size_t(std::clamp(unit, 0, length))]; };

    std::vector<TextPiece> pieces;
    for (size_t i = 0; i < sent.size(); ++i) {
        if (sent[i].end > length) log.Error("Marker end value is larger than string lenght");
        int first = characterAt(sent[i].begin);
        pieces.push_back({i, {first, characterAt(sent[i].end) - first}});
    }
    // Stable, so of two pieces with the same start the one sent first comes first and wins below.
    std::ranges::stable_sort(pieces, {}, [](const TextPiece& piece) { return piece.characters.first; });

    int free = 0; // the first character that no piece has yet
    // Depends on the sorted order, since `free` moves along with it. After a piece over characters
    // 0 to 3, one that starts at 2 is dropped.
    std::erase_if(pieces, [&](const TextPiece& piece) {
        bool fits = piece.characters.count > 0 && piece.characters.first >= free;
        if (fits)
            free = piece.characters.End();
        else
            log.Warning("Piece {index} of a text can't be shown", piece.sent);
        return !fits;
    });
    return pieces;
}

std::optional<int> CharacterAtUnit(std::string_view text, int unit) {
    std::vector<int> characters = CharactersOfUnits(text);
    // The last entry is the count, not a character, so a unit equal to the text's length is
    // refused.
    if (unit < 0 || size_t(unit) + 1 >= characters.size()) return {};
    return characters[size_t(unit)];
}

} // namespace Tavro
