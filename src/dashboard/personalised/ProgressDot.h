#pragma once

#include "ui/View.h"
#include "ui/widgets/RoundsInSight.h"

namespace Tavro::UI {

/// A day or a week of the programme as a dot. The current one pulses.
class ProgressDot : public View {
public:
    enum class DotState { Undone, Active, Done };
    void SetData(DotState state);
    /// So that the dot ends small.
    void StopAnimationAfterCurrentLoop();

private:
    void Look(Build b) override;
    Tween AnimateActiveDot();

    Handle<Shape> blueRect;
    Handle<Node> whiteRect;
    Handle<RoundsInSight> pulse;
};

} // namespace Tavro::UI
