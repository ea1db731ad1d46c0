#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"

namespace Engine {
class ScrollArea;
}

namespace Tavro::UI {

class ButtonText;

/// Offers the feedback that was written for this conversation. The learner waits a little for it in any case.
class RoleplayBotResultFeedbackPanel : public View {
public:
    struct Data {
        Handle<ScrollArea> scrollRect; ///< the chat, in which this panel is the last part
        std::function<void()> onClickFeedback;
        std::function<void()> onClickInaccurateFeedback;
    };
    void SetData(Data next);
    /// In markdown; empty when there is none to be had.
    void SetFeedbackReceived(const std::string& text);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<Label> title;
    Handle<Label> description;
    Handle<ButtonText> getFeedbackButton;
    Handle<Label> feedbackReceivedText;
    Handle<ButtonText> inaccurateButton;
    Data data;
};

} // namespace Tavro::UI
