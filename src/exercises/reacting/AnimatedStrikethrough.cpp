/*
 * Strikes words of a label by working out the lines from its current layout at every drawing.
 * Nothing about positions is stored, so a new wrap or size needs no update here.
 */
#include "exercises/reacting/AnimatedStrikethrough.h"

#include "engine/draw/Painter.h"
#include "ui/theme/Colours.h"

#include <algorithm>

namespace Tavro::UI {

constexpr float thickness = 2;
constexpr float aboveBaseline = 5;

void AnimatedStrikethrough::SetWords(std::vector<TextRange> next) {
    words = std::move(next);
    Repaint();
}

void AnimatedStrikethrough::SetAmount(float next) {
    amount = next;
    Repaint();
}

std::vector<Rect> AnimatedStrikethrough::Lines() const {
    std::vector<Rect> result;
    float top = text->LayoutOrigin().y;
    for (TextRange struck : words) {
        size_t first = result.size();
        float left = 0;
        for (const TextLine& line : text->Layout().Lines()) {
            int begin = std::max(struck.first, line.characters.first);
            int end = std::min(struck.End(), line.characters.End());
            // The words don't reach into this line. Going on would also ask for a box before the
            // first character.
            if (begin >= end) continue;
            float x = text->CharacterBox(begin).x;
            float width = text->CharacterBox(end - 1).Right() - x;
            result.push_back({x, top + line.baseline + aboveBaseline - thickness / 2, width, thickness});
            left += width;
        }
        // From here on, left is the length still to be drawn. With pieces of 60 and 40 and an
        // amount of 0.75 it is 75: the first gets 60, the second 15.
        left *= amount;
        for (size_t i = first; i < result.size(); ++i) {
            result[i].width = std::min(result[i].width, left);
            left -= result[i].width;
        }
    }
    return result;
}

void AnimatedStrikethrough::Draw(Painter& painter) const {
    for (Rect line : Lines())
        painter.Box(line, Colours::off);
}

} // namespace Tavro::UI
