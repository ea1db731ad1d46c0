#pragma once

#include "core/device/KeyboardHeightHandler.h"
#include "core/log/Logger.h"
#include "ui/overlays/Popover.h"

namespace Tavro::UI {

class InputFieldPrimaryGeneric;
class KeyboardLift;

/// Asks for the address that gets a link to log in with. The sheet stands above the keyboard.
class PopoverForgotPassword : public Popover {
public:
    struct Texts {
        const char* title;
        const char* description;
    };
    PopoverForgotPassword();
    explicit PopoverForgotPassword(const Texts& texts) : texts(texts) {}

    void SetData(Data next);
    void Show() override;
    void Hide() override;
    void ForceHide() override;

    InputFieldPrimaryGeneric& EmailField() const { return *inputField; }
    ButtonText& SendButton() const { return *sendButton; }

private:
    static constexpr Logger log = LogFactory::Create<PopoverForgotPassword>();

    void LookOfSheet(Build sheet) override;
    void OnCreated() override;
    void OnKeyboardHeightChanged(float ratio);

    Texts texts;
    Inject<KeyboardHeightHandler> keyboardHeightHandler;
    Handle<InputFieldPrimaryGeneric> inputField;
    Handle<ButtonText> sendButton;
    Handle<KeyboardLift> lift;
};

/// The same for a sign-up whose address has an account already.
class PopoverAccountExists : public PopoverForgotPassword {
public:
    PopoverAccountExists();
};

} // namespace Tavro::UI
