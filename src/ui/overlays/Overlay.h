#pragma once

#include "engine/inject/Inject.h"
#include "ui/Tell.h"
#include "ui/View.h"
#include "ui/controls/ButtonText.h"
#include "ui/overlays/Dimmer.h"
#include "ui/overlays/ScrollingTexts.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

class TavroEventSystem;

/// What popups and sheets have in common: something comes up over a dimmed page and goes again. The last call
/// to show or hide it wins, and goes on from what is to be seen at that moment.
class Overlay : public View {
public:
    virtual void Show();
    virtual void Hide();
    // At once.
    virtual void ForceShow();
    virtual void ForceHide();

    /// Whether it is there or on its way in.
    bool IsShown() const { return shown; }

protected:
    struct Callbacks {
        std::function<void()> onOk;
        std::function<void()> onClose;
        std::function<void()> onFadedIn;
        std::function<void()> onFadedOut;
    };

    void OnCreated() override;

    void OnOK() { Tell(callbacks.onOk); }
    virtual void OnClose() { Tell(callbacks.onClose); }
    virtual Sequence AnimateIn() = 0;
    virtual Sequence AnimateOut() = 0;
    /// Where things stand and what can be touched, before and after the movements.
    virtual void OnShowing(bool /*fromNothing*/) {}
    virtual void OnShown() {}
    virtual void OnHiding() {}
    virtual void OnHidden() {}
    virtual bool ShowsDimmer() const { return true; }
    virtual bool DimmerFadesOut() const { return true; }

    /// A column of texts that scrolls where the overlay would be too high for the display.
    Build Texts(Build parts, const Stack& stack);
    /// How high the overlay may be.
    virtual float Room() const = 0;

    Handle<Node> content;
    Handle<Dimmer> dimmer;
    Handle<ButtonText> continueButton; ///< may be missing
    Callbacks callbacks;
    Inject<AnimationParams> animationParams;
    Inject<TavroEventSystem> tavroEventSystem;

private:
    void ComeUp();
    void GoDown();

    Handle<ScrollingTexts> texts; ///< may be missing
    TweenSlot movement;
    bool shown = false;
};

} // namespace Tavro::UI
