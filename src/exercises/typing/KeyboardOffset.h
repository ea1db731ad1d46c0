#pragma once

#include "core/device/KeyboardHeightHandler.h"
#include "ui/View.h"

namespace Tavro::UI {

/// While an answer is being typed, the exercise stays where it is though the keyboard closes for a moment.
class KeyboardOffsetControls {
public:
    bool DownwardsAllowed() const { return downwardsAllowed; }
    void ChangeDownwardsOffsetAllowed(bool allowed);

private:
    Inject<KeyboardHeightHandler> keyboardHeightHandler;
    bool downwardsAllowed = true;
};

/// Moves the content of an exercise up as far as the keyboard needs it.
class UiContentKeyboardOffset : public Component {
public:
    static constexpr float usualRoom = 216;

    /// `room` is what the content leaves free below it in the block of an exercise.
    explicit UiContentKeyboardOffset(float room = usualRoom) : room(room) {}

    Event<float> moved; ///< tells how far up the content is now

private:
    void OnCreated() override;
    void OnKeyboardRatio(float ratio);
    float Lift() const { return node.rect.Position().y; }
    void SetLift(float lift);

    Inject<KeyboardHeightHandler> keyboardHeightHandler;
    Inject<KeyboardOffsetControls> offsetControls;
    float room;
    TweenSlot movement;
    bool wasOpen = false;
};

/// How far the content moves. On a long canvas there is more room for the keyboard.
float LiftForKeyboard(float keyboardHeight, float canvasHeight,
                      float room = UiContentKeyboardOffset::usualRoom);

} // namespace Tavro::UI
