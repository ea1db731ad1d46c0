#pragma once

#include "exercises/speaking/AnswerRevealerPronunciation.h"
#include "exercises/speaking/PronunciationTip.h"
#include "exercises/speaking/ScreenExerciseRecordingBase.h"
#include "lesson/ExerciseModes.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

/// The learner reads a sentence aloud in which some sounds count. The backend judges each of them, and a tip
/// tells how the first one is made.
class ScreenExercisePronunciationV2
    : public ScreenExercise<Model::SessionItemPronunciation, ScreenExerciseRecordingBase> {
public:
    /// `variant` says what is left out, as in the starting-level test.
    static SpeakingControls ControlsFor(State state, bool failedOnce, bool hasClip, const Data& variant);

private:
    void Look(Build b) override;
    void OnQuestion() override;

    SpeakingControls Controls() const override;
    void Present() override;
    Model::Ref<Model::SpeechRecognitionMeta> GatherModeSpecificMetaData() const override;
    std::string SpokenText() const override;
    Node& SentencePanel() const override { return answerRevealer->node; }
    Node& ModelButtons() const override { return answerRevealer->Discs(); }
    void OnStateChanged() override;
    void Leave(const Ending& ending) override;

    bool IsJudged(const Model::Ref<Model::VokonResponse>& answer) const override;
    void ResultMissing() override;
    void OnHandleResult(const Model::Ref<Model::VokonResponse>& answer) override;
    void ResultCorrect() override;
    void ResultIncorrect(const Model::Ref<Model::VokonResponse>& answer) override;
    void ResultUnclear() override;
    void ResultNiceTry() override { attempt.Keep(EndWithNiceTry()); }
    void OnRetry() override;
    void Cancelled() override;

    // ---- A try begins
    Routine Introduce();
    /// As it is to be read, without tip.
    void ShowSentence();
    void ReadOutLoud();
    Routine RecordAgain();
    Routine EndWithNiceTry();

    // ---- The tip. Its words can be listened to: as the learner said them, and as they should be.
    enum class Voice { Own, Model };
    void ExpandTip();
    void ShrinkTip();
    bool ShouldShowTipTutorial();
    /// First the learner hears both.
    Routine TipTutorial();
    Routine LetHear(Voice voice);
    Routine PointAtWord(Voice voice);
    Routine PlayPartial(Voice voice);
    Node& WordOf(Voice voice) const;

    // ---- Hints for who doesn't go on
    Routine HintAtListening();
    Routine HintAtRecording();

    void ShowSoundBars();
    void LogMic(Model::SessionItemMicResultCode code);
    void AddAttempt(Model::SessionItemResultCode code);

    Handle<Node> soundBars;
    Handle<SoftScroll> page;
    Handle<AnswerRevealerPronunciation> answerRevealer;
    Handle<PronunciationTip> pronunciationTip;

    std::shared_ptr<AudioHandle> answerAudio;
    Model::Ref<Model::VokonResponse> lastResponse;
    Model::List<Model::Ref<Model::SessionItemAttemptResult>> attemptResults;
    bool introduced = false;
    bool isCurrentError = false; ///< the last try had a wrong sound, so there is a tip about it
    RoutineSlot listening;
    Engine::Event<Voice> heard; ///< a word of the tip; also when it couldn't be played

    Inject<TavroAnalytics> tavroAnalytics;
};

ExerciseMode PronunciationMode();

} // namespace Tavro::UI
