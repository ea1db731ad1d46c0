/*
 * Tests the exercise in which a sentence is completed gap by gap, each gap with alternatives of
 * its own and each tap judged at once. Every step of an item belongs to the gap at the same
 * position, and a wrong choice leaves that gap open for another try. The item still counts as
 * incorrect then, and its tip opens by itself after the last gap. A result is added when the
 * learner goes on with "Continuar" or "Entendido", or when the item is skipped.
 */
#include "exercises/sentence/ScreenExerciseSentenceMedium.h"

#include "Sentences.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;

// The plus marks the right alternative and isn't part of its text, so tests tap "is" and not
// "+is". The first step serves the gap {is}, the second {next to}. Without an argument the item
// has no tip.
static SessionItemSentenceMedium MarketSentence(Ref<Tip> tip = nullptr) {
    return {.id = "a",
            .exerciseItemId = 7,
            .answer = Answer("The market is next to the station.", "El mercado está al lado de la estación."),
            .answerAudio = Sound("market"),
            .placeholder = "The market {is} {next to} the station.",
            .steps = {Step({"are", "+is", "am"}), Step({"+next to", "near of"})},
            .tip = std::move(tip)};
}

static Ref<Tip> NextTo() {
    return Make(Tip{.description = "[b]Next to[/b] es «al lado de»."});
}

struct SentenceMediumStage : SentenceStage {
    inline static const ExerciseMode mode = SentenceMediumMode();
    explicit SentenceMediumStage(bool firstTime = false)
        : SentenceStage(mode, TutorialType::MediumSentenceFirstTimeTutorial, firstTime) {}

    void Show(SessionItemSentenceMedium item) {
        // Only the medium part of the session item is set. The call names the base class since
        // this Show would otherwise be found again.
        ExerciseStage::Show({.sentenceMedium = Make(std::move(item))});
        Advance(0.2f);
    }
};

TEST(SentenceMedium, OneGapAfterTheOther) {
    SentenceMediumStage stage;
    stage.Show(MarketSentence());
    EXPECT_EQ(stage.Seen(), "The market * _ the station.");
    stage.TapAll({"is"});
    // The right word is marked at once, although the sentence isn't complete, and the next gap is
    // highlighted.
    EXPECT_EQ(stage.Seen(), "The market +is ! the station.");
    // The alternatives of the first step are gone as soon as the second one is up.
    EXPECT_FALSE(stage.Sees("are"));
    stage.TapAll({"next to"});
    EXPECT_EQ(stage.Seen(), "The market +is +next to the station.");
    stage.TapAll({"Continuar"});

    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
    // Each gap logs its own result, where the easy exercise logs one for the whole sentence.
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Result Correct: is", "Result Correct: next to", "Stop"));
    // Works only for events that hold a result, here 1 and 2, since event 0 is "Start".
    auto startOf = [&](size_t event) {
        return stage.results[0]->events[event].As<ItemEventResult>()->startTime;
    };
    EXPECT_EQ(startOf(1), 0);
    EXPECT_GT(startOf(2), 0) << "when its gap came";
    EXPECT_THAT(stage.progress, ElementsAre("Correct 1.00"));
    EXPECT_EQ(stage.Screen().CalculateScore(), 1);
}

TEST(SentenceMedium, WithoutAWordOfItsOwnAGapTakesTheChosenOne) {
    SentenceMediumStage stage;
    auto item = MarketSentence();
    // One step falls back to the default and the other gets an empty text. Both have to lead to
    // the same thing: the tapped word fills the gap.
    item.steps[0]->reveal = {};
    item.steps[1]->reveal = "";
    stage.Show(item);
    stage.TapAll({"are", "is", "next to"});
    // "is" came after the wrong "are" and so has no plus, while "next to" was right at the first
    // try and has one.
    EXPECT_EQ(stage.Seen(), "The market is +next to the station.");
}

TEST(SentenceMedium, TheFirstOfTwoFingersDecides) {
    SentenceMediumStage stage;
    stage.Show(MarketSentence());
    TapBoth(stage, "is", "are");
    // Gives the second step time to come up before its word is tapped. The "are" of the second
    // finger must leave no incorrect result behind.
    stage.Advance(0.7f);
    stage.TapAll({"next to", "Continuar"});
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Result Correct: is", "Result Correct: next to", "Stop"));
}

TEST(SentenceMedium, AMistakeLeadsThroughTheTip) {
    SentenceMediumStage stage;
    stage.Show(MarketSentence(NextTo()));
    stage.TapAll({"is", "near of"});
    // The wrong words aren't put into the sentence, and the gap stays marked.
    EXPECT_EQ(stage.Seen(), "The market +is ! the station.") << "the learner tries again";
    stage.TapAll({"next to"});
    EXPECT_EQ(stage.Seen(), "The market +is next to the station.");

    // The sheet has opened by itself because of the mistake. Closing it leaves the item unfinished
    // and offers "Ver el consejo" in place of the optional "Hint".
    stage.TapAt({0, 300}); // beside the sheet
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.results.empty());
    EXPECT_FALSE(stage.Sees("Hint"));
    stage.TapAll({"Ver el consejo", "Entendido"});
    ASSERT_EQ(stage.results.size(), 1);
    // One mistake is enough for an incorrect item and a score of 0, even though every gap is right
    // in the end.
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Incorrect);
    EXPECT_EQ(stage.Screen().CalculateScore(), 0);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Result Correct: is", "Result Incorrect: near of",
                            "Result Correct: next to", "LanguageTip forced", "Stop"));
}

TEST(SentenceMedium, TheTipCanBeOpenedWhenAllIsRight) {
    SentenceMediumStage stage;
    for (auto way : {"Entendido", "Continuar"}) {
        // The stage serves both rounds, so the result of the first has to go before the count is
        // checked again.
        stage.results.clear();
        stage.Show(MarketSentence(NextTo()));
        EXPECT_FALSE(stage.Sees("Hint"));
        // "Hint" isn't there while gaps are open. It comes with the last right word, and the sheet
        // stays closed until it is tapped.
        stage.TapAll({"is", "next to", "Hint"});
        // `way` is a plain pointer, so one side has to be a string for the texts to be compared
        // and not the addresses.
        if (way == std::string("Continuar")) {
            stage.TapAt({0, 300});
            stage.Advance(0.5f);
            EXPECT_TRUE(stage.results.empty());
        }
        stage.TapAll({way});
        ASSERT_EQ(stage.results.size(), 1);
        // Opening the tip by choice leaves this tag whichever way the learner goes on from there.
        EXPECT_THAT(stage.results[0]->tags, ElementsAre(SessionItemResultTag::CheckedTip));
    }
}

TEST(SentenceMedium, NothingOfAnItemIsLeftForTheNext) {
    SentenceMediumStage stage;
    stage.Show(MarketSentence(NextTo()));
    stage.TapAll({"are", "is", "next to"}); // the sheet is open, the sound goes on
    stage.Screen().SkipIncorrect();
    stage.Show(MarketSentence(NextTo()));
    stage.Tap("is");
    // The skip comes right after the tap, while the change to the second step is still due. That
    // change must not reach the item shown next.
    stage.Screen().SkipCorrect(); // before the next step

    // An item with no tip, audio or translation, so each of the things looked for below could only
    // be a leftover.
    stage.Show({.placeholder = "I {am} {here}.", .steps = {Step({"is", "+am"}), Step({"+here", "hear"})}});
    EXPECT_EQ(stage.Seen(), "I * _.");
    EXPECT_TRUE(stage.Sees("am") && stage.Sees("ListenButton"));
    for (auto gone : {"are", "next to", "Hint", "Continuar", "Ver el consejo", "Entendido"})
        EXPECT_FALSE(stage.Sees(gone)) << gone;
    stage.TapAll({"am", "here", "Continuar"});
    ASSERT_EQ(stage.results.size(), 3);
    EXPECT_EQ(stage.results[2]->resultCode, SessionItemResultCode::Correct);
}

TEST(SentenceMedium, TheLevelTestGivesNoHelp) {
    SentenceMediumStage stage;
    // Hides both the sound and the translation. It is set before Show, and setting it back brings
    // both back for the next item on the same stage.
    stage.data.useSltV4Variant = true;
    stage.Show(MarketSentence());
    EXPECT_FALSE(stage.Sees("ListenButton") || stage.Sees("El mercado está al lado de la estación."));
    stage.data.useSltV4Variant = false;
    stage.Show(MarketSentence());
    EXPECT_TRUE(stage.Sees("ListenButton") && stage.Sees("El mercado está al lado de la estación."));
}

TEST(SentenceMedium, HelpsTheFirstTime) {
    SentenceMediumStage stage(true);
    stage.Show(MarketSentence());
    // The first hint is up after about a second. Five seconds later the second one has taken its
    // place, and it goes with the first tap.
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Elige la palabra que va aquí"));
    stage.Advance(5);
    EXPECT_FALSE(stage.Sees("Elige la palabra que va aquí"));
    EXPECT_TRUE(stage.Sees("Prueba con esta"));
    stage.TapAll({"is"});
    EXPECT_FALSE(stage.Sees("Prueba con esta"));
}

TEST(SentenceMedium, RefusesWhatNobodyCanFinish) {
    auto faultIn = [](SessionItemSentenceMedium item) {
        return SentenceMediumStage::mode.faultIn(
                   GetCurrentSessionItem({.sentenceMedium = Make(std::move(item))})) != nullptr;
    };
    EXPECT_FALSE(faultIn(MarketSentence()));
    // A single alternative is enough as long as it is the right one.
    EXPECT_FALSE(faultIn({.placeholder = "{a}", .steps = {Step({"+a"})}}));
    EXPECT_TRUE(faultIn({.placeholder = "No gaps", .steps = {Step({"+a"})}}));
    EXPECT_TRUE(faultIn({.placeholder = "{a}"}));
    // The second gap has no step, so it could never be filled.
    EXPECT_TRUE(faultIn({.placeholder = "{a} {b}", .steps = {Step({"+a"})}}));
    // Neither alternative is marked as right, so the step would never end.
    EXPECT_TRUE(faultIn({.placeholder = "{a}", .steps = {Step({"a", "b"})}}));
    // An empty alternative is refused even beside a right one, and so is a missing step.
    EXPECT_TRUE(faultIn({.placeholder = "{a}", .steps = {Step({"+a", ""})}}));
    EXPECT_TRUE(faultIn({.placeholder = "{a}", .steps = {nullptr}}));
}
