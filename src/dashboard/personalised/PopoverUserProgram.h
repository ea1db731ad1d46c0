#pragma once

#include "model/service/PersonalizedDashboardV3.h"
#include "ui/overlays/Popover.h"

namespace Tavro::UI {

/// Explains the programme level by level.
class PopoverUserProgram : public Popover {
public:
    /// Once.
    void SetData(const Model::Ref<Model::UserProgramV3Detail>& userProgramDetail);

private:
    void LookOfSheet(Build sheet) override;

    Handle<Label> title;
    Handle<Node> rows;
};

} // namespace Tavro::UI
