/*
 * Builds the sheet and fills the handles that the behaviour in the other source relies on: the
 * lift, the email field and the send button. Both kinds of sheet share this layout and differ in
 * their two texts alone.
 */
#include "onboarding/account/PopoverForgotPassword.h"
#include "engine/input/InputField.h"
#include "engine/text/Label.h"
#include "onboarding/KeyboardLift.h"
#include "ui/controls/InputFieldPrimary.h"

namespace Tavro::UI {

PopoverForgotPassword::PopoverForgotPassword()
    : texts{Tr("Forgot your password?"), Tr("Enter your email and we'll send you a link to log in.")} {}

// Texts holds bare pointers that are read only when the sheet is built, so what is passed here
// must live that long; string literals do.
PopoverAccountExists::PopoverAccountExists()
    : PopoverForgotPassword({Tr("You already have an account"),
                             Tr("That isn't its password. We can send you a link to log in.")}) {}

void PopoverForgotPassword::LookOfSheet(Build sheet) {
    // The lift goes on the sheet's own node, not on a column within it, so that everything moves
    // together.
    lift = sheet.Target().Add<KeyboardLift>();
    Build parts = sheet.Column({.padding = {Space::textMargin, 32, Space::textMargin, 0}, .gap = 28});
    Build words = parts.Column({.gap = 8});
    words.Translated(Type::h1, texts.title);
    words.Translated(Type::body.In(Colours::slate), texts.description);

    inputField = parts.Add<InputFieldPrimaryGeneric>();
    inputField->SetData({.label = localizationContext->GetString("Email"),
                         .autofillType = InputField::Autofill::Email,
                         .contentType = InputField::Content::Email});
    sendButton = parts.Add<ButtonText>(ButtonType::Primary);
    sendButton->SetText(localizationContext->GetString("Send me the link"));
}

} // namespace Tavro::UI
