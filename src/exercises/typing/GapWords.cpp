/*
 * Splits a sentence at its white space into words and notes for each what stands before and after
 * its gap. The text between the holes and the holes themselves go through `word`, which opens a
 * new word only after a blank.
 */
#include "exercises/typing/GapWords.h"

#include "core/text/HoleText.h"
#include "engine/text/Unicode.h"
#include "ui/Engine.h"

#include <utility>

namespace Tavro::UI {

std::vector<GapWord> GapWordsOf(std::string_view sentence) {
    std::vector<GapWord> words;
    // Blanks only set this flag, so several in a row, or some at either end, make no empty words.
    bool atBlank = true;
    auto word = [&]() -> GapWord& {
        if (std::exchange(atBlank, false)) words.emplace_back();
        return words.back();
    };
    auto add = [&](std::string_view text) {
        for (char32_t c : Unicode::Decode(text)) {
            if (Unicode::IsWhiteSpace(c)) {
                atBlank = true;
                continue;
            }
            GapWord& part = word();
            Unicode::Append(part.hasGap ? part.after : part.before, c);
        }
    };

    auto text = HoleText::FromBraces(sentence);
    for (size_t hole = 0; hole < text.Count(); ++hole) {
        add(text.Before(hole));
        // A word has one gap. A further hole stays as text behind it: "a{b}c{d}" gives "a" before
        // and "c{d}" after.
        if (std::exchange(word().hasGap, true)) word().after += "{" + text.Inner(hole) + "}";
    }
    add(text.Before(text.Count()));
    return words;
}

} // namespace Tavro::UI
