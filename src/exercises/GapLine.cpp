/*
 * Draws a line of text whose gaps are sprites, and lets one kind of gap blink. SetAnswerText gives
 * the words a colour of their own by markup, so the label's tint is left to `blinkingGap`; Blink
 * then changes the tint alone.
 */
#include "exercises/GapLine.h"

#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float halfBlink = 0.4f;

const std::string GapLine::blinkingGap = "<sprite index=0 tint=1>";

std::string GapLine::Gap(Colour colour) {
    return "<sprite index=0 color=#" + HexOf(colour) + ">";
}

void GapLine::Look(Build) {
    node.Add<LayoutElement>().SetFlexible({1, -1});
    fullAnswerText = node.Add<Label>(std::string_view(), lettering.In(Colours::blue));
    blinking = node.Add<RoundsInSight>();
    // Sprite measures are parts of the letter size: at size 26 a width of 52 becomes 2.
    float unit = 1 / lettering.size;
    fullAnswerText->SetSprites(
        {{.width = 52 * unit, .height = 3 * unit, .rise = -3 * unit, .margin = 2 * unit}});
}

void GapLine::SetAnswerText(const std::string& markup) {
    fullAnswerText->SetText(Coloured(markup, lettering.colour));
    if (markup.find(blinkingGap) != markup.npos)
        blinking->Begin([this] { return Blink(); });
    else
        blinking->Stop();
}

Vec2 GapLine::FirstGap() const {
    auto characters = fullAnswerText->Layout().Characters();
    // Gaps of both kinds are sprites, so this finds the first one whether it blinks or not.
    auto isGap = [](const Engine::TextCharacter& c) { return c.code == Engine::MarkupText::spriteCharacter; };
    auto gap = std::ranges::find_if(characters, isGap);
    Engine::Rect box = gap == characters.end() ? node.rect.Box()
                                               : fullAnswerText->CharacterBox(int(gap - characters.begin()));
    return node.rect.ToWorld({box.Centre().x, box.Top()});
}

Tween GapLine::Blink() {
    fullAnswerText->SetTint(Colours::blue);
    Sequence colours;
    // Two halves of 0.4 seconds. The round ends in the blue it began with, so a next one starts
    // without a jump.
    for (Colour colour : {Colours::lightBlue, Colours::blue})
        colours.Append(
            To(*fullAnswerText, &Label::Tint, &Label::SetTint, colour, halfBlink).Ease(Easing::OutQuint));
    return colours;
}

} // namespace Tavro::UI
