#pragma once

#include "core/analytics/TavroAnalytics.h"
#include "core/localisation/LocalizationContext.h"
#include "engine/reactive/Property.h"
#include "exercises/roleplay/RoleplayBotResultPanel.h"
#include "ui/screens/TavroEventSystem.h"

#include <optional>

namespace Engine {
class ScrollArea;
}

namespace Tavro::UI {

class ButtonText;
class QuietLink;
class RoleplayBotRollingTitle;
class Sparkle;

/// Offers the feedback that was written for this conversation. The learner waits a little for it in any case.
class RoleplayBotResultFeedbackPanel : public RoleplayBotResultPanel {
public:
    struct Data {
        Handle<ScrollArea> scrollRect;     ///< the chat, in which this panel is the last part
        std::function<bool()> isListening; ///< to the chat: the feedback waits
        std::function<void()> onClickFeedback;
        std::function<void()> onClickInaccurateFeedback;
    };
    void SetData(Data next);
    /// In markdown; empty when there is none to be had. May come before the learner asks for it.
    void SetFeedbackReceived(const std::string& text) { feedback.Set(text); }

private:
    void Look(Build b) override;
    void OnGetFeedbackClick();
    Routine AwaitFeedback();
    void ShowFeedback(const std::string& text);

    Inject<LocalizationContext> localizationContext;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<TavroEventSystem> tavroEventSystem;

    Handle<Sparkle> sparkle;
    Handle<Node> offer;
    Handle<ButtonText> getFeedbackButton;
    Handle<RoleplayBotRollingTitle> processing;
    Handle<Node> feedbackReceived;
    Handle<Label> feedbackReceivedText;
    Handle<Node> inaccurateFeedbackContainer; ///< who wrote it, and where to complain
    Handle<QuietLink> inaccurateButton;
    Property<std::optional<std::string>> feedback; ///< nothing until it is there
    Data data;
};

} // namespace Tavro::UI
