/*
 * Checks how a grade becomes marked text, advice, praise and a counted score. Grade and GradeWords
 * build the backend's answer from short lists of mistakes; PlacesIn and the feedback list are
 * tested on their own, the rest through ResultsStage. That stage holds one results view, feeds it
 * grades and counts its callbacks. Begin starts the next item on the same view, which shows
 * whether anything of the item before is left. The last part takes pictures on two screen heights.
 */
#include "ExercisePictures.h"
#include "Writings.h"
#include "engine/text/Label.h"
#include "engine/text/Unicode.h"
#include "exercises/writing/NlpWritingFeedback.h"
#include "exercises/writing/NlpWritingHighlightedUserInput.h"
#include "exercises/writing/NlpWritingResultsView.h"
#include "exercises/writing/NlpWritingScoreBar.h"
#include "ui/controls/ButtonText.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/widgets/SwipeIndicator.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

struct Mistake {
    // Offset and length are in UTF-16 units, not in bytes or characters.
    int offset;
    int length;
    std::string segment = "x";
    std::vector<std::string> replacements = {};
    std::string message = "";
};

Model::GrammarAndSpellingResponse Grade(const std::string& text, const std::vector<Mistake>& mistakes,
                                        std::vector<int> longSentences = {}, double score = 0.82) {
    // The list of matches exists even without mistakes, so it is empty rather than missing.
    Model::GrammarAndSpellingResponse grade{.matches =
                                                std::vector<Model::Ref<Model::GrammarAndSpellingMatch>>(),
                                            .wallOfTextCharIds = std::move(longSentences),
                                            .score = score,
                                            .text = text};
    for (auto& mistake : mistakes)
        grade.matches.Add(
            Make(Model::GrammarAndSpellingMatch{.message = mistake.message,
                                                .replacements = std::vector<Model::Text>(
                                                    mistake.replacements.begin(), mistake.replacements.end()),
                                                .offset = mistake.offset,
                                                .errorLength = mistake.length,
                                                .erroneousSegment = mistake.segment}));
    return grade;
}

/// Finds the mistakes by their words, as the backend does.
Model::GrammarAndSpellingResponse GradeWords(const std::string& text, std::vector<Mistake> mistakes,
                                             std::vector<int> longSentences = {}, double score = 0.82) {
    for (auto& mistake : mistakes) {
        // Finds the first occurrence only. In "If a < b, [b] {0} 😀 is rigth" the mistake is at 24,
        // as the emoji takes two units; in bytes it would be 26. Words that don't occur get the
        // end of the text as their offset.
        mistake.offset = int(Unicode::ToUtf16(text.substr(0, text.find(mistake.segment))).size());
        mistake.length = int(Unicode::ToUtf16(mistake.segment).size());
    }
    return Grade(text, mistakes, std::move(longSentences), score);
}

// Places are counted in characters and come in the order of the text, while each keeps the index
// its mistake has in the grade. The start of a long sentence is a place of length 0 without an
// index.
TEST(GradedText, MarksWhatTheGradeNames) {
    struct Case {
        const char* what;
        Model::GrammarAndSpellingResponse grade;
        std::vector<GradedPlace> places;
    };
    const std::optional<size_t> sign;
    const Case cases[] = {
        {"in their order", Grade("I has a apple", {{2, 3}, {6, 1}}), {{{2, 3}, 0}, {{6, 1}, 1}}},
        {"out of it", Grade("I has a apple", {{6, 1}, {2, 3}}), {{{2, 3}, 1}, {{6, 1}, 0}}},
        {"overlapping", Grade("I has a apple", {{2, 5}, {6, 1}}), {{{2, 5}, 0}}},
        {"beyond the text", Grade("I has", {{2, 9}, {7, 2}}), {{{2, 3}, 0}}},
        {"empty and backwards", Grade("I has", {{1, 0}, {4, -2}}), {}},
        {"after an emoji, in units of 16 bits",
         Grade("😀 I has", {{5, 3}}, {2}),
         {{{1, 0}, sign}, {{4, 3}, 0}}},
        {"long sentences",
         Grade("I has a apple", {{2, 3}}, {8, 3, 2, 99, -1, 8}),
         {{{2, 0}, sign}, {{2, 3}, 0}, {{8, 0}, sign}}},
        {"the last character and the one behind it", Grade("I go", {}, {3, 4}), {{{3, 0}, sign}}},
        {"right behind a mistake", Grade("I has a", {{2, 3}}, {5}), {{{2, 3}, 0}, {{5, 0}, sign}}},
        {"no text", Grade("", {{0, 1}}, {0}), {}},
    };
    for (auto& [what, grade, places] : cases)
        EXPECT_EQ(PlacesIn(grade), places) << what;
}

// Repeated segments and several long sentences lead to one row each.
TEST(WritingFeedback, TellsOnceOfEachThing) {
    ToolkitStage stage;
    auto& feedback = Build(stage.Root()).At(20, 100, 335, 400).Add<NlpWritingFeedback>();
    // Uses the same widget for every call, so rows left over from the list before would fail the
    // exact comparison.
    auto rows = [&](bool detailed, const Model::GrammarAndSpellingResponse& grade) {
        feedback.SetData(detailed);
        feedback.CreateFeedbackList(grade);
        std::vector<std::string> texts;
        for (auto* label : feedback.node.GetInChildren<Label>())
            texts.push_back(label->ShownText());
        return texts;
    };
    // The first and third share the segment "<b>", and the row keeps the message of the first.
    // Their signs of markup have to be shown as text.
    std::vector<Mistake> mistakes = {
        {0, 1, "<b>", {}, "Use {0} < 1"}, {2, 1, "i", {}, "Write I"}, {4, 1, "<b>", {}, "Another message"}};
    auto divide = "Divide la oración larga en otras más cortas.";
    auto tap = "Toca las palabras subrayadas para ver cómo corregirlas.";

    EXPECT_THAT(rows(false, Grade("b i b", {})), ElementsAre("No encontramos errores"));
    EXPECT_THAT(rows(false, Grade("b i b", {}, {2})), ElementsAre(divide));
    // Without details three mistakes need one line and two long sentences another.
    EXPECT_THAT(rows(false, Grade("b i b", mistakes, {2, 3})), ElementsAre(tap, divide));
    // With details the advice is in English, and each different segment has its own row ahead of
    // the long sentence.
    EXPECT_THAT(rows(true, Grade("b i b", mistakes, {2})),
                ElementsAre("<b>: Use {0} < 1", "i: Write I", "Divide the long sentence into shorter ones."));
    EXPECT_THAT(rows(true, Grade("b i b", {})), ElementsAre("No mistakes found!"));
}

struct ResultsStage : ToolkitStage {
    explicit ResultsStage(int height = 812) {
        // 750 by 1334 pixels are twice 375 by 667. The screen is set before the first item begins.
        if (height == 667) device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        Begin();
    }
    // Gives the view new data as for another item. The counters aren't reset, so they add up over
    // the items of a test.
    void Begin(bool english = false, bool isSlt = false) {
        view.SetData({.onContinue = [this] { ++continued; },
                      .shouldUseEnglishAndShowDetailedFeedback = english,
                      .onHighlightedWordSelected = [this] { ++selected; },
                      .onAttemptedWallOfTextInteraction = [this] { ++attempted; },
                      .isSlt = isSlt});
        view.MoveToView(false);
    }
    void Answer(const Model::GrammarAndSpellingResponse& grade) {
        // The grade is copied into the response, so a temporary will do.
        view.SetResults(Make(Model::NlpWritingResponse{.grammarAndSpelling = Make(grade)}));
    }
    /// To the end of the count-up.
    void Present(const Model::GrammarAndSpellingResponse& grade) {
        // Allowed before the answer is there; the count-up starts once both have happened and the
        // view can be seen.
        view.AllowPlayScoreAnimation();
        Answer(grade);
        Advance(2.5f);
    }
    std::string Score() {
        return view.node.GetInChildren<NlpWritingScoreBar>()
            .at(0)
            ->node.GetInChildren<Label>()
            .at(0)
            ->ShownText();
    }
    const Label& Text() {
        return *view.node.GetInChildren<NlpWritingHighlightedUserInput>()
                    .at(0)
                    ->node.GetInChildren<Label>()
                    .at(0);
    }
    void TapLink(size_t link) {
        auto& text = Text();
        // Aims at the first character of the link. Links count the signs of long sentences as well
        // as the mistakes, in the order of the text.
        TapAt(text.node.rect.ToCanvas(
            text.CharacterBox(text.Layout().Links()[link].characters.first).Centre()));
    }

    NlpWritingResultsView& view = Build(Root()).Inset({}).Add<NlpWritingResultsView>();
    int continued = 0;
    int selected = 0;
    int attempted = 0;
};

TEST(WritingResults, PraiseByTheScore) {
    ResultsStage stage;
    auto title = [&](double score) {
        // Answers again without Begin, so a later grade has to replace the praise of the one
        // before.
        stage.Answer(Grade("Hi", {}, {}, score));
        stage.Advance(0.5f);
        for (auto* praise : {"¡Buen esfuerzo!", "¡Buen trabajo!", "¡Muy bien!", "¡Perfecto!"})
            if (stage.Sees(praise)) return praise;
        // An empty result lets the comparison fail with a readable message when no praise is seen.
        return "";
    };
    // The limits belong to the better praise: 0.5 and 0.7 already earn it, while 0.99 isn't
    // perfect yet.
    EXPECT_STREQ(title(0.49), "¡Buen esfuerzo!");
    EXPECT_STREQ(title(0.5), "¡Buen trabajo!");
    EXPECT_STREQ(title(0.69), "¡Buen trabajo!");
    EXPECT_STREQ(title(0.7), "¡Muy bien!");
    EXPECT_STREQ(title(0.99), "¡Muy bien!");
    EXPECT_STREQ(title(1), "¡Perfecto!");
}

TEST(WritingResults, TheScoreWaitsUntilItCanBeSeenAndIsAllowed) {
    ResultsStage stage;
    stage.Answer(Grade("Hi", {}, {}, 0.875));
    stage.Advance(1);
    EXPECT_EQ(stage.Score(), "0/100") << "not allowed yet";
    stage.view.AllowPlayScoreAnimation();
    stage.Advance(0.5f);
    // Half of the second that the count takes: 43.75 is shown as 44.
    EXPECT_EQ(stage.Score(), "44/100");
    // Allowing it again must not restart the count. From 0 again, 0.6 seconds would reach about 53
    // instead of the end.
    stage.view.AllowPlayScoreAnimation();
    stage.Advance(0.6f);
    // 87.5 becomes 88, while 12.5 further down becomes 12.
    EXPECT_EQ(stage.Score(), "88/100") << "halves go to the even number, and it counts once";

    stage.Begin();
    EXPECT_EQ(stage.Score(), "0/100");
    // The permission comes before the grade here, and is kept until there is something to count.
    stage.view.AllowPlayScoreAnimation();
    stage.Advance(1);
    EXPECT_EQ(stage.Score(), "0/100") << "nothing of the item before";
    stage.Answer(Grade("Hi", {}, {}, 0.125));
    stage.Advance(0.25f);
    EXPECT_EQ(stage.Score(), "0/100") << "still covered";
    stage.Advance(1.2f);
    EXPECT_EQ(stage.Score(), "12/100");
}

TEST(WritingResults, OnlyAGradeLeadsOn) {
    ResultsStage stage;
    stage.Advance(1);
    // The point is 320 below the centre, 86 above the lower edge of a screen of 812.
    stage.TapAt({0, -320});
    EXPECT_EQ(stage.continued, 0);
    stage.Answer(Grade("Hi", {}));
    stage.Advance(0.4f);
    stage.Tap("Continuar");
    EXPECT_EQ(stage.continued, 1);

    // For the level test the praise is in English and the button has another label. The count goes
    // on from 1.
    stage.Begin(true, true);
    stage.Present(Grade("Hi", {}));
    EXPECT_TRUE(stage.Sees("Great job!"));
    stage.Tap("Ver mi nivel");
    EXPECT_EQ(stage.continued, 2);
}

TEST(WritingResults, ATapOnAMistakeTellsWhatToWrite) {
    ResultsStage stage;
    // The long sentence starts at 3, right after "If ", so link 0 is its sign, link 1 is "rigth"
    // and link 2 is "teh".
    stage.Present(
        GradeWords("If a < b, [b] {0} 😀 is rigth: teh end",
                   {{.segment = "rigth", .replacements = {"right <b>", "write"}}, {.segment = "teh"}}, {3}));
    // The sign is followed by a word joiner, and each mistake stands between no-break spaces, so
    // these characters are part of the shown text. Brackets and braces of the learner stay as they
    // are.
    EXPECT_EQ(stage.Text().ShownText(),
              "If \uE000\u2060a < b, [b] {0} 😀 is \u00A0rigth\u00A0\u2060: \u00A0teh\u00A0\u2060 end");
    stage.TapLink(1);
    stage.Advance(1);
    // The first of the two replacements is offered, with its tag as plain text.
    EXPECT_TRUE(stage.Sees("right <b>?"));
    stage.TapLink(2);
    stage.Advance(1);
    // Without a replacement the tooltip can only name the kind of mistake.
    EXPECT_TRUE(stage.Sees("¿Error de ortografía?"));
    EXPECT_EQ(stage.selected, 2);

    stage.TapLink(0);
    // A tap on the sign goes to a callback of its own and leaves the selections at 2.
    EXPECT_EQ(stage.attempted, 1);
    EXPECT_TRUE(stage.Sees("¿Error de ortografía?")) << "a long sentence has no tooltip";

    // The tooltip was open until now and must not carry over to the next item.
    stage.Begin();
    stage.Present(Grade("Hi", {}));
    EXPECT_FALSE(stage.Sees("¿Error de ortografía?"));
}

TEST(WritingResults, TheFirstDragEndsTheHintToScroll) {
    ResultsStage stage;
    auto hasHint = [&] { return !stage.view.node.GetInChildren<SwipeIndicator>().empty(); };
    std::string text;
    // 60 times 23 characters make 1380, too many for the view, so there is something to scroll to.
    for (int i = 0; i < 60; ++i)
        text += "We went to the market. ";
    stage.Present(Grade(text, {}));
    EXPECT_TRUE(hasHint());
    stage.DragFrom({0, 0}, {0, 50});
    stage.Advance(1);
    EXPECT_FALSE(hasHint());

    stage.Begin();
    // A text of two letters needs no scrolling, so there is no hint from the start.
    stage.Present(Grade("Hi", {}));
    EXPECT_FALSE(hasHint()) << "all can be seen";
}

// ---- Pictures

struct WritingResultsPictures : testing::TestWithParam<int> {
    ResultsStage stage{GetParam()};
    void Shoot(const std::string& name) { ShootPage(stage, "writing-results-" + name); }
};

/// With more to say of the last mistake than `WeekendGrade`.
Model::GrammarAndSpellingResponse GradedWeekend() {
    return GradeWords(weekendText, {{.segment = "was go", .replacements = {"went"}},
                                    {.segment = "buyed", .replacements = {"bought"}},
                                    {.segment = "all family",
                                     .replacements = {"the whole family, or all who live with us"}}});
}

TEST_P(WritingResultsPictures, AsDrawn) {
    stage.Advance(0.8f);
    Shoot("waiting");
    stage.Present(GradedWeekend());
    stage.TapLink(0);
    stage.Advance(1);
    Shoot("result");
    stage.TapLink(2);
    stage.Advance(1);
    Shoot("result-long-message");
}

TEST_P(WritingResultsPictures, LongTexts) {
    // Four copies of the text make it long. GradeWords marks the first place of each word, so the
    // copies behind it add length but no further mistakes from the same words.
    std::string text;
    for (int i = 0; i < 4; ++i)
        text += GradedWeekend().text.OrEmpty() + " ";
    std::vector<Mistake> mistakes;
    for (const char* words : {"was go", "buyed", "all family", "delicious", "cooked", "everybody", "flowers"})
        mistakes.push_back({.segment = words,
                            .replacements = {"went"},
                            .message = "Aquí va otra palabra, mira con calma el verbo y la persona."});
    // Starts anew with details, so the advice at the end lists the mistakes one by one.
    stage.Begin(true);
    stage.Present(GradeWords(text, mistakes, {60, 300}, 0.05));
    Shoot("long");
    // Scrolls a little first, so the tapped link stands elsewhere in the view.
    stage.DragFrom({0, 0}, {0, 155}, 1);
    stage.Advance(1);
    stage.TapLink(1);
    stage.Advance(1);
    Shoot("long-tooltip-below");
    // Repeated drags bring the end of the page with its advice into view.
    for (int i = 0; i < 6; ++i)
        stage.DragFrom({0, -100}, {0, 300}, 0.3f);
    stage.Advance(2);
    Shoot("long-advice");
}

TEST_P(WritingResultsPictures, NoMistakes) {
    stage.Present(Grade("Last weekend I went to the market with my sister.", {}, {}, 1));
    Shoot("no-mistakes");
}

INSTANTIATE_TEST_SUITE_P(Heights, WritingResultsPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
