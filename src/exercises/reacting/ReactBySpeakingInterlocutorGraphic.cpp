/*
 * Draws the partner's round picture with a ring and a glow, and moves it between an idle and a
 * larger size. The first movement fills the ring; the others go through Move, which changes size
 * and border together. All of them share one slot, so a new movement replaces the one before.
 * SetData empties that slot and puts size, ring and border back to where they begin.
 */
#include "exercises/reacting/ReactBySpeakingInterlocutorGraphic.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float idleSeconds = 0.4f;
constexpr float fillSeconds = 1;
constexpr float ringThickness = 4;
constexpr float glowReach = 6;

Colour ColourOf(ReactBySpeakingInterlocutorGraphic::VoiceLineState state) {
    using State = ReactBySpeakingInterlocutorGraphic::VoiceLineState;
    if (state == State::Correct) return Colours::green;
    return state == State::Incorrect ? Colour::Hex(0xFF4646) : Colours::blue;
}

} // namespace

void ReactBySpeakingInterlocutorGraphic::Look(Build b) {
    Build pulsing = b.Box();
    // The negative inset makes the disc larger than its box: 110 across when idle gives 122 for
    // the glow.
    Shape& glow = pulsing.Inset(Edges::All(-glowReach)).Disc(Colours::clear);
    profileImage = pulsing.Inset({}).Add<ImageContainerFetched>(Fit::Cover, Corners::Round());
    Build around = pulsing.Box();
    border = around.Target().Add<Engine::Group>();
    ring = around.Ring(Colours::blue, Colours::clear, ringThickness);
    audioTransformScaler = b.Add<AudioTransformScaler>();
    audioTransformScaler->SetData({.scalingTransform = pulsing, .image = glow, .maxScale = 1.08f});
}

void ReactBySpeakingInterlocutorGraphic::SetData(const Model::Ref<Model::Image>& image) {
    profileImage->LoadFromUrl(imageUrlResolver->UrlForImage(image));
    audioTransformScaler->Reset();
    // Let go of the running movement first, or it could write over the values set below.
    movement = Tween();
    ring->SetAmount(0);
    border->SetAlpha(1);
    node.rect.SetSize({idleSize, idleSize});
}

void ReactBySpeakingInterlocutorGraphic::SetColorAccordingToState(VoiceLineState state) {
    ring->SetFill(ColourOf(state));
    audioTransformScaler->SetColor(ColourOf(state));
    audioTransformScaler->SetAlpha(0);
}

// ---- Movements

Tween ReactBySpeakingInterlocutorGraphic::PlayInitialAnimation() {
    SetColorAccordingToState(VoiceLineState::Initial);
    Tween filling = To(*ring, &Meter::Amount, &Meter::SetAmount, 1, fillSeconds);
    Change(movement, filling);
    return filling;
}

Tween ReactBySpeakingInterlocutorGraphic::FadeInBorders(VoiceLineState state, float seconds) {
    SetColorAccordingToState(state);
    border->SetAlpha(0);
    return Move(idleSize, 1, seconds);
}

Tween ReactBySpeakingInterlocutorGraphic::ScaleLarger(VoiceLineState state, float seconds) {
    SetColorAccordingToState(state);
    return Move(largeSize, 1, seconds);
}

// Only size and border change here; the colour of the last state stays while the ring fades out.
Tween ReactBySpeakingInterlocutorGraphic::ScaleForIdle() {
    return Move(idleSize, 0, idleSeconds);
}

Tween ReactBySpeakingInterlocutorGraphic::Move(float size, float borderAlpha, float seconds) {
    // This movement may cut off the filling, and the ring would then stay part full, say at 0.4.
    ring->SetAmount(1);
    Sequence moving;
    moving.Append(DOSizeWithCurrentAnchors(node, {size, size}, seconds));
    moving.Join(DOFade(*border, borderAlpha, seconds));
    Change(movement, moving);
    return moving;
}

} // namespace Tavro::UI
