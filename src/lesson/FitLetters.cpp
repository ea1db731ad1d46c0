/*
 * Finds one letter size for several labels by trying sizes downwards from the button style's and
 * laying each text out anew until all of them fit the box.
 */
#include "lesson/FitLetters.h"

#include "ui/UIExtensions.h"
#include "ui/theme/Type.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float smallest = 10;

/// Not each blank is a place where a line may end: there is none in `"fast" (quick)`.
static bool Fits(const Label& text, Vec2 box) {
    Vec2 room = box - Vec2{text.Margins().Horizontal(), text.Margins().Vertical()};
    Engine::TextLayout layout;
    layout.SetPlain(text.ShownText(), text.Style());
    layout.SetWidth(room.x);
    auto characters = layout.Characters();
    // A line that follows a visible character begins inside a word, so the letters are too large.
    // The first line has nothing before it.
    auto beginsInWord = [&](auto& line) {
        int first = line.characters.first;
        return first > 0 && characters[size_t(first - 1)].visible;
    };
    return std::ranges::none_of(layout.Lines(), beginsInWord) && layout.Size().y <= room.y;
}

bool FitLetters(const std::vector<Handle<Label>>& texts, Vec2 box) {
    // From 12 it would try 12, 11 and 10. On failure the labels keep the last size tried.
    for (float size = Type::button.size; size >= smallest; --size) {
        for (auto& text : texts)
            text->SetStyle(Resized(text->Style(), size));
        if (std::ranges::all_of(texts, [box](auto& text) { return Fits(*text, box); })) return true;
    }
    return false;
}

} // namespace Tavro::UI
