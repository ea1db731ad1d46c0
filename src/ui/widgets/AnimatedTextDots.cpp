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

void AnimatedTextDots::OnCreated() {
    View::OnCreated();
    label = node.Get<Label>();
    TextStyle lettering = label->Style();
    lettering.weight = style.fontWeight;
    label->SetStyle(lettering);
    if (label->Layout().Characters().size() < dotCount) label->SetText(label->Text() + "...");
}

void AnimatedTextDots::OnFirstFrame() {
    if (style.autoplay) PlayAnimation();
}

void AnimatedTextDots::OnEnabled() {
    if (playing) StartDots();
}

void AnimatedTextDots::PlayAnimation() {
    playing = true;
    if (Active()) StartDots();
}

void AnimatedTextDots::StopAnimation() {
    playing = false;
    dots = Tween();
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

void AnimatedTextDots::StartDots() {
    Sequence all;
    float at = 0;
    for (int character : LastVisible(*label)) {
        Hop(all, character, at);
        at += style.timeBetweenDotRise;
    }
    if (at == 0) return;
    all.Interval(style.timeBetween3Dots);
    // The text or the colours may have changed by the next round.
    all.OnComplete([this] { StartDots(); });
    dots = Play(all);
}

void AnimatedTextDots::Hop(Sequence& all, int character, float at) {
    auto move = [&](float height, Easing ease) {
        return To<float>(
                   *label, [this, character] { return label->Look(character).offset.y; },
                   [this, character](float y) {
                       CharacterLook look = label->Look(character);
                       look.offset.y = y;
                       label->SetLook(character, look);
                   },
                   height, style.dotMoveDuration)
            .Ease(ease);
    };
    auto colour = [&](Colour end) {
        return To<Colour>(
                   *label,
                   [this, character] { return label->Look(character).colour.value_or(label->Tint()); },
                   [this, character](Colour next) {
                       CharacterLook look = label->Look(character);
                       look.colour = next;
                       label->SetLook(character, look);
                   },
                   end, style.colorChangeDuration)
            .Ease(Easing::Linear);
    };
    all.Insert(at, move(style.dotMoveAmount, Easing::OutQuad));
    all.Insert(at, colour(style.colorAtTop));
    float down = at + style.dotMoveDuration + style.lowerDotAfter;
    all.Insert(down, move(0, Easing::InQuad));
    all.Insert(down + style.dotMoveDuration - style.colorChangeDuration, colour(style.colorAtBottom));
}

} // namespace Tavro::UI
