#pragma once

#include "exercises/dialogue/DialogueView.h"
#include "exercises/speaking/AnswerRevealerRecited.h"
#include "exercises/speaking/BranchingTalk.h"
#include "exercises/speaking/ScreenExerciseRecordingBase.h"
#include "lesson/ExerciseModes.h"

namespace Tavro::UI {

/// The learner reads their lines of a dialogue aloud, each of them once. How it goes may change what the
/// partner says next.
class ScreenExerciseRecitedConversation
    : public ScreenExercise<Model::SessionItemRecitedConversation, ScreenExerciseRecordingBase> {
public:
    static SpeakingControls ControlsFor(State state, bool hidesListening, bool hidesCannotSpeak);

private:
    void Look(Build b) override;
    void OnQuestion() override;
    void Skip() override { Leave(Endings::talkSkipped); }

    SpeakingControls Controls() const override;
    void Present() override { attempt.Keep(Converse()); }
    std::string SpokenText() const override { return *talk.Current().answer->target; }
    Node& SentencePanel() const override { return answerRevealer->node; }
    void OnStateChanged() override;

    // ---- The talk, line by line
    Routine Converse();
    void AddLine();
    /// The learner's turn, until their line lies among the others.
    Routine Recite();
    void ShowLine(Model::SessionItemResultCode code);
    void TurnIntoBubble();
    void ShowEnd();

    // ---- The verdict
    void ResultCorrect() override;
    void ResultIncorrect(const Model::Ref<Model::VokonResponse>& answer) override;
    void ResultUnclear() override;
    void LogMic(Model::SessionItemMicResultCode code, const Model::Text& heard = {});
    /// The line was said, and the talk goes on after some seconds.
    void EndLine(bool hasFailed, float seconds);

    void OnPostponeSpeaking() override;
    void RepeatTutorial() override { ScreenExerciseRecordingBase::RepeatTutorial(recordingButton->node); }

    // ---- Listening
    void OfferListening(const std::shared_ptr<AudioHandle>& audio);
    void LogListened(Model::ListeningType type, Model::ListeningTrigger trigger);

    void ShowLinesHint();
    /// At the learner's line.
    Routine ShowHintAfter(float seconds, TutorialType tutorial, const char* text);
    void ShowHint(TutorialType tutorial, const char* text);

    ConversationBubble& Bubble() const { return dialogue->Line(dialogue->Size() - 1); }

    Handle<DialogueView> dialogue;
    Handle<AnswerRevealerRecited> answerRevealer; ///< the learner's line, until it was said
    Handle<IconButtonBase> replayButton;

    BranchingTalk talk;
    bool failed = false;       ///< at the present line
    Property<bool> lineIsOver; ///< the learner's
};

ExerciseMode RecitedConversationMode();

} // namespace Tavro::UI
