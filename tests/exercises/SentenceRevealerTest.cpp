/*
 * Drives one AnswerRevealerSentence on a test stage and reads it back as a short string through
 * Seen. The braces in a sentence mark its gaps, which are counted from 0 in reading order.
 * SetInitial starts a sentence, and the different answer calls then fill its gaps, judge them or
 * mark them. Two further tests watch the frames the stage asks for, because a blinking gap needs
 * redrawing and a line at rest must not.
 */
#include "Sentences.h"
#include "exercises/AnswerRevealerSentence.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

using namespace Tavro;
using namespace Tavro::UI;

namespace {

// Three gaps: 0 is "please", 1 is "have" and 2 is "table".
constexpr auto reservation = "Yes, {please}. We {have} a {table}.";

// The gaps are the places where the word is right. They matter to CheckAnswers only; without any,
// the word is wrong wherever it stands.
SentenceWord In(const char* text, std::vector<int> gaps = {}) {
    return {text, std::move(gaps)};
}

struct SentenceRevealer : testing::Test {
    ToolkitStage stage;
    // Built on the root of the stage, so it has to be declared after it: members are initialised
    // in the order of their declaration.
    AnswerRevealerSentence& line = Build(stage.Root()).At(20, 100, 335, 100).Add<AnswerRevealerSentence>();
};

} // namespace

TEST_F(SentenceRevealer, OneGapBlinks) {
    line.SetInitial(reservation);
    EXPECT_EQ(line.Target(), 3);
    EXPECT_EQ(Seen(line), "Yes, *. We _ a _.");

    struct Case {
        SentenceWords answers;
        const char* seen;
    };
    // The cases run on the same line without a new SetInitial, so an answer must replace the one
    // before it as a whole. After "no" and "dog", the fourth case shows gap 0 open again. An empty
    // entry leaves its gap open, and the blink goes to the first open one.
    for (auto& [answers, seen] :
         {Case{{}, "Yes, *. We _ a _."}, Case{{In("please")}, "Yes, please. We * a _."},
          Case{{In("no"), {}, In("dog")}, "Yes, no. We * a dog."},
          Case{{{}, In("have"), {}}, "Yes, *. We have a _."},
          Case{{In("a"), In("b"), In("c")}, "Yes, a. We b a c."}}) {
        line.SetAnswer(answers);
        EXPECT_EQ(Seen(line), seen);
    }
}

TEST_F(SentenceRevealer, BlinksOnlyWhileItIsInSight) {
    auto blinks = [&] {
        stage.Advance(1);
        return stage.stage.NeedsFrame();
    };
    line.SetInitial(reservation);
    EXPECT_TRUE(blinks());
    line.node.SetActive(false);
    EXPECT_FALSE(blinks());
    // A new sentence must not start the blinking while the node is inactive; it starts once the
    // node is active again.
    line.SetInitial(reservation);
    EXPECT_FALSE(blinks());
    line.node.SetActive(true);
    EXPECT_TRUE(blinks());
    line.node.rect.SetX(2 * Engine::Stage::canvasWidth); // as on a page that waits for its turn
    EXPECT_FALSE(blinks());
}

TEST_F(SentenceRevealer, GapsAreKnownByTheirPlace) {
    line.SetInitial("{to} be or not {to} be {1}");
    EXPECT_EQ(Seen(line), "* be or not _ be _");
    // The words look like numbered placeholders on purpose. Each must land in its own gap as it
    // is, without being taken for a reference to the other.
    line.SetAnswer({In("{1}"), In("{0}")});
    EXPECT_EQ(Seen(line), "{1} be or not {0} be *");

    line.SetInitial("No gaps");
    EXPECT_EQ(line.Target(), 0);
    // With no gap to fill, the sentence is correct before any answer is checked.
    EXPECT_TRUE(line.Correct());
    EXPECT_EQ(Seen(line), "No gaps");
}

TEST_F(SentenceRevealer, TextsFromOutsideAreNoMarkup) {
    line.SetInitial("1 <b>2</b> {x}");
    line.SetAnswer({In("<br>")});
    EXPECT_EQ(line.FullAnswerText().ShownText(), "1 <b>2</b> <br>");
    line.CheckAnswers({In("<u>")});
    EXPECT_EQ(line.FullAnswerText().ShownText(), "1 <b>2</b> <u>");
}

TEST_F(SentenceRevealer, ChecksEachWordInItsGap) {
    line.SetInitial(reservation);
    // "have" belongs to gap 1 but stands in gap 0, so it is wrong; "both" fits 0 and 1 and stands
    // in 1, so it is right.
    line.CheckAnswers({In("have", {1}), In("both", {0, 1}), In("nowhere")});
    EXPECT_EQ(Seen(line), "Yes, -have. We +both a -nowhere.");
    EXPECT_FALSE(line.Correct());
    line.CheckAnswers({In("both", {0, 1}), In("have", {1}), In("table", {2})});
    EXPECT_TRUE(line.Correct());
    // The last argument is the number of the line's first gap: word 0 is looked up as gap 5, word
    // 1 as gap 6.
    line.CheckAnswers({In("a", {5}), In("b", {6}), In("c", {7})}, 5);
    EXPECT_TRUE(line.Correct()) << "gaps may be counted over several lines";
    line.SetInitial(reservation);
    EXPECT_FALSE(line.Correct()) << "a new sentence begins anew";
}

TEST_F(SentenceRevealer, StepsStayInTheLine) {
    line.SetInitial(reservation);
    line.SetAnswerMedium(0, "please", false);
    EXPECT_EQ(Seen(line), "Yes, +please. We ! a _.");
    // With true the word stays plain instead of turning green, and the mark still moves on to the
    // next gap.
    line.SetAnswerMedium(1, "have", true);
    EXPECT_EQ(Seen(line), "Yes, +please. We have a !.");
    line.SetAnswerMedium(2, "table", false);
    EXPECT_EQ(Seen(line), "Yes, +please. We have a +table.");

    line.SetAnswer("Of course!", true);
    EXPECT_EQ(Seen(line), "+Of course!");
}

TEST_F(SentenceRevealer, LinesOfATextTakeTurns) {
    line.SetInitialInteractiveTip(reservation, false);
    EXPECT_EQ(Seen(line), "Yes, _. We _ a _.");
    line.SetInitialInteractiveTip(reservation, true);
    EXPECT_EQ(Seen(line), "Yes, !. We _ a _.");
    SentenceWords answers{In("please"), {}, In("table")};
    line.SetAnswerInteractiveTip(answers);
    EXPECT_EQ(Seen(line), "Yes, please. We _ a table.");
    line.SetAnswerInteractiveTip(answers, 1);
    EXPECT_EQ(Seen(line), "Yes, please. We * a table.");
    // Gap 0 is already filled, so nothing blinks, and gap 1 goes back to being merely open.
    line.SetAnswerInteractiveTip(answers, 0);
    EXPECT_EQ(Seen(line), "Yes, please. We _ a table.");
    answers[1] = In("have");
    line.ReplayAnswersInteractiveTip(answers, true);
    EXPECT_EQ(Seen(line), "Yes, ~please. We ~have a ~table.");
    line.ReplayAnswersInteractiveTip(answers, false);
    EXPECT_EQ(Seen(line), "Yes, please. We have a table.");
}

TEST_F(SentenceRevealer, BlinksUntilNothingIsOpen) {
    line.SetInitial("Yes, {please}.");
    // The tint of the text swings while a gap blinks, so the highest green of 60 frames stands for
    // the peak of the blink.
    auto brightest = [&] {
        float green = 0;
        for (int frame = 0; frame < 60; ++frame) {
            stage.Advance();
            green = std::max(green, line.FullAnswerText().Tint().g);
        }
        return green;
    };
    stage.Advance(2);
    EXPECT_NEAR(brightest(), UI::Colours::lightBlue.g, 0.01f);
    line.SetAnswer({In("please")});
    stage.Advance();
    EXPECT_FALSE(stage.stage.NeedsFrame()) << "no frames at rest";
}
