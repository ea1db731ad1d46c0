#pragma once

#include "client/Validator.h"
#include "core/localisation/LocalizationContext.h"
#include "engine/scene/Factory.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/TextArea.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

class ScreenFeedbackThankYou;
class SlidingScreenContainer;

/// Room for what the learner wants to tell. Sending it ends with thanks, and either way leads back.
class ScreenRatingFeedback : public Screen {
public:
    struct Data {
        std::string title;
        std::string description; ///< stands in the field until the learner writes
        /// Told once: by the button with the text, by the exit with nothing.
        std::function<void(const std::string& text)> onSendFeedback;
        std::function<void()> onReturnToDashboard;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;
    void OnClickSend();
    void OnClickExit();
    /// False when that has happened before.
    bool HandIn(const std::string& text);
    Routine Return(float delay);

    Inject<LocalizationContext> localizationContext;
    Inject<Validator, "general"> validator;
    Inject<Factory<SlidingScreenContainer>> slidingScreenContainerFactory;
    Inject<Factory<ScreenFeedbackThankYou>> thankYouFactory;
    Handle<Label> title;
    Handle<TextAreaPrimary> feedbackTextArea;
    Handle<ButtonText> sendButton;
    Handle<ButtonBase> exitButton;
    Handle<SlidingScreenContainer> slidingScreenContainer;
    bool handedIn = false;
    Data data;
};

} // namespace Tavro::UI
