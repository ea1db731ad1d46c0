/*
 * Runs an exercise in which a translation is built step by step from options until the steps run
 * out or the third mistake is made. OnQuestion resets the counters and loads the picture and
 * audio, then SetButtonData offers the options of the current step. A tap goes through
 * SelectedButton, which logs and counts it, and Reveal, then after a delay to OnAfterChoice, which
 * offers the next step or calls ShowResult. From there the continue button leads to ShowExample
 * and Finish. These methods share stepIndex and incorrectAnswers, so the order in which they
 * change matters.
 */
#include "exercises/choice/ScreenExerciseMain.h"

#include "core/preferences/TutorialTracker.h"
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "exercises/Faults.h"
#include "lesson/ShrinkToFit.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

static constexpr int incorrectAnswersMax = 3;

void ScreenExerciseMain::Look(Build b) {
    picture = b.At(67.5f, 134.5f, 240, 240, Hold::Centre)
                  .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::All(Radius::sheet));

    // The listen button, texts and options share one group so that they can fade together. The
    // picture and the continue button are outside it and do not follow its alpha.
    Build elements = b.Box();
    exerciseElements = elements.Target().Add<Engine::Group>();
    listenButton = elements.At(280, 348.5f, 52, 52, Hold::Centre).Add<ListenButton>();
    Build texts = elements.At(32, 396.5f, 311, 112, Hold::Centre).Box().Column({.gap = 10});
    texts.Target().Add<ShrinkToFit>();
    text = texts.Text(Type::sentence.Centred());
    answerRevealer = texts.Add<AnswerRevealer>();
    options = elements.At(20, 518.5f, 335, 200, Hold::Centre).Add<OptionButtons>(OptionButtons::Rows::Threes);

    // The example's listen place equals that of the exercise's own listen button, 280 by 348.5, so
    // the button seems to stay put when one gives way to the other.
    example = b.Inset({}).Add<ExampleView>(
        ExampleView::Places{.listen = {280, 348.5f}, .hint = {43, 348.5f}, .texts = 418.5f});
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseMain::OnQuestion() {
    stepIndex = 0;
    incorrectAnswers = 0;
    listened = false;
    text->SetPlainText(question->answer->translation.OrEmpty());
    answerRevealer->Reinit(true);
    picture->LoadFromUrl(imageUrlResolver->UrlForImage(question->image));
    // The example is handed this group and may have left it faded at the previous question.
    exerciseElements->SetAlpha(1);

    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    exampleAudio = sessionItemAudioController->Preload(question->exampleAudio);
    listenButton->SetData({.audio = answerAudio, .onListen = [this] {
                               listened = true;
                               LogListened();
                               tutorialController->IncreaseListeningCount();
                               // After the results a listen is still logged and counted, but it
                               // starts no hint timers.
                               if (showingResults) return;
                               RestartTryThisTimer();
                               StartSkipButtonTipRoutine();
                           }});

    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] { ShowExample(); }});
    continueButton->node.SetActive(false);
    example->SetData({.example = question->example,
                      .audio = exampleAudio,
                      .tip = question->tip,
                      .popupParent = data.popupParent,
                      .continueButton = continueButton,
                      .exercise = exerciseElements,
                      .onContinue = [this] { Finish(); }});
    SetButtonData();
}

void ScreenExerciseMain::SetButtonData() {
    // The clock starts anew with each step, so the logged event is timed from when these options
    // were offered.
    eventStartTime = exerciseDuration.Now();
    options->SetData({Step(stepIndex).options, [this](size_t index) { SelectedButton(index); }});
}

// ---- A choice

void ScreenExerciseMain::SelectedButton(size_t index) {
    HideTooltips();
    RestartTryThisTimer();
    // The index moves on before anything else looks at it: with three steps the last pick takes
    // step 2 and leaves 3, so StepsRemain is false in Reveal and OnAfterChoice. The reference
    // stays on the step just answered.
    auto& step = Step(stepIndex++);
    auto& option = *step.options[index];
    Log(studyItemEvents.EventKeyboard(eventStartTime, *option.text, option.correct));

    if (!option.correct) {
        ++incorrectAnswers;
        // Mistakes one and two give NearCorrect, the third Incorrect. A later correct pick does
        // not change this back.
        results->resultCode = incorrectAnswers < incorrectAnswersMax ? SessionItemResultCode::NearCorrect
                                                                     : SessionItemResultCode::Incorrect;
        audioEffectController->PlayIncorrect();
        auto tutorial = TutorialType::MainExerciseListenTutorial;
        if (tutorialTracker->ShouldShowTutorialMarkAsShown(tutorial)) {
            tavroAnalytics->ShowTutorial(tutorial);
            tutorialController->ShowTooltipLeft({.text = localizationContext->GetString("Try listening"),
                                                 .target = listenButton->node,
                                                 .offset = {-70, 0},
                                                 .showPrimaryClickIndicator = true});
        }
    }
    Reveal(step, option.correct);
    options->ShowVerdict(index);
    if (!option.correct) options->BlankOthers(index);

    // Input is off until OnAfterChoice turns it on again. Otherwise a second tap during the delay
    // would take another step while the old options are still shown.
    DisableExerciseInput();
    IgnoreDoubleTap();
    run.After(option.correct ? animationParams->exerciseMainCorrectAnswerDelay
                             : animationParams->exerciseMainIncorrectAnswerDelay,
              [this] { OnAfterChoice(); });
}

void ScreenExerciseMain::Reveal(const Model::SessionItemOptionStep& step, bool right) {
    const std::string& target = *question->answer->target;
    // Needs the count and the index as SelectedButton has just updated them. While the exercise
    // goes on, the text of this step is shown; after the last step or the third mistake it is the
    // whole target.
    if (incorrectAnswers < incorrectAnswersMax && StepsRemain()) {
        audioEffectController->PlayClickExercise(true);
        answerRevealer->SetAnswerMain(step.reveal.OrEmpty(), right, true, target);
        return;
    }
    // One mistake or one listen is enough for the answer not to be passed on as right, while the
    // sound for a correct answer depends on mistakes alone.
    answerRevealer->SetAnswerMain(target, incorrectAnswers == 0 && !listened, false, target);
    if (incorrectAnswers == 0) audioEffectController->PlayCorrect();
}

void ScreenExerciseMain::OnAfterChoice() {
    EnableExerciseInput();
    // Must come before SetButtonData, which reads Step(stepIndex) and would run past the end after
    // the last pick.
    if (!StepsRemain() || incorrectAnswers >= incorrectAnswersMax) return ShowResult();
    SetButtonData();
    StartSkipButtonTipRoutine();
}

// ---- The end

void ScreenExerciseMain::ShowResult() {
    HideTooltips();
    Judge(*results->resultCode);
    // From here on the listen button leaves the hints alone.
    showingResults = true;
    Autoplay(*answerAudio);
    options->Leave();
    continueButton->node.SetActive(true);
    WarnOfListening(text->node, 10);
}

void ScreenExerciseMain::ShowExample() {
    // Without an example the continue button ends the exercise at once.
    if (!example->HasContent()) return Finish();
    sessionItemAudioController->StopAudio();
    HideTooltips();
    example->Show(showHintPopup);
    IgnoreDoubleTap();
    exampleAudio->Play();
}

// ---- Hints

void ScreenExerciseMain::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    // A forced tip sets this. When the first-time tutorial is due, it is replaced by whether there
    // is a tip at all.
    showHintPopup = example->IsTipForced();
    auto tutorial = TutorialType::MainExerciseButtonTutorial;
    if (tutorialTracker->ShouldShowTutorialMarkAsShown(tutorial)) {
        tavroAnalytics->ShowTutorial(tutorial);
        tutorialController->ShowTooltipTop(
            {.text = localizationContext->GetString("Select the first character"), .target = text->node});
        showHintPopup = example->HasTip();
    }
    RestartTryThisTimer();
    example->HideTip();
}

/// Until the learner has seen that hint once.
void ScreenExerciseMain::RestartTryThisTimer() {
    if (tutorialTracker->ShouldShowTutorial(TutorialType::MainExerciseFirstTimeTutorial))
        HintLater(HelpWhoHesitates());
}

Routine ScreenExerciseMain::HelpWhoHesitates() {
    co_await Seconds(FlowTutorialController::WaitUntilTapTip);
    // Looked up after the wait, so the hint points into the options offered by then.
    auto right = options->FirstRight();
    if (!right) co_return;

    std::string words = localizationContext->GetString("Try this one");
    Node& target = options->At(*right).node;
    if (options->BeginsRow(*right)) // there is no room at its left side
        tutorialController->ShowTooltipRight({.text = words, .target = target, .offset = {20, 0}});
    else
        tutorialController->ShowTooltipLeft(
            {.text = words, .target = target, .offset = {-60, 0}, .showPrimaryClickIndicator = true});
    // Marked as shown here and not before the wait, so a learner who is quicker than the hint does
    // not use it up.
    auto tutorial = TutorialType::MainExerciseFirstTimeTutorial;
    tavroAnalytics->ShowTutorial(tutorial);
    tutorialTracker->ShouldShowTutorialMarkAsShown(tutorial);
}

// ---- The mode

static const char* FaultInMain(const Model::IModeSessionItem& item) {
    // Gives the first fault found, or null when there is none. The screen relies on these checks:
    // OnQuestion opens step 0 at once, and Step dereferences its pointer unchecked.
    auto question = item.As<Model::SessionItemMain>();
    if (const char* fault = Faults::InAnswer(question->answer)) return fault;
    if (question->steps.empty()) return "no steps";
    for (auto& step : question->steps) {
        if (!step) return "an empty step";
        if (const char* fault = Faults::InOptions(step->options)) return fault;
    }
    return nullptr;
}

ExerciseMode MainMode() {
    return {.type = Model::ExerciseModeType::Main,
            .makeScreen = MakeScreen<ScreenExerciseMain>,
            .faultIn = FaultInMain};
}

} // namespace Tavro::UI
