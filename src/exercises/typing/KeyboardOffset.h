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
    Event<float> moved; ///< tells how far up the content is now

private:
    void OnCreated() override;
    void OnKeyboardRatio(float ratio);
    float Lift() const { return node.rect.Position().y; }
    void SetLift(float lift);

    Inject<KeyboardHeightHandler> keyboardHeightHandler;
    Inject<KeyboardOffsetControls> offsetControls;
    TweenSlot movement;
    bool wasOpen = false;
};

/// How far the content moves. The exercises leave room for a keyboard of the usual height, and on a long
/// canvas for more.
float LiftForKeyboard(float keyboardHeight, float canvasHeight);

} // namespace Tavro::UI
