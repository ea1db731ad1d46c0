#pragma once

#include "core/localisation/LocalizationContext.h"
#include "lesson/LessonFeedback.h"
#include "lesson/ScreenSubViewBase.h"
#include "ui/AudioEffectController.h"
#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {

class FeedbackForm;
class IconBadgeCompleteTick;
class QuietLink;

/// Room to say what is wrong with the feedback. It thanks, and leads back by itself.
class RoleplayBotFeedbackSubview : public ScreenSubViewBase {
public:
    struct Data {
        std::string title;
        std::string description; ///< stands in the field until the learner writes
        /// Told once, also when the learner goes back without a word.
        std::function<void()> onGiveFeedbackComplete;
    };
    /// Empty each time.
    void SetData(Data next);

private:
    void Look(Build b) override;
    void OnClickSend(const std::string& text);
    Routine ThankAndReturn();
    void Return();
    void ShowThanks(bool shown);

    Inject<LocalizationContext> localizationContext;
    Inject<LessonFeedback> lessonFeedback;
    Inject<AudioEffectController> audioEffectController;
    Inject<TavroEventSystem> tavroEventSystem;
    Handle<Node> feedbackPanel;
    Handle<FeedbackForm> form;
    Handle<QuietLink> backLink;
    Handle<Node> thankYouPanel;
    Handle<IconBadgeCompleteTick> iconBadgeCompleteTick;
    Data data;
};

} // namespace Tavro::UI
