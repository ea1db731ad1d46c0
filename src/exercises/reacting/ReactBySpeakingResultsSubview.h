#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/reacting/ReactBySpeakingHistory.h"
#include "lesson/ItemRun.h"
#include "lesson/ScreenSubViewBase.h"
#include "lesson/StudyItemEvents.h"
#include "model/content/ReactBySpeakingItem.h"

namespace Tavro::UI {

class ButtonText;

/// The end of a spoken dialogue: what the learner said, which corrects itself, beside an example.
class ReactBySpeakingResultsSubview : public ScreenSubViewBase {
public:
    struct Data {
        ItemRun* run = nullptr; ///< all that is started here ends with it
        Model::Ref<Model::SessionItemResult> results;
        const StudyItemEvents* studyItemEvents = nullptr;
        Model::Ref<Model::SessionItemReactBySpeaking> conversationData;
        std::optional<ReactBySpeakingHistory> history; ///< without one, only the example is shown
        std::function<void()> onContinueSelected;
        bool isInSLT = false;
    };
    /// Before it moves into view.
    void SetData(Data next);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<ButtonText> continueButton;
    Data data;
};

} // namespace Tavro::UI
