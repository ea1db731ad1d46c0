/*
 * Declares the speaking screen on top of the shared recording base, which calls the overrides as
 * the exercise moves through its states. What the learner may use is computed by a static function
 * of plain values, so it can be worked out without a screen.
 */
#pragma once

#include "exercises/speaking/AnswerRevealerSpeaking.h"
#include "exercises/speaking/ScreenExerciseRecordingBase.h"
#include "lesson/ExerciseModes.h"
#include "model/content/SpeakingItems.h"

namespace Tavro::UI {

/// The learner hears a sentence and repeats it, up to three times.
class ScreenExerciseSpeaking
    : public ScreenExercise<Model::SessionItemSpeaking, ScreenExerciseRecordingBase> {
public:
    static SpeakingControls ControlsFor(State state, bool failedOnce, bool hasClip, bool hidesCannotSpeak);

private:
    void Look(Build b) override;
    void OnQuestion() override;

    SpeakingControls Controls() const override;
    // The routine is kept in attempt, the same object that PlayAnswer() hands to PlayAndWait().
    void Present() override { attempt.Keep(PlayAnswer()); }
    std::string SpokenText() const override { return *question->answer->target; }
    Node& SentencePanel() const override { return answerRevealer->node; }
    void OnStateChanged() override;

    void ResultCorrect() override;
    void ResultIncorrect(const Model::Ref<Model::VokonResponse>& answer) override;
    void ResultUnclear() override;
    void ResultNiceTry() override;
    void OnRetry() override;
    void Cancelled() override;

    Routine PlayAnswer();
    void ShowSentence(Model::SessionItemResultCode code);
    bool HasImprovedGreatly(float newScore) const;
    void LogMic(Model::SessionItemMicResultCode code, const Model::Text& heard = {});

    Handle<AnswerRevealerSpeaking> answerRevealer;
    // Set anew for each question and shared by the automatic playback and both listen buttons.
    std::shared_ptr<AudioHandle> answerAudio;
    float score = 0; ///< of the last answer
};

ExerciseMode SpeakingMode();

} // namespace Tavro::UI
