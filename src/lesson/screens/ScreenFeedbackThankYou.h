#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/AudioEffectController.h"
#include "ui/controls/ButtonText.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

class Celebration;

/// Thanks for what the learner told.
class ScreenFeedbackThankYou : public Screen {
public:
    struct Data {
        bool autoContinue = false; ///< whoever shows the page goes on by itself, so there is no button
        std::function<void()> onClickContinue;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;
    Routine PlayThankYou();

    Inject<LocalizationContext> localizationContext;
    Inject<AudioEffectController> audioEffectController;
    Handle<Celebration> celebration;
    Handle<ButtonText> continueButton;
};

} // namespace Tavro::UI
