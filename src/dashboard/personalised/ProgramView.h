#pragma once

#include "model/service/PersonalizedDashboard.h"
#include "ui/View.h"

namespace Tavro::UI {

/// The programme of the first version, a row for each level.
class ProgramView : public View {
public:
    void SetData(const Model::Ref<Model::UserProgram>& userProgram);
};

} // namespace Tavro::UI
