/*
 * Runs an exercise in which the learner picks the answer to a picture and a translation.
 * OnQuestion resets the screen and starts loading picture and audio; SelectedButton judges the
 * choice, shows the answer and, after a delay, trades the options for the continue button, which
 * calls Finish. Beside this run the hints: a popover on the first time, and a tip for a learner
 * who waits. `listened` joins both paths, as it decides the colour of the answer and whether a tip
 * is left to give.
 */
#include "exercises/choice/ScreenExerciseEasy.h"

#include "core/preferences/TutorialTracker.h"
#include "engine/text/Label.h"
#include "exercises/Faults.h"
#include "lesson/ShrinkToFit.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

static constexpr float translationRise = 24; // into the room of the open answer

void ScreenExerciseEasy::Look(Build b) {
    picture = b.At(67.5f, 134.5f, 240, 240, Hold::Centre)
                  .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::All(Radius::sheet));
    listenButton = b.At(280, 348.5f, 52, 52, Hold::Centre).Add<ListenButton>();

    Build column = b.At(32, 402.5f, 311, 108, Hold::Centre).Box().Column({.gap = 6});
    column.Target().Add<ShrinkToFit>();
    texts = column;
    answerRevealer = column.Add<AnswerRevealer>();
    translation = column.Named("Translation").Text(Type::body.In(Colours::slate).Centred());

    options = b.At(20, 518.5f, 335, 200, Hold::Centre).Add<OptionButtons>(OptionButtons::Rows::Halves);
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseEasy::OnQuestion() {
    listened = false;
    answerRevealer->Reinit(false);
    translation->SetPlainText(question->answer->translation.OrEmpty());
    // The old move is dropped before the texts are raised again, or it would go on changing their
    // place.
    movement = Tween();
    texts->rect.SetY(translationRise);
    picture->LoadFromUrl(imageUrlResolver->UrlForImage(question->image));

    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    listenButton->SetData({.audio = answerAudio, .onListen = [this] {
                               listened = true;
                               LogListened(false);
                           }});

    options->SetData({question->options, [this](size_t index) { SelectedButton(index); }});
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] { Finish(); }});
    continueButton->node.SetActive(false);
}

void ScreenExerciseEasy::SelectedButton(size_t index) {
    HideTooltips();
    // Input stays off until the delayed step below turns it on again, so that a second choice
    // isn't judged.
    DisableExerciseInput();
    IgnoreDoubleTap();
    // OnAnimatedIn reads this, so that a choice made while the page still moves keeps the popover
    // away.
    showingResults = true;

    bool right = options->IsRight(index);
    right ? audioEffectController->PlayCorrect() : audioEffectController->PlayIncorrect();
    if (!right) {
        options->ShowVerdict(index);
        options->BlankOthers(index);
    }
    ShowAnswer(right);
    Judge(right ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect,
          question->options[index]->text);
    Autoplay(*answerAudio);

    run.After(right ? animationParams->exerciseEasyCorrectAnswerDelay
                    : animationParams->exerciseEasyIncorrectAnswerDelay,
              [this] {
                  // The options leave first: on the drawn screen they reach down to 718.5, and the
                  // button begins at 700.
                  options->Leave();
                  EnableExerciseInput();
                  continueButton->node.SetActive(true);
              });
}

void ScreenExerciseEasy::ShowAnswer(bool right) {
    // The right answer's text is shown either way; green is kept for a right choice without
    // listening.
    answerRevealer->SetAnswerEasy(*question->answer->target, right && !listened);
    movement = Play(DOMoveY(*texts, 0, animationParams->buttonAnimationDuration));
}

void ScreenExerciseEasy::Skip() {
    // Null until ShowPopup has run.
    if (firstTimePopover) firstTimePopover->Hide();
    ScreenExercise::Skip();
}

// ---- Hints

void ScreenExerciseEasy::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    HintLater(HelpWhoHesitates());
}

void ScreenExerciseEasy::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    if (showingResults || !data.popupParent) return; // some are quicker than the page
    auto firstTime = TutorialType::EasyExercisePopupTutorial;
    // Comes after the other tests, so that the tracker isn't asked about a popover that can't
    // appear.
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(firstTime)) return;
    tavroAnalytics->ShowTutorial(firstTime);
    ShowPopup();
}

void ScreenExerciseEasy::ShowPopup() {
    // An empty routine takes the place of the waiting hint, so that no tip comes up beside the
    // popover. HidePopup starts the wait from the beginning.
    HintLater({});
    firstTimePopover = popoverFactory->Create(*data.popupParent);
    auto hide = run.Guard([this] { HidePopup(); });
    firstTimePopover->SetData({.onOk = hide, .onClose = hide});
    firstTimePopover->Show();
}

void ScreenExerciseEasy::HidePopup() {
    HintLater(HelpWhoHesitates());
    firstTimePopover->Hide();
}

Routine ScreenExerciseEasy::HelpWhoHesitates() {
    co_await Seconds(FlowTutorialController::WaitUntilTapTip);
    auto firstTime = TutorialType::EasyExerciseTryThisTutorial;
    // May be empty: Faults::InOptions lets items without a right option through, and those get the
    // listening tip at most. `listened` too is read after the wait, so a listen in the meantime
    // counts.
    auto right = options->FirstRight();
    bool isNew = right && tutorialTracker->ShouldShowTutorialMarkAsShown(firstTime);
    if (!isNew && listened) co_return; // that is all there is to try

    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    if (isNew) {
        tavroAnalytics->ShowTutorial(firstTime);
        ShowTryThis(options->At(*right).node, 20);
    } else {
        tutorialController->ShowTooltipLeft({.text = localizationContext->GetString("Try listening"),
                                             .target = listenButton->node,
                                             .offset = {-65, 0},
                                             .showPrimaryClickIndicator = true});
    }
}

// ---- The mode

static const char* FaultInEasy(const Model::IModeSessionItem& item) {
    auto question = item.As<Model::SessionItemEasy>();
    // OnQuestion and ShowAnswer follow `answer` and its target, and SelectedButton an option,
    // without a test of their own; what they need is checked here.
    const char* fault = Faults::InAnswer(question->answer);
    return fault ? fault : Faults::InOptions(question->options);
}

ExerciseMode EasyMode() {
    return {.type = Model::ExerciseModeType::Easy,
            .makeScreen = MakeScreen<ScreenExerciseEasy>,
            .faultIn = FaultInEasy};
}

} // namespace Tavro::UI
