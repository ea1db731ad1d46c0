/*
 * Plays the reading exercise on a simulated stage, the way a learner would: an item is shown,
 * buttons are tapped by their visible text, and time moves on only when a test advances it. The
 * checks then look at what is on screen, at the event lines and at the result codes. Two flags in
 * the fixture hold what the screen last reported about closing and skipping. Timing matters
 * throughout, because taps during a slide are ignored and hints depend on seconds of waiting.
 */
#include "exercises/comprehension/ScreenExerciseReadingComprehension.h"

#include "ReadingItem.h"
#include "core/preferences/TutorialTracker.h"
#include "session/state/ExerciseState.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;

// Swaps the long default text for one paragraph and keeps the three questions of ReadingItem. The
// text fits the screen, so "Continuar" works without scrolling.
SessionItemAlternatives ShortItem() {
    return ReadingItem(Make(SessionItemReadingComprehensionText{
        .heading = "Grace", .blocks = {Script("[p]Grace goes to the market.[/p]")}}));
}

struct ReadingTest : testing::Test {
    inline static const ExerciseMode mode = ReadingComprehensionMode();

    // Both flags start as true and change only when the screen reports something, so a test that
    // expects true passes if nothing was ever reported. Tests that care therefore check for false
    // in between.
    ReadingTest() {
        stage.data.changeBackInteractability = [this](bool on) { canClose = on; };
        stage.data.changeSkipInteractability = [this](bool on) { canSkip = on; };
    }
    // Half a second outlasts the slide between two panels. A shorter wait leaves the screen in
    // mid-slide, which some tests below do on purpose.
    void TapAndWait(const char* what, float seconds = 0.5f) {
        stage.Tap(what);
        stage.Advance(seconds);
    }
    void ShowFirstQuestion() {
        stage.Show(ShortItem());
        TapAndWait("Leer el texto");
        TapAndWait("Continuar");
    }
    /// Long enough for the next question to arrive.
    void Answer(const char* option) { TapAndWait(option, 1.5f); }
    void Skip() {
        stage.Screen().SkipIncorrect();
        stage.Advance(0.5f);
    }
    std::vector<std::string> Events() { return EventLines(stage.Screen().Results()); }
    // Asks more than whether the text is visible: a button that is shown but can't be pressed
    // yields false, and so does one that isn't there.
    bool Works(const char* button) {
        return std::ranges::any_of(stage.Things(), [&](auto& thing) {
            auto* found = thing.node->template Get<ButtonText>();
            return found && found->TextLabel().ShownText() == button && found->Interactable();
        });
    }

    ExerciseStage stage{mode};
    bool canClose = true;
    bool canSkip = true;
};

TEST_F(ReadingTest, ALongTextIsReadToItsEndThenTheQuestionsCome) {
    stage.Show(ReadingItem());
    EXPECT_TRUE(stage.Sees("1 minuto"));
    TapAndWait("Leer el texto");
    // Scrolls until the button comes alive. The assertion leaves the test at the twentieth round,
    // so a button that never works can't hang it.
    for (int i = 0; !Works("Continuar"); ++i) {
        ASSERT_LT(i, 20);
        stage.Tap("Continuar"); // in vain
        stage.DragFrom({0, 0}, {0, 100}, 0.5f);
        stage.Advance(1);
    }
    EXPECT_TRUE(stage.Sees("Grace forgot the cheese, but she didn't mind."));
    TapAndWait("Continuar");

    Answer("It's quiet.");
    Answer("The cheese");
    Answer("Over the bridge");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "TranscriptView Shown PrimaryButton",
                            "TranscriptView Dismissed PrimaryButton", "Result Correct: It's quiet. #1",
                            "Result Correct: The cheese #2", "Result Correct: Over the bridge #3", "Stop"));
    // Progress starts at 0.33 and goes up to 1.00 in three steps of about 0.22, as many as there
    // are questions. Other reports in between are allowed.
    EXPECT_THAT(stage.progress,
                IsSupersetOf({"Correct 0.33", "Correct 0.55", "Correct 0.77", "Correct 1.00"}));
}

TEST_F(ReadingTest, ATextThatFitsCanBeLeftAtOnce) {
    stage.Show(ReadingItem()); // the text before was a long one
    TapAndWait("Leer el texto");
    EXPECT_FALSE(Works("Continuar"));
    // Skipping while the text is open leads to the first question. The short item is then shown on
    // the same screen, so its button must not depend on how far the long text was scrolled.
    Skip();
    stage.Show(ShortItem());
    TapAndWait("Leer el texto");
    TapAndWait("Continuar");
    EXPECT_TRUE(stage.Sees("Why does Grace go early?"));
}

TEST_F(ReadingTest, TheTextCanBeLookedAtAgain) {
    ShowFirstQuestion();
    TapAndWait("She works there.");
    stage.Tap("Volver al texto");
    stage.Advance(0.1f);
    // The canvas has its origin in the middle, so a centre beyond 10 a tenth of a second after the
    // tap means that the panel is still to the right of its place.
    EXPECT_GT(stage.Root().FindChild("ReadingText")->rect.CanvasCentre().x, 10) << "comes from the right";
    stage.Advance(0.5f);
    EXPECT_FALSE(canClose);
    stage.Tap("Volver a la pregunta");
    stage.Advance(0.1f);
    EXPECT_GT(stage.Root().FindChild("ReadingText")->rect.CanvasCentre().x, 10) << "and leaves to it";
    stage.Advance(0.5f);
    EXPECT_TRUE(canClose);
    EXPECT_THAT(Events(), IsSupersetOf({"TranscriptView Shown SecondaryButton",
                                        "TranscriptView Dismissed SecondaryButton"}));

    // The count is taken after both visits to the text are logged, so an equal count shows that
    // picking the same wrong option again logs nothing.
    size_t events = Events().size();
    TapAndWait("She works there.");
    EXPECT_EQ(Events().size(), events) << "a wrong pick stays marked";
    Answer("It's quiet.");
    EXPECT_TRUE(stage.Sees("What did she forget last week?"));
}

// Three skips, one for each question, all made with the text open again. Closing is blocked while
// the text is open, so the skip itself has to unblock it, even when it ends the item. The item
// then counts as incorrect and has no "Stop" event.
TEST_F(ReadingTest, SkippingWhileReadingAgainLeadsToTheNextQuestion) {
    ShowFirstQuestion();
    TapAndWait("Volver al texto");
    Skip();
    EXPECT_TRUE(stage.Sees("What did she forget last week?"));
    EXPECT_TRUE(canClose);
    EXPECT_TRUE(canSkip);
    TapAndWait("Volver al texto");
    Skip();
    TapAndWait("Volver al texto");
    Skip();
    EXPECT_TRUE(canClose) << "the next item can be closed";
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
    EXPECT_THAT(EventLines(stage.results[0]), Not(Contains("Stop")));
}

// ---- Mistakes

TEST_F(ReadingTest, ATipFollowsAMistake) {
    ShowFirstQuestion();
    Answer("It's quiet.");
    Answer("The flowers");
    Answer("The cheese");
    EXPECT_TRUE(stage.Sees("CONSEJO DE GRAMÁTICA"));
    EXPECT_THAT(Events(), Contains("LanguageTip forced"));
    auto& input = stage.stage.input;
    // Two fingers press in the same frame. The button leads to the next question, while a tap
    // beside the sheet only closes it and leaves "Continuar" behind. Together they must act like
    // the button alone: the third question is there and no "Continuar" remains.
    input.Down(1, {0, -320}); // "Entendido", and beside the sheet
    input.Down(2, {0, 300});
    stage.Advance();
    input.Up(1, {0, -320});
    input.Up(2, {0, 300});
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Continuar"));
    EXPECT_TRUE(stage.Sees("How does she go home?"));
    Answer("Over the bridge");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct) << "one mistake of three";
}

TEST_F(ReadingTest, ASkipTakesTheTipAlong) {
    ShowFirstQuestion();
    Answer("It's quiet.");
    Answer("The flowers");
    Answer("The cheese");
    Skip();
    EXPECT_FALSE(stage.Sees("CONSEJO DE GRAMÁTICA"));
    EXPECT_TRUE(stage.Sees("How does she go home?"));
}

TEST_F(ReadingTest, ATapBesideTheTipLeavesAWayOn) {
    ShowFirstQuestion();
    Answer("It's quiet.");
    Answer("The flowers");
    Answer("The cheese");
    // Closing the sheet this way stays on the answered question, so "Continuar" has to appear or
    // the learner would be stuck.
    stage.TapAt({0, 300});
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("CONSEJO DE GRAMÁTICA"));
    EXPECT_TRUE(stage.Sees("What did she forget last week?"));
    TapAndWait("Continuar");
    EXPECT_TRUE(stage.Sees("How does she go home?"));
    EXPECT_FALSE(stage.Sees("Continuar"));
}

TEST_F(ReadingTest, WhoHesitatesIsShownTheWayBackOnce) {
    const char* hint = "Toca aquí para volver al texto";
    ShowFirstQuestion();
    // The hint is due somewhere between 6 and 7.5 seconds of idling. On the next question 8 idle
    // seconds bring nothing, because it comes only once.
    stage.Advance(6);
    EXPECT_FALSE(stage.Sees(hint));
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.Sees(hint));
    Answer("It's quiet.");
    stage.Advance(8);
    EXPECT_FALSE(stage.Sees(hint));
}

TEST_F(ReadingTest, WhoKnowsTheAnswerIsNotShownTheWayBack) {
    const char* hint = "Toca aquí para volver al texto";
    ShowFirstQuestion();
    // The answer falls just before the hint is due, and the 0.9 seconds after it pass the 7.5 at
    // which the hint would have been visible. A hint that was never shown isn't spent, so it still
    // comes on the second question.
    stage.Advance(6.6f);
    TapAndWait("It's quiet.", 0.9f);
    EXPECT_FALSE(stage.Sees(hint));
    stage.Advance(0.6f);
    stage.Advance(7.5f);
    EXPECT_TRUE(stage.Sees(hint)) << "it was used up";
}

TEST_F(ReadingTest, TheFirstMistakePointsAtTheText) {
    const char* hint = "Vuelve al texto e inténtalo otra vez";
    ShowFirstQuestion();
    TapAndWait("She works there.", 1);
    EXPECT_TRUE(stage.Sees(hint));
    TapAndWait("The market closes at nine.", 1);
    EXPECT_FALSE(stage.Sees(hint));

    // The item starts anew, but this time the text is opened before the mistake, and that alone
    // keeps the hint away.
    ShowFirstQuestion();
    TapAndWait("Volver al texto");
    TapAndWait("Volver a la pregunta");
    TapAndWait("She works there.", 1);
    EXPECT_FALSE(stage.Sees(hint)) << "the learner knows the way";
}

TEST_F(ReadingTest, TheLevelTestPointsAtSkippingExceptInItsFourthVersion) {
    stage.Get<ExerciseState>().studyType = StudyType::StartingLevelTest;
    for (bool fourth : {false, true}) {
        stage.data.useSltV4Variant = fourth;
        stage.Show(ShortItem());
        stage.Advance(15);
        EXPECT_EQ(stage.Sees("Puedes saltar este ejercicio"), !fourth) << stage.Describe();
        // Clears the tip of the first round, which could otherwise still be visible when the
        // second round expects none.
        stage.Get<FlowTutorialController>().RemoveOldTips();
        stage.Advance(1);
    }
}

// ---- Rough handling

TEST_F(ReadingTest, NothingWorksWhilePanelsSlide) {
    stage.Show(ShortItem());
    stage.Tap("Leer el texto");
    stage.Advance(0.1f);
    EXPECT_FALSE(canSkip);
    // Calls the screen directly, past the disabled button, so the screen itself has to ignore a
    // skip during the slide. If the skip or the tap got through, the text would not be in view
    // afterwards.
    stage.Screen().SkipIncorrect();
    stage.TapAt({0, -320}); // where both panels have their button
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Grace goes to the market."));
    EXPECT_TRUE(canSkip);
}

TEST_F(ReadingTest, ItemsLeaveNoTrace) {
    // This hint comes only once, so it could make the first round look different from the later
    // ones. Marking it as shown beforehand keeps the rounds alike.
    stage.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(
        TutorialType::ReadingComprehensionFirstTimeQuestionTutorial);
    std::string first;
    for (int round = 0; round < 3; ++round) {
        stage.Show(ReadingItem());
        stage.Advance(1);
        // Gathers the descriptions of the introduction, the text and the first question in one
        // string. Each round must match the first, although the round before left a marked
        // mistake, a scrolled text and an unfinished slide.
        std::string seen = stage.Describe();
        TapAndWait("Leer el texto", 1);
        seen += stage.Describe();
        Skip();
        seen += stage.Describe();
        if (round == 0) first = seen;
        EXPECT_EQ(seen, first);

        TapAndWait("She works there.", 0.1f);
        TapAndWait("Volver al texto", 1);
        stage.DragFrom({0, 0}, {0, 200});
        TapAndWait("Volver a la pregunta", 0.1f); // and left in mid-slide
        stage.Screen().OnAnimatingOut();
        stage.Advance(0.3f);
        stage.Screen().OnAnimatedOut();
        EXPECT_TRUE(canClose);
    }
}

TEST_F(ReadingTest, RefusesWhatNobodyCanFinish) {
    // Each call damages a newly built item, so the cases don't affect one another. A null result
    // from faultIn means that the item can be played.
    auto fault = [](auto damage) {
        auto item = ReadingItem();
        damage(*item.readingComprehension);
        return mode.faultIn(GetCurrentSessionItem(item)) != nullptr;
    };
    EXPECT_FALSE(fault([](auto& item) {
        item.image = nullptr;
        item.text = nullptr;
    }));
    EXPECT_TRUE(fault([](auto& item) { item.steps = {}; }));
    EXPECT_TRUE(fault([](auto& item) { item.steps[1]->options = {}; }));
    // Neither option has the leading "+" that marks a right answer, so the question could never be
    // solved.
    EXPECT_TRUE(fault([](auto& item) { item.steps[2]->options = Options({"By boat", "By train"}); }));
}

// With no text there is nothing to scroll, so "Continuar" has to work at once.
TEST_F(ReadingTest, AnItemWithoutPicturesAndTextCanBePlayed) {
    auto item = ReadingItem(nullptr);
    item.readingComprehension->image = nullptr;
    stage.Show(item);
    TapAndWait("Leer el texto");
    TapAndWait("Continuar");
    EXPECT_TRUE(stage.Sees("Why does Grace go early?"));
}

} // namespace
} // namespace Tavro::UI
