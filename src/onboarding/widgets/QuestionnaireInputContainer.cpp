/*
 * Builds one input field with its error line for the e-mail address, name or password of a
 * sign-up. SetData starts from an empty view each time: MakeField picks the field, its label and
 * its validator by type, and the error line is then set to watch it. Submitting goes through
 * Accepts, so the caller's callback isn't reached with text that was refused. isValid follows the
 * field's changes for whoever observes it.
 */
#include "onboarding/widgets/QuestionnaireInputContainer.h"

#include "core/settings/BuildSettings.h"
#include "onboarding/account/ErrorLine.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/pages/PageColumn.h"

#include <stdexcept>

namespace Tavro::UI {

using Kind = Model::QuestionnaireContentsType;

static constexpr float aboveError = 8;

void QuestionnaireInputContainer::Look(Build b) {
    TextColumn(b, aboveError);
}

void QuestionnaireInputContainer::SetData(Data next) {
    data = std::move(next);
    node.DestroyChildren();
    inputField = MakeField();
    inputErrorText = Build(node).Add<ErrorLine>();
    inputErrorText->Watch(*inputField,
                          data.fieldType == Kind::SignupEmail      ? Tr("Enter a valid email address")
                          : data.fieldType == Kind::SignupPassword ? Tr("At least 8 characters")
                                                                   : Tr("This field is required"),
                          Tr("This field is required"));
    // Test text needs a build with test accounts, and besides that either debug mode or the
    // caller's prefillFields.
    bool isTest = (data.prefillFields || buildSettings->isDebugMode) && buildSettings->HasTestAccounts();
    if (isTest) inputField->SetText(TestIdentity());
    // Bound to the field's life, so it ends with a field that a later SetData destroys.
    inputField->onChanged.Subscribe(inputField->life, [this](auto&) { isValid.Set(inputField->IsValid()); });
}

InputFieldBase& QuestionnaireInputContainer::MakeField() {
    auto submit = [this](const std::string&) {
        if (!Accepts()) return;
        // Calls a copy, because the callback may lead to another SetData or remove this view, and
        // the stored function would then vanish while it runs.
        if (auto callback = data.onSubmitCallback) callback();
    };
    auto make = [&](const char* label, InputField::Autofill autofill, InputField::Content content,
                    std::shared_ptr<Validator> validator) -> InputFieldBase& {
        auto& field = Build(node).Add<InputFieldPrimaryGeneric>();
        field.SetValidator(std::move(validator));
        field.SetData({.label = localizationContext->GetString(label),
                       .autofillType = autofill,
                       .contentType = content,
                       .autoCorrect = true,
                       .autoUppercase = content == InputField::Content::Standard,
                       .onDeselected = data.onDeselected,
                       .onSubmit = submit});
        return field;
    };
    switch (data.fieldType) {
    case Kind::SignupEmail:
        return make(Tr("Email"), InputField::Autofill::UserName, InputField::Content::Email,
                    emailValidator.Shared());
    case Kind::SignupName:
        return make(Tr("First name"), InputField::Autofill::Name, InputField::Content::Standard,
                    nameValidator.Shared());
    case Kind::SignupPassword: {
        auto& field = Build(node).Add<InputFieldPrimaryPassword>();
        field.SetValidator(passwordValidator.Shared());
        field.SetData({.label = localizationContext->GetString("Password"),
                       .onDeselected = data.onDeselected,
                       .onSubmit = submit,
                       .isNewPassword = true});
        return field;
    }
    // Thrown after SetData has stored the new data and cleared the view, so no field is left.
    default: throw std::out_of_range("Type is not a input type value");
    }
}

std::string QuestionnaireInputContainer::InputValue() const {
    // Spaces may be part of a password, so it is taken as typed.
    if (data.fieldType == Kind::SignupPassword) return inputField->Text();
    // " Ann " gives "Ann", but blanks alone come back as typed rather than as empty text.
    std::string trimmed = inputField->TrimmedText();
    return trimmed.empty() ? inputField->Text() : trimmed;
}

bool QuestionnaireInputContainer::Accepts() {
    return inputErrorText->Accepts();
}

/// For testers, who would type the same again and again.
std::string QuestionnaireInputContainer::TestIdentity() const {
    switch (data.fieldType) {
    case Kind::SignupEmail: return buildSettings->NewTestersAddress(*random);
    case Kind::SignupName: return "AB Tester";
    // Stands for the password, as MakeField has already thrown for the types that aren't typed.
    default: return buildSettings->testAccountPassword;
    }
}

} // namespace Tavro::UI
