#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// What stands below a role-play that is over: an icon, a title beside it, and the rest under both.
class RoleplayBotResultPanel : public View {
protected:
    /// Overrides begin with it, and add the rest to the same column.
    void Look(Build b) override;

    Handle<Node> iconPlace;
    Handle<Label> title;
};

} // namespace Tavro::UI
