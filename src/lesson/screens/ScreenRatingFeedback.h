#pragma once

#include "engine/scene/Factory.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

class ButtonBase;
class FeedbackForm;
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
    void OnClickSend(const std::string& text);
    void OnClickExit();
    /// False when that has happened before.
    bool HandIn(const std::string& text);
    Routine Return(float delay);

    Inject<Factory<SlidingScreenContainer>> slidingScreenContainerFactory;
    Inject<Factory<ScreenFeedbackThankYou>> thankYouFactory;
    Handle<FeedbackForm> form;
    Handle<ButtonBase> exitButton;
    Handle<SlidingScreenContainer> slidingScreenContainer;
    bool handedIn = false;
    Data data;
};

} // namespace Tavro::UI
