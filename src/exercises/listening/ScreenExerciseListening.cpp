/*
 * Plays a sentence and lets the learner answer a question about it, then swaps the options for the
 * text. OnQuestion fills both sides at once and shows the options. They stay locked until Autoplay
 * has started the sound and it has ended, which OnAudioPlaying learns from the sound's own state.
 * Pick judges the choice and, after a delay, plays the sentence again beside its text.
 * CannotListenNow goes to the text without a judgement.
 */
#include "exercises/listening/ScreenExerciseListening.h"

#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "exercises/Faults.h"
#include "lesson/QuestionLabel.h"
#include "lesson/ShrinkToFit.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

static constexpr float autoplayDelay = 0.1f;
static constexpr float longestSilence = 5; // then the options work without the sound

void ScreenExerciseListening::Look(Build b) {
    labelQuestion = QuestionLabel(b);
    Build panel = b.At(20, 182.5f, 335, 196, Hold::Centre).Plate(Plate::panel);
    audioVisualizer = panel.At(64, 31, 206, 54)
                          .Add<AudioVisualizer>(
                              AudioVisualizer::Bars{.width = 3, .gap = 4, .minHeight = 4, .maxHeight = 54});
    listenButton = panel.At(131.5f, 104, 72, 72).Add<ListenButtonLarge>();

    options = b.At(20, 410.5f, 335, 268, Hold::Centre).Add<OptionButtons>(OptionButtons::Rows::Single);
    cannotListenButton = b.At(32, 690.5f, 311, 44, Hold::Centre).Add<CannotNowButton>();

    Build texts = b.At(20, 410.5f, 335, 205, Hold::Centre)
                      .Box()
                      .Column({.plate = Plate::panel, .padding = Edges::Sides(24, 20), .gap = 8});
    texts.Target().Add<ShrinkToFit>();
    answer = texts;
    labelAnswer = texts.Text(Type::h2);
    labelTranslation = texts.Text(Type::body.In(Colours::slate));
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseListening::OnQuestion() {
    // Has to be reset for each question, or the options would work before the new sentence was
    // heard.
    autoplayStarted = false;
    labelQuestion->SetText(localizationContext->GetString(question->question.OrEmpty()));

    options->SetData({question->options, [this](size_t index) { Pick(index); }});
    cannotListenButton->SetData({.text = localizationContext->GetString("I can't listen now"),
                                 .onPointerClicked = [this] { CannotListenNow(); }});

    std::string target = *question->answer->target;
    std::string translation = question->answer->translation.OrEmpty();
    // Worked out from both texts together, so that the sentence and its translation are aligned
    // alike.
    TextAlign alignment = OptionButtons::AlignmentFor({target, translation});
    for (auto [label, text] : {std::pair(labelAnswer, target), {labelTranslation, translation}}) {
        TextStyle style = label->Style();
        style.align = alignment;
        label->SetStyle(style);
        label->SetPlainText(text);
    }
    // Pick tints the sentence green after a right answer, and the next question must not inherit
    // that.
    labelAnswer->SetTint(Colours::ink);
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] { Finish(); }});
    ShowAnswerSide(false);

    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    listenButton->SetData({.audio = answerAudio, .onListen = [this] {
                               LogListened(false);
                               if (!showingResults) StartSkipButtonTipRoutine();
                           }});
    // Ends with the run, so the sound of an earlier question can't unlock the options of a later
    // one.
    answerAudio->IsAudioPlaying().Subscribe(run.life, [this](bool playing) { OnAudioPlaying(playing); });
}

// Options and answer take the same place on the screen, so exactly one side is shown. The link
// belongs to the options, but stays hidden where the session's data rules it out.
void ScreenExerciseListening::ShowAnswerSide(bool shown) {
    options->node.SetActive(!shown);
    cannotListenButton->node.SetActive(!shown && !data.useSltV4Variant && !data.hideCannotButtons);
    answer->SetActive(shown);
    continueButton->node.SetActive(shown);
}

// ---- Listening

void ScreenExerciseListening::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    listenButton->SetInteractable(false);
    run.Keep(LockOptions());
}

// Nothing plays yet and autoplayStarted is still false, so this turns the options off. Done any
// earlier, it would be undone by the buttons themselves.
Routine ScreenExerciseListening::LockOptions() {
    co_await EndOfFrame(); // new buttons turn themselves on in their first frame
    OnAudioPlaying(answerAudio->IsAudioPlaying().Get());
}

void ScreenExerciseListening::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    audioVisualizer->SetData(*sessionItemAudioController);
    run.Keep(Autoplay());
}

void ScreenExerciseListening::OnAnimatedOut() {
    audioVisualizer->Reset();
    ScreenExercise::OnAnimatedOut();
}

Routine ScreenExerciseListening::Autoplay() {
    co_await Seconds(autoplayDelay);
    if (showingResults) co_return; // the learner can't listen now
    // Silence before the sound and silence after it look the same to OnAudioPlaying; this flag
    // tells them apart. It is set before playing starts, so that even a very short sound unlocks
    // the options when it ends.
    autoplayStarted = true;
    ScreenExercise::Autoplay(*answerAudio);

    co_await Seconds(longestSilence);
    // Either sign means that the sound did come. Otherwise, about 5.1 seconds after the screen
    // came in, the learner gets the listen button and the options anyway instead of being stuck.
    if (answerAudio->IsAudioPlaying().Get() || listenButton->Interactable()) co_return;
    log.Warning("Audio timeout!");
    listenButton->SetInteractable(true);
    OnAudioPlaying(false);
}

/// The sentence has to be heard once before the options work.
void ScreenExerciseListening::OnAudioPlaying(bool playing) {
    // Once the result is shown, playing the sentence again must not touch the options.
    if (!showingResults) options->SetInteractable(!playing && autoplayStarted);
}

// ---- The answer

void ScreenExerciseListening::Pick(size_t index) {
    HideTooltips();
    DisableExerciseInput();
    sessionItemAudioController->FadeOutAudio();

    bool right = options->IsRight(index);
    right ? audioEffectController->PlayCorrect() : audioEffectController->PlayIncorrect();
    // A right choice needs only its own mark, while a wrong one gets the verdict over the options.
    if (right)
        options->At(index).SetCorrectness(OptionButton::Correct);
    else
        options->ShowVerdict(index);
    JudgeQuietly(right ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect,
                 question->options[index]->text);

    DisableSkip();
    // The options stay in view with their marks for this delay. Input is off since the tap, so a
    // second choice can't be made meanwhile.
    run.After(right ? animationParams->exerciseListeningCorrectAnswerDelay
                    : animationParams->exerciseListeningIncorrectAnswerDelay,
              [this, right] {
                  EnableExerciseInput();
                  // Set before the sound starts, because OnAudioPlaying and the listen button's
                  // callback both ask for it.
                  showingResults = true;
                  ScreenExercise::Autoplay(*answerAudio);
                  ShowAnswerSide(true);
                  if (right) labelAnswer->SetTint(Colours::green);
                  Progress(1);
              });
}

void ScreenExerciseListening::CannotListenNow() {
    ShowAnswerSide(true);
    PostponeListening(*answer, {0, -6});                                 // below the listen button
    // OnAnimatingIn turned the button off, and Autoplay may stop before it would turn it on again.
    listenButton->SetInteractable(!answerAudio->IsAudioPlaying().Get()); // the sound may not have begun yet
}

// ---- The mode

static const char* FaultInListening(const Model::IModeSessionItem& item) {
    auto question = item.As<Model::SessionItemListening>();
    const char* fault = Faults::InAnswer(question->answer);
    return fault ? fault : Faults::InOptions(question->options);
}

ExerciseMode ListeningMode() {
    return {.type = Model::ExerciseModeType::Listening,
            .makeScreen = MakeScreen<ScreenExerciseListening>,
            .faultIn = FaultInListening,
            .intro = IntroScreenDataEntry{
                TutorialType::IntroListening, "lesson-music", Tr("Train your ear"),
                Tr("Listen to the sentence as often as you like, then tap the right answer.")}};
}

} // namespace Tavro::UI
