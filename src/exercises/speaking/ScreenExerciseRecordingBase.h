#pragma once

#include "lesson/CannotNowButton.h"
#include "lesson/ListenButton.h"
#include "lesson/RetryPopup.h"
#include "lesson/ScreenExerciseBase.h"
#include "lesson/SpeechUpload.h"
#include "media/audio/AudioVisualizer.h"
#include "media/recording/MicrophonePermissions.h"
#include "media/recording/Recorder.h"
#include "media/recording/RecordingButton.h"

namespace Tavro::UI {

/// What the learner can use at a moment.
struct SpeakingControls {
    enum Use { Hidden, Off, On };
    Use record = Hidden;
    Use listen = Hidden; ///< the model, also by a touch on the sentence
    Use own = Hidden;    ///< the learner's recording
    Use cannotSpeak = Hidden;
    Use skip = Hidden;
    Use goOn = Hidden;
    Use retry = Hidden;

    bool operator==(const SpeakingControls&) const = default;
};

/// The base of the modes in which the learner says something that the backend judges. One try after the other
/// goes this way: the screen presents what to say (`Playing`), the learner holds the button (`Waiting`,
/// `Recording`), the backend judges (`Evaluating`), and the mode shows the verdict (`Result...`).
///
/// What belongs to one try is started for `attempt`. A new try, skipping and postponing end it.
class ScreenExerciseRecordingBase : public ScreenExerciseBase {
public:
    enum class State {
        Playing, ///< the learner gets to know what to say
        Waiting, ///< for the learner
        Recording,
        Evaluating,
        Result,   ///< of a try that another one follows
        Ended,    ///< nothing more has to be said
        Postponed ///< the learner can't speak now
    };

    void OnAnimatingIn() override;
    void OnAnimatedIn() override;
    void OnAnimatingOut() override;
    void OnAnimatedOut() override;

protected:
    // ---- For the look
    /// What `Instruct` says stands at the top.
    void AddInstruction(Build b);
    /// The row with the round buttons, the links and the buttons to go on.
    void AddRecordRow(Build b);
    /// Sound bars in the middle, and the time of a recording below them.
    void AddSoundBars(Build b);

    // ---- For the modes to fill
    /// What may be used in the present state.
    virtual SpeakingControls Controls() const = 0;
    /// Presents what to say, then calls `Waiting`.
    virtual void Present() = 0;
    /// Tells the backend what to listen for: the words of the text, unless a mode has other wishes.
    virtual Model::Ref<Model::SpeechRecognitionMeta> GatherModeSpecificMetaData() const;
    /// As the learner reads it.
    virtual std::string SpokenText() const = 0;
    /// Where it stands: hints point there.
    virtual Node& SentencePanel() const = 0;
    /// What takes touches in it while the model can be listened to.
    virtual Node& ModelButtons() const { return SentencePanel(); }
    /// After each change of the state, with the controls already shown.
    virtual void OnStateChanged() {}

    /// Whether the backend has found anything.
    virtual bool IsJudged(const Model::Ref<Model::VokonResponse>& answer) const { return bool(answer); }
    virtual void ResultMissing() { ResultError(); }
    /// Something was heard, and `tries` has counted it.
    virtual void OnHandleResult(const Model::Ref<Model::VokonResponse>& answer);
    virtual void ResultCorrect();
    virtual void ResultIncorrect(const Model::Ref<Model::VokonResponse>& answer) = 0;
    /// Not understood, or too short to be judged.
    virtual void ResultUnclear() = 0;
    /// The end after too many mistakes.
    virtual void ResultNiceTry();
    virtual void OnRetry() { Playing(); }
    /// The learner slid away, let go at once, or was asked for the microphone.
    virtual void Cancelled();
    void OnPostponeSpeaking(Node& hintTarget);
    virtual void OnPostponeSpeaking() { OnPostponeSpeaking(SentencePanel()); }

    // ---- The course of a try
    /// The first thing to do in `OnQuestion`: there is something new to say.
    void BeginSpeaking(int speakingItemId);
    /// For a button that plays it.
    ListenButton::Data ModelAudio(std::shared_ptr<AudioHandle> audio, Model::ListeningType type,
                                  Model::ListeningTrigger trigger);
    /// Begins a try, as soon as there is a microphone.
    void Playing();
    void Waiting();
    /// After a failed try. After three of them the sentence ends.
    void TryAgainAfter(float seconds);
    void SetState(State next);
    State CurrentState() const { return currentState; }
    /// Hands in the result and forgets the recording.
    virtual void Leave(const Ending& ending);
    void Skip() override { Leave(Endings::stopped); }
    /// Again, because something that they depend on has changed.
    void ShowControls();
    /// An English text, marked with `Tr`.
    void Instruct(const char* text);
    /// Asks to hold the button.
    void TooShort();
    /// Asks to say it out loud, whenever the learner records until something was judged.
    void RepeatTutorial(Node& target);
    virtual void RepeatTutorial() { RepeatTutorial(SentencePanel()); }

    const ClipRef& AudioClip() const { return recordingButton->AudioClip(); }

    ScreenRun attempt;
    bool mistake = false;      ///< the learner failed at this sentence before
    int tries = 0;             ///< how many times the backend has heard something in this item
    int speakingItemIndex = 0; ///< which sentence of the item is spoken

    Handle<Label> instructionTop;            ///< may be missing
    Handle<AudioVisualizer> audioVisualizer; ///< may be missing
    Handle<Label> timer;
    Handle<RecordingButton> recordingButton;
    Handle<Node> analyzing; ///< a spinner and a line below it
    Handle<ListenButton> listenButton;
    Handle<ListenButton> userAudioButton;
    Handle<CannotNowButton> cantSpeakButton;
    Handle<CannotNowButton> skipButton;
    Handle<ButtonText> continueButton;
    Handle<ButtonText> retryButton;

    RetryPopup retryPopup;
    Inject<AudioEffectController> audioEffectController;

private:
    static constexpr Logger log = LogFactory::Create<ScreenExerciseRecordingBase>();

    Handle<Node> soundButtons;

    void Recording();
    void Evaluating();
    void VokonRequest();
    Routine HandleResult(Model::Ref<Model::VokonResponse> answer);
    void ResultError();
    bool HasMoreToSay() const { return currentState != State::Ended && currentState != State::Postponed; }
    /// False while the learner is asked about them; what they choose begins then.
    bool CheckMicrophones(std::function<void()> onSelected);
    /// For who is asked about microphones.
    std::function<void()> SkipSpeaking();
    void SetUserAudio();

    State currentState = State::Playing;
    int speakingItemId = 0;
    SpeechUpload::Recording sent; ///< last

    Inject<SpeechUpload> speechUpload;
    Inject<Recorder> recorder;
    Inject<MicrophonePermissions> microphonePermissions;
    Inject<Platform> platform;
};

} // namespace Tavro::UI
