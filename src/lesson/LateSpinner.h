#pragma once

#include "engine/motion/Owner.h"
#include "ui/overlays/Spinner.h"

namespace Tavro::UI {

/// A spinner for what is mostly there at once: it comes only after a second.
class LateSpinner : public Owner {
public:
    /// `onShown` gives back what was blocked until then.
    void Begin(Node& parent, std::function<void()> onShown);
    void End();

private:
    Routine ShowLater(Handle<Node> parent, std::function<void()> onShown);

    OwnSpinner spinner;
    RoutineSlot waiting;
};

} // namespace Tavro::UI
