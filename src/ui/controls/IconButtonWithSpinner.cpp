/*
 * Swaps the button for a turning ring while a slow action runs. DoOnClick hides the button, shows
 * the ring and hands the action two callbacks. Both fade the ring out, but only failure goes on to
 * ShowButton. The flag changeColorWhenNonInteractable decides throughout whether colour tweens get
 * through.
 */
#include "ui/controls/IconButtonWithSpinner.h"

#include "engine/draw/Group.h"
#include "ui/UIExtensions.h"
#include "ui/controls/SpinningRing.h"

namespace Tavro::UI {
namespace {

constexpr float FadeOutSpinnerDuration = 0.5f;

} // namespace

void IconButtonWithSpinner::Look(Build b) {
    IconButtonBase::Look(b);
    spinner = b.Add<SpinningRing>().node.Add<Engine::Group>();
    spinner->node.SetActive(false);
}

void IconButtonWithSpinner::SetData(Data next) {
    changeColorWhenNonInteractable = true;
    // The base gets no callback, since DoOnClick starts the action. The icon is copied because
    // next is moved as a whole afterwards.
    IconButtonBase::SetData({next.icon, nullptr});
    data = std::move(next);
    spinner->node.SetActive(false);
}

void IconButtonWithSpinner::DoOnClick() {
    // Has to be false before SetInteractable, whose colour tweens would otherwise work against the
    // transparent colours set below.
    changeColorWhenNonInteractable = false;
    // Drops a fade that is still running, which would hide the ring again at its end.
    spinnerFade = Tween();
    spinner->SetAlpha(1);
    spinner->node.SetActive(true);
    SetInteractable(false);
    background.Set(backgroundColor.WithAlpha(0));
    iconTint.Set(foregroundColor.WithAlpha(0));
    SetShadow(0);

    // The action may be over before it returns, and may take this button with it.
    Handle<IconButtonWithSpinner> self = this;
    if (auto action = data.onPointerClickedWithCompletedCallback)
        action(
            [self] {
                if (self) self->FadeOutSpinner(nullptr);
            },
            [self] {
                if (self) self->OnCallbackFailure();
            });
}

void IconButtonWithSpinner::FadeOutSpinner(std::function<void()> then) {
    auto fade = DOFade(*spinner, 0, FadeOutSpinnerDuration);
    // The ring is switched off before the next step runs, so the button returns only once the ring
    // is gone.
    fade.OnComplete([this, then = std::move(then)] {
        spinner->node.SetActive(false);
        if (then) then();
    });
    Change(spinnerFade, fade);
}

void IconButtonWithSpinner::OnCallbackFailure() {
    FadeOutSpinner([this] { ShowButton(); });
}

void IconButtonWithSpinner::ShowButton() {
    // Comes first, or the two colour tweens below would be swallowed by TweenGraphicColor.
    changeColorWhenNonInteractable = true;
    auto back = To<float>(
        *this, [this] { return ShadowAlpha(); }, [this](float alpha) { SetShadow(alpha); }, 1,
        animationParams->buttonAnimationDuration);
    // Taps are accepted again only when the shadow is fully back.
    back.OnComplete([this] { SetInteractable(true); });
    TweenGraphicColor(iconTint, foregroundColor);
    TweenGraphicColor(background, backgroundColor);
    Change(shadowFade, back);
}

void IconButtonWithSpinner::TweenGraphicColor(Tint& graphic, Colour colour) {
    // While the ring turns, being switched off must not bring the button back in grey.
    if (changeColorWhenNonInteractable)
        IconButtonBase::TweenGraphicColor(graphic, colour);
    else
        graphic.change = Tween();
}

} // namespace Tavro::UI
