#include "lesson/FitLetters.h"

#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"
#include "ui/theme/Type.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float smallest = 10;

static bool Fits(const Label& text, Vec2 box) {
    std::string oneWordALine = Engine::EscapeMarkup(text.ShownText());
    std::ranges::replace(oneWordALine, ' ', '\n');
    return text.PreferredSizeOf(oneWordALine).x <= box.x && text.PreferredSize(box.x).y <= box.y;
}

bool FitLetters(const std::vector<Handle<Label>>& texts, Vec2 box) {
    for (float size = Type::button.size; size >= smallest; --size) {
        for (auto& text : texts)
            text->SetStyle(Resized(text->Style(), size));
        if (std::ranges::all_of(texts, [box](auto& text) { return Fits(*text, box); })) return true;
    }
    return false;
}

} // namespace Tavro::UI
