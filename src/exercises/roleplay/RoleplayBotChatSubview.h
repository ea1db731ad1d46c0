#pragma once

#include "core/preferences/TutorialTracker.h"
#include "exercises/roleplay/ChatView.h"
#include "exercises/roleplay/ConversationBot.h"
#include "exercises/roleplay/RoleplayConversation.h"
#include "lesson/FlowTutorialController.h"
#include "lesson/ScreenSubViewBase.h"
#include "lesson/StudyItemEvents.h"
#include "media/audio/AudioUtility.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/pictures/ImageUrlResolver.h"
#include "media/recording/MicrophoneRequest.h"
#include "media/recording/RecordingWidget.h"
#include "media/recording/UserRecorder.h"
#include "session/state/ExerciseState.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro::UI {

class RoleplayBotChatEnd;
class RoleplayBotHints;
class RoleplayBotInterlocutorOverlay;

/// The spoken role-play: the bot says something, the learner answers aloud, and so on until the bot has had
/// enough or the connection has. `RoleplayBotChatEnd` takes over from there.
class RoleplayBotChatSubview : public ScreenSubViewBase {
public:
    struct Data {
        ScreenRun* run = nullptr; ///< all that is started here ends with it
        Model::Ref<Model::SessionItemRoleplayBot> item;
        Model::Ref<Model::ItemMetaData> itemMetaData;
        Model::Ref<Model::SessionItemResult> results;
        const StudyItemEvents* studyItemEvents = nullptr;
        Handle<Node> popupParent;
        std::function<void()> skip;
        std::function<void()> returnToDashboard;
        std::function<void()> onClickInaccurateFeedback;
        std::function<void()> continueToNextExercise;
        std::function<void(Routine)> hintLater;
        std::function<void()> hideTooltips;
        std::function<void()> startSkipTutorialRoutine;
        std::function<void(float)> setProgress;
        std::function<void(bool)> toggleSkip;
    };
    /// The conversation begins. Needs the view to be active.
    void SetData(Data next);
    /// Nothing is left of the last conversation, nor of what was recorded for it.
    void Clear();

private:
    void Look(Build b) override;
    void SetUpHints();
    void SetUpEnd();
    void SetUpRecorder();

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
    void ShowAnswer(ChatBubble& bubble, const std::string& heard);
    void ShowLostAnswer(ChatBubble& bubble);
    void ShowFailure(ChatBubble& bubble, const char* text);
    Routine Reply();
    Routine AskBot();
    void JudgeTalk();
    Stream<ClipRef> VoiceOfReply();
    Routine AskAgain();
    Routine GoOnAfterError(BubbleHandle bubble);
    Line Written(const Model::TranslatableTextWithAudio& line, const char* contentType, int index);
    /// The bot's picture and line come to the middle, are heard, and go back into the chat.
    Routine Speak(BubbleHandle bubble, Line line);
    Tween ShowOverlay(ChatBubble& bubble);
    Tween HideOverlay(ChatBubble& bubble);
    void EndTalk();
    void Stop();

    // ---- The learner
    void AttemptRecording();
    void Cancelled();
    void TooShort();
    void Listen(Model::ListeningType type, int index);
    Stream<std::string> GetTranslation(ChatBubble& bubble);
    Stream<Model::List<Model::Text>> GetHint();

    // ---- Hints
    void RestartTooltips();
    void ShowTooltip(const char* text, bool showPrimaryClickIndicator);

    void ShowProcessing(bool shown);
    ChatBubble& AddChatBubble(bool isUser, bool shouldFadeIn);

    void Judge(Model::SessionItemResultCode code);
    void LogMic(Model::SessionItemMicResultCode code, const std::string& answer, int index);
    void Log(const StudyItemEvents::Event& event) { data.results->events.Add(event); }

    Inject<LocalizationContext> localizationContext;
    Inject<FlowTutorialController> tutorialController;
    Inject<TutorialTracker> tutorialTracker;
    Inject<SessionItemAudioController> sessionItemAudioController;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<ExerciseState> exerciseState;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<MicrophoneRequest> microphoneRequest;
    Inject<UserRecorder> recorder;
    Inject<AudioUtility> audioUtility;
    Inject<Scheduler> scheduler;
    ConversationBot bot;

    Handle<ChatView> chat;
    Handle<RecordingWidget> recordingWidget;
    Handle<Engine::Group> analyzingItems;
    Handle<RoleplayBotHints> hintsComponent;
    Handle<RoleplayBotChatEnd> chatEnd;
    Handle<RoleplayBotInterlocutorOverlay> interlocutorOverlay;

    Data data;
    RoleplayConversation conversation;
    Model::Ref<Model::RpbInterlocutorLineResponse> reply; ///< none after a failure
    bool hasFinishedChatting = false;
    int eventStartTime = 0;

    Event<Done> recorded;
    TweenSlot interlocutorSequence;
    TweenSlot chatBubbleSequence;
    TweenSlot analyzing;
};

} // namespace Tavro::UI
