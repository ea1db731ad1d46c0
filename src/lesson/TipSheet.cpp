#include "lesson/TipSheet.h"

namespace Tavro::UI {

void TipSheet::SetTip(const Handle<Node>& parent, const Model::Ref<Model::Tip>& next,
                      std::function<void()> onClosed) {
    tip = next;
    ForceHide();
    if (!HasTip() || !parent) return;
    if (!popover) popover = popoverHintFactory->Create(*parent);
    popover->SetData({.tip = tip, .onOk = onClosed, .onClose = onClosed});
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

void TipSheet::Hide() {
    if (popover) popover->Hide();
}

void TipSheet::ForceHide() {
    if (popover) popover->ForceHide();
}

} // namespace Tavro::UI
