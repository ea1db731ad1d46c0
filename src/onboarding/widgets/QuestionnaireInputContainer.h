#pragma once

#include "client/Validator.h"
#include "core/localisation/LocalizationContext.h"
#include "engine/device/Random.h"
#include "model/service/QuestionnaireContents.h"
#include "ui/View.h"
#include "ui/controls/InputFieldBase.h"

namespace Tavro {
struct BuildSettings;
}

namespace Tavro::UI {

class ErrorLine;

/// One thing that a new learner types: the first name, the e-mail address or the password.
class QuestionnaireInputContainer : public View {
public:
    struct Data {
        Model::QuestionnaireContentsType fieldType{}; ///< throws for any that isn't typed
        std::function<void()> onSubmitCallback;       ///< by the keyboard, and the text is valid
        bool prefillFields = false;                   ///< with a test identity, where the build has them
        std::function<void()> onDeselected;
    };
    void SetData(Data next);
    std::string InputValue() const;
    /// False when something is wrong, which the error line tells then.
    bool Accepts();
    const Property<bool>& IsValid() const { return isValid; }
    /// A touch there doesn't take the keyboard away.
    void StaySelectedOn(Node& node) { inputField->StaySelectedOn(node); }

private:
    void Look(Build b) override;
    InputFieldBase& MakeField();
    std::string TestIdentity() const;

    Inject<LocalizationContext> localizationContext;
    Inject<Validator, "email"> emailValidator;
    Inject<Validator, "name"> nameValidator;
    Inject<Validator, "password"> passwordValidator;
    Inject<const BuildSettings> buildSettings;
    Inject<Random> random;
    Handle<InputFieldBase> inputField;
    Handle<ErrorLine> inputErrorText;
    Property<bool> isValid{false};
    Data data;
};

} // namespace Tavro::UI
