/*
 * Builds a sliding switch and turns changes of `toggled` and `interactable` into knob movement and
 * track colour. Taps and setters only write `toggled`; the subscription made on the first frame
 * does the rest and tells the owner last. While `interactable` is false, neither taps nor setters
 * change `toggled`.
 */
#include "ui/controls/Switch.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr Vec2 trackSize{52, 32};
constexpr float knobSize = 28;
// The knob could move (52 - 28) / 2 = 12 from the middle; 10 leaves a rim of 2, the same as above
// and below it.
constexpr float knobOffset = 10;
constexpr float textRowHeight = 56;
constexpr float textGap = 12;

} // namespace

void SwitchBase::Look(Build b) {
    node.rect.SetSize(trackSize);
    node.Add<LayoutElement>().SetPreferred(trackSize);
    node.Add<TouchArea>();
    Build body = b.Pin({1, 0.5f}, trackSize).Plate(Plate::Round(Colours::blue));
    track = *body.Target().Get<Shape>();
    BoxStyle knobStyle = Plate::Round(Colours::white);
    knobStyle.shadow = Shadows::low;
    // Stands at the right on a blue track, to match `toggled`, which starts as true.
    knob = body.Pin({0.5f, 0.5f}, {knobSize, knobSize}, {knobOffset, 0}).Fill(knobStyle).node;
}

void SwitchBase::OnFirstFrame() {
    interactable.Subscribe(life, [this](bool) { ShowTrack(); });
    toggled.Subscribe(life, [this](bool value) { OnToggledChanged(value); });
}

void SwitchBase::DoSwitchPressed() {
    if (!interactable.Get()) return;
    audioEffectController->PlayClick(true);
    toggled.Set(!toggled.Get());
}

void SwitchBase::SetToggled(bool value) {
    if (interactable.Get()) toggled.Set(value);
}

void SwitchBase::SetToggledState(bool value) {
    if (!interactable.Get()) return;
    // Must stay set until Set or Notify is through, for OnToggledChanged reads it during the
    // notification.
    ignoreCallback = true;
    // An equal value is announced as well, so that knob and track are brought to it either way.
    if (toggled.Get() == value)
        toggled.Notify();
    else
        toggled.Set(value);
    ignoreCallback = false;
}

void SwitchBase::OnToggledChanged(bool value) {
    if (!interactable.Get()) return;
    ShowTrack();
    Change(knobMove,
           DOMoveX(*knob, value ? knobOffset : -knobOffset, animationParams->switchAnimationDuration));
    // Last, for the page may go with it.
    if (auto callback = onToggled; callback && !ignoreCallback) callback(value);
}

void SwitchBase::ShowTrack() {
    // A switch that is on but off limits gets the same track as one that is off; only the knob
    // tells them apart.
    bool lit = toggled.Get() && interactable.Get();
    Change(track.change,
           track.To(lit ? Colours::blue : Colours::dot, animationParams->switchAnimationDuration));
}

void SwitchBasicText::Look(Build b) {
    SwitchBase::Look(b);
    // The base made the node as big as the track. The row replaces that size and reuses the same
    // layout element, while the track stays pinned to the right edge.
    node.rect.SetSize({Space::textWidth, textRowHeight});
    node.GetOrAdd<LayoutElement>().SetPreferred({Space::textWidth, textRowHeight}).SetFlexible({1, -1});
    label = b.Inset({.right = trackSize.x + textGap}).Text(Type::body);
    label->SetPlace(TextPlace::Middle);
}

void SwitchBasicText::SetData(Data next) {
    SwitchBase::SetData({std::move(next.onToggled)});
    label->SetText(next.text);
}

} // namespace Tavro::UI
