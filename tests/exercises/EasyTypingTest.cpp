/*
 * Plays whole rounds of the easy typing exercise on a simulated screen: an item is built from a
 * sentence with braces around the missing letters, shown, typed into key by key and judged by what
 * can be seen and by the recorded events. Time passes only when a test calls for it, so the
 * seconds between steps are part of what is tested. Typing goes to the gap that has the keyboard,
 * Enter submits it, and the check follows shortly after the last gap. The picture tests at the end
 * take the same items through a phone of two heights and save a page for each state.
 */
#include "exercises/typing/ScreenExerciseEasyTyping.h"

#include "ExercisePictures.h"
#include "core/preferences/TutorialTracker.h"
#include "engine/input/InputField.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using enum SessionItemResultTag;
using testing::ElementsAre;

const ExerciseMode easyTypingMode = EasyTypingMode();

// Builds an item from a sentence whose braces mark the gaps. The texts in `missing` become the
// options in the order of the gaps, so the first belongs to the first brace. Nothing here compares
// their number with the number of gaps; the test of refused items relies on being able to pass too
// few.
SessionItemAlternatives Sentence(const char* placeholder, std::vector<const char*> missing,
                                 const char* translation, Ref<Tip> tip = nullptr) {
    auto item = Make(SessionItemEasyTyping{.id = "a",
                                           .exerciseItemId = 7,
                                           .answer = Answer("", translation),
                                           .answerAudio = Sound("answer"),
                                           .placeholder = placeholder,
                                           .tip = tip});
    for (auto text : missing)
        item->options.Add(Make(SessionItemEasyTypingOption{.text = text}));
    return {.easyTyping = item};
}

// Covers both kinds of gap at once: `much` is a whole word, while `ang` has letters before and
// after it. Tests that type `much` and `ang` refer to this item.
SessionItemAlternatives Juice(Ref<Tip> tip = nullptr) {
    return Sentence("How {much} is the or{ang}e juice?", {"much", "ang"},
                    "¿Cuánto cuesta el jugo de naranja?", tip);
}

Ref<Tip> HowMuch() {
    return Make(Tip{.example = "How much is it?",
                    .description = "Pregunta precios con [b]how much[/b]. Para cantidades que se cuentan "
                                   "usa [b]how many[/b]."});
}

/// Types into each gap in turn. The keyboard stands while there is something to type.
template<class Stage>
void TypeAll(Stage& stage, std::vector<const char*> texts) {
    // An empty text presses Enter alone, which submits again what already stands in the gap. The
    // quarter second lets the keyboard settle in the next gap: an Enter that follows another
    // within a tenth of a second is taken for a double press and ignored, as the tests of
    // `GapGroup` show.
    for (auto text : texts) {
        stage.Type(text);
        stage.Press(Key::Enter);
        stage.Advance(0.25f);
    }
}

// Marks the first-time explanation as shown unless `hints` is set, so that it doesn't stand in the
// way of tests about something else.
struct EasyTypingStage : ExerciseStage {
    explicit EasyTypingStage(bool hints = false) : ExerciseStage(easyTypingMode) {
        BindExercises(container);
        // Called for its effect alone; the answer whether to show the explanation is dropped.
        if (!hints)
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::EasyTypingFirstTimeTutorial);
    }
    void ShowJuice(Ref<Tip> tip = nullptr) {
        Show(Juice(tip));
        Advance(0.6f);
    }
};

TEST(EasyTyping, RightAtOnce) {
    EasyTypingStage stage;
    stage.ShowJuice(HowMuch());
    TypeAll(stage, {"much", "Ang"});
    // The typed casing still stands 0.4 s after the last Enter, 0.25 s of which passed in
    // `TypeAll`. At 1.1 s the gap shows the expected `ang` instead.
    stage.Advance(0.15f);
    EXPECT_TRUE(stage.Sees("Ang"));
    stage.Advance(0.7f);
    EXPECT_TRUE(stage.Sees("ang")) << stage.Describe();
    stage.Tap("Continuar");
    ASSERT_EQ(stage.results.size(), 1);
    auto& result = *stage.results[0];
    // The event keeps `Ang` as it was typed, although the screen has corrected it by now.
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Result Correct: much | Ang", "Listened autoplay results", "Stop"));
    EXPECT_EQ(result.resultCode, SessionItemResultCode::Correct);
    // Wrong casing doesn't cost the Correct result, but leaves a tag on the gap and on the whole
    // item.
    EXPECT_THAT(*result.tags, ElementsAre(IncorrectCasing));
    ASSERT_EQ(result.stepResults.size(), 2);
    EXPECT_THAT(*result.stepResults[1]->tags, ElementsAre(IncorrectCasing));
}

TEST(EasyTyping, AWrongGapIsTypedAgain) {
    EasyTypingStage stage;
    stage.ShowJuice(HowMuch());
    stage.Tap("ListenButton");
    stage.Advance(1.2f);
    TypeAll(stage, {"much", "eng"});
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("ListenButton"));
    stage.Tap("Intentar de nuevo");
    stage.Advance(0.3f);
    // `much` was right and is kept, so the one text goes straight into the second gap.
    TypeAll(stage, {"ang"});
    // With the wait in `TypeAll` this is 2.15 s after Enter. Neither button may be there yet,
    // since the tip is still to come and must be closed before the learner can go on.
    stage.Advance(1.9f);
    EXPECT_FALSE(stage.Sees("Entendido") || stage.Sees("Continuar"));
    stage.Advance(1);
    stage.Tap("Entendido"); // the tip comes by itself
    stage.Advance(0.5f);
    stage.Tap("Continuar");

    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Listened", "Result Incorrect: much | eng", "Retry",
                            "Result NearCorrect: much | ang", "Listened autoplay results",
                            "LanguageTip forced", "Stop"));
    auto& result = *stage.results[0];
    // Right at the second check is only NearCorrect, also for the item as a whole.
    EXPECT_EQ(result.resultCode, SessionItemResultCode::NearCorrect);
    EXPECT_THAT(*result.tags, ElementsAre(Listened));
    ASSERT_EQ(result.stepResults.size(), 2); // of the last check
    // The gap that was right at the first check has no tags; `Listened` stands on the one that was
    // typed again.
    EXPECT_THAT(*result.stepResults[0]->tags, ElementsAre());
    EXPECT_THAT(*result.stepResults[1]->tags, ElementsAre(Listened));
}

// A learner has three checks, in the level test two. After the last one the answer is shown, and
// Continuar takes the place of another try.
TEST(EasyTyping, TheLastWrongCheckGivesTheAnswerAway) {
    for (bool levelTest : {false, true}) {
        EasyTypingStage stage;
        // Set before the item is shown, which then comes without the listen button.
        stage.data.useSltV4Variant = levelTest;
        stage.ShowJuice();
        EXPECT_EQ(stage.Sees("ListenButton"), !levelTest);
        TypeAll(stage, {"many", "eng"});
        // Counts from 2 because the first check was made above. The loop runs for checks 2 and 3,
        // or for check 2 alone in the level test.
        for (int check = 2; check <= (levelTest ? 2 : 3); ++check) {
            stage.Advance(0.5f);
            stage.Tap("Intentar de nuevo");
            stage.Advance(0.3f);
            TypeAll(stage, {"many", "eng"});
        }
        // Only `many` was typed, so `much` can come from nothing but the revealed answer.
        EXPECT_TRUE(stage.Sees("much"));
        stage.Advance(0.4f);
        stage.Tap("Continuar");
        EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
        EXPECT_EQ(stage.Screen().CalculateScore(), 0);
    }
}

TEST(EasyTyping, AGapTakesAsManyLettersAsAreMissing) {
    EasyTypingStage stage;
    stage.ShowJuice();
    stage.Type("muchx");
    EXPECT_TRUE(stage.Sees("much"));
    EXPECT_FALSE(stage.Sees("muchx"));
}

// An answer of the wrong length is refused once with a hint, and accepted when the learner repeats
// the same step. For a short one this is a second Enter, for a long one a second letter too many.
TEST(EasyTyping, OnlyWhoInsistsSubmitsAnotherLength) {
    EasyTypingStage stage;
    stage.ShowJuice();
    // Gives the bare pointer of the field with the keyboard. It is only compared, to tell whether
    // the focus has moved.
    auto focus = [&] { return stage.stage.input.focus.Get().Get(); };
    auto* first = focus();
    TypeAll(stage, {"mu"});
    stage.Advance(0.4f);
    EXPECT_TRUE(stage.Sees("Tu respuesta es muy corta")) << stage.Describe();
    EXPECT_EQ(focus(), first);
    // Enter alone, with `mu` still in the gap: two of four letters, now submitted.
    TypeAll(stage, {""});
    EXPECT_NE(focus(), first);

    stage.Type("ang");
    // The fourth letter for a gap of three. It isn't entered, and the hint appears.
    stage.Type("e");
    stage.Advance(0.6f);
    EXPECT_TRUE(stage.Sees("No caben más letras")) << stage.Describe();
    stage.Type("e"); // submits "ang"
    stage.Advance(1);
    // Both attempts are recorded as invalid, but the tooltip only after the first of each pair.
    // The submitted `mu` then counts as a wrong answer.
    EXPECT_THAT(EventLines(stage.Screen().Results()),
                ElementsAre("Start", "InvalidAnswer AnswerTooShort", "Tooltip",
                            "InvalidAnswer AnswerTooShort", "InvalidAnswer AnswerTooLong", "Tooltip",
                            "InvalidAnswer AnswerTooLong", "Result Incorrect: mu | ang"));
}

TEST(EasyTyping, BlanksThatTheKeyboardAddsDontCount) {
    EasyTypingStage stage;
    stage.ShowJuice();
    // Hands the text to the input directly, with the blank that a phone's keyboard puts behind a
    // completed word.
    auto complete = [&](const char* word) {
        stage.stage.input.Type(word);
        stage.Press(Key::Enter);
        stage.Advance(0.5f);
    };
    // Five characters for a gap of four, yet not too long, because the blank at the end is left
    // out.
    complete("much ");
    // Three characters like `ang`, but without the blank only two, so the answer is too short. The
    // `g` that follows joins the `an` without a gap between them.
    complete("an ");
    EXPECT_TRUE(stage.Sees("Tu respuesta es muy corta")) << stage.Describe();
    complete("g ");
    EXPECT_THAT(EventLines(stage.Screen().Results()), testing::Contains("Result Correct: much | ang"));
}

TEST(EasyTyping, AnswersCountAsTheyAreTyped) {
    EasyTypingStage stage;
    // The first option is an e followed by a combining accent, while the test types é. The second
    // has a zero-width space, a no-break space and surplus blanks, and is typed with two blanks.
    // Both are right, and the recorded answer has single blanks.
    stage.Show(Sentence("A caf{e\u0301} in {New York}", {"e\u0301", "\u200bNew\u00a0 York "}, ""));
    stage.Advance(0.6f);
    TypeAll(stage, {"é", "New  York"});
    stage.Advance(0.5f);
    EXPECT_THAT(EventLines(stage.Screen().Results()), testing::Contains("Result Correct: é | New York"));
}

TEST(EasyTyping, LettersThatAreTooManyStayOutOfTheNextGap) {
    EasyTypingStage stage;
    stage.ShowJuice();
    // Four letters too many and no Enter. The surplus letters submit `much` by insisting, but none
    // of them may land in the second gap, where `ang` would then no longer fit.
    stage.Type("muchacho");
    stage.Advance(0.25f);
    TypeAll(stage, {"ang"});
    stage.Advance(0.5f);
    EXPECT_THAT(EventLines(stage.Screen().Results()), testing::Contains("Result Correct: much | ang"));
}

TEST(EasyTyping, TheWholeWordCanBeTouched) {
    EasyTypingStage stage;
    stage.ShowJuice();
    // Touches the letters before the gap, not the gap itself.
    stage.Tap("or");
    stage.Type("ang");
    EXPECT_TRUE(stage.Sees("ang"));
}

TEST(EasyTyping, TheFirstTimeItIsExplained) {
    EasyTypingStage stage(true);
    stage.Show(Juice());
    // Unlike `ShowJuice`, this waits long enough for the explanation to appear. The first letter
    // typed takes it away again.
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.Sees("Escribe las letras que faltan")) << stage.Describe();
    stage.Type("m");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Escribe las letras que faltan"));
}

// Leaves three items in a row on the same stage, each while a submitted answer is still being
// processed. Buttons, typed letters, focus or events that survived would show up in the next
// round.
TEST(EasyTyping, NothingOfAnItemReachesTheNext) {
    EasyTypingStage stage;
    for (int i = 0; i < 3; ++i) {
        stage.ShowJuice(HowMuch());
        EXPECT_FALSE(stage.Sees("Intentar de nuevo") || stage.Sees("Continuar") || stage.Sees("mu"));
        // Goes through the short-answer hint and insists, so that a tooltip and its state are
        // there to be left behind.
        TypeAll(stage, {"mu", ""});
        stage.Type("ang");
        stage.Press(Key::Enter);
        if (i > 0) stage.Advance(0.3f); // between typing and check, and between check and verdict
        // Leaving takes these steps in order: skip, start of the animation, some time, end of the
        // animation. Work that was still pending gets the half second to do harm.
        stage.Screen().SkipIncorrect();
        stage.Screen().OnAnimatingOut();
        stage.Advance(0.5f);
        stage.Screen().OnAnimatedOut();
        EXPECT_FALSE(stage.stage.input.focus.Get());
        // There is no Result line, because the item is left before a verdict is recorded.
        EXPECT_THAT(EventLines(stage.results.at(size_t(i))),
                    ElementsAre("Start", "InvalidAnswer AnswerTooShort", "Tooltip",
                                "InvalidAnswer AnswerTooShort", "Stop"));
        EXPECT_TRUE(stage.results[size_t(i)]->stepResults) << "the backend wants an empty list";
    }
}

// Destroys the screen at moments from just after the last Enter to well after the wrong answer was
// marked. The two seconds that follow would run whatever was still scheduled on the destroyed
// nodes; afterwards the keyboard must be released and the screen offset free to go down.
TEST(EasyTyping, CanBeLeftAtAnyTime) {
    for (float seconds : {0.05f, 0.25f, 0.4f, 0.7f, 1.5f}) {
        EasyTypingStage stage;
        stage.ShowJuice();
        TypeAll(stage, {"much"});
        stage.Type("any");
        stage.Press(Key::Enter);
        stage.Advance(seconds);
        stage.Screen().node.Destroy();
        stage.Advance(2);
        EXPECT_FALSE(stage.stage.input.focus.Get());
        EXPECT_TRUE(stage.Get<KeyboardOffsetControls>().DownwardsAllowed());
    }
}

TEST(EasyTyping, RefusesItemsThatNobodyCanFinish) {
    // `faultIn` gives null for an item that can be played. Refused are a sentence without a gap, a
    // gap without an option, a blank option and an item with nothing set. `{a}{b}` with one option
    // is fine, since only the first brace in a word is a gap and `{b}` remains plain text.
    for (auto& [item, isFit] : {std::pair(Juice(), true),
                                {Sentence("No gap here", {"a"}, "x"), false},
                                {Sentence("{a} {b}", {"a"}, "x"), false},
                                {Sentence("{a} {b}", {"a", ""}, "x"), false},
                                {Sentence("{a}{b}", {"a"}, "x"), true},
                                {{.easyTyping = Make(SessionItemEasyTyping{})}, false}})
        EXPECT_EQ(easyTypingMode.faultIn(GetCurrentSessionItem(item)) == nullptr, isFit);
}

TEST(EasyTyping, GoesOnWithoutSoundTipAndTranslation) {
    EasyTypingStage stage;
    auto item = Juice();
    // No sound to play, no translation to show and no tip were given; the way to Continuar may not
    // wait for one of them.
    item.easyTyping->answerAudio = nullptr;
    item.easyTyping->answer = nullptr;
    stage.Show(item);
    stage.Advance(0.6f);
    TypeAll(stage, {"much", "ang"});
    stage.Advance(0.5f);
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.size(), 1);
}

// ---- Pictures

struct EasyTypingPictures : ExercisePictures {};

TEST_P(EasyTypingPictures, Water) {
    Phone phone(easyTypingMode);
    auto tip = HowMuch();
    phone.Show(Sentence("Could I have a gl{ass} of wa{te}r w{ith} ice?", {"ass", "te", "ith"},
                        "¿Me das un vaso de agua con hielo?", tip));
    // The height is given in points and set as a share of the screen: 274 is about 0.34 of 812 and
    // 0.41 of 667. The pause lets the page move along. The test raises and lowers the keyboard
    // itself, with 0 meaning away.
    auto keyboard = [&](float height) {
        phone.device.keyboard.height.Set(height / float(GetParam()));
        phone.Advance(0.6f);
    };
    keyboard(274);
    phone.Advance(1);
    phone.Shoot("easy-typing-first");
    TypeAll(phone, {"ass"});
    phone.Type("t");
    phone.Advance(0.5f);
    phone.Shoot("easy-typing");
    // The first e completes `te`; the others are too many and bring up the hint.
    phone.Type("eee");
    phone.Advance(1);
    phone.Shoot("easy-typing-too-long");
    // Enter alone ends the second gap. `iht` has the right number of letters, so its length isn't
    // objected to and it is simply wrong.
    TypeAll(phone, {"", "iht"});
    keyboard(0);
    phone.Shoot("easy-typing-wrong");
    phone.TapAndWait("Intentar de nuevo", 0.3f);
    keyboard(274);
    phone.Shoot("easy-typing-again");
    TypeAll(phone, {"ith"});
    keyboard(0);
    phone.Advance(1);
    phone.Shoot("easy-typing-right");
    phone.Advance(1);
    phone.Shoot("easy-typing-tip");
    phone.TapAndWait("Entendido", 0.5f);
    phone.Shoot("easy-typing-end");
}

TEST_P(EasyTypingPictures, LongSentences) {
    Phone phone(easyTypingMode);
    phone.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::EasyTypingFirstTimeTutorial);
    phone.Show(
        Sentence("Could you please tell me where I can find the nea{rest} {underground station} and "
                 "which tr{ain} goes to the air{port}?",
                 {"rest", "underground station", "ain", "port"},
                 "¿Podría decirme, por favor, dónde puedo encontrar la estación de metro más cercana y "
                 "qué tren va al aeropuerto?"));
    phone.device.keyboard.height.Set(300 / float(GetParam()));
    phone.Advance(1);
    TypeAll(phone, {"rest"});
    // Wide letters in the longest gap, `underground station` with 19 characters, to see how the
    // sentence wraps around it.
    phone.Type("WWWWWWWWWWWWWWWWWWW");
    phone.Advance(0.5f);
    phone.Shoot("easy-typing-long");
    TypeAll(phone, {"", "ain", "port"});
    phone.device.keyboard.height.Set(0);
    phone.Advance(0.6f);
    phone.Shoot("easy-typing-long-wrong");
}

// The parameter is the height of the screen in points. It also divides the keyboard's height and
// begins the names of the pictures, and `ExercisePictures.h` compares it with 667, so a new value
// needs a look there too.
INSTANTIATE_TEST_SUITE_P(Heights, EasyTypingPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
