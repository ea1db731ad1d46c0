#pragma once

#include "engine/device/Haptics.h"
#include "engine/inject/Inject.h"
#include "engine/input/Pointer.h"
#include "media/recording/RedMicrophoneLook.h"
#include "ui/Tint.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

class PulsingCircle;

/// The microphone of the recording widget. It is held to record and slides to the left under the finger; let
/// go beyond the threshold it cancels and goes on to the end of its way. Stands in the middle of its parent.
class IconButtonDragableRedMicrophone : public View, public PressHandler, public DragHandler {
public:
    static constexpr float endAnchoredX = -150;
    static constexpr float cancelThreshold = -80;

    struct Data {
        std::function<void()> onButtonDown;
        std::function<void()> onButtonUp; ///< let go without cancelling
        std::function<void()> onCancel;
        std::function<void(float)> onNormalizedpositionChanged; ///< 0 at rest, 1 at the end
        float hideButtonGraphicsOnPercentage = 1;
        std::function<void()> onAnimatedToCancelledState;
    };
    void SetData(Data next) { data = std::move(next); }

    /// Off at first. Whoever holds the button can still let go; then the state that was asked for last holds.
    void SetInteractable(bool setToInteractable, bool updateGraphics);
    /// As if the finger had been lifted.
    void ManualRelease();
    /// The finger on it no longer counts, and nobody is told.
    void LetGo();
    bool IsDown() const { return state == State::Held; }
    float NormalizedTotalMovement() const;
    void StartPulsingAnimation();
    void StopPulsingAnimation();

    void OnPointerDown(Pointer& pointer) override;
    void OnPointerUp(Pointer& pointer) override;
    void OnDrag(Pointer& pointer) override;

private:
    enum class State { Rest, Held, Cancelling, Returning };

    void Look(Build b) override;
    void OnDisabled() override;

    void Cancel();
    void OnArrivedAtTheEnd();
    void Return();
    /// Ready for the next press.
    void ComeToRest();
    float X() const { return node.rect.Position().x; }
    void SlideTo(float x);
    void UpdateGraphics();
    void TweenGraphicColor(Tint& graphic, Colour colour);

    Inject<AnimationParams> animationParams;
    Inject<Haptics> haptics;

    Handle<Engine::Group> buttonCanvasGroup;
    Handle<Node> effectsCircleContainer;
    Handle<Engine::Group> pulseCanvasGroup;
    Handle<PulsingCircle> pulsingCircle;
    Handle<Shape> cancelCircle;
    Handle<Shape> buttonCircle;
    Handle<Icon> icon;
    Tint circleTint;
    Tint iconTint;

    Data data;
    State state = State::Rest;
    int holder = 0;
    float startAnchoredX = 0;
    bool interactable = false;
    bool graphicsAreOld = false;
    TweenSlot movement;
};

} // namespace Tavro::UI
