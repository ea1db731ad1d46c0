#pragma once

#include "engine/text/Unicode.h"

#include <algorithm>
#include <string>
#include <string_view>

namespace Engine {

/// A text that is being edited, with its caret and selection: what a text field does, without its looks.
/// Places count code points from the start, but a caret never stands inside of what a reader takes for one
/// character, such as an emoji of several parts.
class TextEdit {
public:
    /// More than anybody types; keeps a mistaken paste from halting the app.
    static constexpr size_t maxLength = 20000;

    enum class Step { Character, Word, Text };

    const std::u32string& Text() const { return text; }
    std::string Utf8() const { return Unicode::Encode(text); }
    /// Replaces everything; the caret goes to the end.
    void SetText(std::string_view utf8, bool multiline);

    int Length() const { return int(text.size()); }
    int Caret() const { return caret; }
    /// The other end of the selection; equal to the caret when nothing is selected.
    int Anchor() const { return anchor; }
    int SelectionStart() const { return std::min(caret, anchor); }
    int SelectionEnd() const { return std::max(caret, anchor); }
    bool HasSelection() const { return caret != anchor; }
    std::string Selected() const;

    void SetCaret(int place, bool select = false);
    void Select(int from, int to);
    void SelectWordAt(int place);
    void MoveCaret(Step step, bool forwards, bool select);

    /// Takes the place of what is selected. What nobody sees is left out, letters are joined with their
    /// accents, and every kind of blank becomes an ordinary one, so that whatever was copied can be typed as
    /// well. A text of one line has no line ends.
    void Insert(std::string_view utf8, bool multiline);
    /// Removes the selection, or one step from the caret.
    void Erase(Step step, bool forwards);

private:
    int Neighbour(int from, Step step, bool forwards) const;
    int Snap(int place) const;

    std::u32string text;
    int caret = 0;
    int anchor = 0;
};

} // namespace Engine
