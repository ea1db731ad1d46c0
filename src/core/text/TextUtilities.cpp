/*
 * Cleans up answers and turns a checked answer into markup that shows its mistakes. Both
 * highlighters first line up the typed and the wanted text as two rows of code points, where a gap
 * stands for a character that one side lacks, and then walk both rows by one index. Typed letters
 * pass through Escaped before a colour tag is put around them, so markup signs in an answer show
 * as text. The other functions are small helpers that keep no state.
 */
#include "core/text/TextUtilities.h"

#include "core/text/NeedlemanWunsch.h"
#include "core/text/StringCheckedData.h"
#include "engine/device/Random.h"
#include "engine/input/TextEdit.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"

namespace Tavro::TextUtilities {

namespace Unicode = Engine::Unicode;

namespace {

constexpr std::string_view mistakeColour = "#F44646";
constexpr std::string_view casingAccentColour = "#000000";
constexpr std::string_view extraBlankColour = "#FFCECE";
constexpr char32_t gap = NeedlemanWunsch::mismatchChar;

std::string Escaped(char32_t character) {
    return Engine::EscapeMarkup(Unicode::Encode({&character, 1}));
}

std::string Coloured(std::string_view colour, std::string_view markup) {
    return "<" + std::string(colour) + ">" + std::string(markup) + "</color>";
}

// The callers index both rows by the length of the first, so the rows have to be equally long.
// That is why the pairing in place counts only when the sizes match, and anything else goes on to
// the alignment with gaps.
Alignment Align(const StringCheckedData& data) {
    // NOTE: the letters of an accepted answer already stand where they belong. Aligned by case, "oOps" would
    // be moved by one against "Oops" and lose a letter.
    if (data.isAnswerRegardedAsCorrect) {
        Alignment inPlace{Unicode::Decode(data.userAnswerApostrophesFixed),
                          Unicode::Decode(data.targetAnswerApostrophesFixed)};
        if (inPlace.first.size() == inPlace.second.size()) return inPlace;
    }
    return NeedlemanWunsch::Compare(data.userAnswerApostrophesFixed, data.targetAnswerApostrophesFixed);
}

/// The same letter but for its case, or but for one accent too many or too few.
bool DiffersInCasingOrAccent(char32_t typed, char32_t wanted) {
    // A gap is no letter: a missing or surplus character has to reach MistakeMarkup.
    if (typed == gap || wanted == gap) return false;
    if (Unicode::ToUpper(typed) == Unicode::ToUpper(wanted)) return true;
    const auto a = Unicode::Encode({&typed, 1});
    const auto b = Unicode::Encode({&wanted, 1});
    // Only one side is stripped at a time. "n" for "ñ" matches, but "á" for "à" doesn't, since
    // each keeps its mark while the other loses it.
    return Unicode::RemoveAccents(a) == b || a == Unicode::RemoveAccents(b);
}

// The order of the tests matters. A gap has to be caught first, or it would be shown as if it had
// been typed, and the last two lines can count on a typed blank.
std::string MistakeMarkup(char32_t typed, char32_t wanted) {
    if (typed == gap) return Coloured(mistakeColour, "<b>_</b>");
    if (typed != U' ') return Coloured(mistakeColour, Escaped(typed));
    // A surplus blank has no shape that a text colour could show, so a tinted sprite stands for
    // it.
    if (wanted == gap) return "<sprite index=0 color=" + std::string(extraBlankColour) + ">";
    return Coloured(mistakeColour, "_"); // a blank in place of a letter would be invisible
}

} // namespace

// Builds the result in one pass and goes on behind each place found, so a replacement may contain
// the part: "a" by "aa" turns "aba" into "aabaa". The part must not be empty, as an empty one
// would be found at the same place without end.
void ReplaceAll(std::string& text, std::string_view part, std::string_view replacement) {
    auto at = text.find(part);
    if (at == std::string::npos) return;

    std::string out;
    out.reserve(text.size() + replacement.size());
    std::size_t done = 0;
    for (; at != std::string::npos; at = text.find(part, done)) {
        out.append(text, done, at - done).append(replacement);
        done = at + part.size();
    }
    text = std::move(out.append(text, done));
}

// The result is a view into the given text and is valid only as long as that is. A text of blanks
// alone has to leave early, because substr throws for a start beyond the end.
std::string_view TrimBlanks(std::string_view text) {
    const auto begin = text.find_first_not_of(' ');
    if (begin == std::string_view::npos) return {};
    return text.substr(begin, text.find_last_not_of(' ') - begin + 1);
}

std::string RemoveMultipleSpaces(std::string_view input) {
    std::string out;
    out.reserve(input.size());
    bool inSpace = false;
    for (char32_t c : Unicode::Decode(input)) {
        const bool space = Unicode::IsWhiteSpace(c);
        if (!space)
            Unicode::Append(out, c);
        else if (!inSpace)
            out += ' ';
        inSpace = space;
    }
    return out;
}

// The order counts: TrimBlanks knows only ' ', so tabs and line breaks have to become blanks
// first. The cleaned text needs a name of its own, since the trimmed view points into it until the
// copy is made.
std::string CleanAnswer(std::string_view text) {
    Engine::TextEdit field;
    field.SetText(text, false);
    const auto clean = RemoveMultipleSpaces(field.Utf8());
    return std::string(TrimBlanks(clean));
}

std::string ReplaceApostrophes(std::string_view text) {
    std::string out(text);
    ReplaceAll(out, "\u2019", "'");
    return out;
}

// Pairs with a gap on either side leave no trace here. Any other difference is taken for case or
// accent without a test, which holds only for an accepted answer.
std::string GetCasingAccentsMistakeHighlightedText(const StringCheckedData& data) {
    const auto [typed, wanted] = Align(data);
    std::string text;
    for (std::size_t i = 0; i < typed.size(); ++i) {
        if (typed[i] == wanted[i])
            text += Escaped(typed[i]);
        else if (typed[i] != gap && wanted[i] != gap)
            text += Coloured(casingAccentColour, Escaped(typed[i]));
    }
    return text;
}

// Real mistakes go into both texts alike; a wrong case or accent is coloured in the one and
// silently put right in the other. With "Gato" lined up against "gata", text gets a black "G" and
// a red "o", corrected a plain "g" and the same red "o".
MarkedAnswer GetMistakeHighlightedTextWithCasingAccentInDifferentColor(const StringCheckedData& data) {
    const auto [typed, wanted] = Align(data);
    MarkedAnswer marked;
    for (std::size_t i = 0; i < typed.size(); ++i) {
        if (typed[i] == wanted[i]) {
            marked.text += Escaped(typed[i]);
            marked.corrected += Escaped(typed[i]);
        } else if (DiffersInCasingOrAccent(typed[i], wanted[i])) {
            marked.text += Coloured(casingAccentColour, Escaped(typed[i]));
            marked.corrected += Escaped(wanted[i]);
        } else {
            const auto mistake = MistakeMarkup(typed[i], wanted[i]);
            marked.text += mistake;
            marked.corrected += mistake;
        }
    }
    marked.text = TrimBlanks(marked.text); // the only white space that a checked answer has
    return marked;
}

std::string_view SubstringBefore(std::string_view text, std::string_view part) {
    const auto at = text.find(part);
    return at == std::string_view::npos ? std::string_view{} : text.substr(0, at);
}

// Searches from the end, unlike SubstringBefore: for "a/b/c" and "/" that one gives "a" and this
// one "c", so "b" is in neither.
std::string_view SubstringAfter(std::string_view text, std::string_view part) {
    const auto at = text.rfind(part);
    return at == std::string_view::npos ? std::string_view{} : text.substr(at + part.size());
}

// Counts code points, so the cut can't fall inside a character of several bytes. A shorter text
// comes back whole.
std::string FirstThreeCharactersOf(std::string_view text) {
    return Unicode::Encode(Unicode::Decode(text).substr(0, 3));
}

std::string Capitalised(std::string_view text) {
    std::u32string characters = Unicode::Decode(text);
    if (!characters.empty()) characters[0] = Unicode::ToUpper(characters[0]);
    return Unicode::Encode(characters);
}

// Numbers from 10 on stay as they are, 123 as "123". The zero is put before the whole number, sign
// included, so this is for numbers from 0 up.
std::string TwoDigits(int number) {
    return (number < 10 ? "0" : "") + std::to_string(number);
}

// A length of 0 or less gives an empty text.
std::string RandomString(Engine::Random& random, int length) {
    static constexpr std::string_view characters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    std::string text;
    for (int i = 0; i < length; ++i)
        text += characters[random.Int(0, characters.size())];
    return text;
}

} // namespace Tavro::TextUtilities
