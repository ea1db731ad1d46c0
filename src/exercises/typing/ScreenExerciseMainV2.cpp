#include "exercises/typing/ScreenExerciseMainV2.h"

#include "client/FeatureFlagsService.h"
#include "core/preferences/TutorialTracker.h"
#include "core/text/TextUtilities.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"
#include "exercises/Faults.h"
#include "media/pictures/ImageUrlResolver.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {
namespace {

// In seconds.
constexpr float untilKeyboard = 0.6f;
constexpr float accentCasingIssuesDelayTime = 1;
constexpr float alternativeAnswerDelayTime = 2;
constexpr float incorrectAnswerDelayNoTooltip = 2;
constexpr float incorrectAnswerBeforeTooltipDelay = 0.5f;
constexpr float incorrectAnswerDelayAfterTooltip = 5;
constexpr float nearCorrectAnswerMinDelayTime = 3;
constexpr float nearCorrectAnswerMaxDelayTime = 5;
constexpr float inactivityThreshold = 7;

// In 16-bit units.
constexpr float nearCorrectAnswerMinDelayCharThreshold = 3;
constexpr float nearCorrectAnswerMaxDelayCharThreshold = 15;

} // namespace

float NearCorrectAnswerDelay(size_t length) {
    constexpr float least = nearCorrectAnswerMinDelayCharThreshold;
    constexpr float most = nearCorrectAnswerMaxDelayCharThreshold;
    float share = (std::clamp(float(length), least, most) - least) / (most - least);
    return std::lerp(nearCorrectAnswerMinDelayTime, nearCorrectAnswerMaxDelayTime, share);
}

void ScreenExerciseMainV2::Look(Build b) {
    views = b.Inset({}).Add<AnimatedMainModeV2Views>();
    auto& offset = b.Target().Add<UiContentKeyboardOffset>();
    offset.moved.Subscribe(life, [this](float lift) { views->SetLift(lift); });
    checkedUserInput = views->checkedUserInput;
    example = b.Inset({}).Add<ExampleView>(
        ExampleView::Places{.listen = {298, 408}, .hint = {25, 408}, .texts = 505.5f});
}

void ScreenExerciseMainV2::OnQuestion() {
    listened = false;
    views->text->SetPlainText(question->answer->translation.OrEmpty());
    views->InitializeToLargeImageView();
    views->HideContinueOrRetryButtons(true);
    views->picture->LoadFromUrl(imageUrlResolver->UrlForImage(question->image));
    InitializeInput();

    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    exampleAudio = sessionItemAudioController->Preload(question->exampleAudio);
    views->listenButton->SetData({.audio = answerAudio, .onListen = [this] {
                                      listened = true;
                                      LogListened();
                                      tutorialController->IncreaseListeningCount();
                                      StartSkipButtonTipRoutine();
                                  }});
    ActivateButtonDependingOnSltState(*views->listenButton);

    views->retryButton->SetData(
        {.text = localizationContext->GetString("Try again"), .onPointerClicked = [this] { Retry(); }});
    views->continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] {
             data.useSltV4Variant ? ToNextExercise(Endings::continued) : ShowExample();
         }});
    example->SetData({.example = question->example,
                      .audio = exampleAudio,
                      .tip = question->tip,
                      .popupParent = data.popupParent,
                      .continueButton = views->continueButton,
                      .exercise = views->exerciseElements,
                      .onListen = // not to the answer, so the result isn't tagged
                      [this] { LogModelHeard(Model::ListeningTrigger::PrimaryButton); },
                      .onTip = [this] { Log(studyItemEvents.EventLanguageTip(true)); },
                      .onContinue = [this] { ToNextExercise(Endings::continued); }});
}

std::string ScreenExerciseMainV2::Answer() const {
    return TextUtilities::CleanAnswer(*question->answer->target);
}

void ScreenExerciseMainV2::InitializeInput() {
    checkedUserInput->SetData({.targetAnswer = Answer(),
                               .alternativeAnswers = CleanAlternatives(question->alternatives),
                               .hasListened = [this] { return listened; },
                               .onUserInputChecked = [this](auto& checked) { OnUserInputChecked(checked); },
                               .trackInputFieldClicked =
                                   [this] {
                                       Log(studyItemEvents.AttemptedInteraction());
                                       tavroAnalytics->TrackMainModeV2InputFieldClick(
                                           question->exerciseItemId);
                                   }});
}

// ---- Coming and going

void ScreenExerciseMainV2::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    run.Keep(AwaitPicture(views->picture, TavroAnalytics::EventImageLoadingFailedMainModeV2));
    example->HideTip();
}

void ScreenExerciseMainV2::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    checkedUserInput->SetInputActiveDelayed(untilKeyboard, run.Guard([this] { OnInputActive(); }));
}

void ScreenExerciseMainV2::OnInputActive() {
    views->ToSmallImageInputView().OnComplete(run.Guard([this] { HintLater(HelpWhoHesitates()); }));
}

void ScreenExerciseMainV2::OnAnimatingOut() {
    ScreenExercise::OnAnimatingOut();
    CleanUp();
}

void ScreenExerciseMainV2::CleanUp() {
    HideTooltips();
    afterAnswer = Routine();
    checkedUserInput->CleanUp();
}

void ScreenExerciseMainV2::Skip() {
    ToNextExercise(Endings::skipped);
}

void ScreenExerciseMainV2::ToNextExercise(const Ending& ending) {
    CleanUp();
    Finish(ending);
}

// ---- After the answer

void ScreenExerciseMainV2::OnUserInputChecked(const CheckedInputResults& checked) {
    HideTooltips();
    for (auto tag : checked.resultTags)
        Tag(tag);
    showingResults = true;
    views->listenButton->SetInteractable(false); // until the answer was heard
    Judge(checked.answerResultCode, checkedUserInput->UserAnswerText());

    auto category = checked.correctnessResult;
    bool right = checked.answerResultCode == Model::SessionItemResultCode::Correct;
    right ? audioEffectController->PlayCorrect() : audioEffectController->PlayIncorrect();
    afterAnswer =
        run.Keep(category == Category::FullyCorrect ? ShowFullyCorrect()
                                                    : ShowIssues(category, checked.alternativeIndex));
}

Routine ScreenExerciseMainV2::ShowFullyCorrect() {
    DisableSkip();
    views->ShowContinueOrRetryButton(true, true);
    co_await views->ToLargeImageView();
    Autoplay(*answerAudio);
    WarnWhoAlwaysListens();
}

Routine ScreenExerciseMainV2::ShowIssues(Category category, int alternativeIndex) {
    bool toBeRetried = category == Category::AlternativeCorrect && !data.useSltV4Variant;
    views->ShowContinueOrRetryButton(!toBeRetried, false);
    if (!toBeRetried) DisableSkip();
    co_await views->ToLargeImageView();
    co_await WaitBeforeReveal(category);

    bool usedAlternative = alternativeIndex >= 0;
    bool stillRight = category == Category::CorrectExceptCasingAccent ||
                      category == Category::AlternativeCorrectExceptCasingAccent;
    checkedUserInput->RevealCorrectAnswer(!stillRight);
    if (usedAlternative) co_await ShowAlternativePopup(alternativeIndex);
    if (!usedAlternative || data.useSltV4Variant) co_await PlayAnswer();

    views->SetContinueAndRetryButtonsInteractability(true);
    views->listenButton->SetInteractable(true);
    if (category == Category::CorrectExceptCasingAccent) WarnWhoAlwaysListens();
}

Routine ScreenExerciseMainV2::WaitBeforeReveal(Category category) {
    switch (category) {
    case Category::FullyCorrect: break;
    case Category::CorrectExceptCasingAccent:
    case Category::AlternativeCorrectExceptCasingAccent: co_await Seconds(accentCasingIssuesDelayTime); break;
    case Category::AlternativeCorrect: co_await Seconds(alternativeAnswerDelayTime); break;
    case Category::NearCorrect:
        co_await Seconds(NearCorrectAnswerDelay(Unicode::ToUtf16(Answer()).size()));
        break;
    case Category::Incorrect:
        auto reminder = TutorialType::MainV2RepetitionReminderTutorial;
        if (data.useSltV4Variant || !tutorialTracker->ShouldShowTutorialMarkAsShown(reminder)) {
            co_await Seconds(incorrectAnswerDelayNoTooltip);
            break;
        }
        co_await Seconds(incorrectAnswerBeforeTooltipDelay);
        ShowTopTooltip(localizationContext->GetString("Don't worry, you'll get to try again later"));
        co_await Seconds(incorrectAnswerDelayAfterTooltip);
        HideTooltips();
    }
}

void ScreenExerciseMainV2::LogModelHeard(Model::ListeningTrigger trigger) {
    Log(studyItemEvents.EventListened(Model::ListeningType::ListenedModel, trigger, showingResults));
}

Routine ScreenExerciseMainV2::PlayAnswer() {
    LogModelHeard(Model::ListeningTrigger::Autoplay);
    co_await PlayAndWait(run, answerAudio);
}

Routine ScreenExerciseMainV2::ShowAlternativePopup(int index) {
    Log(studyItemEvents.EventAlternativeAnswerTip(Model::VisibilityState::Shown));
    auto& texts = *localizationContext;
    auto alternatives = CleanAlternatives(question->alternatives);
    synonymPopup.Show(run,
                      {.title = texts.GetString("You knew a synonym"),
                       .introduction = texts.GetString("Remember that you can also say:"),
                       .answers = {{Answer(), alternatives[size_t(index)]}},
                       .afterwards = data.useSltV4Variant
                                         ? ""
                                         : texts.GetString("To expand your vocabulary, let's practice "
                                                           "the other correct answer."),
                       .onOk = [this] {
                           Log(studyItemEvents.EventAlternativeAnswerTip(Model::VisibilityState::Dismissed));
                       }});
    do
        co_await Seconds(0.1f); // a look at each frame would draw one each time
    while (synonymPopup.IsShown());
}

void ScreenExerciseMainV2::Retry() {
    CleanUp();
    showingResults = false;
    InitializeInput();
    views->HideContinueOrRetryButtons(false);
    views->FadeOutExerciseElements();
    OnAnimatedIn();
}

void ScreenExerciseMainV2::ShowExample() {
    if (!example->HasContent()) return ToNextExercise(Endings::continued);
    afterAnswer = Routine(); // its sound would cut off the example's
    Log(studyItemEvents.EventExampleScreen(Model::VisibilityState::Shown));
    sessionItemAudioController->StopAudio();
    HideTooltips();
    example->Show(example->IsTipForced());
    IgnoreDoubleTap();
    Autoplay(*exampleAudio);
}

// ---- Hints

/// First what to do, then, whenever nothing was typed for a while, that one can listen.
Routine ScreenExerciseMainV2::HelpWhoHesitates() {
    tutorialController->HideTooltips();
    co_await Seconds(0.5f);
    double lastHidden = checkedUserInput->LastInputTimeStamp();
    bool showsTranslation = false;
    bool showsListening = false;
    if (!checkedUserInput->HasUserEnteredText()) {
        showsTranslation = ShowTranslationTooltip();
        co_await Seconds(2);
    }
    for (;;) {
        double lastInput = checkedUserInput->LastInputTimeStamp();
        bool hintIsDue = showsTranslation || showsListening || IsSkipItemRoutineStarted();
        if (lastInput > lastHidden && hintIsDue) {
            lastHidden = lastInput;
            tutorialController->HideTooltips();
            StartSkipButtonTipRoutine();
            showsTranslation = showsListening = false;
        }
        float threshold = inactivityThreshold * (showsTranslation ? 1.5f : 1);
        bool idle = node.stage.motion.Now() - lastInput > threshold;
        if (idle && !listened && !data.useSltV4Variant && !showsListening) {
            ShowListeningTooltip();
            showsListening = true;
        }
        co_await Seconds(0.1f);
    }
}

bool ScreenExerciseMainV2::ShowTranslationTooltip() {
    auto type = TutorialType::MainV2TranslateIntoEnglishTutorial;
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(type)) return false;
    std::string sentence = "“" + EscapeMarkup(question->answer->translation.OrEmpty()) + "”";
    ShowTopTooltip(localizationContext->GetString("Translate {0} into English.", sentence));
    return true;
}

/// Above the sentence, which can still be read then.
void ScreenExerciseMainV2::ShowTopTooltip(const std::string& text) {
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    tutorialController->ShowTooltipTop({.text = text, .target = views->text->node});
}

void ScreenExerciseMainV2::WarnWhoAlwaysListens() {
    if (WarnOfListening(views->text->node)) Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
}

void ScreenExerciseMainV2::ShowListeningTooltip() {
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    Node& button = views->listenButton->node;
    tutorialController->ShowTooltipLeft({.text = localizationContext->GetString("Try listening"),
                                         .target = button,
                                         .offset = {-(button.rect.Width() / 2 + 10), 0}});
}

// ---- The mode

static const char* FaultInMainV2(const Model::IModeSessionItem& item) {
    return Faults::InAnswer(item.As<Model::SessionItemMain>()->answer);
}

ExerciseMode MainModeV2() {
    return {.type = Model::ExerciseModeType::Main,
            .makeScreen = MakeScreen<ScreenExerciseMainV2>,
            .faultIn = FaultInMainV2,
            .intro =
                IntroScreenDataEntry{TutorialType::IntroMainV2, "lesson-book", Tr("Now you write"),
                                     Tr("Translate the sentence into English. You can listen to it first.")},
            .isInUse = [](const FeatureFlagsService& features) { return features.useMainModeV2; }};
}

} // namespace Tavro::UI
