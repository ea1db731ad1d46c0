#include "onboarding/widgets/QuestionnaireInputContainer.h"

#include "core/settings/BuildSettings.h"
#include "core/text/TextUtilities.h"
#include "engine/layout/LinearGroup.h"
#include "onboarding/account/ErrorLine.h"
#include "ui/controls/InputFieldPrimary.h"

#include <stdexcept>

namespace Tavro::UI {

using Kind = Model::QuestionnaireContentsType;

QuestionnaireInputContainer::QuestionnaireInputContainer() = default;
QuestionnaireInputContainer::~QuestionnaireInputContainer() = default;

void QuestionnaireInputContainer::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    column = b.Column({.width = Space::textWidth, .gap = 8});
}

void QuestionnaireInputContainer::SetData(Data next) {
    data = std::move(next);
    column->DestroyChildren();
    inputField = MakeField(Build(*column).Sized(Space::textWidth, 54));
    inputErrorText = Build(*column).Add<ErrorLine>();
    inputErrorText->Watch(*inputField,
                          data.fieldType == Kind::SignupEmail      ? Tr("Enter a valid email address")
                          : data.fieldType == Kind::SignupPassword ? Tr("At least 8 characters")
                                                                   : Tr("This field is required"),
                          Tr("This field is required"));
    inputField->SetText(data.prefillFields && buildSettings->HasTestAccounts() ? TestIdentity() : "");
    auto check = [this] { isValid.Set(inputField->IsValid()); };
    inputField->onChanged.Subscribe(inputField->life, [check](auto&) { check(); });
    check();
}

InputFieldBase& QuestionnaireInputContainer::MakeField(Build place) {
    auto submit = [this](const std::string&) {
        if (Accepts() && data.onSubmitCallback) data.onSubmitCallback();
    };
    auto text = [this](const char* label) { return localizationContext->GetString(label); };
    switch (data.fieldType) {
    case Kind::SignupEmail: {
        auto& field = place.Add<InputFieldPrimaryGeneric>();
        field.SetValidator(emailValidator.Shared());
        field.SetData({.label = text(Tr("Email")),
                       .autofillType = InputField::Autofill::Email,
                       .contentType = InputField::Content::Email,
                       .autoCorrect = true,
                       .onSelected = data.onSelected,
                       .onDeselected = data.onDeselected,
                       .onSubmit = submit});
        return field;
    }
    case Kind::SignupName: {
        auto& field = place.Add<InputFieldPrimaryGeneric>();
        field.SetValidator(nameValidator.Shared());
        field.SetData({.label = text(Tr("First name")),
                       .autofillType = InputField::Autofill::Name,
                       .contentType = InputField::Content::Standard,
                       .autoCorrect = true,
                       .autoUppercase = true,
                       .onSelected = data.onSelected,
                       .onDeselected = data.onDeselected,
                       .onSubmit = submit});
        return field;
    }
    case Kind::SignupPassword: {
        auto& field = place.Add<InputFieldPrimaryPassword>();
        field.SetValidator(passwordValidator.Shared());
        field.SetData({.label = text(Tr("Password")),
                       .onSelected = data.onSelected,
                       .onDeselected = data.onDeselected,
                       .onSubmit = submit,
                       .isNewPassword = true});
        return field;
    }
    default: throw std::out_of_range("Type is not a input type value");
    }
}

bool QuestionnaireInputContainer::Accepts() {
    return inputErrorText->Accepts();
}

/// For testers, who would type the same again and again.
std::string QuestionnaireInputContainer::TestIdentity() const {
    switch (data.fieldType) {
    case Kind::SignupEmail:
        return "abtester_" + TextUtilities::RandomString(*random, 8) + "@" + buildSettings->testAccountDomain;
    case Kind::SignupName: return "AB Tester";
    default: return buildSettings->testAccountPassword;
    }
}

} // namespace Tavro::UI
