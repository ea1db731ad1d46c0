/*
 * Places tooltips beside their targets and keeps handles to them, so that a new one can send the
 * earlier ones away. The ShowTooltip methods settle the pivot where their form needs it and go
 * through Make, which turns down an unusable target, hides what is shown and creates the new
 * tooltip. Its data is set before it is shown. Hidden tooltips stay in the list until
 * RemoveOldTips or Init empties it.
 */
#include "lesson/FlowTutorialController.h"

namespace Tavro::UI {

void FlowTutorialController::HideTooltips() {
    // A handle may be empty by now, if its tooltip has gone with its page.
    for (auto& tooltip : activeTooltips)
        if (tooltip) tooltip->Hide();
}

void FlowTutorialController::RemoveOldTips() {
    for (auto& tooltip : activeTooltips)
        if (tooltip) tooltip->Hide(false, true);
    activeTooltips.clear();
}

template<class Tooltip>
Tooltip* FlowTutorialController::Make(const Factory<Tooltip>& factory, const Handle<Node>& target) {
    // The tooltip becomes a sibling of its target, so a target without a parent offers no place
    // for it. This is checked before anything is hidden: a call that shows nothing leaves the
    // present hint alone.
    if (!target || !target->Parent()) return nullptr;
    HideTooltips();
    Tooltip& tooltip = factory.Create(*target->Parent());
    activeTooltips.emplace_back(tooltip);
    return &tooltip;
}

template<class Tooltip>
void FlowTutorialController::Show(const Factory<Tooltip>& factory, typename Tooltip::Data data) {
    Tooltip* tooltip = Make(factory, data.target);
    if (!tooltip) return;
    tooltip->SetData(std::move(data));
    tooltip->Show();
}

void FlowTutorialController::ShowTooltipTop(TooltipTopOrBottom::Data data) {
    // Only Bottom is accepted from the caller; other values become Top.
    if (data.pivotY != TooltipPivot::Bottom) data.pivotY = TooltipPivot::Top;
    Show(*tooltipTopFactory, std::move(data));
}

void FlowTutorialController::ShowTooltipBottom(TooltipTopOrBottom::Data data) {
    data.pivotY = TooltipPivot::Bottom;
    Show(*tooltipBottomFactory, std::move(data));
}

void FlowTutorialController::ShowTooltipLeft(TooltipLeft::Data data) {
    Show(*tooltipLeftFactory, std::move(data));
}

void FlowTutorialController::ShowTooltipRight(TooltipRight::Data data) {
    Show(*tooltipRightFactory, std::move(data));
}

void FlowTutorialController::ShowTooltipLeft_ArrowRightBottom(TooltipWithCornerArrow::Data data) {
    Show(*tooltipLeft_ArrowRightBottomFactory, std::move(data));
}

void FlowTutorialController::ShowTooltipLeft_ArrowRightTop(TooltipWithCornerArrow::Data data) {
    data.pivotX = TooltipPivot::Right;
    Show(*tooltipLeft_ArrowRightTopFactory, std::move(data));
}

void FlowTutorialController::ShowTooltipRight_ArrowTopLeft(TooltipWithCornerArrow::Data data) {
    data.pivotX = TooltipPivot::Right;
    Show(*tooltipRight_ArrowTopLeftFactory, std::move(data));
}

void FlowTutorialController::ShowTooltipRight_ArrowLeftBottom(TooltipWithCornerArrow::Data data) {
    Show(*tooltipRight_ArrowLeftBottomFactory, std::move(data));
}

void FlowTutorialController::ShowTooltipTopBubble(TooltipTopBubble::Data data) {
    TooltipTopBubble* tooltip = Make(*tooltipTopBubbleFactory, data.target);
    if (!tooltip) return;
    // Target and anchor are taken out before the data is moved away. The reference is to the node
    // itself, not to the handle in the data, so it stays good after the move.
    Node& target = *data.target;
    Vec2 anchor = data.worldAnchorPoint;
    tooltip->SetData(std::move(data));
    tooltip->Show(target, anchor);
}

void FlowTutorialController::ShowTooltipTopBubble(const std::string& text, Node& target, TooltipPivot pivot,
                                                  bool showClickIndicator) {
    TooltipTopBubble* tooltip = Make<TooltipTopBubble>(*tooltipTopBubbleFactory, target);
    if (!tooltip) return;
    tooltip->SetData({.text = text});
    tooltip->Show(TooltipBase::Placement{.target = target,
                                         .showPrimaryClickIndicator = showClickIndicator,
                                         .pivotY = pivot,
                                         .offset = {0, 10}});
}

} // namespace Tavro::UI
