#pragma once

#include "core/log/Logger.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/reacting/ReactBySpeakingInterlocutorGraphic.h"
#include "exercises/reacting/ReactBySpeakingResultDisplay.h"
#include "exercises/reacting/ReactBySpeakingUserAssists.h"
#include "exercises/reacting/SpokenTurns.h"
#include "lesson/FlowTutorialController.h"
#include "lesson/RetryPopup.h"
#include "lesson/ScreenSubViewBase.h"
#include "lesson/SpeechUpload.h"
#include "lesson/StudyItemEvents.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/recording/MicrophoneRequest.h"
#include "media/recording/RecordingWidget.h"
#include "media/recording/UserRecorder.h"
#include "model/content/ModeSessionItem.h"
#include "session/state/ExerciseState.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro::UI {

class ReplayPictureButton;

/// The spoken dialogue: the partner says something, the learner answers aloud, and the partner replies to
/// what was said.
class ReactBySpeakingSpeakSubview : public ScreenSubViewBase {
public:
    struct Data {
        ScreenRun* run = nullptr; ///< all that is started here ends with it
        Model::IModeSessionItem item;
        Model::Ref<Model::SessionItemResult> results;
        const StudyItemEvents* studyItemEvents = nullptr;
        Handle<Node> popupParent;
        /// Without a history, the learner gave up.
        std::function<void(std::optional<ReactBySpeakingHistory>)> conversationFinished;
        std::function<void(float)> setProgress;
        std::function<void()> skip;
        std::function<void()> returnToDashboard;
        std::function<void(bool)> toggleSkip; ///< a way on for who isn't understood
        std::function<void()> offerSkip;      ///< for who doesn't let the app record
        std::function<void(Routine)> hintLater;
        std::function<void()> hideTooltips;
        std::function<void()> resetTooltips; ///< takes hints away, and the wait for one begins anew
    };
    void SetData(Data next);
    /// The screen is in its place.
    void BeginExercise();

private:
    void Look(Build b) override;
    void OnDeactivated() override;

    // ---- The dialogue, from its first line to its last
    Routine Talk();
    Routine Open();
    void AwaitAnswer();
    SpeechUpload::Recording LastAnswer() const;
    Routine Judge();
    Routine AskToRepeat();
    Routine Reply();
    using Line = Model::Ref<Model::SessionItemReactBySpeakingLine>;
    void AddToHistory(const Line& reply);
    void AddLine(const Line& line);
    /// The partner's latest line. It ends one that is still being said.
    Routine Say(ReactBySpeakingInterlocutorGraphic::VoiceLineState state);
    Routine SayLine(ReactBySpeakingInterlocutorGraphic::VoiceLineState state);
    void Silence();
    void End();

    // ---- What the learner does meanwhile
    void SetUpRecorder();
    void AwaitRecording();
    void TooShort();
    Routine ReplayLastReply();
    void PlayAnswerAudio();
    void TrackTipButton(bool hasPressedPreviously);

    // ---- Hints
    void RestartHints();
    Routine AwaitHints();
    void ShowHint(TalkHint hint);

    void SetPhase(TalkPhase next);
    void ShowTouches();
    /// One of the things that take turns below the picture; null for the verdict.
    void ShowBelow(const Handle<Engine::Group>& shown, float seconds);
    void SetStep(size_t index);

    void Log(const StudyItemEvents::Event& event) { data.results->events.Add(event); }
    const Model::SessionItemReactBySpeakingStep& Step() const { return *conversation->steps[currentStep]; }
    bool IsLastStep() const { return currentStep + 1 == conversation->steps.size(); }

    static constexpr Logger log = LogFactory::Create<ReactBySpeakingSpeakSubview>();
    Inject<LocalizationContext> localizationContext;
    Inject<FlowTutorialController> tutorialController;
    Inject<TutorialTracker> tutorialTracker;
    Inject<SessionItemAudioController> sessionItemAudioController;
    Inject<ExerciseState> exerciseState;
    Inject<MicrophoneRequest> microphoneRequest;
    Inject<UserRecorder> recorder;
    Inject<SpeechUpload> speechUpload;
    RetryPopup retryPopup;

    Handle<ReactBySpeakingInterlocutorGraphic> interlocutorImage;
    Handle<ReplayPictureButton> replayReplyButton;
    Handle<Engine::Group> waitForListenText;
    Handle<Engine::Group> listenText;
    Handle<Engine::Group> analyzingItems;
    Handle<Engine::Group> task;
    Handle<ReactBySpeakingUserAssists> userAssists;
    Handle<ReactBySpeakingResultDisplay> resultDisplay;
    Handle<RecordingWidget> recordingWidget;

    Data data;
    Model::Ref<Model::SessionItemReactBySpeaking> conversation;
    std::optional<ReactBySpeakingHistory> history;
    Model::Ref<Model::RbsResponse> verdict; ///< on the last answer; null when it wasn't judged
    TalkPhase phase = TalkPhase::Opening;
    bool replaying = false;
    size_t currentStep = 0;
    int attemptsInCurrentStep = 0; ///< also those that nobody understood
    int answersInCurrentStep = 0;
    int notRecognizedAttempts = 0; ///< in a row
    int tipUsageCounter = 0;
    int eventStartTime = 0;

    Event<Done> recorded;
    Event<bool> decided; ///< to try again, or not to
    RoutineSlot saying;
    TweenSlot below;
    TweenSlot messages;
};

} // namespace Tavro::UI
