#pragma once

#include "ui/controls/ButtonBase.h"

namespace Tavro::UI {

/// Makes whatever its node shows a button. It has no look of its own.
class ButtonNoLinkedGraphic : public ButtonBase {
public:
    explicit ButtonNoLinkedGraphic(bool playClickSounds = true) : playClickSounds(playClickSounds) {}

protected:
    void DoOnButtonDown() override {
        if (playClickSounds) audioEffectController->PlayClick(true);
    }
    void DoOnButtonUp() override {}
    void DoOnInteractableChanged(bool) override {}

private:
    bool playClickSounds;
};

} // namespace Tavro::UI
