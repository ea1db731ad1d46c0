/*
 * Tests the exercise in which words are tapped into the gaps of a sentence from left to right and
 * are judged together once the last gap is filled. Each test shows an item on a SentenceEasyStage,
 * taps words and buttons by their labels, and reads the sentence back as text with signs through
 * Seen. After a mistake the learner can try again, so progress and a result come only when the
 * item is really over. An item ends through "Continuar", through "Entendido" in the tip or by a
 * skip, and each end adds one entry to `results`.
 */
#include "exercises/sentence/ScreenExerciseSentenceEasy.h"

#include "Sentences.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;

// The numbers beside a word are the gaps it fits, counted from 0: "small" fits gap 0, "coffee" gap
// 1 and "to go" gap 2. The options stand in another order than the gaps, so their order isn't the
// answer.
static SessionItemSentenceEasy Coffee() {
    return {.id = "a",
            .exerciseItemId = 7,
            .answer = Answer("A small coffee to go, please.", "Un café pequeño para llevar, por favor."),
            .answerAudio = Sound("coffee"),
            .placeholder = "A {small} {coffee} {to go}, please.",
            .options = {Word("to go", {2}), Word("small", {0}), Word("coffee", {1})}};
}

// Adds the mode and its own first-time tutorial to the shared sentence stage. By default the
// learner counts as one who has seen the tutorial, so no hints get in the way of the other tests.
struct SentenceEasyStage : SentenceStage {
    inline static const ExerciseMode mode = SentenceEasyMode();
    explicit SentenceEasyStage(bool firstTime = false)
        : SentenceStage(mode, TutorialType::EasySentenceFirstTimeTutorial, firstTime) {}

    void Show(SessionItemSentenceEasy item) {
        // The base class has to be named, because this Show hides the one that takes a whole
        // session item.
        ExerciseStage::Show({.sentenceEasy = Make(std::move(item))});
        Advance(0.2f);
    }
};

TEST(SentenceEasy, RightAtOnce) {
    SentenceEasyStage stage;
    stage.Show(Coffee());
    EXPECT_EQ(stage.Seen(), "A * _ _, please.");
    stage.TapAll({"small", "coffee"});
    // Two words are placed but carry no sign yet: nothing is judged while a gap is open.
    EXPECT_EQ(stage.Seen(), "A small coffee *, please.");
    // A placed word leaves the board. Its text within the sentence doesn't count as seen.
    EXPECT_FALSE(stage.Sees("small"));
    stage.TapAll({"to go"});
    EXPECT_EQ(stage.Seen(), "A +small +coffee +to go, please.");
    stage.Tap("Continuar");

    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Listened autoplay results",
                                                          "Result Correct: small | coffee | to go", "Stop"));
    EXPECT_THAT(stage.progress, ElementsAre("Correct 1.00"));
}

TEST(SentenceEasy, WrongWordsArePlacedAgain) {
    SentenceEasyStage stage;
    stage.Show(Coffee());
    // Words go into the next open gap whatever they are: "coffee" lands in gap 0, "small" in gap 1
    // and "to go" in gap 2, where only the last one fits.
    stage.TapAll({"coffee", "small", "to go"});
    EXPECT_EQ(stage.Seen(), "A -coffee -small +to go, please.");
    EXPECT_FALSE(stage.Sees("ListenButton") || stage.Sees("Undo"));
    EXPECT_THAT(stage.progress, ElementsAre());

    stage.TapAll({"Intentar de nuevo"});
    // Trying again empties only the wrong gaps. "to go" keeps gap 2, and the other two words
    // return to the board.
    EXPECT_EQ(stage.Seen(), "A * _ to go, please.");
    EXPECT_TRUE(stage.Sees("coffee") && stage.Sees("small"));
    EXPECT_FALSE(stage.Sees("to go") || stage.Sees("Undo"));

    stage.TapAll({"coffee"});
    auto& sounds = stage.Get<RecordedSounds>();
    // Taking the sounds empties the record, so the next look holds only what Undo plays.
    sounds.Take();
    stage.TapAll({"Undo"});
    EXPECT_THAT(sounds.Take(), ElementsAre("Click"));
    EXPECT_EQ(stage.Seen(), "A * _ to go, please.");
    EXPECT_FALSE(stage.Sees("Undo")) << "what was right stays";
    stage.TapAll({"small"});
    EXPECT_EQ(stage.Seen(), "A small * to go, please.");
    // "coffee" fills gap 1, and since gap 2 was kept, the sentence is complete and judged without
    // another tap on "to go".
    stage.TapAll({"coffee", "Continuar"});

    ASSERT_EQ(stage.results.size(), 1);
    // Right at the second try counts as near correct, and the wrong try stays in the events with
    // its words in gap order.
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::NearCorrect);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Result Incorrect: coffee | small | to go", "Retry", "Undo",
                            "Listened autoplay results", "Result Correct: small | coffee | to go", "Stop"));
    EXPECT_THAT(stage.progress, ElementsAre("NearCorrect 1.00"));
}

TEST(SentenceEasy, ARightWordThatIsNeededElsewhereComesBack) {
    SentenceEasyStage stage;
    // "either" fits both gaps, "first" only gap 0. Tapped in this order, "either" is right in gap
    // 0, but "first" is left with gap 1 and is wrong.
    stage.Show({.placeholder = "{One} {two}", .options = {Word("either", {0, 1}), Word("first", {0})}});
    stage.TapAll({"either", "first"});
    EXPECT_EQ(stage.Seen(), "+either -first");
    // Keeping the right "either" in gap 0 would leave no place for "first", so both words have to
    // come back. Then "first" takes gap 0 and "either" gap 1.
    stage.TapAll({"Intentar de nuevo", "first", "either", "Continuar"});
    EXPECT_EQ(stage.results.size(), 1);
}

TEST(SentenceEasy, UndoGoesBackWordByWord) {
    SentenceEasyStage stage;
    auto item = Coffee();
    // An empty list of gaps makes a spare word that is wrong wherever it is placed.
    item.options.Add(Word("tea", {}));
    stage.Show(item);
    EXPECT_FALSE(stage.Sees("Undo"));
    stage.TapAll({"coffee", "small", "Undo"});
    EXPECT_EQ(stage.Seen(), "A coffee * _, please.");
    EXPECT_TRUE(stage.Sees("small"));
    stage.TapAll({"Undo"});
    EXPECT_EQ(stage.Seen(), "A * _ _, please.");
    EXPECT_FALSE(stage.Sees("Undo"));

    // "coffee" could be taken back from gap 0 although it was wrong there, because it has a gap
    // elsewhere. "tea" has none, so only "small" comes back and "tea" keeps gap 0.
    stage.TapAll({"tea", "small", "Undo"});
    EXPECT_EQ(stage.Seen(), "A tea * _, please.");
    stage.TapAll({"Undo"});
    EXPECT_EQ(stage.Seen(), "A tea * _, please.") << "a word that fits nowhere can't be taken back";
    EXPECT_FALSE(stage.Sees("Undo"));
}

TEST(SentenceEasy, ButtonsMakeRoomWithoutAJump) {
    SentenceEasyStage stage;
    stage.Show(Coffee());
    // A missing button gives NAN, which equals nothing and is less than nothing, so the checks
    // below fail instead of passing by chance.
    auto place = [&] {
        for (auto& thing : stage.Things())
            if (thing.Name() == "ListenButton") return thing.box.Centre().x;
        return NAN;
    };
    EXPECT_EQ(place(), 0);
    for (auto word : {"small", "Undo"}) {
        stage.Tap(word);
        // Compares each frame with the one before. Going the whole 27.75 units at once would break
        // the limit of 8, so the button has to glide.
        for (float before = place(), frame = 0; frame < 20; ++frame, before = place()) {
            stage.Advance();
            EXPECT_LT(std::abs(place() - before), 8) << word;
        }
        // Undo appears after "small" and pushes the listen button 27.75 to the left. After "Undo"
        // it is gone, and the listen button stands in the middle again.
        EXPECT_EQ(place(), stage.Sees("Undo") ? -27.75f : 0);
    }
}

TEST(SentenceEasy, SpareWordsAreLeftOver) {
    SentenceEasyStage stage;
    auto item = Coffee();
    item.options.Add(Word("tea", {}));
    stage.Show(item);
    stage.TapAll({"small", "coffee"});
    stage.Tap("to go");
    // Stops at the first moment the button is there, so the spare word must be gone by then and
    // not just some time later.
    stage.AdvanceUntil([&] { return stage.Sees("Continuar"); });
    EXPECT_FALSE(stage.Sees("tea")) << "the button may stand in its place";
    stage.Advance(0.5f);
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.size(), 1);
}

TEST(SentenceEasy, TheTipIsReadBeforeGoingOn) {
    SentenceEasyStage stage;
    auto item = Coffee();
    item.tip = Make(Tip{.description = "Di [b]to go[/b] si te lo llevas."});
    // The second round shows the same item on the same stage, so a tip that was read in the first
    // one must not count for it.
    for (int round = 1; round <= 2; ++round) {
        stage.Show(item);
        stage.TapAll({"small", "coffee", "to go", "Ver el consejo"});
        // Closing the sheet this way doesn't end the item, so the count stays at `round - 1`. Only
        // "Entendido" ends it, without a tap on "Continuar".
        stage.TapAt({0, 300}); // beside the sheet
        stage.Advance(0.5f);
        EXPECT_EQ(stage.results.size(), round - 1);
        stage.TapAll({"Ver el consejo", "Entendido"});
        EXPECT_EQ(stage.results.size(), round);
    }
}

TEST(SentenceEasy, TwoFingersPlaceOneLastWord) {
    SentenceEasyStage stage;
    auto item = Coffee();
    item.options.Add(Word("tea", {}));
    stage.Show(item);
    TapBoth(stage, "small", "coffee");
    // One gap is left for two fingers. "to go" comes first and takes it, and "tea" must neither
    // replace it nor reach the result.
    TapBoth(stage, "to go", "tea");
    stage.Advance(0.5f);
    EXPECT_EQ(stage.Seen(), "A +small +coffee +to go, please.");
    stage.Tap("Continuar");
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Listened autoplay results",
                                                          "Result Correct: small | coffee | to go", "Stop"));
}

TEST(SentenceEasy, NothingOfAnItemIsLeftForTheNext) {
    SentenceEasyStage stage;
    stage.Show(Coffee());
    stage.TapAll({"coffee", "small", "to go"});
    // The first item is left with wrong words on show and the second while its sound plays, which
    // are the two states most likely to leak into the next one.
    stage.Screen().SkipIncorrect();
    stage.Show(Coffee());
    stage.TapAll({"small", "coffee", "to go"}); // the sound goes on
    stage.Screen().SkipCorrect();

    // This item has neither audio nor a translation, so anything of that kind on the screen would
    // come from the items before. The skipped items have results too, which makes three in the
    // end.
    stage.Show({.placeholder = "I {am} here.", .options = {Word("is", {}), Word("am", {0})}});
    EXPECT_EQ(stage.Seen(), "I * here.");
    EXPECT_TRUE(stage.Sees("is") && stage.Sees("am") && stage.Sees("ListenButton"));
    for (auto gone : {"small", "Undo", "Continuar", "Intentar de nuevo", "VerdictDisc",
                      "Un café pequeño para llevar, por favor."})
        EXPECT_FALSE(stage.Sees(gone)) << gone;
    stage.TapAll({"am", "Continuar"});
    EXPECT_EQ(stage.results.size(), 3);
    EXPECT_EQ(stage.results[2]->resultCode, SessionItemResultCode::Correct);
}

TEST(SentenceEasy, HelpsTheFirstTime) {
    SentenceEasyStage stage(true);
    stage.Show(Coffee());
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Toca las palabras para ordenarlas"));
    // About six seconds without a tap replace the general hint by one that points to a word. Each
    // of the two leaves one "Tooltip" event.
    stage.Advance(5);
    EXPECT_FALSE(stage.Sees("Toca las palabras para ordenarlas"));
    EXPECT_TRUE(stage.Sees("Prueba con esta"));
    stage.TapAll({"small"});
    EXPECT_FALSE(stage.Sees("Prueba con esta"));
    EXPECT_THAT(EventLines(stage.Screen().Results()), ElementsAre("Start", "Tooltip", "Tooltip"));

    stage.Screen().SkipCorrect();
    stage.Show(Coffee());
    // Seven seconds are longer than both hints took to appear, so none is merely late: the second
    // item gets no help.
    stage.Advance(7);
    EXPECT_FALSE(stage.Sees("Toca las palabras para ordenarlas") || stage.Sees("Prueba con esta"));
}

TEST(SentenceEasy, RefusesWhatNobodyCanFinish) {
    auto faultIn = [](SessionItemSentenceEasy item) {
        // The mode answers with a null pointer when an item can be played, so true here means that
        // it is refused.
        return SentenceEasyStage::mode.faultIn(
                   GetCurrentSessionItem({.sentenceEasy = Make(std::move(item))})) != nullptr;
    };
    EXPECT_FALSE(faultIn(Coffee()));
    EXPECT_FALSE(faultIn({.placeholder = "{a}", .options = {Word("a", {0})}}))
        << "without sound and translation";
    EXPECT_TRUE(faultIn({.placeholder = "No gaps", .options = {Word("a", {0})}}));
    EXPECT_TRUE(faultIn({.placeholder = "{a}"}));
    // The word names gap 1, but the sentence has only gap 0.
    EXPECT_TRUE(faultIn({.placeholder = "{a}", .options = {Word("a", {1})}}));
    // The word fits both gaps but can be placed only once, so one gap would stay open. In the next
    // case the second word fits nowhere and doesn't help.
    EXPECT_TRUE(faultIn({.placeholder = "{a} {a}", .options = {Word("a", {0, 1})}}));
    EXPECT_TRUE(faultIn({.placeholder = "{a} {a}", .options = {Word("a", {0, 1}), Word("b")}}));
    // An empty or missing option is refused even though "a" alone could fill the gap.
    EXPECT_TRUE(faultIn({.placeholder = "{a}", .options = {Word("a", {0}), Word("", {})}}));
    EXPECT_TRUE(faultIn({.placeholder = "{a}", .options = {Word("a", {0}), nullptr}}));
}
