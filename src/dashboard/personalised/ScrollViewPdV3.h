#pragma once

#include "dashboard/shared/ScrollViewBase.h"

namespace Tavro::UI {

/// The page of a personalised dashboard: all that scrolls, whatever layout fills it.
class ScrollViewPdV3 : public ScrollViewBase {
public:
    /// Empty, for a new layout; at its top.
    Build Clear();
    ScrollArea& Area() const { return *scrollRect; }

private:
    void Look(Build b) override;

    Handle<Node> block;
};

} // namespace Tavro::UI
