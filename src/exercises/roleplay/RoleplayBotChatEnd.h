#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/roleplay/ChatView.h"
#include "exercises/roleplay/RoleplayBotResultCompletePanel.h"
#include "exercises/roleplay/RoleplayConversation.h"
#include "lesson/LineReplay.h"
#include "lesson/StudyItemEvents.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro {
class TavroAnalytics;
}

namespace Tavro::UI {

class ButtonText;
class RoleplayBotResultFeedbackPanel;

/// What follows the last line of a role-play: panels below the chat that say how it went, and buttons to hear
/// all of it again and to go on. Covers its screen.
class RoleplayBotChatEnd : public View {
public:
    struct Data {
        ScreenRun* run = nullptr;
        Handle<ChatView> chat;
        Model::Ref<Model::SessionItemResult> results;
        const StudyItemEvents* studyItemEvents = nullptr;
        std::function<void(float)> setProgress;
        std::function<void()> onClickInaccurateFeedback;
        std::function<void()> continueToNextExercise;
    };
    /// For a new conversation. Nothing is seen before its end.
    void SetData(Data next);

    /// May be asked for early: its panel comes later.
    void AwaitFeedback(const Stream<std::string>& feedback);
    /// All is said.
    void Begin(RoleplayConversation::End end);

    /// Whatever sounds fades.
    void StopListenToAll();

private:
    void Look(Build b) override;
    Routine RevealResultsPanels(RoleplayConversation::End end);
    void ShowCompletePanel(RoleplayConversation::End end);
    void Reveal(View& panel);
    Routine LeadToPanels();
    void ShowFeedbackPanel();
    Routine ShowFeedback(std::string text);
    void OnClickInaccurateFeedback();
    void OnListenToConversationClicked();
    /// To what was said. The page stays where it is meanwhile.
    bool IsListening() const;

    void Log(const StudyItemEvents::Event& event) { data.results->events.Add(event); }

    Inject<LocalizationContext> localizationContext;
    Inject<SessionItemAudioController> sessionItemAudioController;
    Inject<TavroAnalytics> tavroAnalytics;

    Handle<Node> buttons; ///< and the soft edge above them
    Handle<ButtonText> listenToTheConversationButton;
    Handle<ButtonText> continueButton;
    Handle<RoleplayBotResultFeedbackPanel> feedbackPanel;

    Data data;
    LineReplay playAllAudio;
};

} // namespace Tavro::UI
