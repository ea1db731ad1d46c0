#include "exercises/typing/ScreenExerciseEasyTyping.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/preferences/TutorialTracker.h"
#include "core/text/TextUtilities.h"
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "exercises/Faults.h"
#include "exercises/typing/EasyTypingWord.h"
#include "lesson/CentredTexts.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/controls/IconButtons.h"
#include "ui/widgets/FlowLayoutGroup.h"

#include <algorithm>

namespace Tavro::UI {

using Model::InvalidAnswerState;
using Model::SessionItemResultCode;

static constexpr float lowerWithoutKeyboard = 120;

void ScreenExerciseEasyTyping::Look(Build b) {
    b.Box().Target().Add<ButtonNoLinkedGraphic>(false).SetData({[this] { HideTooltips(); }});

    content = b.At(32, 119.5f, 311, 306, Hold::Centre).Box();
    Build room = Build(*content).Inset({}).Box();
    Build texts = CentredTexts(room, {.gap = 14});
    sentence =
        texts.Add<FlowLayoutGroupBody>(FlowStyle{.spacingX = 8, .spacingY = 4, .align = Align::UpperCentre})
            .node;
    gaps = sentence->Add<GapGroup>();
    translation = texts.Text(Type::body.In(Colours::slate).Centred());
    // When the keyboard moves all this up, the lesson's bar stays where it is.
    b.Target().Add<UiContentKeyboardOffset>().moved.Subscribe(life, [room = Handle<Node>(room)](float lift) {
        room->rect.Fill({0, lift, 0, 0});
    });

    Build bar = b.At(32, 460, 311, 52, Hold::Centre).Box().Row({.gap = 12, .align = Align::MiddleCentre});
    iconBar = bar;
    iconButtons = iconBar->Add<Engine::Group>();
    listenButton = bar.Sized(52, 52).Add<ListenButton>();
    tipButton = bar.Sized(52, 52).Add<IconButtonBasicSmallHint>(52);
    retryButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseEasyTyping::OnQuestion() {
    listened = false;
    explained.clear();
    results->stepResults = std::vector<Model::Ref<Model::SessionItemStepResult>>(); // also if skipped
    ShowSentence();
    translation->SetPlainText(question->answer ? question->answer->translation.OrEmpty() : "");

    iconButtonsMove = Tween();
    iconButtons->SetAlpha(0);
    iconButtons->blocksTouches = false;
    iconBar->rect.SetY(0);
    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    listenButton->SetData({.audio = answerAudio, .onListen = [this] {
                               listened = true;
                               HideTooltips();
                               LogListened();
                               StartSkipButtonTipRoutine();
                           }});
    ActivateButtonDependingOnSltState(*listenButton);

    auto& texts = *localizationContext;
    retryButton->SetData({.text = texts.GetString("Try again"), .onPointerClicked = [this] { Retry(); }});
    continueButton->SetData({.text = texts.GetString("Continue"), .onPointerClicked = [this] { Finish(); }});
    tipButton->SetData({.onPointerClicked = [this] { ShowTip(false); }});
    for (Node* later : {&retryButton->node, &continueButton->node, &tipButton->node})
        later->SetActive(false);
    tip.SetTip(data.popupParent, question->tip, [this] {
        tip.Hide();
        IgnoreDoubleTap();
    });
}

void ScreenExerciseEasyTyping::ShowSentence() {
    sentence->DestroyChildren();
    gaps->SetData(run,
                  {.mostChecks = data.useSltV4Variant ? 2 : 3, .onAllTyped = [this] { CheckAnswers(); }});
    for (auto& word : GapWordsOf(question->placeholder.OrEmpty())) {
        if (!word.hasGap) {
            Build(*sentence).Row({.height = Space::touch}).Text(Type::answer).SetPlainText(word.before);
            continue;
        }
        size_t gap = gaps->Count();
        auto explain = [this, gap](InvalidAnswerState state) {
            return [this, gap, state] { HintLater(ExplainLength(gap, state)); };
        };
        Build(*sentence).Add<EasyTypingWord>().SetData(
            {.word = word,
             .answer = TextUtilities::CleanAnswer(question->options[gap]->text.OrEmpty()),
             .onValueChanged = [this] { HideTooltips(); },
             .onSubmit = [this] { ResetTooltips(); },
             .onTooLong = explain(InvalidAnswerState::AnswerTooLong),
             .onTooShort = explain(InvalidAnswerState::AnswerTooShort)},
            *gaps);
    }
}

void ScreenExerciseEasyTyping::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    run.After(0, [this] {
        MoveIconButtons();
        gaps->Start();
    });
    auto type = TutorialType::EasyTypingFirstTimeTutorial;
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(type)) return;
    tavroAnalytics->ShowTutorial(type);
    HintLater(Introduce());
}

void ScreenExerciseEasyTyping::Skip() {
    Finish(Endings::stopped);
}

// ---- After all gaps were typed

void ScreenExerciseEasyTyping::CheckAnswers() {
    HideTooltips();
    auto graded = gaps->Check(listened);
    for (auto& gap : graded) {
        for (auto tag : gap.step->tags)
            if (tag != Model::SessionItemResultTag::Listened) Tag(tag); // each listening was noted already
    }
    bool right = std::ranges::all_of(graded, &GradedGap::IsRight);
    right ? audioEffectController->PlayCorrect() : audioEffectController->PlayIncorrect();
    run.After(right ? animationParams->exerciseEasyTypingCorrectAnswerDelay
                    : animationParams->exerciseEasyTypingIncorrectAnswerDelay,
              [this, graded] { ShowResults(graded); });
}

void ScreenExerciseEasyTyping::ShowResults(const std::vector<GradedGap>& graded) {
    showingResults = true;
    results->resultCode = ResultOf(graded);
    LogAnswer(*results->resultCode, {}, AnswersOf(graded));
    MoveIconButtons();
    if (!gaps->IsDone()) return retryButton->node.SetActive(true);

    for (auto& gap : graded)
        results->stepResults.Add(gap.step);
    if (!answerAudio->IsAudioPlaying().Get()) answerAudio->Play();
    Log(studyItemEvents.EventListened(Model::ListeningType::ListenedModel, Model::ListeningTrigger::Autoplay,
                                      true));
    run.Keep(LeadOn());
}

/// Who needed more than one check reads the tip first.
Routine ScreenExerciseEasyTyping::LeadOn() {
    DisableSkip();
    if (gaps->Checks() > 1 && tip.HasTip()) {
        co_await Seconds(2);
        tipButton->node.SetActive(true);
        ShowTip(true);
        co_await Seconds(0.5f);
    }
    continueButton->node.SetActive(true);
}

void ScreenExerciseEasyTyping::ShowTip(bool forced) {
    Log(studyItemEvents.EventLanguageTip(forced));
    tip.Show();
}

void ScreenExerciseEasyTyping::Retry() {
    HideTooltips();
    Log(studyItemEvents.EventRetry());
    listened = false;
    showingResults = false;
    retryButton->node.SetActive(false);
    MoveIconButtons();
    gaps->TryAgain();
    StartSkipButtonTipRoutine();
}

void ScreenExerciseEasyTyping::MoveIconButtons() {
    auto fade = [this](float alpha) {
        return DOFade(*iconButtons, alpha, 0.25f).Ease(animationParams->exerciseEasyTypingButtonFadeEasing);
    };
    iconButtons->blocksTouches = false;
    Sequence move;
    move.Append(fade(0))
        .Call([this] {
            bool waitsForRetry = showingResults && !gaps->IsDone();
            listenButton->node.SetActive(!waitsForRetry && !data.useSltV4Variant);
            iconBar->rect.SetY(showingResults ? -lowerWithoutKeyboard : 0);
            iconButtons->blocksTouches = true;
        })
        .Append(fade(1));
    iconButtonsMove = Play(move);
}

// ---- Hints

Routine ScreenExerciseEasyTyping::Introduce() {
    co_await Seconds(0.8f);
    ShowHintAtGap(localizationContext->GetString("Fill in the missing characters"));
}

Routine ScreenExerciseEasyTyping::ExplainLength(size_t gap, InvalidAnswerState state) {
    Log(studyItemEvents.InvalidAnswer(int(gap), question->options[gap]->text.OrEmpty(), state));
    co_await Seconds(0.2f);
    if (std::ranges::count(explained, state) == 0) {
        explained.push_back(state);
        auto& texts = *localizationContext;
        ShowHintAtGap(state == InvalidAnswerState::AnswerTooLong
                          ? texts.GetString("You can't add more characters")
                          : texts.GetString("Your answer is too short"));
    }
    gaps->Field(gap).Wiggle();
    co_await Seconds(1.8f);
    HideTooltips();
}

void ScreenExerciseEasyTyping::ShowHintAtGap(const std::string& text) {
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    Vec2 above = gaps->Current()->node.rect.ToWorld({0, 25});
    tutorialController->ShowTooltipTopBubble({.text = text, .target = content, .worldAnchorPoint = above});
}

// ---- The mode

static const char* FaultInEasyTyping(const Model::IModeSessionItem& item) {
    auto question = item.As<Model::SessionItemEasyTyping>();
    auto words = GapWordsOf(question->placeholder.OrEmpty());
    auto count = size_t(std::ranges::count(words, true, &GapWord::hasGap));
    if (count == 0) return "no gap to type into";
    for (size_t gap = 0; gap < count; ++gap) {
        if (gap >= question->options.size() || !question->options[gap] ||
            Faults::IsBlank(question->options[gap]->text))
            return "a gap without an answer";
    }
    return nullptr;
}

ExerciseMode EasyTypingMode() {
    return {.type = Model::ExerciseModeType::EasyTyping,
            .makeScreen = MakeScreen<ScreenExerciseEasyTyping>,
            .faultIn = FaultInEasyTyping,
            .intro =
                IntroScreenDataEntry{TutorialType::IntroEasyTyping, "lesson-coffee", Tr("Letter by letter"),
                                     Tr("Type the letters that the sentence is missing.")}};
}

} // namespace Tavro::UI
