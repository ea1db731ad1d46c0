#pragma once

#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// The quiet link with which a learner says that they can't listen or speak at the moment.
class CannotNowButton : public ButtonBaseText {
private:
    void Look(Build b) override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void DoOnInteractableChanged(bool interactable) override;
};

} // namespace Tavro::UI
