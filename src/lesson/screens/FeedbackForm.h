#pragma once

#include "client/Validator.h"
#include "core/localisation/LocalizationContext.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/TextArea.h"

namespace Tavro::UI {

/// Room for what the learner wants to tell, and a button that hands it in. Covers its screen.
class FeedbackForm : public View {
public:
    /// The button stands higher than usual, to leave some room below.
    explicit FeedbackForm(float roomBelow = 0) : roomBelow(roomBelow) {}

    struct Data {
        std::string title;
        std::string description; ///< stands in the field until the learner writes
        std::function<void(const std::string& text)> onSend;
    };
    /// Empty each time.
    void SetData(Data next);

private:
    void Look(Build b) override;
    void KeepAboveKeyboard();

    Inject<KeyboardHeightHandler> keyboardHeightHandler;
    Inject<LocalizationContext> localizationContext;
    Inject<Validator, "general"> validator;
    float roomBelow;
    Handle<Label> title;
    Handle<TextAreaPrimary> feedbackTextArea;
    Handle<Node> sendButtonPlace;
    Handle<ButtonText> sendButton;
    TweenSlot lift;
};

} // namespace Tavro::UI
