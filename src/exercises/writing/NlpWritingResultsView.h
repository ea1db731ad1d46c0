#pragma once

#include "core/localisation/LocalizationContext.h"
#include "lesson/ItemRun.h"
#include "lesson/ScreenSubViewBase.h"
#include "model/service/WritingAnalysis.h"

namespace Tavro::UI {

class ButtonText;

/// The learner's text with its score and its mistakes. Until these are there, it shows that it waits.
class NlpWritingResultsView : public ScreenSubViewBase {
public:
    struct Data {
        ItemRun* run = nullptr;           ///< all that is started here ends with it
        std::function<void()> onContinue; ///< not before there are results
        bool shouldUseEnglishAndShowDetailedFeedback = false;
        std::function<void()> onHighlightedWordSelected;
        std::function<void()> onAttemptedWallOfTextInteraction;
        bool isSlt = false;
    };
    void SetData(Data next);
    void SetResults(const Model::Ref<Model::NlpWritingResponse>& response);
    /// The score waits for it.
    void AllowPlayScoreAnimation();

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<Label> titleFeedback;
    Handle<ButtonText> continueButton;
    Data data;
};

} // namespace Tavro::UI
