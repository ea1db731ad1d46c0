/*
 * Keeps the grammar tip of the current item in one popover. SetTip has to come first, since it
 * stores the tip and creates the popover; without one, the calls that show or hide do nothing.
 */
#include "lesson/TipSheet.h"

namespace Tavro::UI {

void TipSheet::SetTip(const Handle<Node>& parent, const Model::Ref<Model::Tip>& next,
                      std::function<void()> onOk, std::function<void()> onClose) {
    tip = next;
    ForceHide();
    if (!HasTip() || !parent) return;
    // Made once and refilled for later tips, so a new parent counts only after SlideOut has
    // dropped the popover.
    if (!popover) popover = popoverHintFactory->Create(*parent);
    popover->SetData({.tip = tip, .onOk = std::move(onOk), .onClose = std::move(onClose)});
    popover->ForceHide();
}

bool TipSheet::HasTip() const {
    return tip && !tip->description.OrEmpty().empty();
}

bool TipSheet::IsForced() const {
    return HasTip() && tip->force;
}

void TipSheet::Show() {
    if (popover && HasTip()) popover->Show();
}

void TipSheet::ShowBy(ButtonBase& button) {
    button.SetInteractable(false);
    Show();
}

void TipSheet::CloseBy(ScreenRun& run, ButtonBase& button) {
    Hide();
    run.After(animationParams->popoverShowSpeed, [&button] { button.SetInteractable(true); });
}

void TipSheet::Hide() {
    if (popover) popover->Hide();
}

void TipSheet::ForceHide() {
    if (popover) popover->ForceHide();
}

void TipSheet::SlideOut() {
    if (popover) popover->SlideOut(); // is gone then
    popover = {};
}

} // namespace Tavro::UI
