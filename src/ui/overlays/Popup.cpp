/*
 * Builds a pane over a dimmer, and fades and scales it in and out. OnShowing sets the starting
 * point, AnimateIn moves on from there, and OnShown settles the final values; OnHiding and
 * AnimateOut lead back. The dimmer has its own fade, which depends on dimBackgroundBehaviour and,
 * in one mode, on whether the popup was closed or confirmed. That is remembered in
 * hasBeenCanceledOrClosed from one showing to the next.
 */
#include "ui/overlays/Popup.h"

#include "engine/device/Display.h"
#include "engine/draw/Group.h"
#include "engine/input/InputField.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro::UI {
namespace {

constexpr float canvasFadeDuration = 0.3f;
constexpr float smallScale = 0.4f;
constexpr Edges paneMargins{24, 32, 24, 24};
constexpr float textToButtons = 20;

} // namespace

void Popup::Look(Build b) {
    node.rect.Fill();
    dimmer = b.Inset({}).Add<Dimmer>();
    Build pane = b.Named("Content").Column(
        {.width = Space::textWidth, .plate = Plate::popup, .padding = paneMargins, .gap = textToButtons});
    content = pane;
    contentCanvasGroup = pane.Target().Add<Engine::Group>();
    LookOfPane(pane);
}

void Popup::SetData(Data next) {
    callbacks = {std::move(next.onOk), std::move(next.onClose), std::move(next.onFadedIn),
                 std::move(next.onFadedOut)};
    dimBackgroundBehaviour = next.dimBackgroundBehaviour;
    // ShowsDimmer reads the behaviour, so that has to be stored first.
    if (!ShowsDimmer()) dimmer->Gone();
}

void Popup::MoveToCanvas() {
    node.SetParent(popupCanvas->Parent(), Node::Keep::Layout);
}

void Popup::OnClose() {
    // Set before the callback is told, because the callback may hide the popup, and DimmerFadesOut
    // reads the flag then.
    hasBeenCanceledOrClosed = true;
    Overlay::OnClose();
}

// ---- Coming and going

void Popup::OnShowing(bool fromNothing) {
    hasBeenCanceledOrClosed = false;
    // The keyboard would cover the buttons.
    if (auto* field = node.stage.input.focus.Get().Get()) field->Deselect();
    // The pane takes touches from the start, though its controls don't react before OnShown.
    contentCanvasGroup->blocksTouches = true;
    // Its field must not take the keyboard while it still moves.
    contentCanvasGroup->interactable = false;
    // When it is called back halfway out, it keeps its present alpha and scale, and the movement
    // goes on from there without a jump.
    if (!fromNothing) return;
    contentCanvasGroup->SetAlpha(0);
    content->rect.SetScale(smallScale);
}

void Popup::OnShown() {
    contentCanvasGroup->interactable = true;
    contentCanvasGroup->SetAlpha(1);
    content->rect.SetScale(1);
}

void Popup::OnHiding() {
    contentCanvasGroup->interactable = false;
    contentCanvasGroup->blocksTouches = false;
}

Sequence Popup::AnimatePane(float alpha, float scale) {
    Easing ease = animationParams->popupPaneEase;
    Sequence pane;
    pane.Append(DOScale(*content, scale, canvasFadeDuration).Ease(ease));
    pane.Join(DOFade(*contentCanvasGroup, alpha, canvasFadeDuration).Ease(ease));
    return pane;
}

Sequence Popup::AnimateIn() {
    Sequence in = AnimatePane(1, 1);
    // Inserted at 0, the fade starts together with the pane instead of after it.
    if (ShowsDimmer())
        in.Insert(0, DOFade(*dimmer, Dimmer::strength, canvasFadeDuration)
                         .Ease(animationParams->popupBackgroundFadeEase));
    return in;
}

Sequence Popup::AnimateOut() {
    Sequence out = AnimatePane(0, smallScale);
    if (DimmerFadesOut())
        out.Insert(0, DOFade(*dimmer, 0, canvasFadeDuration).Ease(animationParams->popupBackgroundFadeEase));
    return out;
}

float Popup::Room() const {
    Edges safe = SafeEdges(node.stage.device.display.screen.Get());
    // It stands in the middle, as far from the display's upper and lower edge as from its sides.
    return node.stage.CanvasSize().y - 2 * std::max({safe.top, safe.bottom, Space::textMargin});
}

bool Popup::ShowsDimmer() const {
    return dimBackgroundBehaviour != DimBackgroundBehaviour::NotEnabled;
}

bool Popup::DimmerFadesOut() const {
    switch (dimBackgroundBehaviour) {
    case DimBackgroundBehaviour::NotEnabled:
    case DimBackgroundBehaviour::EnabledAndNeverFadeOut: return false;
    case DimBackgroundBehaviour::EnabledAndAlwaysFadeOut: return true;
    // After OK the flag is still false, so the dimmer stays; after closing it fades.
    case DimBackgroundBehaviour::EnabledAndFadeOutOnCancelAndClose: return hasBeenCanceledOrClosed;
    }
    // Reached only by a number cast to the enum that is none of its four values.
    throw std::out_of_range("dimBackgroundBehaviour");
}

} // namespace Tavro::UI
