/*
 * Shows the learner's pronunciation score, either at once or as a timed story, depending on
 * useMasteryV2. SetData stores the scores, fills the texts and hides what comes later.
 * OnAnimatingIn then sets the rings, OnAnimatedIn starts Tell, and OnAnimatingOut empties the
 * slots of whatever may still be running. Tell fills the inner ring, lets FlowFor pick the
 * coroutine that goes on from there, and shows the buttons once that one is done.
 */
#include "lesson/screens/ScreenLessonMastery.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"
#include "lesson/screens/Celebration.h"
#include "lesson/screens/ScreenRatingFeedback.h"
#include "ui/screens/SlidingScreenContainer.h"
#include "ui/widgets/HalfDiscs.h"

#include <cmath>

namespace Tavro::UI {
namespace {

constexpr float highScore = 0.8f;

constexpr float defaultDelay = 3;
constexpr float longDelay = 6;
constexpr float shortDelay = 2;

constexpr float flashDelay = 0.3f;
constexpr float flashUp = 0.6f;
constexpr float flashDown = 0.8f;

// TaggedPercentage spells out the same colour for itself, so a change here doesn't reach the
// percentages in the message.
constexpr const char* titleEmphasis = "#007AFF";
constexpr Colour initialColour = Colours::lightBlue;
constexpr Colour overallColour = Colours::blue;

constexpr Type plain = Type::body.In(Colours::slate).Centred();
constexpr Type praise = Type::h1.Centred();

/// Halves go to the even number.
int Percent(float progress) {
    // The large number, the sentences and the increase all round here and so agree with each
    // other: 0.846 is 85 in each of them.
    return int(std::nearbyint(progress * 100));
}

std::string TaggedPercentage(float progress) {
    return "<color=#007AFF>" + std::to_string(Percent(progress)) + "%</color>";
}

} // namespace

void ScreenLessonMastery::Look(Build b) {
    SetPage(celebrationPage);
    Build picture = b.At(47.5f, 84, 280, 220, Hold::Top).Box();
    picture.Art("mastery");
    // Both rings have their centre at 140, 108 in the picture: 62 + 78 and 30 + 78 here, 49 + 91
    // and 17 + 91 for the outer one. A new size needs a new offset to keep them concentric.
    initialProgress = picture.At(62, 30, 156, 156).Ring(initialColour, Colours::sky, 9);
    overallProgress = picture.At(49, 17, 182, 182).Ring(overallColour, Colours::clear, 9);
    confetti = HalfDiscs(picture);

    Build texts = b.At(32, 316, 311, 184, Hold::Top).Box().Column({.gap = 12});
    texts.Target().Add<ShrinkToFit>();
    Build result = texts.Column({.gap = 4});
    titleText = result.Text(Type::bodyBold.Centred());
    Build score = result.Sized(311, 48).Box();
    scoreValueText = score.At(100, 0, 111, 48).Text(Type::number.At(36, 48).Centred());
    Build chip = score.At(214, 10, 64, 28).Plate(Plate::Round(Colours::mint));
    percentageIncrease = chip;
    percentageIncreaseText = chip.Text(Type::smallBold.In(Colours::leaf).Centred());
    message = texts.Text(plain);

    feedbackButton = b.At(32, 648, 311, 44, Hold::Bottom).Add<ButtonText>(ButtonType::LinkDark);
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    slidingScreenContainer = slidingScreenContainerFactory->Create(b);
}

// The level is judged on rounded percentages, the improvement on the raw fractions. A first score
// of 0.796 rounds to 80 and counts as high, while 0.79 is low. An overall score equal to the
// first, or below it, is no improvement.
ScreenLessonMastery::Flow ScreenLessonMastery::FlowFor(float initial, float overall) {
    bool improved = initial < overall;
    if (Percent(initial) < Percent(highScore))
        return improved ? Flow::LowScoreAndImproved : Flow::LowScoreNoImprovement;
    return improved ? Flow::HighScoreAndImproved : Flow::HighScoreNoImprovement;
}

void ScreenLessonMastery::SetData(Data next) {
    data = std::move(next);
    SetTitle();
    feedbackButton->SetData({.text = localizationContext->GetString("My score isn't right"),
                             .onPointerClicked = [this] { OnClickGiveFeedback(); }});
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = data.onContinue});
    // Hidden again on each call, since the page may have shown them for earlier data. ShowButtons
    // and ShowIncrease bring them back.
    feedbackButton->node.SetActive(false);
    continueButton->node.SetActive(false);
    percentageIncrease->SetActive(false);
    ShowScore(0);
    if (featureFlags->useMasteryV2) {
        // With the story on, this sentence stands until Tell replaces it, and the buttons stay
        // hidden until Tell has finished.
        Say(plain, localizationContext->GetString("Calculating your score…"));
        return;
    }
    Say(plain, localizationContext->GetString("You mastered {0}% of the pronunciation items in this lesson!",
                                              Percent(data.overallMasteryProgress)));
    ShowButtons();
}

// The stored lesson title wins if the gate is open and there is a week one response; next comes
// the first news item of the lesson's splash, and last a general title.
void ScreenLessonMastery::SetTitle() {
    if (gates.IsPDv6plus() && personalizedDashboardState->WeekOneDashboardResponse())
        titleText->SetText(ReplaceTags(personalizedDashboardState->skillBasedLessonTitle, titleEmphasis));
    else if (lesson->splash && !lesson->splash->news.empty())
        titleText->SetText(ReplaceTags(lesson->splash->news[0].OrEmpty(), titleEmphasis));
    else
        titleText->SetText(localizationContext->GetString("Your pronunciation"));
}

void ScreenLessonMastery::OnAnimatingIn() {
    ScreenLessonBase::OnAnimatingIn();
    bool tellsStory = featureFlags->useMasteryV2;
    // The story starts from an empty ring that Tell fills. Without it, the inner ring shows the
    // overall score straight away and the outer one stays empty.
    initialProgress->SetAmount(tellsStory ? 0 : data.overallMasteryProgress);
    overallProgress->SetAmount(0);
    ShowScore(initialProgress->Amount());
}

void ScreenLessonMastery::OnAnimatedIn() {
    if (featureFlags->useMasteryV2) story = Tell();
}

void ScreenLessonMastery::OnAnimatingOut() {
    // The story goes first, as it is what starts new fills and flashes; then the slots of the two
    // animations are emptied.
    story = Routine();
    progressSequence = Tween();
    colourSequence = Tween();
}

void ScreenLessonMastery::OnClickGiveFeedback() {
    feedbackButton->SetInteractable(false); // the page that comes leads on
    tavroAnalytics->TrackPronunciationModeMisjudgedClick(lesson->courseId, lesson->lessonId,
                                                         lesson->sessionId.OrEmpty());
    auto& feedback = feedbackFactory->Create(node);
    feedback.SetData(
        {.title = localizationContext->GetString("We have taken note of it"),
         .description = localizationContext->GetString("Would you like to tell us what went wrong?"),
         .onSendFeedback = data.onSendFeedback,
         .onReturnToDashboard = data.onContinue});
    slidingScreenContainer->MoveToInitialScreen(feedback);
}

// ---- What is told, and when

Routine ScreenLessonMastery::Tell() {
    if (data.initialMasteryProgress >= highScore) audioEffectController->PlayMasteryInitialHighScore();
    co_await NextFrame();
    co_await Fill(*initialProgress, 0, data.initialMasteryProgress);
    // Not awaited, so the first sentence appears while the ring is still changing colour.
    Flash(*initialProgress, Colours::blue);
    switch (FlowFor(data.initialMasteryProgress, data.overallMasteryProgress)) {
    case Flow::LowScoreAndImproved: co_await LowScoreAndImproved(); break;
    case Flow::LowScoreNoImprovement: co_await LowScoreNoImprovement(); break;
    case Flow::HighScoreAndImproved: co_await HighScoreAndImproved(); break;
    case Flow::HighScoreNoImprovement: co_await HighScoreNoImprovement(); break;
    case Flow::OverallScoreOnly: break;
    }
    // Each of the four coroutines ends on a sentence without a wait, so the buttons appear
    // together with the last message.
    ShowButtons();
}

// With scores of 0.6 and 0.85, the first sentence says 60% and stays for six seconds. The outer
// ring then runs from 60% to 85%, the chip shows +25%, and three seconds later the last sentence
// names 85%.
Routine ScreenLessonMastery::LowScoreAndImproved() {
    Say(plain, localizationContext->GetString(
                   "Based on your first attempts, you got {0} of the pronunciation items correct",
                   TaggedPercentage(data.initialMasteryProgress)));
    co_await Seconds(longDelay);
    co_await CalculateOverallScore();
    Say(praise, localizationContext->GetString("You’re improving!"));
    ShowIncrease();
    co_await Seconds(defaultDelay);
    Say(plain, localizationContext->GetString("Eventually, you got {0} of the pronunciation items correct",
                                              TaggedPercentage(data.overallMasteryProgress)));
}

// The outer ring is left out here, since there is no gain to show; the large number stays at the
// first score.
Routine ScreenLessonMastery::LowScoreNoImprovement() {
    Say(plain, localizationContext->GetString("Keep it up! Pronunciation is one of the language areas that "
                                              "require the most practice."));
    co_await Seconds(longDelay);
    Say(plain, localizationContext->GetString("You got {0} of the pronunciation items correct",
                                              TaggedPercentage(data.initialMasteryProgress)));
}

Routine ScreenLessonMastery::HighScoreAndImproved() {
    confetti->Fire();
    Say(praise, localizationContext->GetString("Excellent work!"));
    co_await Seconds(defaultDelay);
    Say(plain, localizationContext->GetString(
                   "Based on your first attempts, you got {0} of the pronunciation items correct",
                   TaggedPercentage(data.initialMasteryProgress)));
    // The praise and this sentence take nine seconds together before the second ring starts, so
    // the flash of the first ring, 1.7 seconds long, is over before the next one takes its slot.
    co_await Seconds(longDelay);
    co_await CalculateOverallScore();
    ShowIncrease();
    co_await Seconds(shortDelay);
    Say(plain, localizationContext->GetString("Eventually, you got {0} of the pronunciation items correct",
                                              TaggedPercentage(data.overallMasteryProgress)));
}

Routine ScreenLessonMastery::HighScoreNoImprovement() {
    confetti->Fire();
    Say(praise, localizationContext->GetString("Excellent work!"));
    co_await Seconds(defaultDelay);
    Say(plain, localizationContext->GetString("You got {0} of the pronunciation items correct",
                                              TaggedPercentage(data.initialMasteryProgress)));
}

Routine ScreenLessonMastery::CalculateOverallScore() {
    Say(plain, localizationContext->GetString("Calculating your score…"));
    audioEffectController->PlayMasteryOverallHighScore();
    // Puts the outer ring at the first score before the frame is drawn, so that it goes on from
    // where the inner one stopped instead of growing from zero.
    overallProgress->SetAmount(data.initialMasteryProgress);
    co_await NextFrame();
    co_await Fill(*overallProgress, data.initialMasteryProgress, data.overallMasteryProgress);
    Flash(*overallProgress, Colours::lightBlue);
}

// ---- Steps

Tween ScreenLessonMastery::Fill(Meter& ring, float from, float to) {
    // One setter drives both the ring and the large number, which keeps them in step on every
    // update. The ring is captured by reference and must outlive the tween.
    auto set = [this, &ring](float progress) {
        ring.SetAmount(progress);
        ShowScore(progress);
    };
    auto fill = To<float>(
        ring, [from] { return from; }, set, to, animationParams->masteryProgressDuration);
    fill.Ease(animationParams->masteryProgressEase);
    // The slot lets OnAnimatingOut reach the running fill, while the returned tween lets the
    // caller wait for it. One slot is enough because the rings fill one after the other.
    progressSequence = Play(fill);
    return fill;
}

void ScreenLessonMastery::Flash(Meter& ring, Colour highlight) {
    // Read before the tween starts, as this is the colour that the ring returns to. The whole
    // flash takes 0.3 + 0.6 + 0.8 = 1.7 seconds.
    Colour base = ring.Fill();
    Sequence flash;
    flash.Append(To(ring, &Meter::Fill, &Meter::SetFill, highlight, flashUp).Ease(Easing::Linear));
    flash.Append(To(ring, &Meter::Fill, &Meter::SetFill, base, flashDown).Ease(Easing::Linear));
    colourSequence = Play(flash.Delay(flashDelay));
}

void ScreenLessonMastery::Say(const Type& type, const std::string& text) {
    message->SetStyle(type);
    message->SetText(text);
}

void ScreenLessonMastery::ShowScore(float progress) {
    scoreValueText->SetPlainText(std::to_string(Percent(progress)) + "%");
}

void ScreenLessonMastery::ShowIncrease() {
    // Subtracts the rounded values, so the chip matches the two percentages on show: 0.604 and
    // 0.846 give 85 - 60 = 25, where rounding the difference itself would give 24.
    int increase = Percent(data.overallMasteryProgress) - Percent(data.initialMasteryProgress);
    percentageIncreaseText->SetText(localizationContext->GetString("+{0}%", increase));
    percentageIncrease->SetActive(true);
}

void ScreenLessonMastery::ShowButtons() {
    feedbackButton->node.SetActive(true);
    continueButton->node.SetActive(true);
}

} // namespace Tavro::UI
