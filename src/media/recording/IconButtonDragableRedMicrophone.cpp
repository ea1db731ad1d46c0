/*
 * Runs the microphone button as a small state machine. A press leads from Rest to Held; letting go
 * leads through Returning, or beyond the threshold through Cancelling, and ComeToRest closes the
 * circle. Presses count only at Rest, so a new one can't cut into an animation. Each shift goes
 * through SlideTo, which moves the whole node and derives sizes, colours and transparency from the
 * share of the way covered. A change of the graphics asked for outside Rest is put off until
 * ComeToRest.
 */
#include "media/recording/IconButtonDragableRedMicrophone.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "media/recording/PulsingCircle.h"
#include "ui/Tell.h"
#include "ui/controls/ButtonBase.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float pressDuration = 0.3f;
constexpr float autoMoveToCancelledPositionDuration = 0.2f;
constexpr float resetDuration = 0.2f;
constexpr float autoMoveToCancelPositionBelowThreshold = 0.99f;

constexpr float pulseSize = 96;
constexpr float cancelCircleSize = 56;
constexpr float iconShare = 38 / RedMicrophoneLook::size;

constexpr auto backgroundColor = Colours::blue;
constexpr auto backgroundDisabledColor = Colours::pale;
constexpr auto backgroundPressedColor = Colours::red;
constexpr auto foregroundColor = Colours::white;
constexpr auto foregroundDisabledColor = Colours::off;

} // namespace

void IconButtonDragableRedMicrophone::Look(Build b) {
    constexpr float size = RedMicrophoneLook::size;
    node.rect.SetSize({size, size});
    buttonCanvasGroup = node.Add<Engine::Group>();

    Build effects = b.Named("Effects").Box();
    effectsCircleContainer = effects;
    cancelCircle = effects.Pin({0.5f, 0.5f}, {cancelCircleSize, cancelCircleSize}).Disc(Colours::clear);
    Build pulse = effects.Box();
    pulseCanvasGroup = pulse.Target().Add<Engine::Group>();
    pulsingCircle = pulse.Add<PulsingCircle>(size, pulseSize);

    buttonCircle = b.Pin({0.5f, 0.5f}, {size, size}).Disc(backgroundDisabledColor);
    Build middle = Build(buttonCircle->node).Box();
    // Anchored by shares of the circle, so the icon changes size along with it when SlideTo
    // resizes the circle. A share of 0.5 would reach from 0.25 to 0.75.
    middle.Target().rect.SetAnchors(Vec2{0.5f, 0.5f} * (1 - iconShare), Vec2{0.5f, 0.5f} * (1 + iconShare));
    icon = middle.Icon(Icons::record, foregroundDisabledColor);
    circleTint = *buttonCircle;
    iconTint = *icon;
}

// ---- Holding

void IconButtonDragableRedMicrophone::OnPointerDown(Pointer& pointer) {
    if (!interactable || state != State::Rest) return;
    state = State::Held;
    holder = pointer.id;
    // Taken anew at each press: wherever the button stands now is where it returns to.
    startAnchoredX = X();
    ShowShadow(*buttonCircle, false);
    Change(circleTint.change, circleTint.To(backgroundPressedColor, pressDuration));
    StartPulsingAnimation();
    Tell(data.onButtonDown);
}

void IconButtonDragableRedMicrophone::OnDrag(Pointer& pointer) {
    if (state != State::Held || pointer.id != holder) return;
    // Keeps the lower bound of the clamp from exceeding the upper one. A button that starts at
    // -200, left of the end, simply doesn't move.
    float leftmost = std::min(endAnchoredX, startAnchoredX);
    SlideTo(std::clamp(node.rect.PositionAt(pointer.position).x, leftmost, startAnchoredX));
}

void IconButtonDragableRedMicrophone::OnPointerUp(Pointer& pointer) {
    if (pointer.id == holder) ManualRelease();
}

void IconButtonDragableRedMicrophone::ManualRelease() {
    if (state != State::Held) return;
    // Exactly at the threshold it still counts as a normal release.
    if (X() < cancelThreshold) return Cancel();
    // Comes before the callback, which therefore finds IsDown false.
    Return();
    Tell(data.onButtonUp);
}

void IconButtonDragableRedMicrophone::LetGo() {
    // Neither onButtonUp nor onCancel is told, but the slide back still reports its positions.
    if (state == State::Held) Return();
}

void IconButtonDragableRedMicrophone::OnDisabled() {
    // Goes to rest at once, without telling onButtonUp or onCancel, even in the middle of a slide.
    if (state != State::Rest) ComeToRest();
}

// ---- Cancelling

void IconButtonDragableRedMicrophone::Cancel() {
    state = State::Cancelling;
    haptics->Failure();
    // Starting from 0, a release at -120 has covered 0.8 of the way and slides on by itself; one
    // at -149 has covered 0.993 and counts as arrived.
    if (NormalizedTotalMovement() < autoMoveToCancelPositionBelowThreshold) {
        auto slide = To(*this, &IconButtonDragableRedMicrophone::X, &IconButtonDragableRedMicrophone::SlideTo,
                        endAnchoredX, autoMoveToCancelledPositionDuration);
        movement = Play(slide.OnComplete([this] { OnArrivedAtTheEnd(); }));
        // The slide is set up before this, since the callback may destroy the button and nothing
        // here may be touched after it.
        return Tell(data.onCancel);
    }
    // The handle turns null if the callback destroys the button. The state is checked as well,
    // because the callback may have switched the button off and so brought it to rest.
    Handle<IconButtonDragableRedMicrophone> self = this;
    Tell(data.onCancel);
    if (self && state == State::Cancelling) OnArrivedAtTheEnd();
}

void IconButtonDragableRedMicrophone::OnArrivedAtTheEnd() {
    Handle<IconButtonDragableRedMicrophone> self = this;
    Tell(data.onAnimatedToCancelledState);
    if (self) ComeToRest();
}

// ---- Returning

void IconButtonDragableRedMicrophone::Return() {
    state = State::Returning;
    StopPulsingAnimation();
    // Stops the turn to red, which is still running if the button is let go within 0.3 seconds.
    // The colour goes back only after the slide, so the next press is taken after 0.4 seconds.
    circleTint.change = Tween();
    Sequence back;
    back.Append(To(*this, &IconButtonDragableRedMicrophone::X, &IconButtonDragableRedMicrophone::SlideTo,
                   startAnchoredX, resetDuration));
    back.Append(circleTint.To(backgroundColor, resetDuration));
    movement = Play(back.OnComplete([this] { ComeToRest(); }));
}

void IconButtonDragableRedMicrophone::ComeToRest() {
    movement = Tween();
    StopPulsingAnimation();
    // Done before the state becomes Rest: if the position callback calls SetInteractable, the
    // change is still noted in graphicsAreOld and picked up at the end of this method.
    SlideTo(startAnchoredX);
    state = State::Rest;
    // Starts from the colours of a usable button, as it was when pressed. If it has been switched
    // off since, UpdateGraphics fades from here.
    circleTint.Set(backgroundColor);
    iconTint.Set(foregroundColor);
    ShowShadow(*buttonCircle, true, Shadows::glow);
    if (std::exchange(graphicsAreOld, false)) UpdateGraphics();
}

// ---- Look

float IconButtonDragableRedMicrophone::NormalizedTotalMovement() const {
    float way = endAnchoredX - startAnchoredX;
    // Both differences are negative on the way left: from 0, a position of -75 gives -75 / -150 =
    // 0.5. Without any way to go the answer is 0 instead of a division by zero.
    return way == 0 ? 0 : std::clamp((X() - startAnchoredX) / way, 0.f, 1.f);
}

void IconButtonDragableRedMicrophone::SlideTo(float x) {
    node.rect.SetX(x);
    float slide = NormalizedTotalMovement();
    auto look = RedMicrophoneLook::At(slide);
    buttonCircle->node.rect.SetSize({look.circleSize, look.circleSize});
    icon->SetAlpha(look.iconAlpha);
    effectsCircleContainer->rect.SetScale(look.effectsScale);
    pulseCanvasGroup->SetAlpha(look.pulseAlpha);
    cancelCircle->SetFill(look.cancelCircleColour.WithAlpha(look.cancelCircleAlpha));
    // The group sits on the button's own node, so the effects vanish with it. With the default of
    // 1 this happens only at the very end.
    buttonCanvasGroup->SetAlpha(slide >= data.hideButtonGraphicsOnPercentage ? 0 : 1);
    if (Active()) Tell(data.onNormalizedpositionChanged, slide);
}

void IconButtonDragableRedMicrophone::StartPulsingAnimation() {
    pulsingCircle->Start();
}

void IconButtonDragableRedMicrophone::StopPulsingAnimation() {
    pulsingCircle->Stop();
}

void IconButtonDragableRedMicrophone::SetInteractable(bool setToInteractable, bool updateGraphics) {
    // Holds for the next press at once, even when the graphics follow later. A press under way
    // goes on, since dragging and letting go don't look at it.
    interactable = setToInteractable;
    if (!updateGraphics) return;
    if (state == State::Rest)
        UpdateGraphics();
    else
        graphicsAreOld = true;
}

void IconButtonDragableRedMicrophone::UpdateGraphics() {
    ShowShadow(*buttonCircle, interactable, Shadows::glow);
    TweenGraphicColor(circleTint, interactable ? backgroundColor : backgroundDisabledColor);
    TweenGraphicColor(iconTint, interactable ? foregroundColor : foregroundDisabledColor);
}

void IconButtonDragableRedMicrophone::TweenGraphicColor(Tint& graphic, Colour colour) {
    // Uses the same slot as the turn to red, so that two colour changes don't run against each
    // other.
    Change(graphic.change, graphic.To(colour, animationParams->buttonAnimationDuration));
}

} // namespace Tavro::UI
