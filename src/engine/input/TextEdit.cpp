/*
 * Keeps a text with caret and anchor and changes it the way a keyboard does. The range between the
 * two is the selection, which `Insert` replaces with cleaned text; `SetText` and `Erase` set up
 * caret and anchor and then call it. Places count code points, and moving the caret snaps it to
 * the edge of a whole visible character, so it doesn't stop inside an emoji.
 */
#include "engine/input/TextEdit.h"

#include <utf8proc.h>

#include <vector>

namespace Engine {
namespace {

bool IsWordPart(char32_t c) {
    return Unicode::IsLetterOrDigit(c) || c == '\'' || c == U'’';
}

/// Zero-width blanks, marks of the writing direction and the like can't. What shapes an emoji stays in one.
bool CanBeSeen(char32_t c, char32_t before) {
    auto& sign = *utf8proc_get_property(utf8proc_int32_t(c));
    if (!sign.ignorable) return sign.category != UTF8PROC_CATEGORY_CC;
    if (c == 0xFE0F && std::u32string_view(U"0123456789#*").find(before) != std::string::npos) return true;
    // A joiner stays behind an emoji or its skin tone, where it ties on the next part; between two
    // Latin letters it is dropped.
    auto& last = *utf8proc_get_property(utf8proc_int32_t(before));
    bool isSkinTone = before >= U'🏻' && before <= U'🏿';
    bool inEmoji =
        last.boundclass == UTF8PROC_BOUNDCLASS_EXTENDED_PICTOGRAPHIC || last.ignorable || isSkinTone;
    return inEmoji &&
           (sign.boundclass == UTF8PROC_BOUNDCLASS_ZWJ || sign.boundclass == UTF8PROC_BOUNDCLASS_EXTEND);
}

/// What may stand in a field behind the character `before`: whole characters of valid UTF-8 that can be seen,
/// and blanks as a keyboard types them.
std::u32string Clean(std::string_view utf8, bool multiline, char32_t before) {
    // Marks blanks other than a plain space, such as a tab, until the end, so that trimming takes
    // them and leaves plain spaces alone.
    constexpr char32_t otherBlank = U'\u00A0';
    std::u32string clean;
    bool afterReturn = false;
    while (!utf8.empty()) {
        char32_t code = Unicode::TakeFirst(utf8);
        if (code == Unicode::replacement) continue;

        bool lineEnd = (code >= '\n' && code <= '\r') || code == 0x85 || code == 0x2028 || code == 0x2029;
        if (lineEnd) {
            // A return with a newline behind it counts as one line end.
            if (!(code == '\n' && afterReturn)) clean += U'\n';
        } else if (code != ' ' && Unicode::IsWhiteSpace(code)) {
            clean += otherBlank;
        } else if (CanBeSeen(code, clean.empty() ? before : clean.back())) {
            clean += code;
        }
        afterReturn = code == '\r';
    }
    if (!multiline && clean != U"\u00A0") { // alone it was typed; around a text it was copied along
        // A tab, `Anna`, a line end, `Lee` and a line end become `Anna Lee`. Where nothing else is
        // there, the text ends up empty.
        clean.erase(0, clean.find_first_not_of(U"\n\u00A0"));
        clean.erase(clean.find_last_not_of(U"\n\u00A0") + 1);
        std::ranges::replace(clean, U'\n', U' ');
    }
    std::ranges::replace(clean, otherBlank, U' ');
    return clean;
}

/// Whether a caret may stand at each place of the text.
std::vector<bool> Boundaries(const std::u32string& text) {
    std::vector<bool> may(text.size() + 1, true);
    // The state carries over from pair to pair, so the text must be run through from its start: of
    // four flag letters in a row, only places 0, 2 and 4 are free.
    utf8proc_int32_t state = 0;
    for (size_t i = 1; i < text.size(); ++i)
        may[i] = utf8proc_grapheme_break_stateful(utf8proc_int32_t(text[i - 1]), utf8proc_int32_t(text[i]),
                                                  &state);
    return may;
}

} // namespace

void TextEdit::SetText(std::string_view utf8, bool multiline) {
    text.clear();
    // `Insert` cuts the text at these places, and old ones could lie beyond the emptied text.
    caret = anchor = 0;
    Insert(utf8, multiline);
}

std::string TextEdit::Selected() const {
    return Unicode::Encode(std::u32string_view(text).substr(size_t(SelectionStart()),
                                                            size_t(SelectionEnd() - SelectionStart())));
}

int TextEdit::Snap(int place) const {
    place = std::clamp(place, 0, Length());
    auto may = Boundaries(text);
    while (!may[size_t(place)])
        --place;
    return place;
}

void TextEdit::SetCaret(int place, bool select) {
    caret = Snap(place);
    if (!select) anchor = caret;
}

void TextEdit::Select(int from, int to) {
    anchor = Snap(from);
    caret = Snap(to);
}

void TextEdit::SelectWordAt(int place) {
    // Looks to both sides, so a place right behind a word selects it too: in `don't go` both 2 and
    // 5 give 0 to 5.
    auto inWord = [this](int i) { return i >= 0 && i < Length() && IsWordPart(text[size_t(i)]); };
    int from = std::clamp(place, 0, Length());
    int to = from;
    while (inWord(from - 1))
        --from;
    while (inWord(to))
        ++to;
    Select(from, to);
}

int TextEdit::Neighbour(int from, Step step, bool forwards) const {
    int by = forwards ? 1 : -1;
    auto next = [&](int i) { return text[size_t(forwards ? i : i - 1)]; };
    auto atEnd = [&](int i) { return forwards ? i >= Length() : i <= 0; };

    switch (step) {
    case Step::Character: {
        if (atEnd(from)) return from;
        auto may = Boundaries(text);
        do
            from += by;
        while (!may[size_t(from)]);
        return from;
    }
    case Step::Word:
        // In `one, two` this stops at 3 and then 8 forwards, and from 8 at 5 and then 0 backwards.
        while (!atEnd(from) && !IsWordPart(next(from)))
            from += by;
        while (!atEnd(from) && IsWordPart(next(from)))
            from += by;
        return Snap(from);
    case Step::Text: return forwards ? Length() : 0;
    }
    return from;
}

void TextEdit::MoveCaret(Step step, bool forwards, bool select) {
    // The selection collapses to its edge on that side, without a further step.
    if (!select && HasSelection() && step == Step::Character)
        return SetCaret(forwards ? SelectionEnd() : SelectionStart());
    SetCaret(Neighbour(caret, step, forwards), select);
}

void TextEdit::Insert(std::string_view utf8, bool multiline) {
    std::u32string behind = text.substr(size_t(SelectionEnd()));
    text.resize(size_t(SelectionStart()));
    std::u32string added = Clean(utf8, multiline, text.empty() ? U'\0' : text.back());
    // The inner `min` keeps the unsigned difference from wrapping when the text is already full.
    // With room for two more, five new characters are cut to two.
    added.resize(std::min(added.size(), maxLength - std::min(maxLength, text.size() + behind.size())));
    // Composed together, so that an accent can join the letter before it. That may shorten the
    // text, hence the caret is read from `Length()`, while `behind` is still off.
    text = Unicode::Compose(text + added);
    // Not snapped: an emoji of several parts may come part by part, and the next goes here.
    caret = anchor = Length();
    text += behind;
}

void TextEdit::Erase(Step step, bool forwards) {
    // Moving the caret alone leaves the anchor, which selects what is to go. With nothing on that
    // side the range stays empty and nothing is erased.
    if (!HasSelection()) caret = Neighbour(caret, step, forwards);
    Insert({}, true);
}

} // namespace Engine
