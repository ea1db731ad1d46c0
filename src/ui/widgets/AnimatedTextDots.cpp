#include "ui/widgets/AnimatedTextDots.h"

#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

constexpr size_t dotCount = 3;

std::vector<int> LastVisible(const Label& label) {
    std::vector<int> found;
    auto characters = label.Layout().Characters();
    for (int i = 0; i < int(characters.size()); ++i) {
        if (characters[size_t(i)].visible) found.push_back(i);
    }
    if (found.size() < dotCount) return {};
    return {found.end() - dotCount, found.end()};
}

} // namespace

AnimatedTextDots::Style AnimatedTextDots::InTurns(const Type& lettering) {
    return {.fontWeight = lettering.weight,
            .dotMoveDuration = 0.5f,
            .colorChangeDuration = 0.15f,
            .colorAtTop = Colours::red,
            .colorAtBottom = lettering.colour,
            .inTurns = true};
}

void AnimatedTextDots::OnCreated() {
    View::OnCreated();
    label = node.Get<Label>();
    rounds = node.Add<RoundsInSight>();
    TextStyle lettering = label->Style();
    lettering.weight = style.fontWeight;
    label->SetStyle(lettering);
    if (label->Layout().Characters().size() < dotCount) label->SetText(label->Text() + "...");
}

void AnimatedTextDots::OnFirstFrame() {
    if (style.autoplay) PlayAnimation();
}

void AnimatedTextDots::PlayAnimation() {
    rounds->Begin([this] { return Round(); });
}

void AnimatedTextDots::StopAnimation() {
    rounds->Stop();
}

void AnimatedTextDots::StopAndResetAnimation() {
    StopAnimation();
    for (int i = 0; i < int(label->Layout().Characters().size()); ++i)
        label->SetLook(i, {});
}

void AnimatedTextDots::SetColors(Colour bottom, Colour top) {
    label->SetTint(bottom);
    style.colorAtBottom = bottom;
    style.colorAtTop = top;
}

Sequence AnimatedTextDots::Round() {
    auto characters = LastVisible(*label);
    if (characters.empty()) return {};
    return style.inTurns ? Turns(characters) : Hops(characters);
}

Sequence AnimatedTextDots::Hops(const std::vector<int>& characters) {
    Sequence all;
    float up = 0;
    for (int character : characters) {
        float down = up + style.dotMoveDuration + style.lowerDotAfter;
        float paler = down + style.dotMoveDuration - style.colorChangeDuration;
        all.Insert(up, Move(character, style.dotMoveAmount).Ease(Easing::OutQuad));
        all.Insert(up, Paint(character, style.colorAtTop));
        all.Insert(down, Move(character, 0).Ease(Easing::InQuad));
        all.Insert(paler, Paint(character, style.colorAtBottom));
        up += style.timeBetweenDotRise;
    }
    all.Interval(style.timeBetween3Dots);
    return all;
}

Sequence AnimatedTextDots::Turns(const std::vector<int>& characters) {
    Sequence all;
    int sinking = characters.back();
    for (int rising : characters) {
        all.Append(Move(rising, style.dotMoveAmount));
        all.Join(Paint(rising, style.colorAtTop));
        all.Join(Move(sinking, 0));
        all.Join(Paint(sinking, style.colorAtBottom));
        sinking = rising;
    }
    return all;
}

Tween AnimatedTextDots::Move(int character, float height) {
    return To<float>(
        *label, [this, character] { return label->Look(character).offset.y; },
        [this, character](float y) {
            CharacterLook look = label->Look(character);
            look.offset.y = y;
            label->SetLook(character, look);
        },
        height, style.dotMoveDuration);
}

Tween AnimatedTextDots::Paint(int character, Colour colour) {
    return To<Colour>(
               *label, [this, character] { return label->Look(character).colour.value_or(label->Tint()); },
               [this, character](Colour next) {
                   CharacterLook look = label->Look(character);
                   look.colour = next;
                   label->SetLook(character, look);
               },
               colour, style.colorChangeDuration)
        .Ease(Easing::Linear);
}

} // namespace Tavro::UI
