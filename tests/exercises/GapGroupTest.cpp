/*
 * Tests the parts beneath the typing exercise: how a sentence is split into words with gaps, how a
 * typed text is graded, and how a group of gaps leads the keyboard from one field to the next. The
 * group is run on a small stage with two gaps and no exercise around it. It calls back once all
 * gaps are submitted; the stage then asks it for the grades and writes them down as a line, so
 * `checks` shows how often and with what texts a check took place.
 */
#include "exercises/typing/GapGroup.h"

#include "engine/input/InputField.h"
#include "engine/text/Markup.h"
#include "exercises/typing/GapWords.h"
#include "media/testing/MediaStage.h"
#include "ui/widgets/FlowLayoutGroup.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using enum Model::SessionItemResultCode;
using enum Model::SessionItemResultTag;
using testing::ElementsAre;

TEST(GapWords, StandBetweenBlanksOutsideOfGaps) {
    // Writes each word as text, with `[]` where its gap is.
    auto lines = [](std::string_view sentence) {
        std::vector<std::string> lines;
        for (auto& word : GapWordsOf(sentence))
            lines.push_back(word.before + (word.hasGap ? "[]" + word.after : ""));
        return lines;
    };
    EXPECT_THAT(lines("Could  I have a gl{ass}\nof water?"),
                ElementsAre("Could", "I", "have", "a", "gl[]", "of", "water?"));
    // Blanks inside braces don't split, so `{wash the dishes},` is one word with a comma after its
    // gap. A word has one gap at most: a second brace stays as text, and so does one that is never
    // closed.
    EXPECT_THAT(lines("I {wash the dishes}, ¿wa{t}er? {a}{b} { "),
                ElementsAre("I", "[],", "¿wa[]er?", "[]{b}", "{"));
    EXPECT_THAT(lines(""), ElementsAre());
}

TEST(GradedGap, IsWorthLessLater) {
    struct Case {
        std::string target, typed;
        int check;
        Model::SessionItemResultCode code;
        std::vector<Model::SessionItemResultTag> tags = {};
        std::string marked, corrected;
        bool listened = false;
    };
    std::vector<std::string> alternatives{"wash up", "Do the dishes"};
    // The first check gives Correct, a later one NearCorrect for the same text. Casing and accents
    // are forgiven but tagged; a straight apostrophe for a curly one isn't even tagged. An
    // underscore stands for each missing letter: `Onins` lacks the o of `onions` and becomes
    // `Oni_ns`.
    for (auto& [target, typed, check, code, tags, marked, corrected, listened] : std::vector<Case>{
             {"much", "much", 1, Correct, {}, "much", "much"},
             {"much", "much", 2, NearCorrect, {Listened}, "much", "much", true},
             {"much", "Much", 1, Correct, {IncorrectCasing}, "Much", "much"},
             {"café", "Cafe", 1, Correct, {IncorrectCasing, IncorrectAccents}, "Cafe", "café"},
             {"don’t", "don't", 1, Correct, {}, "don't", "don't"},
             {"wash the dishes", "wash up", 1, Correct, {UsedAlternative}, "wash up", "wash up"},
             {"wash the dishes",
              "do  the dishes",
              3,
              NearCorrect,
              {UsedAlternative},
              "do the dishes",
              "Do the dishes"},
             {"onions", "Onins", 1, Incorrect, {}, "Oni_ns", "oni_ns"},
             {"onions", "<b>", 1, Incorrect, {Listened}, "___<b>", "___<b>", true},
             {"onions", "", 1, Incorrect, {}, "______", "______"}}) {
        auto graded = GradeGap(typed, target, alternatives, check, listened);
        EXPECT_EQ(graded.step->resultCode, code) << typed;
        EXPECT_EQ(graded.step->userAnswer, typed);
        EXPECT_THAT(*graded.step->tags, testing::ElementsAreArray(tags)) << typed;
        // The graded texts carry markup for their colours, so they are compared after parsing. A
        // typed `<b>` must come out as text and not vanish as a tag.
        EXPECT_EQ(ParseMarkup(graded.marked, {}).text, marked);
        EXPECT_EQ(ParseMarkup(graded.corrected, {}).text, corrected);
    }
}

/// "How {much} is the {orange} juice?" on a keyboard.
struct GapStage : MediaStage {
    struct Screen : Component {
        ScreenRun run;
    };
    Node& sentence = Root().AddChild("Sentence");
    ScreenRun& run = sentence.Add<Screen>().run;
    Handle<GapGroup> gaps;
    std::vector<std::string> checks;

    // Fields and callback are set up by `Begin` before `Start` gives the keyboard to the first
    // gap. The width of 311 is the row that the last test measures against.
    GapStage() {
        container.Bind<KeyboardOffsetControls>().One();
        sentence.rect.SetSize({311, 300});
        sentence.Add<FlowLayoutGroupBody>(FlowStyle{.spacingX = 8});
        gaps = sentence.Add<GapGroup>();
        Begin();
        gaps->Start();
        Advance();
    }
    // Sets up a new item on the same group: old fields go first, then the run starts afresh, and
    // `SetData` comes before the new gaps are added. It doesn't start the group, so no gap asks
    // for the keyboard yet.
    void Begin() {
        sentence.DestroyChildren();
        run.Begin();
        gaps->SetData(run, {.onAllTyped = [this] { Check(); }});
        for (std::string answer : {"much", "orange"}) {
            auto& field = Build(sentence).Named(answer).Add<ChunkInput>(ChunkStyle{.isGap = true});
            gaps->Add(field, {.longestText = 36, .leastWidth = 20}, answer);
        }
    }
    void Check() {
        std::string line;
        for (auto& gap : gaps->Check(false))
            line += *gap.step->userAnswer + (gap.IsRight() ? " is right. " : " is wrong. ");
        checks.push_back(line);
    }
    void Submit(std::string_view text) {
        Type(text);
        Press(Key::Enter);
    }
    /// The one that has the keyboard.
    std::string Focus() {
        InputField* field = stage.input.focus.Get().Get();
        // Climbs from the focused field to the direct child of the sentence, which `Begin` named
        // after its answer.
        for (Node* node = field ? &field->node : nullptr; node; node = node->Parent())
            if (node->Parent() == &sentence) return node->name;
        return "none";
    }
};

TEST(GapGroup, TheKeyboardLeadsThroughTheSentence) {
    GapStage stage;
    stage.Submit("much");
    EXPECT_EQ(stage.Focus(), "orange");

    stage.TapAt(stage.gaps->Field(0).node.rect.CanvasCentre());
    EXPECT_EQ(stage.Focus(), "much");
    EXPECT_TRUE(stage.Sees("much"));
    // `much` still stands in the gap, so Enter alone submits it again.
    stage.Submit("");
    stage.Advance(0.25f);
    EXPECT_EQ(stage.Focus(), "orange");
    // Five letters for a gap of six. The group takes any length.
    stage.Submit("apple");
    EXPECT_EQ(stage.Focus(), "none");
    stage.Advance(0.25f);
    EXPECT_THAT(stage.checks, ElementsAre("much is right. apple is wrong. "));
}

TEST(GapGroup, WhoTypesOnLosesNothing) {
    GapStage stage;
    Input& input = stage.stage.input;
    for (const char* text : {"much", "orange"}) { // faster than any frame
        // Goes past the stage to the input, so that no frame passes between the two words. The
        // second one must still reach its own gap.
        input.Type(text);
        input.Press({Key::Enter});
    }
    stage.Advance(0.3f);
    EXPECT_THAT(stage.checks, ElementsAre("much is right. orange is right. "));
}

TEST(GapGroup, AnEnterThatIsPressedTwiceSubmitsOneGap) {
    GapStage stage;
    stage.Submit("much");
    stage.Advance(0.1f);
    // A tenth of a second after the first Enter this one is ignored; otherwise `orange` would be
    // submitted empty. The Enter a second later counts, and the empty answer leaves two blanks in
    // the line.
    stage.Press(Key::Enter);
    stage.Advance(1);
    EXPECT_EQ(stage.Focus(), "orange");
    EXPECT_THAT(stage.checks, ElementsAre());
    stage.Press(Key::Enter);
    stage.Advance(0.3f);
    EXPECT_THAT(stage.checks, ElementsAre("much is right.  is wrong. "));
}

TEST(GapGroup, AKeyboardThatWasPutAwayComesBack) {
    GapStage stage;
    stage.Press(Key::Escape);
    EXPECT_EQ(stage.Focus(), "none");
    // The keyboard stays away for 0.4 s and is back by 0.55 s.
    stage.Advance(0.4f);
    EXPECT_EQ(stage.Focus(), "none");
    stage.Advance(0.15f);
    EXPECT_EQ(stage.Focus(), "much");
    stage.Submit("much");
    stage.Advance(0.25f);
    stage.Submit("orange");
    stage.Advance(1);
    EXPECT_EQ(stage.Focus(), "none"); // all was submitted

    stage.Begin();
    stage.gaps->Start();
    stage.Press(Key::Escape);
    // A return of the keyboard is still pending here. It belongs to the previous item and must be
    // dropped, as the new one hasn't been started.
    stage.Begin(); // the next item
    stage.Advance(1);
    EXPECT_EQ(stage.Focus(), "none");
}

TEST(GapGroup, OnlyWrongGapsAreTypedAgain) {
    GapStage stage;
    auto type = [&](const char* text) {
        stage.Submit(text);
        stage.Advance(0.25f);
    };
    type("Much");
    type("apple");
    stage.Advance(1);
    // Typed as `Much`, shown corrected. The later checks report `much` for it, without its being
    // typed again.
    EXPECT_TRUE(stage.Sees("much")) << stage.Describe();
    stage.gaps->TryAgain();
    stage.Advance(0.25f);
    EXPECT_EQ(stage.Focus(), "orange");
    type("orang");
    // Two wrong checks leave another try. The third is the last, and the answer appears.
    EXPECT_FALSE(stage.gaps->IsDone());
    stage.gaps->TryAgain();
    stage.Advance(0.25f);
    type("lemon");
    EXPECT_TRUE(stage.gaps->IsDone());
    EXPECT_TRUE(stage.Sees("orange")) << stage.Describe();
    EXPECT_THAT(stage.checks,
                ElementsAre("Much is right. apple is wrong. ", "much is right. orang is wrong. ",
                            "much is right. lemon is wrong. "));
}

TEST(GapGroup, AGapIsNeverWiderThanItsRow) {
    GapStage stage;
    auto& gap = stage.gaps->Field(0);
    float last = gap.node.rect.Width();
    // One letter and one frame at a time, since the width follows the text with the layout. It may
    // only grow, until it stops at the 311 of the row. All 30 letters are kept, fewer than the 36
    // allowed.
    for (int i = 0; i < 30; ++i) {
        stage.Type("m");
        stage.Advance();
        float width = gap.node.rect.Width();
        EXPECT_GE(width, last);
        last = width;
    }
    EXPECT_FLOAT_EQ(last, 311);
    EXPECT_EQ(gap.UserAnswer().size(), 30);
    for (int i = 0; i < 30; ++i)
        stage.Press(Key::Backspace);
    stage.Advance();
    EXPECT_LT(gap.node.rect.Width(), 50);
}
