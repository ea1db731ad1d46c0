#pragma once

#include "ui/overlays/Tooltips.h"

#include <vector>

namespace Tavro::UI {

/// Shows hints on all pages, one at a time: each new one sends the one before away. Whether a hint was seen
/// before is the `TutorialTracker`'s to say.
class FlowTutorialController {
public:
    static constexpr float WaitUntilTapTip = 5;
    static constexpr float WaitUntilTapPronunciationTip = 7;
    static constexpr float WaitUntilSkipItemTip = 14;
    static constexpr float WaitUntilSkipItemTipMatching = 21;
    static constexpr float WaitUntilSkipItemTipReactBySpeaking = 21;

    /// Forgets the hints of the page before.
    void Init() { activeTooltips.clear(); }
    /// They fade, as soon as the learner does what they are about.
    void HideTooltips();
    /// They fade and are gone.
    void RemoveOldTips();

    // Texts are translated by the caller. Without a target nothing is shown.
    void ShowTooltipTop(TooltipTopOrBottom::Data data);
    void ShowTooltipBottom(TooltipTopOrBottom::Data data);
    void ShowTooltipLeft(TooltipLeft::Data data);
    void ShowTooltipRight(TooltipRight::Data data);
    void ShowTooltipLeft_ArrowRightBottom(TooltipWithCornerArrow::Data data);
    void ShowTooltipLeft_ArrowRightTop(TooltipWithCornerArrow::Data data);
    void ShowTooltipRight_ArrowTopLeft(TooltipWithCornerArrow::Data data);
    void ShowTooltipRight_ArrowLeftBottom(TooltipWithCornerArrow::Data data);
    void ShowTooltipTopBubble(TooltipTopBubble::Data data);
    void ShowTooltipTopBubble(const std::string& text, Node& target, TooltipPivot pivot = TooltipPivot::Top,
                              bool showClickIndicator = false);

    // ---- Who plays the model answer again and again is told not to.
    void IncreaseListeningCount() { ++listeningCount; }
    void ClearListeningCount() { listeningCount = 0; }
    bool ShouldShowListeningWarning() const { return listeningCount > untilListening; }

private:
    static constexpr int untilListening = 4;

    template<class Tooltip>
    Tooltip* Make(const Factory<Tooltip>& factory, const Handle<Node>& target);
    template<class Tooltip>
    void Show(const Factory<Tooltip>& factory, typename Tooltip::Data data);

    Inject<Factory<TooltipTopOrBottom>, "Top"> tooltipTopFactory;
    Inject<Factory<TooltipTopOrBottom>, "Bottom"> tooltipBottomFactory;
    Inject<Factory<TooltipLeft>> tooltipLeftFactory;
    Inject<Factory<TooltipRight>> tooltipRightFactory;
    Inject<Factory<TooltipTopBubble>> tooltipTopBubbleFactory;
    Inject<Factory<TooltipWithCornerArrow>> tooltipLeft_ArrowRightBottomFactory;
    Inject<Factory<TooltipWithCornerArrow>, "ArrowUp"> tooltipLeft_ArrowRightTopFactory;
    Inject<Factory<TooltipWithCornerArrow>, "ArrowTopLeftCorner"> tooltipRight_ArrowTopLeftFactory;
    Inject<Factory<TooltipWithCornerArrow>, "ArrowLeftBottom"> tooltipRight_ArrowLeftBottomFactory;

    std::vector<Handle<TooltipBase>> activeTooltips;
    int listeningCount = 0;
};

} // namespace Tavro::UI
