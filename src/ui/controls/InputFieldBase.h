#pragma once

#include "client/Validator.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "ui/Tint.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Engine {
class InputField;
}

namespace Tavro::UI {

/// A field of one line. Its label stands in it and rises when the field is selected or filled.
class InputFieldBase : public View {
public:
    std::string Text() const;
    /// Without the blank that keyboards add to the addresses and names that they suggest.
    std::string TrimmedText() const;
    virtual void SetText(std::string_view text);
    /// Without a validator, anything but nothing is valid.
    bool IsValid() const;
    void SetValidator(std::shared_ptr<Validator> next) { validator = std::move(next); }

    /// Opens the keyboard.
    void Select();
    void Deselect();
    /// Where the keyboard's key leads.
    void SetNextField(InputFieldBase& next);
    /// A touch there, such as on a link that belongs to the field, doesn't take the keyboard away.
    void StaySelectedOn(Node& other);
    /// Red while the screen shows an error line for it.
    void SetError(bool error);

    Property<std::string> onChanged;
    Event<> onEndEditing;

    // At once, for fields that are filled by code.
    void ForceExpand() { SetRaised(1); }
    void ForceShrink() { SetRaised(0); }

protected:
    struct Callbacks {
        std::function<void()> onSelected;
        std::function<void()> onDeselected;
        std::function<void(std::string)> onSubmit;
    };

    void Look(Build b) override;
    void OnCreated() override;
    void SetLabel(std::string_view text);
    void CheckExpansionState();
    /// At the right end of the field.
    Build IconPlace() const;

    virtual void DoOnSelect() {}
    virtual void DoOnDeselect() {}
    virtual void DoOnValueChanged() {}

    Handle<InputField> inputField;
    Callbacks callbacks;

private:
    void OnSelect();
    void OnDeselect();
    float Raised() const { return raised; }
    void SetRaised(float share);
    void ShowColours();

    Inject<AnimationParams> animationParams;
    std::shared_ptr<Validator> validator;
    Handle<Label> inputLabel;
    Tint labelTint;
    Tint underline;
    TweenSlot rise;
    float raised = 0;
    bool hasError = false;
};

} // namespace Tavro::UI
