/*
 * Drives the typing view of a writing exercise as a learner would, on a simulated device. Writing
 * builds the view in a MediaStage and logs its callbacks as strings in told. Show hands it an item
 * and brings it to the task page; StartWriting then opens the text box and raises the keyboard, so
 * tests call the two in that order. Some tests take pictures at two screen heights, others check
 * submitting, scrolling, sliding away and counting words. The word counter is also tested by
 * itself.
 */
#include "ExercisePictures.h"
#include "engine/draw/Shape.h"
#include "engine/input/InputField.h"
#include "exercises/writing/NlpTextBox.h"
#include "exercises/writing/NlpWritingTypingView.h"
#include "exercises/writing/WrittenWordsCounter.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

using Model::SessionItemNlpWriting;
using Model::SessionItemNlpWritingWordLimits;

constexpr const char* longTask =
    "Cuenta qué hiciste el fin de semana pasado: dónde estuviste, con quién, qué comieron y qué fue lo "
    "mejor. Usa el pasado simple y conecta tus ideas con palabras como «then», «after that» o «because». "
    "Si no hiciste nada especial, inventa un fin de semana perfecto y descríbelo con todos los detalles "
    "que quieras: los lugares, las personas, el clima, la música y lo que sentiste en cada momento del día.";

// Every fortieth word is "again." and ends its line, so Words(300) has seven line ends and stops
// with twenty times "soup " and a trailing space.
std::string Words(int count) {
    std::string text;
    for (int i = 0; i < count; ++i)
        text += i % 40 == 39 ? "again.\n" : "soup ";
    return text;
}

struct Item : Component {
    ScreenRun run;
};

struct Writing : testing::TestWithParam<int> {
    MediaStage stage;
    ScreenRun& run = stage.Root().Add<Item>().run;
    NlpWritingTypingView& view = Build(stage.Root()).Add<NlpWritingTypingView>();
    std::vector<std::string> told;

    Writing() {
        stage.device.http.otherwise = [this](const HttpRequest&) {
            return HttpResponse{.status = 200, .body = PictureFile(stage.device.assets, "lesson-market")};
        };
        view.node.rect.Fill();
    }
    auto Note(const char* what) {
        return [this, what] { told.emplace_back(what); };
    }
    // The item asks for 25 to 80 words but can be submitted from three, so a short text will do. A
    // second call reuses the same view, which must then start again from the task.
    void Show(const char* description = "¿Qué hiciste el sábado y el domingo? Escribe en inglés.",
              int required = 3) {
        run.Begin();
        view.SetData({.run = &run,
                      .nlpWritingExerciseData = Make(SessionItemNlpWriting{
                          .image = Drawing("lesson-market"),
                          .title = "Un fin de semana rico",
                          .description = description,
                          .wordLimits = Make(SessionItemNlpWritingWordLimits{.min = 25, .max = 80}),
                          .requiredMinWordCount = required}),
                      .onFirstTimeTextInputSelected = Note("start"),
                      .onFirstTimeTypedText = Note("typed"),
                      .onSubmitText = [this](const std::string& text) { told.push_back("submit " + text); }});
        view.Activate();
        view.SetPositionToMiddle();
        stage.Advance(1);
    }
    void StartWriting() {
        stage.Tap("Empezar a escribir");
        // The height is a share of the screen: 274 units on a screen 812 high, about 225 on one
        // 667 high.
        stage.device.keyboard.height.Set(274.f / 812);
        stage.Advance(1);
    }
    InputField& Field() { return view.node.GetInChildren<NlpTextBox>(true)[0]->UserInputField(); }
};

struct WritingPictures : Writing {
    void Shoot(const std::string& name) { ShootPage(stage, "writing-typing-" + name); }
};

TEST_P(WritingPictures, OfEachState) {
    if (GetParam() == 667) stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    Show();
    Shoot("task");
    StartWriting();
    Shoot("empty");
    stage.Type("Last weekend I was go to the market with my sister. We buyed fruit and flowers, and then we "
               "cooked a big");
    stage.Advance(0.5f);
    Shoot("typing");
    stage.Type(Words(300));
    stage.Advance(1);
    Shoot("long");
    Show(longTask);
    Shoot("long-task");
}
INSTANTIATE_TEST_SUITE_P(Heights, WritingPictures, testing::Values(812, 667));

// ---- What a learner does

struct WritingByHand : Writing {
    NlpTextBox& Box() { return *view.node.GetInChildren<NlpTextBox>(true)[0]; }
    float PageAt() { return Box().node.rect.CanvasCentre().y; }
    /// Above the row of the submit button and below the top bar.
    bool SeesCaret() {
        // CaretBox is in the field's own space, so it is converted to canvas units, where 0 is the
        // middle and y grows upwards. 406 is half of the 812 high screen, so the caret's top must
        // stay under 406 - 92 = 314 and its bottom above the button.
        Rect caret = Field().node.rect.ToCanvas().BoundsOf(Field().CaretBox());
        return caret.y > Top("Corregir mi texto") && caret.Top() < 406 - 92;
    }
    float Top(std::string_view text) {
        for (auto& thing : stage.Things())
            if (thing.text == text) return thing.box.Top();
        // NaN makes comparisons with a missing text come out false, where 0 would pass for a place
        // on the canvas.
        return NAN;
    }
    void Paste(const std::string& text) {
        stage.device.clipboard.Copy(text);
        stage.Press(Key::Paste);
        stage.Advance(1);
    }
};

TEST_F(WritingByHand, FromTheTaskToTheText) {
    Show();
    EXPECT_TRUE(stage.Sees("De 25 a 80 palabras"));
    StartWriting();
    EXPECT_TRUE(Field().Selected());
    EXPECT_FALSE(stage.Sees("Un fin de semana rico"));
    stage.Type("We cooked");
    stage.Tap("Corregir mi texto");
    EXPECT_THAT(told, ElementsAre("start", "typed")) << "two words of three";
    stage.Type(" soup");
    // The long press and the tap together must submit once; the exact list below would show a
    // second submit or a repeated "typed".
    stage.Hold("Corregir mi texto", 0.5f);
    stage.Tap("Corregir mi texto");
    EXPECT_THAT(told, ElementsAre("start", "typed", "submit We cooked soup"));
    EXPECT_FALSE(Field().Selected());
    stage.Tap("Field");
    EXPECT_FALSE(Field().Selected()) << "it is about to slide away";
}

TEST_F(WritingByHand, ComesBackAsItWasLeft) {
    Show();
    // The comma operator runs these left to right and keeps the last value. The keyboard height
    // from StartWriting still stands, so atRest is where the button lies without a selected field,
    // not without a keyboard.
    float atRest = (StartWriting(), Field().Deselect(), stage.Advance(1), Top("Corregir mi texto"));
    stage.Tap("Field");
    stage.Type("We cooked soup");
    stage.Advance(1);
    stage.Tap("Corregir mi texto");
    // Submitting has already deselected the field, yet the button must still be at its raised
    // height.
    float raised = Top("Corregir mi texto");
    EXPECT_GT(raised, atRest + 100);
    view.MoveOutOfView(true);
    stage.device.keyboard.height.Set(0);
    stage.Advance(0.1f);
    EXPECT_EQ(Top("Corregir mi texto"), raised) << "it doesn't sink while it slides";
    stage.Advance(1);
    view.MoveToView(true);
    stage.Advance(0.1f);
    EXPECT_EQ(Top("Corregir mi texto"), atRest);
    stage.Advance(1);
    stage.Tap("Corregir mi texto");
    EXPECT_THAT(told, ElementsAre("start", "typed", "submit We cooked soup", "submit We cooked soup"));
}

TEST_F(WritingByHand, RisesAboveTheKeyboard) {
    // The row of the counter ends at whichever is higher: 60 + 186 = 246 above the bottom, or 14
    // above the keyboard. A keyboard of 274 gives 288; a height of 0 gives 246.
    constexpr float usualEnd = 60, leastLift = 186, aboveKeyboard = 14;
    Show();
    StartWriting();
    auto end = [&] {
        Rect row = view.node.GetInChildren<WrittenWordsCounter>()[0]->node.rect.BoundsIn(stage.Root().rect);
        return row.y - stage.Root().rect.Box().y;
    };
    EXPECT_NEAR(end(), 274 + aboveKeyboard, 0.5f);
    stage.device.keyboard.height.Set(0); // a real one
    stage.Advance(1);
    EXPECT_NEAR(end(), usualEnd + leastLift, 0.5f);
}

TEST_F(WritingByHand, ALongTextScrollsByFingerAndKeepsTheCaretInView) {
    Show();
    StartWriting();
    float empty = Box().node.rect.Height();
    Paste(Words(300));
    EXPECT_GT(Box().node.rect.Height(), 2 * empty);
    EXPECT_TRUE(SeesCaret());

    float before = PageAt();
    // The finger moves 250 units down and the page follows. The drag must neither select text nor
    // deselect the field, though it carries the caret out of view; typing brings it back.
    stage.DragFrom({0, 100}, {0, -150}, 0.5f);
    stage.Advance(2);
    EXPECT_LT(PageAt(), before - 100);
    EXPECT_EQ(Field().SelectionStart(), Field().SelectionEnd());
    EXPECT_TRUE(Field().Selected());
    EXPECT_FALSE(SeesCaret());
    stage.Type("x");
    stage.Advance(1);
    EXPECT_TRUE(SeesCaret());
    for (int i = 0; i < 30; ++i) {
        stage.Press(Key::Up);
        ASSERT_TRUE((stage.Advance(0.5f), SeesCaret())) << i;
    }
}

TEST_F(WritingByHand, ThePageDoesNotClimbWithEachSelection) {
    Show();
    StartWriting();
    Paste(Words(300));
    std::vector<float> places;
    for (int i = 0; i < 3; ++i) {
        stage.TapAt({-150, Top("Corregir mi texto") - 26}); // beside the text
        ASSERT_FALSE(Field().Selected());
        stage.device.keyboard.height.Set(0);
        stage.Advance(1);
        stage.TapAt({0, 100});
        stage.device.keyboard.height.Set(274.f / 812);
        stage.Advance(1);
        EXPECT_TRUE(SeesCaret());
        places.push_back(PageAt());
    }
    // The first round starts from where the paste left the page, so it isn't compared. The later
    // two start alike, and a lift added anew with each selection would tell them apart.
    EXPECT_NEAR(places[1], places[2], 0.1f);
}

TEST_F(WritingByHand, TheNextItemBeginsAnew) {
    Show();
    StartWriting();
    Paste(Words(300));
    stage.Tap("Corregir mi texto");
    told.clear();
    run.End();
    Show("Otra cosa");
    EXPECT_TRUE(stage.Sees("Otra cosa"));
    StartWriting();
    EXPECT_EQ(view.UserText(), "");
    EXPECT_TRUE(stage.Sees("Escribe aquí"));
    EXPECT_TRUE(stage.Sees("0/25 palabras"));
    stage.Type("a b");
    stage.Tap("Corregir mi texto");
    EXPECT_THAT(told, ElementsAre("start", "typed"));
}

TEST_F(WritingByHand, CountsWords) {
    Show("", 0);
    StartWriting();
    // Words are parted by white space alone: leading spaces and line ends add nothing, and
    // apostrophes, hyphens and punctuation leave a word whole, so the last text has four.
    for (auto& [text, count] : std::vector<std::pair<const char*, const char*>>{
             {"  We cooked", "2"}, {"\nSoup", "1"}, {" \n ", "0"}, {"It's well-known, isn't it?", "4"}}) {
        Paste(text);
        EXPECT_TRUE(stage.Sees(std::string(count) + "/25 palabras")) << text;
        stage.Press(Key::SelectAll);
        stage.Press(Key::Backspace);
    }
    EXPECT_TRUE(stage.Sees("0/25 palabras"));
}

TEST(WrittenWordsCounter, TellsHowFarTheTextIs) {
    struct Case {
        int minimum, maximum, count;
        const char* text;
        const char* colour;
        float fill;
        bool accepted;
    };
    ToolkitStage stage;
    auto& counter = Build(stage.Root()).Add<WrittenWordsCounter>();
    counter.node.rect.SetSize({144, 52});
    // Below the minimum the ring is blue and filled to count / minimum, as 29 / 50 = 0.58. From
    // the minimum it is full and green; with a maximum of 100 it is amber from 90 and red from
    // 101. A maximum of 0 sets no upper limit, and a minimum of 0 gives a full ring. The accepted
    // column follows the required 30, not the minimum.
    for (auto& c : std::vector<Case>{{50, 100, 3, "3/50 palabras", "007AFF", 0.06f, false},
                                     {50, 100, 29, "29/50 palabras", "007AFF", 0.58f, false},
                                     {50, 100, 30, "30/50 palabras", "007AFF", 0.6f, true},
                                     {50, 100, 50, "50/50 palabras", "0CB531", 1, true},
                                     {50, 100, 89, "89/50 palabras", "0CB531", 1, true},
                                     {50, 100, 90, "90/50 palabras", "FFBA26", 1, true},
                                     {50, 100, 100, "100/50 palabras", "FFBA26", 1, true},
                                     {50, 100, 101, "101/50 palabras", "F74F41", 1, true},
                                     {100, 150, 120, "120/100 palabras", "0CB531", 1, true},
                                     {0, 0, 0, "Palabras: 0", "0CB531", 1, false},
                                     {0, 10, 11, "Palabras: 11", "F74F41", 1, false},
                                     {50, 0, 500, "500/50 palabras", "0CB531", 1, true}}) {
        std::vector<bool> told;
        counter.SetData({.requiredMinimumWordsThreshold = 30,
                         .minimumWords = c.minimum,
                         .maximumWords = c.maximum,
                         .onReachedThresholdChanged = [&](bool reached) { told.push_back(reached); }});
        // Counted twice to show that an unchanged count isn't told again. The counter is shared by
        // the cases, so SetData must also forget that the threshold was reached before.
        counter.UpdateWordCount(c.count);
        counter.UpdateWordCount(c.count);
        stage.Advance();
        EXPECT_TRUE(stage.Sees(c.text)) << stage.Describe();
        auto& ring = *counter.node.GetInChildren<Meter>()[0];
        EXPECT_EQ(HexOf(ring.Fill()), std::string(c.colour) + "FF") << c.text;
        EXPECT_FLOAT_EQ(ring.Amount(), c.fill) << c.text;
        EXPECT_EQ(told, std::vector<bool>(c.accepted ? 1 : 0, true)) << c.text;
        auto& label = *counter.node.GetInChildren<Label>()[0];
        EXPECT_EQ(label.node.rect.BoundsIn(counter.node.rect).x - counter.node.rect.Box().x, 42)
            << "beside it";
        EXPECT_LT(label.PreferredHeight(), 25) << c.text << " takes two lines";
        // The counter is 144 wide and the label starts at 42, which leaves 102 and a little for
        // rounding.
        EXPECT_LE(label.PreferredWidth() * label.node.rect.Scale().x, 102.1f) << c.text;
    }
    counter.SetData({});
    EXPECT_TRUE(counter.HasReachedThreshold()) << "nothing is required";
}

} // namespace
} // namespace Tavro::UI
