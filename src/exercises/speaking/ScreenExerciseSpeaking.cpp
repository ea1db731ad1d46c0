/*
 * Plays a sentence, lets the learner say it back and reacts to the verdict. OnQuestion() fills the
 * screen and preloads the audio; PlayAnswer() plays that and then opens the try through Waiting().
 * A correct answer or a nice try ends in State::Ended, while an incorrect or unclear one goes on
 * to TryAgainAfter(). The score of the last answer is carried from one incorrect verdict to the
 * next to notice progress, and ControlsFor() derives the usable controls from the state.
 */
#include "exercises/speaking/ScreenExerciseSpeaking.h"

#include "core/preferences/TutorialTracker.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "exercises/Faults.h"
#include "exercises/speaking/TaggedTarget.h"
#include "model/content/ExerciseExtensions.h"

namespace Tavro::UI {

using Model::SessionItemMicResultCode;
using Model::SessionItemResultCode;

// A score has to rise by more than this over the previous one to be praised; the log event carries
// it too.
static constexpr float greatImprovement = 0.2f;

void ScreenExerciseSpeaking::Look(Build b) {
    AddInstruction(b);
    AddSoundBars(b);
    answerRevealer = b.At(32, 192.5f, 311, 250, Hold::Centre).Add<AnswerRevealerSpeaking>();
    AddRecordRow(b);
}

void ScreenExerciseSpeaking::OnQuestion() {
    BeginSpeaking(question->speakingItemId);
    score = 0;
    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    // The lambda reads answerAudio when it is called, so the preloaded handle must be assigned
    // before the two buttons get their data. Both play the same audio and differ only in the
    // trigger.
    auto playedBy = [this](Model::ListeningTrigger trigger) {
        return ModelAudio(answerAudio, Model::ListeningType::ListenedModel, trigger);
    };
    listenButton->SetData(playedBy(Model::ListeningTrigger::PrimaryButton));
    answerRevealer->speechBubbleButton->SetData(playedBy(Model::ListeningTrigger::SecondaryButton));
    ShowSentence(SessionItemResultCode::NearCorrect);
    Instruct(Tr("Listen and repeat"));
}

void ScreenExerciseSpeaking::ShowSentence(SessionItemResultCode code) {
    answerRevealer->SetAnswer(code, EscapeMarkup(*question->answer->target),
                              EscapeMarkup(question->answer->translation.OrEmpty()));
}

// ---- What can be used

SpeakingControls ScreenExerciseSpeaking::ControlsFor(State state, bool failedOnce, bool hasClip,
                                                     bool hidesCannotSpeak) {
    using enum SpeakingControls::Use;
    auto ifClip = [hasClip](SpeakingControls::Use use) { return hasClip ? use : Hidden; };
    // A first failure swaps cannotSpeak for skip. With failedOnce true and hasClip false, Waiting
    // gives record, listen and skip as On, and own and cannotSpeak as Hidden.
    auto atWork = [&](SpeakingControls::Use use) {
        return SpeakingControls{.record = use,
                                .listen = use,
                                .own = ifClip(use),
                                .cannotSpeak = failedOnce || hidesCannotSpeak ? Hidden : use,
                                .skip = failedOnce ? use : Hidden};
    };
    switch (state) {
    // The same controls are hidden as in Waiting; the others are Off instead of On, so the set
    // doesn't change when the try opens.
    case State::Playing:
    case State::Result: return atWork(Off);
    case State::Waiting: return atWork(On);
    // Fields that aren't named in these initializers keep the defaults of SpeakingControls.
    case State::Recording: return {.record = On};
    case State::Evaluating: return {};
    case State::Ended: return {.listen = On, .own = ifClip(On), .goOn = On, .retry = On};
    case State::Postponed: return {.listen = On, .own = ifClip(On), .goOn = On};
    }
    return {};
}

SpeakingControls ScreenExerciseSpeaking::Controls() const {
    return ControlsFor(CurrentState(), mistake, AudioClip() != nullptr, data.hideCannotButtons);
}

void ScreenExerciseSpeaking::OnStateChanged() {
    // The instruction gives way while the learner speaks, while the answer is evaluated and once
    // speaking is postponed.
    bool silent = CurrentState() == State::Recording || CurrentState() == State::Evaluating ||
                  CurrentState() == State::Postponed;
    instructionTop->node.SetActive(!silent);
    constexpr float roomAboveBars = 180;
    // A tall answer needs the room of the bars. This check only hides them, and it relies on the
    // answer having been set before the state changes.
    if (answerRevealer->Height() > roomAboveBars) audioVisualizer->node.SetActive(false);
}

// ---- A try

Routine ScreenExerciseSpeaking::PlayAnswer() {
    // Stops what is still sounding, so that the sentence doesn't play over it. Waiting() must stay
    // behind the playback, because recording is Off until then.
    sessionItemAudioController->StopAudio();
    co_await Seconds(0.2f);
    co_await PlayAndWait(attempt, answerAudio);
    co_await NextFrame();
    Waiting();
    if (tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::SpeakingRecord)) TooShort();
}

void ScreenExerciseSpeaking::OnRetry() {
    ResetTooltips();
    showingResults = false;
    Instruct(Tr("Listen and repeat"));
    ShowSentence(SessionItemResultCode::NearCorrect);
    Playing();
}

void ScreenExerciseSpeaking::Cancelled() {
    Log(studyItemEvents.EventMicCancelled());
    ScreenExerciseRecordingBase::Cancelled();
}

// ---- The verdict

void ScreenExerciseSpeaking::LogMic(SessionItemMicResultCode code, const Model::Text& heard) {
    Log(studyItemEvents.EventMic(code, question->answer->target, eventStartTime, 0, false, heard));
}

// Sets showingResults before the base class handles the verdict, and enters Ended last, when the
// texts are in place. ResultNiceTry() keeps the same order; OnRetry() clears the flag again.
void ScreenExerciseSpeaking::ResultCorrect() {
    showingResults = true;
    LogMic(SessionItemMicResultCode::Correct);
    ScreenExerciseRecordingBase::ResultCorrect();
    Instruct(Tr("Correct!"));
    ShowSentence(SessionItemResultCode::Correct);
    SetState(State::Ended);
}

void ScreenExerciseSpeaking::ResultIncorrect(const Model::Ref<Model::VokonResponse>& answer) {
    audioEffectController->PlayIncorrect();
    // A recognised text means that other words were heard. Without one the answer is judged by its
    // score and by the tagged target, which shows the wrong and right parts.
    bool saidOtherWords = bool(answer->asrResultString);
    float newScore = AsFloat(answer->score);
    // Both the comparison and the log event need the previous score, so it is overwritten only
    // after them. The next try is measured against this one, not the best: after 0.5 and 0.3, a
    // 0.55 counts as a great improvement.
    bool improved = !saidOtherWords && HasImprovedGreatly(newScore);
    if (improved) Log(studyItemEvents.EventGreatImprovement(newScore, score, greatImprovement));
    score = newScore;
    LogMic(SessionItemMicResultCode::Misrecognized,
           saidOtherWords ? answer->asrResultString : answer->gopResultString);

    Instruct(saidOtherWords ? Tr("That sounded like something else")
             : improved     ? Tr("Great improvement!")
                            : Tr("Could you repeat that?"));
    std::string marked = saidOtherWords ? MarkupOfWrong(*answer->asrResultString)
                                        : MarkupOfTagged(answer->taggedTargetString.OrEmpty());
    // Other words are shown without a translation, since the one at hand belongs to the target.
    answerRevealer->SetAnswer(SessionItemResultCode::Incorrect, marked,
                              saidOtherWords ? "" : EscapeMarkup(question->answer->translation.OrEmpty()));
    TryAgainAfter(animationParams->exerciseSpeakingIncorrectAnswerDelay);
}

bool ScreenExerciseSpeaking::HasImprovedGreatly(float newScore) const {
    // Keeps a rise of exactly 0.2 from counting through float error: 0.6f - 0.4f is slightly more
    // than 0.2f, but less than the 0.20001 asked for here. Without an earlier mistake there is
    // nothing to compare with, as the score starts at 0.
    constexpr float rounding = 1e-5f;
    return mistake && newScore - score > greatImprovement + rounding;
}

void ScreenExerciseSpeaking::ResultUnclear() {
    LogMic(SessionItemMicResultCode::NotRecognized);
    Instruct(Tr("Sorry, we didn't understand."));
    // Nothing was understood, so a question mark stands in for the sentence. The score stays as it
    // was, and the next scored try is compared with the one before this.
    answerRevealer->SetAnswer(SessionItemResultCode::NearCorrect, "?", "");
    TryAgainAfter(animationParams->exerciseSpeakingMisrecognizedAnswerDelay);
}

void ScreenExerciseSpeaking::ResultNiceTry() {
    showingResults = true;
    ScreenExerciseRecordingBase::ResultNiceTry();
    Instruct(Tr("Nice try, let’s continue."));
    ShowSentence(SessionItemResultCode::NearCorrect);
    SetState(State::Ended);
}

// ---- The mode

static const char* FaultInSpeaking(const Model::IModeSessionItem& item) {
    return Faults::InAnswer(item.As<Model::SessionItemSpeaking>()->answer);
}

ExerciseMode SpeakingMode() {
    return {.type = Model::ExerciseModeType::Speaking,
            .makeScreen = MakeScreen<ScreenExerciseSpeaking>,
            .faultIn = FaultInSpeaking,
            .intro = IntroScreenDataEntry{TutorialType::IntroSpeaking, "lesson-family", Tr("Say it out loud"),
                                          Tr("Listen to the sentence, hold the blue button and repeat it.")}};
}

} // namespace Tavro::UI
