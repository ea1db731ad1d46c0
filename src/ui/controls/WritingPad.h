#pragma once

#include "core/device/KeyboardHeightHandler.h"
#include "engine/inject/Inject.h"
#include "ui/View.h"

namespace Engine {
class InputField;
}

namespace Tavro::UI {

/// A quiet plate to write several lines on. Its column or row says how high it is; it asks for the height of
/// its text.
class WritingPad : public View {
public:
    std::string Text() const;
    /// Stands there as long as nothing is written.
    void SetPlaceholder(std::string_view text);
    void ClearInput();
    InputField& UserInputField() const { return *inputField; }

protected:
    WritingPad(const Type& lettering, Edges margins) : lettering(lettering), margins(margins) {}

    void Look(Build b) override;
    void OnCreated() override;
    virtual void OnValueChanged(const std::string& text);
    virtual void DoOnSelect() {}
    virtual void DoOnDeselect() {}

    Inject<KeyboardHeightHandler> keyboardHeightHandler;
    Handle<InputField> inputField;

private:
    Type lettering;
    Edges margins;
    Handle<Label> placeholder;
};

} // namespace Tavro::UI
