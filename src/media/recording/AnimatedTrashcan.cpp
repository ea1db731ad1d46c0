/*
 * Draws a trash can out of plain shapes, lets its lid follow a value and plays the closing.
 * AnimateClosing raises a flag that makes the lid and the button in the can ignore further calls,
 * so that they don't disturb the running sequence. The can is left faded out afterwards; Reset has
 * to be called before it can be used again.
 */
#include "media/recording/AnimatedTrashcan.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "media/recording/RedMicrophoneLook.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float size = 28;
constexpr float openLid = 40; // degrees
constexpr float fall = 2.4f;  // behind the rim
constexpr float fallDuration = 0.15f;
constexpr float closeDuration = 0.2f;
constexpr float fadeDuration = 0.3f;

} // namespace

/// The shape of the "delete" icon, on its grid of 24.
void AnimatedTrashcan::Look(Build b) {
    constexpr float unit = size / 24;
    // Takes grid units with y counted downwards from the top edge, hence the minus sign. One unit
    // is 28 / 24, about 1.17.
    auto part = [&](Build in, float x, float y, float width, float height, Corners corners) -> Shape& {
        auto& shape = in.Pin({0, 1}, Vec2{width, height} * unit, Vec2{x, -y} * unit)
                          .Fill({.fill = Colours::slate, .corners = corners * unit});
        shape.solid = false;
        return shape;
    };
    node.rect.SetSize({size, size});
    group = node.Add<Engine::Group>();
    group->blocksTouches = false;

    constexpr float button = RedMicrophoneLook::sizeAtTheEnd;
    fakeButtonGraphics = b.Pin({0.5f, 0.5f}, {button, button}).Disc(Colours::red).node;
    part(b, 6, 7, 12, 14, {0, 0, 2, 2});

    Build top = b.Pin({0, 1}, Vec2{14, 3} * unit, Vec2{5, -3} * unit).Box();
    lid = top;
    // The hinge: the lid turns about its lower left corner.
    SetPivot(*lid, {0, 0});
    part(top, 0, 1, 14, 2, {});
    part(top, 3.5f, 0, 7, 1.5f, {1, 1, 0, 0});
    Reset();
}

void AnimatedTrashcan::AnimateOpeningNormalized(float normalizedValue) {
    // Half way, at 0.5, the lid stands at 20 degrees. The value isn't clamped here.
    if (!animatingClosing) lid->rect.SetRotation(openLid * normalizedValue);
}

void AnimatedTrashcan::ToggleFakeButtonGraphics(bool active) {
    if (!animatingClosing) fakeButtonGraphics->SetActive(active);
}

void AnimatedTrashcan::AnimateClosing() {
    animatingClosing = true;
    Sequence close;
    close.Append(DOMoveY(*fakeButtonGraphics, -fall, fallDuration).Ease(Easing::InQuad));
    close.Append(DORotate(*lid, 0, closeDuration).Ease(Easing::InQuad));
    // Hidden only once the lid has shut over it.
    close.Call([this] { fakeButtonGraphics->SetActive(false); });
    close.Append(DOFade(*group, 0, fadeDuration));
    Change(closing, close);
}

void AnimatedTrashcan::Reset() {
    // Empties the slot first, so that a closing under way can't write over the values set below.
    closing = Tween();
    animatingClosing = false;
    group->SetAlpha(1);
    lid->rect.SetRotation(0);
    fakeButtonGraphics->rect.SetY(0);
    fakeButtonGraphics->SetActive(false);
}

} // namespace Tavro::UI
