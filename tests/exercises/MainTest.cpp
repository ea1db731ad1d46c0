/*
 * Builds a word piece by piece on a simulated stage and checks how right and wrong choices add up
 * to a result code, event lines, green text and hints. The fixture marks the hints as shown, so a
 * test that wants one has to clear it before the item is shown. After the last piece the way leads
 * through an example screen, and the stage gets its result when that screen is left; until then
 * the events are read from the screen itself.
 */
#include "exercises/choice/ScreenExerciseMain.h"

#include "Items.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/BindExercises.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;

// A plus sign in front marks the right piece and does not appear on screen: the option "+p" is
// tapped as "p".
static Ref<SessionItemOptionStep> Step(const char* reveal, std::vector<const char*> options) {
    return Make(SessionItemOptionStep{.options = Options(std::move(options)), .reveal = reveal});
}

struct MainStage : ExerciseStage {
    inline static const ExerciseMode mode = MainMode();
    MainStage() : ExerciseStage(mode) {
        // Called for the mark it leaves in the tracker; the answer is not used. Without the mark a
        // hint could come up in tests that are not about hints.
        for (auto hint : {TutorialType::MainExerciseButtonTutorial, TutorialType::MainExerciseListenTutorial,
                          TutorialType::MainExerciseFirstTimeTutorial})
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(hint);
    }

    /// Five steps; each right piece is a letter, each wrong one the same letter twice.
    void ShowWord(Ref<Tip> tip = nullptr) {
        auto item = Make(SessionItemMain{.id = "a",
                                         .exerciseItemId = 7,
                                         .answer = Answer("spoon", "una cuchara"),
                                         .answerAudio = Sound("spoon"),
                                         .example = Answer("Could I have a spoon?", "¿Me das una cuchara?"),
                                         .exampleAudio = Sound("example"),
                                         .image = Drawing("lesson-coffee"),
                                         .tip = tip});
        item->steps = {Step("s", {"ss", "+s", "x", "y"}), Step("p", {"+p", "pp"}), Step("o", {"+o", "oo"}),
                       Step("o", {"+o", "oo"}), Step("n", {"+n", "nn"})};
        Show({.main = item});
        // The same stage can show the word several times. Sounds from an earlier round must be out
        // of the list, or a "Correct" heard there would count for the next one.
        Sounds().Take();
    }
    void Choose(std::vector<const char*> pieces) {
        for (auto piece : pieces) {
            Tap(piece);
            // The next step needs time to put up its options before its piece can be tapped by
            // text. The pause also follows the last piece, so callers find the finished word.
            Advance(1.1f);
        }
    }
};

// One wrong piece in five still gives NearCorrect. Three wrong ones end the exercise at the third
// step, so that case lists only three pieces and the last two steps are not asked. Listening first
// keeps the code Correct but takes away the green word.
TEST(Main, ThreeMistakesEndIt) {
    struct Case {
        std::vector<const char*> pieces;
        SessionItemResultCode code;
        const char* green;
        bool listens = false;
    };
    MainStage stage;
    for (auto& [pieces, code, green, listens] :
         {Case{{"s", "p", "o", "o", "n"}, SessionItemResultCode::Correct, "spoon"},
          Case{{"s", "p", "o", "o", "n"}, SessionItemResultCode::Correct, "", true},
          Case{{"s", "pp", "o", "o", "n"}, SessionItemResultCode::NearCorrect, ""},
          Case{{"ss", "pp", "oo"}, SessionItemResultCode::Incorrect, ""}}) {
        stage.ShowWord();
        if (listens) {
            stage.Tap("ListenButton");
            stage.Advance(1.5f);
        }
        stage.Choose(pieces);
        EXPECT_EQ(GreenText(stage), green);
        EXPECT_TRUE(stage.Sees("spoon"));
        // Value turns the match into a bool, so one line can expect the sound in the right cases
        // and its absence in the others.
        EXPECT_EQ(testing::Value(stage.Sounds().played, testing::Contains("Correct")),
                  code == SessionItemResultCode::Correct);
        stage.Tap("Continuar");
        stage.Advance(0.5f);
        EXPECT_TRUE(stage.Sees("Could I have a spoon?"));
        EXPECT_FALSE(stage.Sees("una cuchara"));
        // The first Continuar led to the example; this one ends the exercise and adds the result.
        stage.Tap("Continuar");
        EXPECT_EQ(stage.results.back()->resultCode, code);
    }
    EXPECT_THAT(EventLines(stage.results[3]),
                ElementsAre("Start", "Keyboard ss wrong", "Keyboard pp wrong", "Keyboard oo wrong",
                            "Result Incorrect", "Listened autoplay results", "Stop"));
}

TEST(Main, ADoubleTapIsOneChoice) {
    MainStage stage;
    stage.ShowWord();
    stage.Choose({"s"});
    for (auto& thing : stage.Things()) {
        if (thing.text != "p") continue;
        // The place is tapped, not the text: after the first tap an option of the third step, "o"
        // or "oo", may already stand there, and the second tap must not choose it.
        stage.TapAt(thing.box.Centre()); // the next options stand in the same places
        stage.Advance(0.1f);
        stage.TapAt(thing.box.Centre());
        break;
    }
    EXPECT_THAT(EventLines(stage.Screen().Results()), ElementsAre("Start", "Keyboard s", "Keyboard p"));
}

TEST(Main, NoHintPointsAtOptionsThatAreGone) {
    MainStage stage;
    auto& tutorials = stage.Get<TutorialTracker>();
    tutorials.ClearTutorial(TutorialType::MainExerciseFirstTimeTutorial);
    stage.ShowWord();
    stage.Choose({"ss", "pp", "oo"});
    stage.Advance(1);
    stage.Tap("ListenButton");
    stage.Advance(6);
    // The hint is still due, so it was not used up. With options on screen it is up after 6 s, as
    // the next test shows; here 7 s pass after the third mistake.
    EXPECT_TRUE(tutorials.ShouldShowTutorial(TutorialType::MainExerciseFirstTimeTutorial));
}

TEST(Main, TheHintHasRoomBesideEachOption) {
    // The right option takes each of the eight places in turn, with a fresh stage and a cleared
    // hint for each. For 3 the row is three times "no", then "+yes", then four times "no".
    for (size_t right = 0; right < 8; ++right) {
        MainStage stage;
        BindExercises(stage.container);
        stage.Get<TutorialTracker>().ClearTutorial(TutorialType::MainExerciseFirstTimeTutorial);
        std::vector<const char*> options(8, "no");
        options[right] = "+yes";
        stage.Show(
            {.main = Make(SessionItemMain{.answer = Answer("yes", "sí"), .steps = {Step("yes", options)}})});
        stage.Advance(6);
        auto things = stage.Things();
        auto hint = std::ranges::find(things, "Prueba con esta", &TestStage::Thing::text);
        // ASSERT leaves the test at once, so the end iterator is not dereferenced below.
        ASSERT_NE(hint, things.end());
        EXPECT_GT(hint->box.x, stage.Root().rect.Box().x) << "option " << right;
    }
}

TEST(Main, AStepHasOnlyItsOwnOptions) {
    MainStage stage;
    stage.ShowWord();
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("x") && stage.Sees("y"));
    stage.Choose({"s"});
    // The first step has four options and the second two, so the two places left over must be
    // emptied. The green text holds just the latest piece, "p" and not "sp", until the word is
    // complete.
    EXPECT_FALSE(stage.Sees("x") || stage.Sees("y"));
    EXPECT_EQ(GreenText(stage), "s");
    stage.Choose({"p"});
    EXPECT_EQ(GreenText(stage), "p");
}

TEST(Main, TheWayOnLeadsThroughAForcedTip) {
    MainStage stage;
    stage.ShowWord(Make(Tip{.description = "One spoon, two spoons.", .force = true}));
    stage.Choose({"s", "p", "o", "o", "n"});
    stage.Tap("Continuar");
    stage.Advance(0.5f);
    // A forced tip takes the place of Continuar on the example screen. Entendido then ends the
    // exercise by itself, with no further Continuar.
    EXPECT_FALSE(stage.Sees("Continuar"));
    stage.Tap("Ver el consejo");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("One spoon, two spoons."));
    stage.Tap("Entendido");
    EXPECT_EQ(stage.results.size(), 1);
}
