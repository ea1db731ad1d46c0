#pragma once

#include "client/Validator.h"
#include "core/localisation/LocalizationContext.h"
#include "lesson/ScreenSubViewBase.h"
#include "ui/controls/TextArea.h"

namespace Tavro::UI {

class ButtonText;

/// Room to say what is wrong with the feedback. It thanks, and leads back by itself.
class RoleplayBotFeedbackSubview : public ScreenSubViewBase {
public:
    struct Data {
        std::string title;
        std::string description; ///< stands in the field until the learner writes
        std::function<void()> onGiveFeedbackComplete;
    };
    /// Empty each time.
    void SetData(Data next);

private:
    void Look(Build b) override;
    void OnClickSend();

    Inject<LocalizationContext> localizationContext;
    Inject<Validator, "general"> generalValidator;
    Handle<Label> title;
    Handle<TextAreaPrimary> feedbackTextArea;
    Handle<ButtonText> sendButton;
    Data data;
};

} // namespace Tavro::UI
