#pragma once

#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// A small underlined text, for what the learner rarely needs.
class QuietLink : public ButtonBaseText {
private:
    void Look(Build b) override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void DoOnInteractableChanged(bool interactable) override;
};

} // namespace Tavro::UI
