/*
 * Covers its parent with a touch area and a spinning ring that fade in and out, and gives owners a
 * wrapper that makes the spinner at the first Show. Each Show moves the cover to the given parent,
 * so one spinner can serve several places. The group's touch flag doubles as the shown state.
 */
#include "ui/overlays/Spinner.h"

#include "engine/draw/Group.h"
#include "engine/input/Pointer.h"
#include "session/AuthenticateUser.h"
#include "ui/UIExtensions.h"
#include "ui/controls/SpinningRing.h"

namespace Tavro::UI {

void Spinner::Look(Build b) {
    node.rect.Fill();
    node.Add<TouchArea>();
    group = node.Add<Engine::Group>(0.f);
    // It may stand over a button.
    Build disc = b.Pin({0.5f, 0.5f}, {56, 56}).Plate(Plate::disc);
    disc.Add<SpinningRing>();
    ring = disc;
    node.SetActive(false);
}

void Spinner::StandAtTop() {
    ring->Add<Held>(Engine::Rect{159.5f, 84, 56, 56}, Hold::Top);
}

void Spinner::Show(Node& parent) {
    node.SetActive(true);
    node.SetParent(parent, Node::Keep::Layout);
    node.MoveToFront();
    // Set before the fade, so touches are blocked and IsShown is true while the ring is still
    // faint.
    group->blocksTouches = true;
    tween = Play(DOFade(*group, 1, animationParams->spinnerFade));
}

void Spinner::Hide() {
    group->blocksTouches = false;
    // The node stays active until the fade is over, though touches already pass through.
    tween =
        Play(DOFade(*group, 0, animationParams->spinnerFade).OnComplete([this] { node.SetActive(false); }));
}

bool Spinner::IsShown() const {
    return group->blocksTouches;
}

void OwnSpinner::Show(Node& parent) {
    if (!spinner) {
        spinner = spinners->Create(parent);
        if (place == RingAt::Top) spinner->StandAtTop();
    }
    spinner->Show(parent);
}

void OwnSpinner::LendTo(AuthenticateUser& signIn, Handle<Node> parent) {
    signIn.actionShowSpinner.Set(*this, [this, parent] {
        // The parent may be gone by the time the sign-in asks; then nothing is shown.
        if (parent) Show(*parent);
    });
    signIn.actionHideSpinner.Set(*this, [this] { Hide(); });
}

void OwnSpinner::Hide() {
    if (spinner) spinner->Hide();
}

void OwnSpinner::End() {
    if (spinner) spinner->node.Destroy();
}

} // namespace Tavro::UI
