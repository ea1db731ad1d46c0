#pragma once

#include "exercises/comprehension/ListeningComprehensionInitialListeningView.h"
#include "exercises/comprehension/ListeningComprehensionQuestionsView.h"
#include "exercises/comprehension/ListeningComprehensionTranscriptView.h"
#include "exercises/comprehension/ScreenExerciseComprehension.h"
#include "lesson/ExerciseModes.h"
#include "media/audio/AudioLoader.h"

namespace Tavro::UI {

/// A recording of several clips is heard as a whole; then there is a question about each clip. Who gives a
/// wrong answer reads afterwards what was said.
class ScreenExerciseListeningComprehension
    : public ScreenExercise<Model::SessionItemListeningComprehension, ScreenExerciseComprehension> {
public:
    void OnAnimatedIn() override;

private:
    using Speed = ListeningComprehensionQuestionsView::Speed;

    void Look(Build b) override;
    void OnQuestion() override;

    Stream<ClipRef> LoadPatiently(const Model::Ref<Model::Audio>& audio);

    // ---- The recording
    void LoadRecording();
    void GiveRecording();
    Routine HintAtPlayer();
    void LeaveIntroduction() override;

    // ---- The questions
    void OnStep() override;
    void OnQuestionShown() override;
    void Listen(Speed speed);
    void PlayIn(AudioPlayer& player, const Model::Ref<Model::Audio>& audio);
    AudioPlayer::Data Playback(std::vector<ClipRef> played);
    void OnMistake() override;
    bool ExplainMistake() override;
    void OnStepLeft() override;
    Routine OpenTranscript(Model::TranscriptTrigger trigger);

    void Postpone();

    const Model::SessionItemListeningComprehensionStep& Step() const { return *question->steps[StepIndex()]; }
    bool HasTranscript() const { return !Step().transcription.OrEmpty().empty(); }
    ListeningComprehensionQuestionsView& View() const {
        return static_cast<ListeningComprehensionQuestionsView&>(QuestionView());
    }

    Inject<AudioLoader> audioLoader;
    Inject<Scheduler> scheduler;

    Handle<ListeningComprehensionInitialListeningView> introduction;
    Handle<ListeningComprehensionTranscriptView> transcript;
    Handle<ButtonText> continueButtonGeneral; ///< for those who can't listen now

    ScreenRun recording;        ///< while it is being loaded
    std::vector<ClipRef> clips; ///< of the recording, until it is given to the player
    size_t clipsOnTheirWay = 0;
    ScreenRun atQuestion; ///< what is loaded for a question ends with it
    Subscription loading; ///< of the clip that plays next
    bool listenTooltipShown = false;
};

ExerciseMode ListeningComprehensionMode();

} // namespace Tavro::UI
