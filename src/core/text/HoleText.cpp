/*
 * Cuts a text at its holes and later joins it again with other text in their place. Both factories
 * add one entry to `before` and one to `inner` for each hole and put the rest in `end`, so the
 * fill methods can walk both lists with one index.
 */
#include "core/text/HoleText.h"

#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"

namespace Tavro {

HoleText HoleText::FromBraces(std::string_view text) {
    HoleText result;
    size_t plainFrom = 0;
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
        size_t close = text.find('}', open);
        if (close == text.npos) break;
        // `plainFrom` stays put, so the empty pair becomes part of the next plain piece.
        if (close == open + 1) continue;
        result.before.emplace_back(text.substr(plainFrom, open - plainFrom));
        result.inner.emplace_back(text.substr(open + 1, close - open - 1));
        plainFrom = close + 1;
        // The next search starts behind the closing brace. A second `{` inside a hole belongs to
        // it: "{a{b}" is one hole with "a{b".
        open = close;
    }
    result.end = text.substr(plainFrom);
    return result;
}

HoleText HoleText::FromRanges(std::string_view text, const std::vector<Engine::TextRange>& holes) {
    HoleText result;
    std::u32string characters = Engine::Unicode::Decode(text);
    auto piece = [&](int from, int to) {
        return Engine::Unicode::Encode(
            std::u32string_view(characters).substr(size_t(from), size_t(to - from)));
    };
    int plainFrom = 0;
    for (auto& hole : holes) {
        result.before.push_back(piece(plainFrom, hole.first));
        result.inner.push_back(piece(hole.first, hole.End()));
        plainFrom = hole.End();
    }
    result.end = piece(plainFrom, int(characters.size()));
    return result;
}

std::string HoleText::Fill(const std::function<std::string(size_t)>& textOf) const {
    std::string filled;
    for (size_t hole = 0; hole < Count(); ++hole)
        filled += before[hole] + textOf(hole);
    return filled + end;
}

std::string HoleText::FillMarkup(const std::function<std::string(size_t)>& markupOf) const {
    std::string filled;
    // Only the plain pieces are escaped. What `markupOf` returns goes in unchanged, so it must be
    // markup already.
    for (size_t hole = 0; hole < Count(); ++hole)
        filled += Engine::EscapeMarkup(before[hole]) + markupOf(hole);
    return filled + Engine::EscapeMarkup(end);
}

} // namespace Tavro
