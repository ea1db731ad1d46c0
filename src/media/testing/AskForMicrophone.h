/*
 * Stands in for the microphone access screen with two plain buttons, so that samples and tests can
 * take either way by a click.
 */
#pragma once

#include "media/recording/MicrophoneAccessScreen.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// Two buttons, "Continue" and "Cancel", in place of the lesson's screen.
class AskForMicrophone : public MicrophoneAccessScreen {
public:
    // Each callback is moved into its button, which from then on owns it. The returned node is the
    // page that holds both buttons.
    Node& Show(Node& parent, std::function<void()> onClickContinue,
               std::function<void()> onClickCancel) override {
        Build screen = Build(parent).Named("AskForMicrophone").Plate(Plate::page);
        screen.At(32, 100, 311, 52)
            .Add<ButtonText>(ButtonType::Primary)
            .SetData({.text = "Continue", .onPointerClicked = std::move(onClickContinue)});
        screen.At(32, 200, 311, 52)
            .Add<ButtonText>(ButtonType::Basic)
            .SetData({.text = "Cancel", .onPointerClicked = std::move(onClickCancel)});
        return screen;
    }
};

} // namespace Tavro::UI
