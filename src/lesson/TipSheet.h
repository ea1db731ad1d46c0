#pragma once

#include "engine/scene/Factory.h"
#include "ui/overlays/PopoverGrammarTip.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro::UI {

/// The grammar tip of an exercise: one sheet for each screen, filled anew for every item.
class TipSheet {
public:
    /// Hides it. `onOk` follows the button, `onClose` a tap beside the sheet.
    void SetTip(const Handle<Node>& parent, const Model::Ref<Model::Tip>& tip, std::function<void()> onOk,
                std::function<void()> onClose);
    void SetTip(const Handle<Node>& parent, const Model::Ref<Model::Tip>& tip,
                const std::function<void()>& onClosed) {
        SetTip(parent, tip, onClosed, onClosed);
    }
    void Show();
    /// The button that opens it is off until it is closed again.
    void ShowBy(ButtonBase& button);
    void CloseBy(ScreenRun& run, ButtonBase& button);
    void Hide();
    /// At once, as when the screen comes in again.
    void ForceHide();
    /// Leaves to the left together with its exercise.
    void SlideOut();

    /// Whether there is something to read.
    bool HasTip() const;
    /// Whether the learner must see it.
    bool IsForced() const;

private:
    Inject<Factory<PopoverGrammarTip>> popoverHintFactory;
    Inject<AnimationParams> animationParams;
    Handle<PopoverGrammarTip> popover;
    Model::Ref<Model::Tip> tip;
};

} // namespace Tavro::UI
