/*
 * Draws a ring and a core that pulse over a control. Two groups are nested: `all` fades the whole
 * indicator in once, while `background` carries the scale and alpha of each pulse. Look leaves
 * both at alpha 0, so nothing is seen until Show places the node and starts the two.
 */
#include "ui/controls/ClickIndicator.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float size = 48;
constexpr float core = 24;
// At the height of the strongest pulse the discs are as drawn: 22 and 50 %.
constexpr float strongest = 0.7f;
// 0.22 / 0.7 is about 0.31, and a pulse at 0.7 brings it back to 0.22; one at 0.3 reaches only
// about 0.09.
constexpr auto ringColour = Colours::blue.WithAlpha(0.22f / strongest);
constexpr auto coreColour = Colours::blue.WithAlpha(0.5f / strongest);

} // namespace

void ClickIndicatorBase::Look(Build b) {
    node.rect.SetSize({size, size});
    all = node.Add<Engine::Group>(0.f);
    all->blocksTouches = false;
    Build pulsing = b.Box();
    background = pulsing.Target().Add<Engine::Group>(0.f);
    pulsing.Disc(ringColour);
    pulsing.Pin({0.5f, 0.5f}, {core, core}).Disc(coreColour);
    pulse = node.Add<RoundsInSight>();
}

void ClickIndicatorBase::Show(Node& target) {
    node.SetActive(true);
    node.SetParent(*target.Parent(), Node::Keep::Layout);
    // The new parent may arrange its children, and the indicator must not take a place among them.
    node.GetOrAdd<LayoutElement>().SetIgnored(true);
    node.rect.SetCanvasPosition(target.rect.CanvasCentre());
    node.rect.SetScale(1);
    fadeIn = Play(DOFade(*all, 1, 0.5f));
    pulse->Begin([this] { return DOFadeAnimation(); });
}

void ClickIndicatorBase::Hide() {
    node.Destroy();
}

Tween ClickIndicatorBase::DOFadeAnimation() {
    float seconds = animationParams->clickIndicatorAnimationDuration;
    Node& disc = background->node;
    disc.rect.SetScale(0);
    background->SetAlpha(0);
    Sequence beat;
    beat.Append(DOScale(disc, 1, seconds));
    beat.Join(DOFade(*background, alphaHighest, seconds).Ease(Easing::InOutQuart));
    // Starts at second 1, whatever the duration: with a duration of 1 the disc grows until 1 and
    // is gone at 2.
    beat.Insert(1, DOFade(*background, 0, seconds).Ease(Easing::InOutQuart));
    return beat;
}

} // namespace Tavro::UI
