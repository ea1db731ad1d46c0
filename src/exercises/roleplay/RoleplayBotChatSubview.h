#pragma once

#include "core/analytics/TavroAnalytics.h"
#include "core/log/Logger.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/roleplay/ChatView.h"
#include "exercises/roleplay/RoleplayBotResultCompletePanel.h"
#include "exercises/roleplay/RoleplayConversation.h"
#include "lesson/FlowTutorialController.h"
#include "lesson/ItemRun.h"
#include "lesson/LineReplay.h"
#include "lesson/ScreenSubViewBase.h"
#include "lesson/SpeechUpload.h"
#include "lesson/StudyItemEvents.h"
#include "media/audio/AudioUtility.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/pictures/ImageUrlResolver.h"
#include "media/recording/RecordingWidget.h"
#include "media/recording/UserRecorder.h"
#include "session/state/ExerciseState.h"

namespace Tavro::UI {

class ButtonText;
class RoleplayBotHints;
class RoleplayBotInterlocutorOverlay;
class RoleplayBotResultFeedbackPanel;

/// The spoken role-play: the bot says something, the learner answers aloud, and so on until the bot has had
/// enough or the connection has. Then all of it can be heard again, and there is feedback.
class RoleplayBotChatSubview : public ScreenSubViewBase {
public:
    struct Data {
        ItemRun* run = nullptr; ///< all that is started here ends with it
        Model::Ref<Model::SessionItemRoleplayBot> item;
        Model::Ref<Model::ItemMetaData> itemMetaData;
        Model::Ref<Model::SessionItemResult> results;
        const StudyItemEvents* studyItemEvents = nullptr;
        Handle<Node> popupParent;
        std::function<void()> skip;
        std::function<void()> returnToDashboard;
        std::function<void()> onClickInaccurateFeedback;
        std::function<void()> continueToNextExercise;
        std::function<void()> hideTooltips;
        std::function<void()> startSkipTutorialRoutine;
        std::function<void(float)> setProgress;
        std::function<void(bool)> toggleSkip;
    };
    /// The conversation begins.
    void SetData(Data next);
    /// Nothing is left of the last conversation, nor of what was recorded for it.
    void Clear();

private:
    void Look(Build b) override;
    void SetUpHints();

    // ---- The conversation, from its first line to its last
    using BubbleHandle = Handle<ChatBubble>;
    struct Line {
        std::string text;
        std::shared_ptr<AudioHandle> voice;
        bool isLast = false;
    };
    Routine Talk();
    Routine Open();
    void AllowRecording();
    Routine Answer();
    SpeechUpload::Recording LastAnswer() const;
    void ShowAnswer(BubbleHandle bubble, const std::string& heard);
    Routine ReportLostAnswer(BubbleHandle bubble);
    Routine Reply();
    Routine AskBot();
    Stream<ClipRef> VoiceOf(const Model::RpbInterlocutorLineResponse& line);
    Routine GoOnAfterError(BubbleHandle bubble);
    Routine SayWritten(BubbleHandle bubble, Model::Ref<Model::TranslatableTextWithAudio> line,
                       const char* contentType, bool isLast);
    /// The bot's picture and line come to the middle, are heard, and go back into the chat.
    Routine Speak(BubbleHandle bubble, Line line);
    Tween ShowOverlay(ChatBubble& bubble);
    Tween HideOverlay(ChatBubble& bubble);

    // ---- Its end
    void Judge(Model::SessionItemResultCode code);
    void GetFeedback();
    void LeaveTalk();
    Routine RevealResultsPanels();
    std::optional<RoleplayBotResultCompletePanel::Data> TextsFor(RoleplayConversation::End end) const;
    void ShowFeedbackIfReady();

    // ---- The learner
    void SetUpRecorder();
    void TooShort();
    void Listen(Model::ListeningType type, int index);
    void OnListenToConversationClicked();
    void StopListenToAll();
    Stream<std::string> GetTranslation(ChatBubble& bubble);
    Stream<Model::List<Model::Text>> GetHint();

    // ---- Hints
    void RestartTooltips();
    void StopTooltips(bool closeTooltips);
    void ShowTooltip(const char* text, bool showPrimaryClickIndicator);

    void ShowProcessing(bool shown);
    ChatBubble& AddChatBubble(bool isUser, bool shouldFadeIn);

    void Log(const StudyItemEvents::Event& event) { data.results->events.Add(event); }

    static constexpr Logger log = LogFactory::Create<RoleplayBotChatSubview>();
    Inject<LocalizationContext> localizationContext;
    Inject<FlowTutorialController> tutorialController;
    Inject<TutorialTracker> tutorialTracker;
    Inject<SessionItemAudioController> sessionItemAudioController;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<ExerciseState> exerciseState;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<UserRecorder> recorder;
    Inject<SpeechUpload> speechUpload;
    Inject<AudioUtility> audioUtility;
    Inject<TavroClient> client;
    Inject<ObservableRequestFactory> requests;
    Inject<Scheduler> scheduler;

    Handle<ChatView> chat;
    Handle<RecordingWidget> recordingWidget;
    Handle<Engine::Group> analyzingItems;
    Handle<RoleplayBotHints> hintsComponent;
    Handle<Engine::Group> bottomGradient;
    Handle<ButtonText> listenToTheConversationButton;
    Handle<ButtonText> continueButton;
    Handle<RoleplayBotInterlocutorOverlay> interlocutorOverlay;

    Data data;
    RoleplayConversation conversation;
    Handle<RoleplayBotResultFeedbackPanel> feedbackPanel;
    std::optional<std::string> feedback; ///< empty when there is none to be had
    Model::Ref<Model::RpbInterlocutorLineResponse> reply;
    bool hasFinishedChatting = false;
    int eventStartTime = 0;

    Event<Done> recorded;
    LineReplay playAllAudio;
    TweenSlot interlocutorSequence;
    TweenSlot chatBubbleSequence;
    TweenSlot analyzing;
};

} // namespace Tavro::UI
