#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// One line, in which the steps of writing the feedback roll by.
class RoleplayBotRollingTitle : public View {
public:
    /// Over when each step could be read. The last one stays.
    Routine Roll();

private:
    void Look(Build b) override;

    Handle<Engine::Group> canvasGroup;
    std::vector<Handle<Node>> titles;
};

} // namespace Tavro::UI
