#pragma once

#include "engine/draw/Shape.h"
#include "ui/controls/ButtonBase.h"

namespace Tavro::UI {

/// A row of a menu that is pressed as a whole. What stands on it is its owner's business.
class RowButton : public ButtonBase {
private:
    void Look(Build b) override { background = b.Inset({}).Fill({.corners = Corners::All(Radius::option)}); }
    void DoOnButtonDown() override { audioEffectController->PlayClick(true); }
    void DoOnButtonUp() override {}
    void DoOnInteractableChanged(bool) override {}
};

} // namespace Tavro::UI
