#pragma once

#include "dashboard/personalised/ProgressDot.h"

namespace Tavro::UI {

/// Names a day below its dot.
class ProgressDay : public View {
public:
    using ProgressState = ProgressDot::DotState;
    void SetData(const std::string& text, ProgressState state);
    void MarkAsDone();

private:
    void Look(Build b) override;

    Handle<Label> label;
};

} // namespace Tavro::UI
