#pragma once

#include "engine/scene/Component.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// For what stands at the top of a page that scrolls: while the page is pulled down, it grows from its lower
/// edge, so that it still reaches the screen's upper one.
class KeepsToTop : public Component {
private:
    void OnCreated() override;
    void OnFirstFrame() override;
};

} // namespace Tavro::UI
