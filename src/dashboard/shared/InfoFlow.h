#pragma once

#include "core/util/BoundAction.h"

namespace Tavro::UI {

/// The pages that a dashboard's info cards open. Bound by whoever has the pages; without it there are none.
///
///     infoFlow->Start(card.flowId, {.onMoveBackToDashboard = {*this, [this] { infoFlow->AnimateOut(); }}});
///     infoFlow->AnimateIn();
class InfoFlow {
public:
    virtual ~InfoFlow() = default;

    struct Data {
        BoundAction<> onMoveBackToDashboard; ///< it leads to no further page; the last one is still there
        BoundAction<> onBackButton;          ///< without it, there is no such button
    };
    /// The page with this number, at once. Without such a page the flow is over at once, too.
    virtual void Start(int questionID, Data data) = 0;
    /// Slides in what `Start` has shown.
    virtual void AnimateIn() = 0;
    /// Out, and gone then.
    virtual void AnimateOut() = 0;
    /// The same to the right: what it had come over returns from the left.
    virtual void AnimateOutLeft() = 0;
    virtual void HideAndClear() = 0;
};

} // namespace Tavro::UI
