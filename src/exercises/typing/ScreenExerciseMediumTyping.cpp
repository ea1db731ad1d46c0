/*
 * Plays a short text and lets the learner fill its gaps, sentence by sentence. Open() plays the
 * title and the opening sentence and hands over to BeginTyping(); from there Check() grades a
 * sentence and ToNextSentence() begins the next one or ends in ShowResults(). These steps share
 * `current`, and while sentences remain, BeginSentence() has to follow a change of it, because it
 * loads the audio that is played next. Graded gaps collect in results->stepResults, which gives
 * the score, while sentenceResults gives the overall result code. The page's height follows from
 * `room` and from where the keyboard has lifted the listen button.
 */
#include "exercises/typing/ScreenExerciseMediumTyping.h"

#include "core/preferences/TutorialTracker.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "exercises/Faults.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

namespace {

// In seconds.
constexpr float untilTyping = 1.2f;
constexpr float untilHint = 0.8f;
constexpr float untilPopup = 1;
constexpr float untilGivenAway = 2;
constexpr float longerForAlternative = 1;
constexpr float betweenReplayed = 0.1f;
constexpr float roomSeconds = 0.1f;
constexpr float scrollSeconds = 0.1f;
constexpr float longScrollSeconds = 0.5f;
constexpr float iconSeconds = 0.25f;

constexpr float softEdge = 20;
constexpr float aboveIcons = 11;
constexpr float belowIcons = 201.5f; // with as much free above the keyboard
constexpr float aboveReplayed = 38;
constexpr float fewWrong = 0.3f; // of all gaps

// Counts the words of the placeholder that contain a gap. CreateSentences() and the fault checks
// both use it, so they agree on which sentences are typed.
size_t GapsIn(const Model::SessionItemMediumTypingStep& step) {
    return size_t(std::ranges::count_if(GapWordsOf(step.placeholder.OrEmpty()), &GapWord::hasGap));
}

/// On the canvas.
float LowerEdge(const Node& node) {
    return node.rect.ToCanvas(node.rect.Box().Min()).y;
}

} // namespace

void ScreenExerciseMediumTyping::Look(Build b) {
    // This outer box is what FitPage() measures against. Only the page inside it is shortened, so
    // the measure doesn't shift along with the result.
    Build whole = b.At(0, 102, 375, 470, Hold::TopBottom).Box();
    page = whole.Inset({}).Add<SoftScroll>(
        SoftScroll::Style{.column = {.padding = {32, 10, 32, 0}, .gap = 12}, .edge = softEdge});
    Build column = page->Column();

    Build header = column.Row({.padding = {0, 0, 0, 16}, .gap = 16});
    picture = header.Sized(72, 72).Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
    titleSpeaker =
        Build(picture->node).Pin({1, 0}, {28, 28}, {4, 0}).Plate(Plate::disc).Add<AudioStateIcon>();
    Build title = header.Column({.gap = Space::titleToText});
    titleText = title.Text(Type::h2);
    translationText = title.Text(Type::small.In(Colours::slate));
    skeletonLine = column.Add<SentenceSkeleton>();
    skeletonGroup = column.Add<SentenceSkeleton>();

    // What is lifted by the keyboard: the page's lower edge follows it.
    Build lifted = b.Box();
    // FitPage() comes before Follow(), which compares the sentence with the page's new height.
    lifted.Target().Add<UiContentKeyboardOffset>(belowIcons).moved.Subscribe(life, [this](float) {
        FitPage();
        Follow();
    });
    // The group sits on the lifted box, so its alpha and touch blocking apply to the listen button
    // but not to the three buttons below, which are built on `b`.
    iconButtons = lifted.Target().Add<Engine::Group>();
    listenButton =
        lifted.At(165.5f, 483, 44, 44, Hold::Centre).Add<ListenButton>(IconButtonStyle{.size = 44});

    // Shares its place with continueButton. The two don't meet: Retry() hides this one before
    // typing goes on, and continueButton appears only in ShowResults().
    retryButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    replayButton = b.At(161.5f, 610, 52, 52, Hold::Bottom).Add<IconButtonBase>(IconButtonStyle{.size = 52});
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseMediumTyping::OnQuestion() {
    skipped = false;
    current = 0;
    sentenceResults.clear();
    results->stepResults = std::vector<Model::Ref<Model::SessionItemStepResult>>(); // also if skipped
    replay = Routine();

    // The picture is optional. Without one its node is off, and Open() doesn't wait for it.
    picture->node.SetActive(question->image != nullptr);
    if (question->image) picture->LoadFromUrl(imageUrlResolver->UrlForImage(question->image));
    titleText->SetPlainText(question->title ? question->title->target.OrEmpty() : "");
    translationText->SetPlainText(question->title ? question->title->translation.OrEmpty() : "");
    translationText->node.SetActive(false);
    ShowTitleSpeaking(false);
    CreateSentences();
    titleAudio = sessionItemAudioController->Preload(question->titleAudio);

    retryButton->SetData(
        {.text = localizationContext->GetString("Try again"), .onPointerClicked = [this] { Retry(); }});
    retryButton->node.SetActive(false);
    replayButton->SetData({.onPointerClicked = [this] { HearAll(); }});
    replayButton->node.SetActive(false);
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] { Finish(); }});
    continueButton->node.SetActive(false);
    ActivateButtonDependingOnSltState(*listenButton);
    // The slot is emptied before the values are set directly. The buttons stay invisible and take
    // no touches until Open() shows them.
    iconFade = Tween();
    iconButtons->SetAlpha(0);
    iconButtons->blocksTouches = false;

    // Here too the slot comes first, then SetRoom(0), which gives the page its full height through
    // FitPage(). Scroll position 1 is the top, where the title is.
    roomChange = Tween();
    SetRoom(0);
    ScrollToValueVertical(page->Area(), 1, -1);
}

// Keeps `sentences` parallel to question->steps: BeginSentence() and Replay() use one index for
// both. The old nodes are destroyed before the handles to them are dropped.
void ScreenExerciseMediumTyping::CreateSentences() {
    for (auto& sentence : sentences)
        sentence->node.Destroy();
    sentences.clear();
    for (auto& step : question->steps) {
        // Taken before the new item is added, so it is that item's own index, and the tap handler
        // keeps a copy of it.
        size_t index = sentences.size();
        auto& sentence = page->Column().Add<MediumTypingItem>();
        sentences.emplace_back(sentence);
        sentence.SetData(run, {.step = step,
                               .isTyped = index > 0 && GapsIn(*step) > 0,
                               .mostChecks = data.useSltV4Variant ? 2 : 3,
                               .onAllTyped = [this] { Check(); },
                               .onValueChanged = [this] { OnTyped(); },
                               .onTapped = [this, index] { HearSentence(index); }});
    }
    // The skeletons stay from question to question while the sentences are made anew, so the
    // group's place among them has to be set again here.
    skeletonLine->Show();
    skeletonGroup->GiveWay();
    skeletonGroup->node.MoveToFront();
}

// ---- One sentence after the other

void ScreenExerciseMediumTyping::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    run.Keep(Open());
}

/// The title and the first sentence are heard, then the second one can be typed.
Routine ScreenExerciseMediumTyping::Open() {
    ShowTitleSpeaking(true);
    co_await PlayAndWait(run, titleAudio);
    ShowTitleSpeaking(false);
    if (question->image)
        co_await run.Keep(AwaitPicture(picture, TavroAnalytics::EventImageLoadingFailedMediumTyping));

    skeletonLine->GiveWay();
    skeletonGroup->Show();
    // Needed before the wait below, since it sets sentenceAudio to that of the opening sentence.
    BeginSentence();
    Sentence().ShowSpeaking(true);
    co_await PlayAndWait(run, sentenceAudio);
    Sentence().ShowSpeaking(false);

    skeletonGroup->GiveWay();
    // Goes from 0 to 1. That index exists because FaultInMediumTyping() asks for at least two
    // sentences.
    ++current;
    BeginSentence();
    MakeRoom(true);
    ScrollToValueVertical(page->Area(), 1, longScrollSeconds);
    HideTooltips();
    co_await Seconds(untilTyping);
    // Doesn't hold up BeginTyping(): the fade starts after 0.25 s and takes another 0.25 s, while
    // typing can already begin.
    ShowIconButtons(true, iconSeconds);
    BeginTyping();
}

void ScreenExerciseMediumTyping::BeginSentence() {
    Sentence().Appear();
    sentenceAudio = sessionItemAudioController->Preload(question->steps[current]->answerAudio);
    listenButton->SetData({.audio = sentenceAudio, .onListen = [this] {
                               listened = true;
                               LogListened();
                               StartSkipButtonTipRoutine();
                           }});
}

// A sentence without gaps is just heard: ToNextSentence() plays it and comes back here for the one
// after, so several such sentences in a row play through by themselves.
void ScreenExerciseMediumTyping::BeginTyping() {
    if (Sentence().Gaps().Count() == 0) return void(run.Keep(ToNextSentence()));
    listened = false;
    StartSkipButtonTipRoutine();
    Sentence().Gaps().Start();
    Follow();
    auto tutorial = TutorialType::MediumTypingFirstTimeTutorial;
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(tutorial)) return;
    tavroAnalytics->ShowTutorial(tutorial);
    HintLater(ShowFirstTimeHint());
}

Routine ScreenExerciseMediumTyping::ShowFirstTimeHint() {
    co_await Seconds(untilHint);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    // The gap is asked for after the wait, so the bubble points at the one that is current by
    // then.
    tutorialController->ShowTooltipTopBubble(localizationContext->GetString("Fill in the missing word"),
                                             Sentence().Gaps().Current()->node);
}

void ScreenExerciseMediumTyping::OnTyped() {
    ResetTooltips();
    Follow();
}

void ScreenExerciseMediumTyping::Check() {
    sessionItemAudioController->StopAudio();
    ResetTooltips();
    auto graded = Sentence().Check(listened);
    auto result = ResultOf(graded);
    LogAnswer(result, {}, AnswersOf(graded));

    // A nearly correct result counts as right here, so it gets the sound for correct answers and
    // no answer is given away.
    bool right = result != SessionItemResultCode::Incorrect;
    right ? audioEffectController->PlayCorrect() : audioEffectController->PlayIncorrect();
    // While another try is left, nothing is stored. A sentence's gaps thus enter stepResults once,
    // as graded by its last check, and earlier tries don't weigh on the score.
    if (!Sentence().Gaps().IsDone()) {
        retryButton->node.SetActive(true);
        IgnoreDoubleTap();
        ShowIconButtons(false, iconSeconds);
        return;
    }
    for (auto& gap : graded)
        results->stepResults.Add(gap.step);
    sentenceResults.push_back(result);
    if (right) return ShowSynonyms(graded);
    // Searches from the end, so the last wrong gap alone decides on the longer wait. It counts on
    // Incorrect meaning that at least one gap isn't right.
    auto lastWrong =
        std::ranges::find_if(graded.rbegin(), graded.rend(), [](auto& gap) { return !gap.IsRight(); });
    GiveAnswersAway(lastWrong->alternativeIndex >= 0);
}

/// If there are any.
void ScreenExerciseMediumTyping::ShowSynonyms(const std::vector<GradedGap>& graded) {
    // `graded` has one entry per gap, in order, so its index also fits AnswerOf(). A negative
    // alternativeIndex means that no alternative was matched.
    std::vector<SynonymPopup::Answer> answers;
    for (size_t gap = 0; gap < graded.size(); ++gap)
        if (graded[gap].alternativeIndex >= 0)
            answers.push_back({Sentence().AnswerOf(gap), graded[gap].answer});
    if (answers.empty()) return void(run.Keep(ToNextSentence()));

    // The answers are captured by copy, as the local vector is gone when this runs. From here the
    // exercise goes on only through onOk.
    run.After(untilPopup, [this, answers] {
        synonymPopup.Show(run, {.title = localizationContext->GetString("Your answer is correct"),
                                .introduction = localizationContext->GetString("But you could also say:"),
                                .answers = answers,
                                .onOk = [this] {
                                    Sentence().ShowExpected();
                                    run.Keep(ToNextSentence());
                                }});
    });
}

/// One that came close to an alternative is first shown that.
void ScreenExerciseMediumTyping::GiveAnswersAway(bool wasAlternative) {
    // Waits 2 s, or 2 + 1 = 3 s after an alternative.
    run.After(untilGivenAway + (wasAlternative ? longerForAlternative : 0), [this] {
        Sentence().ShowExpected();
        run.Keep(ToNextSentence());
    });
}

void ScreenExerciseMediumTyping::Retry() {
    HideTooltips();
    // The next check should only know about listening since this retry.
    listened = false;
    retryButton->node.SetActive(false);
    ShowIconButtons(true, 0);
    Sentence().TryAgain();
    // Comes after TryAgain(), because Follow() does nothing while no gap is current.
    Follow();
}

Routine ScreenExerciseMediumTyping::ToNextSentence() {
    // With three sentences this holds at `current` 2: skipping ends before the last audio plays,
    // so it can't come between the last answer and the results.
    if (current + 1 == sentences.size()) DisableSkip();
    co_await PlayAndWait(run, sentenceAudio);
    // Only raised after the wait, so the audio above is still that of the sentence just answered.
    // After the last one `current` equals the number of sentences, and Sentence() must not be
    // called any more.
    ++current;
    if (current == sentences.size()) {
        ShowResults();
        co_return;
    }
    HideTooltips();
    BeginSentence();
    BeginTyping();
}

void ScreenExerciseMediumTyping::ShowResults() {
    StopSkipButtonTipRoutine();
    results->resultCode = ResultOf(sentenceResults);
    results->exercisingDurationMs = exerciseDuration.Now();
    // From now on LogHeardAgain() reports listening as done during the results.
    showingResults = true;

    IgnoreDoubleTap();
    listenButton->node.SetActive(false);
    continueButton->node.SetActive(true);
    replayButton->node.SetActive(true);
    translationText->node.SetActive(true);
    for (auto& sentence : sentences)
        sentence->ShowWhole();
    // Nothing is typed any more, so the page gets back the height it gave up for the button and
    // the keyboard.
    MakeRoom(false);
    ScrollToValueVertical(page->Area(), 1, scrollSeconds);
}

// ---- The end

void ScreenExerciseMediumTyping::Skip() {
    // Set before Finish(), so that CalculateScore() gives 0 whatever was answered until then.
    skipped = true;
    Finish(Endings::stopped);
}

float ScreenExerciseMediumTyping::CalculateScore() const {
    if (skipped) return 0;
    auto count = [this](SessionItemResultCode code) {
        return std::ranges::count_if(results->stepResults,
                                     [&](auto& gap) { return gap->resultCode == code; });
    };
    auto wrong = count(SessionItemResultCode::Incorrect);
    // No wrong gap gives 1, or 0.5 if at least one was only nearly correct. Past this line `wrong`
    // is above 0, so stepResults isn't empty and the division is valid.
    if (wrong == 0) return count(SessionItemResultCode::NearCorrect) == 0 ? 1 : 0.5f;
    // The limit itself no longer counts as few: of 10 gaps, 2 wrong ones give 0.5 and 3 give 0. Of
    // 3 gaps, a single wrong one already gives 0.
    return float(wrong) / float(results->stepResults.size()) < fewWrong ? 0.5f : 0;
}

// ---- Hearing it again

void ScreenExerciseMediumTyping::HearAll() {
    HideTooltips();
    LogHeardAgain(Model::ListeningType::ListenedAll, Model::ListeningTrigger::PrimaryButton);
    replay = run.Keep(Replay(true, 0, sentences.size()));
}

void ScreenExerciseMediumTyping::HearSentence(size_t index) {
    ResetTooltips();
    LogHeardAgain(Model::ListeningType::ListenedModel, Model::ListeningTrigger::SecondaryButton);
    // `end` is exclusive, so index 2 becomes the range from 2 to 3 and just that sentence is
    // heard.
    replay = run.Keep(Replay(false, index, index + 1));
}

void ScreenExerciseMediumTyping::LogHeardAgain(Model::ListeningType type, Model::ListeningTrigger trigger) {
    Log(studyItemEvents.EventListened(type, trigger, showingResults));
    Tag(Model::SessionItemResultTag::Listened);
}

/// Lights up what is heard.
Routine ScreenExerciseMediumTyping::Replay(bool title, size_t first, size_t end) {
    // A replay that was cut short didn't get to turn off its own highlight, so the title and all
    // sentences are reset before anything lights up.
    sessionItemAudioController->StopAudio();
    ShowTitleSpeaking(false);
    for (auto& sentence : sentences)
        sentence->ShowSpeaking(false);

    if (title) {
        ShowTitleSpeaking(true);
        ScrollToValueVertical(page->Area(), 1, scrollSeconds);
        co_await PlayAndWait(run, titleAudio);
        ShowTitleSpeaking(false);
    }
    for (size_t i = first; i < end; ++i) {
        sentences[i]->ShowSpeaking(true);
        ScrollToTop(page->Area(), sentences[i]->node, scrollSeconds, aboveReplayed);
        // Loaded per sentence, since sentenceAudio only holds that of the present one.
        co_await PlayAndWait(run, sessionItemAudioController->Preload(question->steps[i]->answerAudio));
        co_await Seconds(betweenReplayed);
        sentences[i]->ShowSpeaking(false);
    }
}

void ScreenExerciseMediumTyping::ShowTitleSpeaking(bool speaking) {
    titleText->SetTint(speaking ? Colours::blue : Colours::ink);
    translationText->SetTint(speaking ? Colours::lightBlue : Colours::slate);
    // The parent is the disc that the icon lies on, so both appear and vanish together.
    titleSpeaker->node.Parent()->SetActive(speaking);
    titleSpeaker->ToggleAudioStateAnimation(speaking);
}

// ---- The page

void ScreenExerciseMediumTyping::MakeRoom(bool forTyping) {
    // Moves `room` through SetRoom(), which refits the page at each step, so its lower edge slides
    // instead of jumping.
    roomChange = Play(To(*this, &ScreenExerciseMediumTyping::Room, &ScreenExerciseMediumTyping::SetRoom,
                         forTyping ? 1.f : 0.f, roomSeconds));
}

void ScreenExerciseMediumTyping::SetRoom(float share) {
    room = share;
    FitPage();
}

/// While something is typed, the page ends above the listen button, which the keyboard lifts.
void ScreenExerciseMediumTyping::FitPage() {
    Node& icon = listenButton->node;
    // Example: with the button's lower edge at 300 and a height of 44, `end` is 300 + 44 + 11 =
    // 355. If the box round the page ends at 140, `below` is 215, and at a `room` of 0.5 the page
    // is shortened by 107.5. The maximum with 0 keeps the page from growing beyond its box when
    // the button is lower.
    float end = LowerEdge(icon) + icon.rect.Height() + aboveIcons;
    float below = std::max(0.f, end - LowerEdge(*page->node.Parent()));
    SetBottom(page->node, room * below);
}

/// Keeps in view what is typed. A sentence that is higher than the page can't be seen as a whole.
void ScreenExerciseMediumTyping::Follow() {
    // `current` is past the end once the results are shown, and there is no gap when nothing is
    // being typed.
    auto* gap = current < sentences.size() ? Sentence().Gaps().Current() : nullptr;
    if (!gap) return;
    // The heights compared next have to include the latest text and page size.
    page->node.RebuildLayout();
    bool fits = Sentence().node.rect.Height() < page->node.rect.Height();
    ScrollToBottomIfOutsideBounds(page->Area(), fits ? Sentence().node : gap->node, scrollSeconds, 0);
}

void ScreenExerciseMediumTyping::ShowIconButtons(bool shown, float delay) {
    // Touches are off at once and come back only when a fade-in starts, after its delay. Buttons
    // that fade out therefore can't be pressed any more.
    iconButtons->blocksTouches = false;
    iconFade = Play(DOFade(*iconButtons, shown ? 1 : 0, iconSeconds).Delay(delay).OnStart([this, shown] {
        iconButtons->blocksTouches = shown;
    }));
}

// ---- The mode

static const char* FaultInGaps(const Model::SessionItemMediumTypingStep& step) {
    auto& options = step.options;
    // Gap number n takes its answer from options[n]. Spare options do no harm: 2 gaps with 3
    // options pass, while 3 gaps with 2 options fail at the third. The size is compared first, so
    // the index stays in range.
    for (size_t gap = 0; gap < GapsIn(step); ++gap)
        if (gap >= options.size() || !options[gap] || Faults::InAnswer(options[gap]->text))
            return "a gap without an answer";
    return nullptr;
}

/// The first sentence is only read.
static const char* FaultInMediumTyping(const Model::IModeSessionItem& item) {
    auto question = item.As<Model::SessionItemMediumTyping>();
    if (question->steps.size() < 2) return "fewer than two sentences";
    bool isTyped = false;
    for (size_t i = 0; i < question->steps.size(); ++i) {
        auto& step = question->steps[i];
        if (!step) return "an empty sentence";
        // The same condition as `isTyped` in CreateSentences(); the two have to change together.
        // Sentences that aren't typed are checked by their whole answer instead.
        bool hasGaps = i > 0 && GapsIn(*step) > 0;
        if (const char* fault = hasGaps ? FaultInGaps(*step) : Faults::InAnswer(step->answer)) return fault;
        isTyped |= hasGaps;
    }
    // Reached with `isTyped` still false if, for instance, only the first sentence has gaps.
    return isTyped ? nullptr : "nothing to type";
}

// The screen builds on what faultIn asks for: two or more sentences, none of them null, and an
// answer for each gap that is typed.
ExerciseMode MediumTypingMode() {
    return {.type = Model::ExerciseModeType::MediumTyping,
            .makeScreen = MakeScreen<ScreenExerciseMediumTyping>,
            .faultIn = FaultInMediumTyping,
            .intro = IntroScreenDataEntry{TutorialType::IntroMediumTyping, "lesson-family",
                                          Tr("Complete the text"),
                                          Tr("Listen to a short text and type the words that are missing.")}};
}

} // namespace Tavro::UI
