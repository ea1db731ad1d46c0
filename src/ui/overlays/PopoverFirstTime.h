#pragma once

#include "ui/overlays/Popover.h"

namespace Tavro::UI {

/// Explains the easy choice exercise to those who see it for the first time.
class PopoverFirstTime : public Popover {
private:
    void LookOfSheet(Build sheet) override;
};

} // namespace Tavro::UI
