#pragma once

#include "core/localisation/LocalizationContext.h"
#include "lesson/ScreenSubViewBase.h"
#include "model/service/WritingAnalysis.h"

#include <optional>

namespace Tavro::UI {

class ButtonText;
class NlpWritingCorrectionTooltip;
class NlpWritingFeedback;
class NlpWritingHighlightedUserInput;
class NlpWritingScoreBar;
class ScreenSkeleton;
class SoftScroll;
class SwipeIndicator;

/// The learner's text with its score and its mistakes. Until these are there, it shows that it waits.
class NlpWritingResultsView : public ScreenSubViewBase {
public:
    struct Data {
        std::function<void()> onContinue; ///< not before there are results
        bool shouldUseEnglishAndShowDetailedFeedback = false;
        std::function<void()> onHighlightedWordSelected;
        std::function<void()> onAttemptedWallOfTextInteraction;
        bool isSlt = false;
    };
    void SetData(Data next);
    /// The response has a grade.
    void SetResults(const Model::Ref<Model::NlpWritingResponse>& response);
    /// The score waits for it.
    void AllowPlayScoreAnimation();

private:
    void Look(Build b) override;
    void OnActivated() override { isInView = false; }
    void OnMovedInView() override;
    void ShowScore();

    Inject<LocalizationContext> localizationContext;
    Handle<SoftScroll> scroll;
    Handle<Label> titleFeedback;
    Handle<Label> scoreCategoryText;
    Handle<NlpWritingScoreBar> scoreBar;
    Handle<NlpWritingHighlightedUserInput> highlightedUserInput;
    Handle<NlpWritingFeedback> writingFeedback;
    Handle<NlpWritingCorrectionTooltip> correctionTooltip;
    Handle<ButtonText> continueButton;
    Handle<ScreenSkeleton> skeleton;
    Handle<SwipeIndicator> swipe; ///< there is more below

    Data data;
    // The score counts up when it is there and all of these are true.
    std::optional<float> score;
    bool isInView = false;
    bool isUncovered = false;
    bool isAllowed = false;
};

} // namespace Tavro::UI
