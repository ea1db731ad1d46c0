#pragma once

#include "engine/scene/Component.h"

namespace Engine {

/// Shows which part of its content a scroll area has in view. Its node is inactive while all of it is.
class ScrollBar : public Component {
public:
    explicit ScrollBar(Axis axis = Axis::Vertical);

    Axis axis;
    /// Runs along the bar. It comes without a look.
    Node& thumb;

    /// In shares of the content, counted from its start. May be outside of 0..1.
    void Show(float from, float to);
};

} // namespace Engine
