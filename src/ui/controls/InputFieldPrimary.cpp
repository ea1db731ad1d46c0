/*
 * Adds an icon at the right end to InputFieldBase: one tells whether the text is valid, the other
 * shows or hides a password. The base's Look has to run first, because IconPlace hangs the icon on
 * the input field made there. SetData replaces all callbacks, but changes the rest only when a
 * label comes with it.
 */
#include "ui/controls/InputFieldPrimary.h"

#include "engine/draw/Picture.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Tavro::UI {
namespace {

constexpr float fieldIconSize = 24;
constexpr float passwordSpacing = 3;

} // namespace

// ---- InputFieldPrimaryGeneric

void InputFieldPrimaryGeneric::Look(Build b) {
    InputFieldBase::Look(b);
    // Clear at first, so an untouched field passes no judgement. The first selection or change of
    // text gives it a colour.
    icon = IconPlace().Icon(Icons::rightDisc, Colours::clear, fieldIconSize);
}

void InputFieldPrimaryGeneric::SetData(Data next) {
    // A callback left empty removes the old one.
    callbacks = {std::move(next.onSelected), std::move(next.onDeselected), std::move(next.onSubmit)};
    if (!next.label) return;
    if (next.autofillType) inputField->autofill = *next.autofillType;
    if (next.contentType) inputField->SetContent(*next.contentType);
    if (next.autoCorrect) inputField->autocorrect = *next.autoCorrect;
    // Three cases: true capitalises sentences, false nothing, and no value leaves the setting as
    // it is.
    if (next.autoUppercase)
        inputField->capitals =
            *next.autoUppercase ? InputField::Capitals::Sentences : InputField::Capitals::None;
    SetLabel(*next.label);
}

void InputFieldPrimaryGeneric::ShowValidity() {
    // Not there yet, rather than wrong: the red state is for the error line.
    icon->SetTint(IsValid() ? Colours::green : Colours::dot);
}

// ---- InputFieldPrimaryPassword

void InputFieldPrimaryPassword::Look(Build b) {
    InputFieldBase::Look(b);
    inputField->autofill = InputField::Autofill::Password;
    Build place = IconPlace();
    eye = place.Icon(Icons::showPassword, Colours::steel, fieldIconSize);
    place.Target().Add<ButtonNoLinkedGraphic>().SetData({[this] { OnEyeToggle(); }});
    // Last, since it changes both the field and the eye.
    Hide(true);
}

void InputFieldPrimaryPassword::SetData(Data next) {
    callbacks = {std::move(next.onSelected), std::move(next.onDeselected), std::move(next.onSubmit)};
    if (!next.label) return;
    if (next.isNewPassword)
        inputField->autofill =
            *next.isNewPassword ? InputField::Autofill::NewPassword : InputField::Autofill::Password;
    SetLabel(*next.label);
}

void InputFieldPrimaryPassword::OnEyeToggle() {
    // The field's content type is the only record of the state, so the eye can't disagree with it.
    Hide(inputField->ContentType() != InputField::Content::Password);
}

void InputFieldPrimaryPassword::Hide(bool hidden) {
    // A copy of the style is changed and set again, so that size and colour survive.
    TextStyle style = inputField->Style();
    style.characterSpacing = hidden ? passwordSpacing : 0;
    inputField->SetStyle(style);
    inputField->SetContent(hidden ? InputField::Content::Password : InputField::Content::Standard);
    // The icon shows what a tap will do, not the present state.
    eye->SetName(hidden ? Icons::showPassword : Icons::hidePassword);
}

} // namespace Tavro::UI
