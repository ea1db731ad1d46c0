/*
 * Ties the sheet's place to the keyboard: each ratio from keyboardHeightHandler lifts it or lets
 * it drop, and leaving the field sets the handler's height in turn. The field, like the lift,
 * comes from LookOfSheet, so SetData and Show need a built sheet.
 */
#include "onboarding/account/PopoverForgotPassword.h"

#include "engine/scene/Stage.h"
#include "onboarding/KeyboardLift.h"
#include "ui/controls/InputFieldPrimary.h"

namespace Tavro::UI {

void PopoverForgotPassword::OnCreated() {
    Popover::OnCreated();
    keyboardHeightHandler->ratioChanged.Subscribe(life,
                                                  [this](float ratio) { OnKeyboardHeightChanged(ratio); });
}

void PopoverForgotPassword::SetData(Data next) {
    // Submitting from the keyboard ends in OnOK, like accepting the sheet.
    inputField->SetData(
        {.onDeselected = [this] { keyboardHeightHandler->SetKeyboardHeightToOnInputFieldDeSelect(); },
         .onSubmit = [this](const std::string&) { OnOK(); }});
    Popover::SetData(std::move(next));
}

void PopoverForgotPassword::Show() {
    // The lift starts from rest, so a sheet shown again doesn't keep the height of its last use.
    lift->Reset();
    Popover::Show();
}

void PopoverForgotPassword::Hide() {
    lift->Drop();
    Popover::Hide();
}

void PopoverForgotPassword::ForceHide() {
    lift->Reset();
    Popover::ForceHide();
}

void PopoverForgotPassword::OnKeyboardHeightChanged(float ratio) {
    log.Verbose("Keyboard height ratio {ratio}", ratio);
    // Other fields raise the keyboard too, and a hidden sheet mustn't follow them.
    if (!IsShown()) return;
    if (ratio > 0) return lift->Lift(ratio);
    lift->Drop([this] { inputField->Deselect(); });
}

} // namespace Tavro::UI
