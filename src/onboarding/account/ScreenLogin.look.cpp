/*
 * Places the controls of the login page at fixed distances from the top and connects their clicks.
 * The callbacks read the screen's data when they run, not while the page is built, so Look can
 * come before SetData. The two fields, the login button, the sheet and its flow are kept in
 * handles for the code that validates and logs in.
 */
#include "onboarding/account/ScreenLogin.h"
#include "engine/draw/Picture.h"
#include "engine/input/InputField.h"
#include "engine/text/Label.h"
#include "onboarding/account/ErrorLine.h"
#include "onboarding/account/ForgotPasswordFlow.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconButtons.h"
#include "ui/controls/InputFieldPrimary.h"

namespace Tavro::UI {

// The link's button starts at 22 and is 331 wide, so that its text begins at 32, in line with the
// fields, while the touch area is larger.
static constexpr float linkMargin = 10; // of a link's text within its button

void ScreenLogin::Look(Build b) {
    b.Pin({0.5f, 0}, {375, 112.5f}).Art("mosaic");
    b.At(4, 50, 44, 44, Hold::Top).Add<IconButtonBasicSmallBack>().SetData({.onPointerClicked = [this] {
        if (auto action = data.onClickBack) action();
    }});
    b.At(32, 112, 52, 52, Hold::Top).Art("logo");
    b.At(32, 180, 311, 70, Hold::Top).Translated(Type::title, Tr("Good to see you[br]again"));

    emailInputField = b.At(32, 282, 311, 54, Hold::Top).Add<InputFieldPrimaryGeneric>();
    emailInputField->SetData({.label = localizationContext->GetString("Email"),
                              .autofillType = InputField::Autofill::Email,
                              .contentType = InputField::Content::Email});
    // The error has its own room, from 342 to 362, between the fields, so nothing moves when it
    // appears.
    b.At(32, 342, 311, 20, Hold::Top)
        .Add<ErrorLine>()
        .Watch(*emailInputField, Tr("Enter a valid email address"));

    passwordInputField = b.At(32, 364, 311, 54, Hold::Top).Add<InputFieldPrimaryPassword>();
    // Submitting the password presses the login button, so both ways share the check for a running
    // login.
    passwordInputField->SetData({.label = localizationContext->GetString("Password"),
                                 .onSubmit = [this](const std::string&) { loginButton->DoButtonPressed(); }});
    b.At(32, 424, 311, 20, Hold::Top)
        .Add<ErrorLine>()
        .Watch(*passwordInputField, Tr("At least 8 characters"));
    emailInputField->SetNextField(*passwordInputField);

    auto& forgotten =
        b.At(32 - linkMargin, 448, 311 + 2 * linkMargin, 44, Hold::Top).Add<ButtonText>(ButtonType::LinkBlue);
    // Hands over what is in the email field at the click, valid or not, so the learner needn't
    // type it twice.
    forgotten.SetData(
        {.text = localizationContext->GetString("Forgot your password?"),
         .onPointerClicked = [this] { forgotPasswordFlow->StartForgotPasswordFlow(emailInputField->Text()); },
         .alignment = TextAlign::Left});
    // Takes the button's own style and changes just the size, which keeps the link's colour.
    TextStyle lettering = forgotten.TextLabel().Style();
    lettering.size = Type::bodyBold.size;
    forgotten.TextLabel().SetStyle(lettering);
    loginButton = b.At(32, 512, 311, 52, Hold::Top).Add<ButtonText>(ButtonType::Primary);
    loginButton->SetData({.text = localizationContext->GetString("Log in"),
                          .onPointerClicked = [this] { OnClickedLoginButton(); }});

    forgotPasswordPopover = b.Add<PopoverForgotPassword>();
    forgotPasswordFlow = node.Add<ForgotPasswordFlow>();
}

} // namespace Tavro::UI
