/*
 * Plays the interactive tip from the first tap to the result: words are tapped into the gaps of a
 * dialogue in order, the last one triggers the check, and then the text is read aloud or wrong
 * words are placed again. The stage turns the screen into short strings, so tests compare whole
 * lines instead of single nodes. They watch four things side by side: the lines with the state of
 * their gaps, the lines being heard, the recorded events and the reported progress. The last test
 * asks the mode itself which items it refuses.
 */
#include "exercises/dialogue/ScreenExerciseInteractiveTip.h"

#include "Tips.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::HasSubstr;

using Texts = std::vector<std::string>;

struct InteractiveTipStage : ExerciseStage {
    // One mode for all stages, which the test of refused items can also reach without a stage.
    inline static const ExerciseMode mode = InteractiveTipMode();
    explicit InteractiveTipStage(bool firstTime = false) : ExerciseStage(mode) {
        if (!firstTime)
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::InteractiveTipFirstTimeTip);
    }
    void Show(SessionItemInteractiveTip item) {
        ExerciseStage::Show({.interactiveTip = Make(std::move(item))});
        Advance(0.2f);
    }
    // The pause after each tap lets a word arrive in its gap before the next is tapped.
    void TapAll(std::vector<const char*> things) {
        for (auto thing : things) {
            Tap(thing);
            Advance(0.7f);
        }
    }
    /// See `UI::Seen`.
    Texts Text() {
        // In these strings `*` is the gap to be filled next and `_` one that comes later. `+` and
        // `-` stand before words marked right and wrong, `~` before a word while the replay reads
        // its line. A word without a sign is placed but not marked.
        Texts text;
        for (auto* line : Root().GetInChildren<GapLine>())
            text.push_back(Seen(*line));
        return text;
    }
    /// The texts of lines that are heard, by their loudspeakers.
    Texts Speaking() {
        Texts speaking;
        for (auto* line : Root().GetInChildren<InteractiveTipStep>())
            if (line->Audio()->IsAudioPlaying().Get())
                speaking.push_back(Seen(*line->node.GetInChildren<GapLine>().front()));
        return speaking;
    }
    // False also if there is no such button, so tests that expect false mean one that is visible
    // but disabled only where the button is known to be there.
    bool Works(const char* button) {
        for (auto& thing : Things())
            if (thing.Name() == button) return thing.node->Get<ButtonBase>()->Interactable();
        return false;
    }
    long Count(const char* thing) {
        // Matches the text as well as the name, so one button may be counted more than once.
        return std::ranges::count_if(Things(),
                                     [&](auto& seen) { return seen.text == thing || seen.Name() == thing; });
    }
    size_t Marks() { return Root().GetInChildren<VerdictDisc>().size(); }
    // Reads the item that is still running, whereas `results` holds the finished ones.
    Texts Events() { return EventLines(Screen().Results()); }
};

// In the order of the gaps, since each tapped word goes into the next empty one.
const std::vector<const char*> rightWords = {"love", "to", "can't"};

} // namespace

TEST(InteractiveTip, RightAtOnceAndReadAloud) {
    InteractiveTipStage stage;
    stage.Show(Invitation());
    // The title may be shown in capitals, except for the part marked as case-sensitive.
    EXPECT_TRUE(stage.Sees("Invitar con would you like") || stage.Sees("INVITAR CON would you like"));
    EXPECT_THAT(stage.Text(),
                ElementsAre("Would you like to come?", "Yes, I'd * to!", "I'd like _, but I _."));
    stage.TapAll({"love", "to"});
    EXPECT_THAT(stage.Text(),
                ElementsAre("Would you like to come?", "Yes, I'd love to!", "I'd like to, but I *."));
    EXPECT_FALSE(stage.Sees("love"));
    stage.TapAll({"can't"});
    EXPECT_FALSE(stage.Sees("ListenButton") || stage.Sees("Undo") || stage.Sees("for"));

    Texts heard;
    // Samples six seconds in steps of 0.1 s and notes a line only when it differs from the last
    // one noted. Had a word turned from `~` to `+` while its line was still heard, the line would
    // appear twice.
    for (int i = 0; i < 60; ++i, stage.Advance(0.1f))
        for (auto& line : stage.Speaking())
            if (heard.empty() || heard.back() != line) heard.push_back(line);
    EXPECT_THAT(heard,
                ElementsAre("Would you like to come?", "Yes, I'd ~love to!", "I'd like ~to, but I ~can't."));
    EXPECT_THAT(stage.Text(),
                ElementsAre("Would you like to come?", "Yes, I'd +love to!", "I'd like +to, but I +can't."));
    // The first line has no gap and gets no mark.
    EXPECT_EQ(stage.Marks(), 2);
    stage.Tap("Continuar");

    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
    EXPECT_EQ(stage.results[0]->tags.size(), 0);
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Listened All autoplay results",
                                                          "Result Correct: love | to | can't", "Stop"));
    EXPECT_THAT(stage.progress, ElementsAre("Correct 1.00"));
    EXPECT_EQ(stage.Screen().CalculateScore(), 1);
}

TEST(InteractiveTip, WrongWordsArePlacedAgain) {
    InteractiveTipStage stage;
    stage.Show(Invitation());
    // `love` is right; the other two words are in gaps where they don't belong.
    stage.TapAll({"love", "can't", "for"});
    EXPECT_THAT(stage.Text(),
                ElementsAre("Would you like to come?", "Yes, I'd +love to!", "I'd like -can't, but I -for."));
    EXPECT_EQ(stage.Marks(), 2) << "one for each line with gaps";
    EXPECT_FALSE(stage.Works("ListenButton"));
    EXPECT_THAT(stage.progress, ElementsAre());
    EXPECT_EQ(stage.Screen().CalculateScore(), 0);

    stage.TapAll({"Intentar de nuevo"});
    // Only the wrong words go back to the board. `love` keeps its place but loses its mark, and
    // the second gap is the next.
    EXPECT_THAT(stage.Text(),
                ElementsAre("Would you like to come?", "Yes, I'd love to!", "I'd like *, but I _."));
    EXPECT_TRUE(stage.Works("ListenButton"));
    EXPECT_TRUE(stage.Sees("can't") && stage.Sees("for"));
    EXPECT_FALSE(stage.Sees("love"));
    // The second Undo finds no newly placed word and may not take `love` away.
    stage.TapAll({"for", "Undo", "Undo"});
    EXPECT_EQ(stage.Text()[1], "Yes, I'd love to!") << "what was right stays";
    EXPECT_FALSE(stage.Sees("Undo"));
    stage.TapAll({"to", "can't", "Continuar"});

    ASSERT_EQ(stage.results.size(), 1);
    // The last check was right, but the item needed a second try, so it ends as NearCorrect. The
    // score is full nevertheless.
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::NearCorrect);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Result Incorrect: love | can't | for", "Retry", "Undo", "Undo",
                            "Listened All autoplay results", "Result Correct: love | to | can't", "Stop"));
    EXPECT_THAT(stage.progress, ElementsAre("NearCorrect 1.00"));
    EXPECT_EQ(stage.Screen().CalculateScore(), 1);
}

TEST(InteractiveTip, TheScoreForgivesAFewWrongWords) {
    // Three wrong words of ten and one of four are forgiven, one of three and four of ten are not.
    // The limit lies somewhere from 30 percent to just under a third.
    struct {
        int gaps, wrong;
        float score;
    } const cases[] = {{3, 1, 0}, {10, 3, 1}, {10, 4, 0}, {4, 1, 1}};
    for (auto& each : cases) {
        InteractiveTipStage stage;
        SessionItemInteractiveTip item;
        std::vector<std::string> words;
        // One line for each gap, and word i fits gap i alone.
        for (int i = 0; i < each.gaps; ++i) {
            words.push_back("w" + std::to_string(i));
            item.steps.Add(TipLine("{a}", ""));
            item.options.Add(TipWord(words.back().c_str(), {i}));
        }
        // Moves the first `wrong` words one place on: with 3, the order w0 w1 w2 becomes w1 w2 w0
        // and all three are wrong. `wrong` must be at least 1, or the middle of the rotation would
        // lie beyond its end.
        std::rotate(words.begin(), words.begin() + 1, words.begin() + each.wrong);
        if (each.wrong == 1) { // one alone can't change places
            item.options.Add(TipWord("other"));
            words[0] = "other";
        }
        stage.Show(item);
        for (auto& word : words)
            stage.Tap(word);
        stage.Advance(1);
        EXPECT_EQ(stage.Screen().CalculateScore(), each.score) << each.wrong << " of " << each.gaps;
        // Skipping takes away even a score that was reached before.
        stage.Screen().SkipCorrect();
        EXPECT_EQ(stage.Screen().CalculateScore(), 0) << "skipped";
    }
}

TEST(InteractiveTip, EqualWordsAreTwoButtons) {
    InteractiveTipStage stage;
    stage.Show(
        {.steps = {TipLine("{The} cat", "", "one"), TipLine("{the} dog", "", "two"),
                   TipLine("{the} dog", "", "two")},
         .options = {TipWord("the", {0, 1, 2}), TipWord("the", {0, 1, 2}), TipWord("the", {0, 1, 2})}});
    // A button may show up several times in `Count`. With three buttons at the start, a third of
    // the count is the share of one, and later counts are divided by it.
    auto buttons = [&stage, asLabels = stage.Count("the") / 3] { return stage.Count("the") / asLabels; };
    // Each word fits all three gaps, so it doesn't matter which button is tapped. One button must
    // be left, not none, although the texts are equal.
    stage.TapAll({"the", "the"});
    EXPECT_EQ(buttons(), 1);
    stage.TapAll({"Undo"});
    EXPECT_EQ(buttons(), 2);
    EXPECT_THAT(stage.Text(), ElementsAre("the cat", "* dog", "_ dog"));
    stage.TapAll({"the", "the", "Continuar"});
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
}

TEST(InteractiveTip, LinesAreHeardOnTheWay) {
    InteractiveTipStage stage;
    stage.Show(Invitation());
    // The button plays the line with the next gap and is disabled as long as it is heard. Tapping
    // another line cuts it off, and placing a word ends all sound.
    stage.Tap("ListenButton");
    stage.Advance(0.3f);
    EXPECT_THAT(stage.Speaking(), ElementsAre("Yes, I'd * to!")) << "the line with the next gap";
    EXPECT_FALSE(stage.Works("ListenButton"));
    stage.Tap("Would you like to come?");
    stage.Advance(0.3f);
    EXPECT_THAT(stage.Speaking(), ElementsAre("Would you like to come?"));
    stage.Tap("love");
    stage.Advance(0.1f);
    EXPECT_THAT(stage.Speaking(), ElementsAre());
    EXPECT_TRUE(stage.Works("ListenButton"));
    EXPECT_THAT(stage.Events(), ElementsAre("Start", "Listened #1", "Listened"));
    EXPECT_EQ(stage.Screen().Results()->tags.size(), 2);
}

TEST(InteractiveTip, ATapEndsTheReplay) {
    InteractiveTipStage stage;
    stage.Show(Invitation());
    stage.TapAll(rightWords);
    // The replay began by itself after the last word and is still at the first line.
    EXPECT_THAT(stage.Speaking(), ElementsAre("Would you like to come?"));
    // A line can be tapped by its translation too. It is heard alone: for three seconds the replay
    // may not go on to the line after it.
    stage.Tap("¡Sí, me encantaría!");
    stage.Advance(0.3f);
    EXPECT_THAT(stage.Speaking(), ElementsAre("Yes, I'd +love to!"));
    for (int i = 0; i < 30; ++i) {
        stage.Advance(0.1f);
        EXPECT_NE(stage.Speaking(), Texts{"I'd like +to, but I +can't."});
    }
    // Starts again from the first line, not from where it was interrupted.
    stage.Tap("Replay");
    stage.Advance(0.3f);
    EXPECT_THAT(stage.Speaking(), ElementsAre("Would you like to come?"));
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.size(), 1);
}

TEST(InteractiveTip, ALineThatCannotBeHeardEndsTheReplay) {
    InteractiveTipStage stage;
    auto item = Invitation();
    // The second line has no sound. The replay stops there after one sound played, but the words
    // are still marked and the learner can go on.
    item.steps[1]->answerAudio = nullptr;
    stage.Show(item);
    stage.TapAll(rightWords);
    stage.Advance(5);
    EXPECT_THAT(stage.Speaking(), ElementsAre());
    EXPECT_EQ(stage.Text()[1], "Yes, I'd +love to!");
    EXPECT_EQ(stage.device.audio.played.size(), 1);
    EXPECT_TRUE(stage.Works("Replay"));
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.size(), 1);
}

TEST(InteractiveTip, InTheLevelTestAnswersAreGivenAway) {
    InteractiveTipStage stage;
    // Set before the item is shown, as the level test hides the listen button and the
    // translations.
    stage.data.useSltV4Variant = true;
    bool canSkip = true;
    stage.data.changeSkipInteractability = [&](bool can) { canSkip = can; };
    stage.Show(Invitation());
    EXPECT_FALSE(stage.Sees("ListenButton") || stage.Sees("¿Quieres venir?"));
    // Tapping a line is no way round the missing button: nothing is recorded as heard.
    stage.Tap("Would you like to come?");
    EXPECT_THAT(stage.Events(), ElementsAre("Start"));

    stage.TapAll({"love", "can't", "for"});
    // There is no second try. By now the wrong words were checked and skipping is switched off,
    // but the answer isn't revealed yet and Continuar is still missing.
    stage.Advance(1.2f);
    EXPECT_FALSE(canSkip || stage.Sees("Intentar de nuevo") || stage.Sees("Continuar"));
    stage.Advance(1);
    // A second later the right words have replaced the wrong ones. They carry no `+`, since the
    // learner didn't place them.
    EXPECT_EQ(stage.Text()[2], "I'd like to, but I can't.");
    stage.Advance(6);
    EXPECT_THAT(stage.Text(),
                ElementsAre("Would you like to come?", "Yes, I'd love to!", "I'd like to, but I can't."));
    stage.Tap("Continuar");
    ASSERT_EQ(stage.results.size(), 1);
    // The item counts as NearCorrect even though its only check was wrong, while the score is 0.
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::NearCorrect);
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Result Incorrect: love | can't | for",
                                                          "Listened All autoplay results", "Stop"));
    EXPECT_EQ(stage.Screen().CalculateScore(), 0);
}

TEST(InteractiveTip, ATextWithoutGapsIsHeard) {
    InteractiveTipStage stage;
    stage.Show({.steps = {TipLine("Good morning!", "¡Buenos días!")}});
    // With nothing to fill, the reading starts at once. The item counts as right without a Result
    // event, because no check takes place.
    EXPECT_THAT(stage.Speaking(), ElementsAre("Good morning!"));
    EXPECT_FALSE(stage.Sees("ListenButton"));
    stage.Tap("Continuar");
    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Listened All autoplay results", "Stop"));
    EXPECT_THAT(stage.progress, ElementsAre("Correct 1.00"));
    EXPECT_EQ(stage.Screen().CalculateScore(), 1);
}

TEST(InteractiveTip, TheGrammarIsExplained) {
    InteractiveTipStage stage(true);
    auto item = Invitation();
    item.tip = Make(Tip{.description = "Así invitas."});
    // The stage hasn't marked the explanation as shown. Round one shows it for that reason, round
    // two doesn't, and round three does because the tip demands it.
    for (bool forced : {true, false, true}) { // the first time in any case
        // Stays false in the first round, where no result exists yet, so that being new is the
        // only reason to show the tip.
        item.tip->force = forced && !stage.results.empty();
        stage.Show(item);
        EXPECT_EQ(stage.Sees("Así invitas."), forced);
        stage.Advance(0.5f);
        if (forced) stage.TapAll({"Entendido"});
        // A tip that opens by itself leaves no event; one opened with Hint does. Hint is disabled
        // while the tip is open.
        EXPECT_THAT(stage.Events(), ElementsAre("Start"));
        stage.TapAll({"Hint"});
        EXPECT_FALSE(stage.Works("Hint"));
        stage.TapAll({"Entendido"});
        EXPECT_FALSE(stage.Sees("Así invitas."));
        EXPECT_TRUE(stage.Works("Hint"));
        EXPECT_THAT(stage.Events(), ElementsAre("Start", "LanguageTip"));
        // Leaves the item with the tip open, which must not stay for the next one.
        stage.TapAll({"Hint"});
        stage.Screen().SkipIncorrect();
        stage.Advance(0.5f);
        EXPECT_FALSE(stage.Sees("Así invitas."));
    }
    stage.Show(Invitation());
    EXPECT_FALSE(stage.Sees("Hint"));
}

TEST(InteractiveTip, TwoFingersPlaceOneLastWord) {
    InteractiveTipStage stage;
    stage.Show(Invitation());
    stage.TapAll({"love", "to"});
    // Both words are touched at once while one gap is left. Only `can't` may be placed, and there
    // may be only one check.
    TapBoth(stage, "can't", "for");
    stage.Advance(0.7f);
    stage.Tap("Continuar");
    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Listened All autoplay results",
                                                          "Result Correct: love | to | can't", "Stop"));
}

TEST(InteractiveTip, WhatTheServerWritesIsNoMarkup) {
    InteractiveTipStage stage;
    // Angle brackets from the item appear as they are, in title, line, translation and word. The
    // title is put in capitals, brackets and all.
    stage.Show({.title = "a<b>c",
                .steps = {TipLine("x <b>{y}</b>", "<i>z</i>")},
                .options = {TipWord("<s>y</s>", {0})}});
    EXPECT_TRUE(stage.Sees("<s>y</s>") && stage.Sees("<i>z</i>") && stage.Sees("A<B>C"));
    stage.TapAll({"<s>y</s>"});
    EXPECT_TRUE(stage.Sees("x <b><s>y</s></b>"));
}

TEST(InteractiveTip, RefusesWhatNobodyCanFinish) {
    auto faultIn = [](SessionItemInteractiveTip item) {
        return InteractiveTipStage::mode.faultIn(
                   GetCurrentSessionItem({.interactiveTip = Make(std::move(item))})) != nullptr;
    };
    // An item is fit if it has at least one line with text and each gap can get a word of its own.
    // Lines without gaps are fine.
    EXPECT_FALSE(faultIn(Invitation()));
    EXPECT_FALSE(faultIn({.steps = {TipLine("No gaps", "")}}));
    EXPECT_TRUE(faultIn({}));
    EXPECT_TRUE(faultIn({.steps = {nullptr}}));
    EXPECT_TRUE(faultIn({.steps = {TipLine("", "Hola")}}));
    auto lines = List<Ref<SessionItemInteractiveTipStep>>{TipLine("{a}", ""), TipLine("{b}", "")};
    // `b` names no gap, so nothing fits the second one.
    EXPECT_TRUE(faultIn({.steps = lines, .options = {TipWord("a", {0}), TipWord("b")}}));
    // The word fits both gaps but can be placed only once.
    EXPECT_TRUE(faultIn({.steps = lines, .options = {TipWord("a", {0, 1})}}));
    // All gaps could be filled, yet the empty entry among the options is refused.
    EXPECT_TRUE(faultIn({.steps = lines, .options = {TipWord("a", {0}), TipWord("b", {1}), nullptr}}));
}

} // namespace Tavro::UI
