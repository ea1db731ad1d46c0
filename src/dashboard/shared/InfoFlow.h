#pragma once

#include "core/util/BoundAction.h"

namespace Tavro::UI {

/// The pages that a dashboard's info cards open. Bound by whoever has the pages; without it there are none.
class InfoFlow {
public:
    virtual ~InfoFlow() = default;

    struct Data {
        BoundAction<> onMoveBackToDashboard; ///< it leads to no further page
        BoundAction<> onBackButton;          ///< without it, the first page can't be left
    };
    /// The page with this number, off the screen until it is animated in.
    virtual void Start(int questionID, Data data) = 0;
    virtual void AnimateIn() = 0;
    // Out, and gone then.
    virtual void AnimateOut() = 0;
    virtual void AnimateOutLeft() = 0;
    virtual void HideAndClear() = 0;
};

} // namespace Tavro::UI
