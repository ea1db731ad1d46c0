/*
 * Declares a switch that flips on a tap, alone or in a row with a text. Its state lives in two
 * properties, and the look follows them. The owner hands over a callback with SetData and is told
 * the new value, except when the state comes through SetToggledState.
 */
#pragma once

#include "engine/inject/Inject.h"
#include "engine/input/Pointer.h"
#include "engine/reactive/Property.h"
#include "ui/AudioEffectController.h"
#include "ui/Tint.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

class SwitchBase : public View, public ClickHandler {
public:
    struct Data {
        std::function<void(bool)> onToggled;
    };
    void SetData(Data next) { onToggled = std::move(next.onToggled); }

    bool Toggled() const { return toggled.Get(); }
    // Leaves `toggled` and the knob as they are; only the colour of the track follows.
    void SetInteractable(bool value) { interactable.Set(value); }
    // These do nothing while the switch is off limits.
    void SetToggled(bool value);
    /// Without telling `onToggled`.
    void SetToggledState(bool value);
    /// A simulated tap.
    void DoSwitchPressed();

protected:
    void Look(Build b) override;
    void OnFirstFrame() override;
    void OnPointerClick(Pointer&) override { DoSwitchPressed(); }

private:
    void OnToggledChanged(bool value);
    void ShowTrack();

    Inject<AnimationParams> animationParams;
    Inject<AudioEffectController> audioEffectController;
    Property<bool> interactable{true};
    Property<bool> toggled{true};
    std::function<void(bool)> onToggled;
    Tint track;
    Handle<Node> knob;
    TweenSlot knobMove;
    // True only while SetToggledState announces its value; OnToggledChanged then moves the knob
    // but does not call `onToggled`.
    bool ignoreCallback = false;
};

class SwitchBasic : public SwitchBase {};

/// With a text at its left.
class SwitchBasicText : public SwitchBase {
public:
    struct Data {
        std::string text;
        std::function<void(bool)> onToggled;
    };
    // Hides the base's SetData and passes the callback on to it. The label is made in Look, which
    // must have run before.
    void SetData(Data next);

private:
    void Look(Build b) override;
    Handle<Label> label;
};

} // namespace Tavro::UI
