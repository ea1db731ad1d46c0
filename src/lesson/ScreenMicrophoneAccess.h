/*
 * Declares a page with two choices about the microphone, and the class that opens it through the
 * recording code's interface.
 */
#pragma once

#include "core/localisation/LocalizationContext.h"
#include "media/recording/MicrophoneAccessScreen.h"
#include "ui/controls/ButtonText.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

class ScreenMicrophoneAccess : public Screen {
public:
    // One callback for each button; SetData moves them on, so the struct is used up.
    struct Data {
        std::function<void()> onClickContinue;
        std::function<void()> onClickCancel;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;

    Handle<ButtonText> continueButton;
    Handle<ButtonText> cancelButton;
    Inject<LocalizationContext> localizationContext;
};

/// Shows it to those who record.
class MicrophoneAccessPage : public MicrophoneAccessScreen {
public:
    // Returns the node rather than the screen, so callers needn't know the screen's class.
    Node& Show(Node& parent, std::function<void()> onClickContinue,
               std::function<void()> onClickCancel) override;
};

} // namespace Tavro::UI
