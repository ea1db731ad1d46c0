#pragma once

#include "engine/inject/Inject.h"
#include "engine/input/Pointer.h"
#include "engine/reactive/Property.h"
#include "ui/AudioEffectController.h"
#include "ui/Tint.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

/// Everything that can be pressed. A click is a press and a release on the same button while it works,
/// without leaving it and without dragging something meanwhile.
class ButtonBase : public View, public PressHandler {
public:
    struct Data {
        std::function<void()> onPointerClicked;
    };
    void SetData(Data next) { clicked = std::move(next.onPointerClicked); }

    void SetInteractable(bool interactable) { interactableProperty.Set(interactable); }
    bool Interactable() const { return interactableProperty.Get(); }
    bool IsDown() const { return isDown; }
    /// A simulated tap. Does nothing while the button is off.
    void DoButtonPressed();

    void OnPointerDown(Pointer& pointer) override;
    void OnPointerUp(Pointer& pointer) override;
    void OnPointerExit(Pointer& pointer) override;

protected:
    void OnCreated() override;
    void OnDisabled() override { EndPress(); }

    virtual void DoOnButtonDown() = 0;
    /// Also when a press ends without a click.
    virtual void DoOnButtonUp() = 0;
    virtual void DoOnInteractableChanged(bool interactable) = 0;
    /// After the release, once it counts as a click. May destroy the button.
    virtual void DoOnClick();
    virtual void TweenGraphicColor(Tint& graphic, Colour colour);
    virtual void OnInteractableChanged(bool interactable);
    /// Back to rest; false when nothing was pressed.
    bool EndPress();

    Tint background; ///< may be missing
    Colour backgroundColor = Colours::white;
    Colour backgroundDisabledColor = Colours::pale;
    Colour backgroundPressedColor = Colours::pale;
    Colour foregroundColor = Colours::ink;
    Colour foregroundDisabledColor = Colours::off;

    Inject<AnimationParams> animationParams;
    Inject<AudioEffectController> audioEffectController;

private:
    Property<bool> interactableProperty{true};
    std::function<void()> clicked;
    bool isDown = false;
};

/// Shows or hides a plate's soft shadow. Pressed and disabled things have none.
void ShowShadow(Shape& plate, bool shown, const Shadow& shadow = Shadows::soft);

} // namespace Tavro::UI
