/*
 * Runs the life of an overlay: ComeUp prepares content and dimmer, an animation brings them in,
 * Hide plays another one and GoDown clears up. `movement` holds the running animation, and `shown`
 * tells whether the overlay is meant to be up. The forced variants take the same hooks and
 * callbacks without animating.
 */
#include "ui/overlays/Overlay.h"

#include "engine/layout/ContentFitter.h"
#include "engine/scene/Stage.h"
#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {

void Overlay::OnCreated() {
    View::OnCreated();
    content->SetActive(false);
    dimmer->SetData({.onPointerClicked = [this] { OnClose(); }});
    if (continueButton) continueButton->SetData({.onPointerClicked = [this] { OnOK(); }});
}

Build Overlay::Texts(Build parts, const Stack& stack) {
    texts = parts.Add<ScrollingTexts>(stack);
    return texts->Column();
}

void Overlay::ComeUp() {
    // Read before the content is switched on. It is false when Show comes during a fade-out; then
    // the texts stay scrolled where they were.
    bool fromNothing = !content->ActiveSelf();
    // Drops a fade-out that is still under way, whose end would otherwise hide the content again.
    movement = Tween();
    shown = true;
    content->SetActive(true);
    if (texts) {
        content->Get<ContentFitter>()->SetMostHeight(Room());
        if (fromNothing) texts->ShowBeginning();
    }
    if (ShowsDimmer()) dimmer->TurnOn();
    OnShowing(fromNothing);
}

void Overlay::Show() {
    ComeUp();
    tavroEventSystem->IgnoreDoubleTap(); // the second tap would close it, or press one of its buttons
    Sequence in = AnimateIn();
    in.OnComplete([this] {
        OnShown();
        Tell(callbacks.onFadedIn);
    });
    movement = Play(in);
}

void Overlay::Hide() {
    // A second call during the fade-out would start it afresh.
    if (!shown) return;
    shown = false;
    // The second tap would touch what lay below. While something slides, touches stay off for longer.
    if (node.stage.input.Enabled()) tavroEventSystem->IgnoreDoubleTap();
    dimmer->LetGo();
    OnHiding();
    Sequence out = AnimateOut();
    out.OnComplete([this] {
        GoDown();
        Tell(callbacks.onFadedOut);
    });
    movement = Play(out);
}

void Overlay::GoDown() {
    if (DimmerFadesOut()) dimmer->Gone();
    content->SetActive(false);
    OnHidden();
}

void Overlay::ForceShow() {
    ComeUp();
    // Without an animation nobody else raises the alpha, and TurnOn does not.
    if (ShowsDimmer()) dimmer->SetAlpha(Dimmer::strength);
    OnShown();
    Tell(callbacks.onFadedIn);
}

// Does not ask `shown`, so it also cuts a fade-out short, and `onFadedOut` is told on each call.
void Overlay::ForceHide() {
    movement = Tween();
    shown = false;
    OnHiding();
    GoDown();
    // GoDown leaves the dimmer on where DimmerFadesOut is false; here it goes in any case.
    dimmer->Gone();
    Tell(callbacks.onFadedOut);
}

} // namespace Tavro::UI
