/*
 * Types answers into the translation exercise on a simulated stage and follows what comes after:
 * the correction, the synonym tip with its second try, the example and a forced tip. The fixture
 * shows a phrase and waits a second until the field takes text; Submit then types and presses
 * Enter. Events of a running exercise are read from the screen, while the stage's results fill
 * when the exercise ends. Other tests measure the layout: the length and size of the typed text,
 * the place of the field and the room left for the keyboard.
 */
#include "exercises/typing/ScreenExerciseMainV2.h"

#include "Items.h"
#include "core/preferences/TutorialTracker.h"
#include "engine/draw/Group.h"
#include "engine/input/InputField.h"
#include "exercises/BindExercises.h"
#include "ui/testing/Flaws.h"

#include <cmath>
#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;
using testing::IsEmpty;

struct MainV2Stage : ExerciseStage {
    inline static const ExerciseMode mode = MainModeV2();
    MainV2Stage() : ExerciseStage(mode) {
        BindExercises(container);
        // The reminder delays the right answer after a mistake. It is marked as shown here so that
        // the short times hold, and cleared again by the case that wants it.
        Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::MainV2RepetitionReminderTutorial);
    }
    /// Until it can be typed.
    void ShowPhrase(const char* target, std::vector<const char*> alternatives = {}, Ref<Tip> tip = nullptr) {
        auto item = Make(SessionItemMain{.id = "a",
                                         .exerciseItemId = 7,
                                         .answer = Answer(target, "Quisiera un café, por favor."),
                                         .answerAudio = Sound("answer"),
                                         .example = Answer("With a little milk.", "Con un poco de leche."),
                                         .exampleAudio = Sound("example"),
                                         .image = Drawing("lesson-coffee"),
                                         .tip = tip});
        for (auto text : alternatives)
            item->alternatives.Add(Make(SessionItemMainAnswerAlternative{.text = text}));
        Show({.main = item});
        // Times in the tests start after this second: a pause of 1.5 s following ShowPhrase ends
        // 2.5 s after the item was shown.
        Advance(1);
    }
    // Adds to what is already in the field and does not clear it. An empty text therefore submits
    // whatever was typed before.
    void Submit(std::string_view text) {
        Type(text);
        Press(Key::Enter);
    }
};

TEST(MainV2, ARightAnswerLeadsToTheExample) {
    MainV2Stage stage;
    stage.ShowPhrase("I'd like a coffee, please.");
    stage.Type("I'd like a coff");
    stage.Submit("ee, please.");
    stage.Advance(0.5f);
    stage.Advance(1);
    stage.Tap("Continuar");
    // Looks at each small step of the change of screens, since an overlap that lasts a moment
    // would be gone by the time the example stands still.
    for (int frame = 0; frame < 60; ++frame) {
        EXPECT_THAT(Overlaps(stage), IsEmpty()) << "the exercise goes first";
        stage.Advance();
    }
    EXPECT_TRUE(stage.Sees("With a little milk."));
    stage.Tap("Continuar");
    // The two autoplay lines belong to different sounds: the answer before the example is shown,
    // and the example's own after it.
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "Result Correct: I'd like a coffee, please.",
                            "Listened autoplay results", "ExampleScreen Shown", "Listened autoplay results",
                            "Stop"));
}

TEST(MainV2, MistakesAreSeenBeforeTheRightAnswer) {
    struct Case {
        const char *target, *typed;
        float reveal; // seconds after the submission
        bool firstTime = false;
    };
    // The wait depends on the mistake: 1.3 s for a wrong capital, 2.3 s for a different word, 4.8
    // s for two words with a slip in each. The first-time reminder adds 3.5 s, which makes 5.8 s
    // for "hola".
    for (auto& [target, typed, reveal, firstTime] :
         {Case{"good morning", "god mornin", 4.8f}, Case{"hello", "hola", 2.3f},
          Case{"hello", "hola", 5.8f, true}, Case{"the house", "The house", 1.3f}}) {
        MainV2Stage stage;
        if (firstTime)
            stage.Get<TutorialTracker>().ClearTutorial(TutorialType::MainV2RepetitionReminderTutorial);
        stage.ShowPhrase(target);
        stage.Submit(typed);
        // Looks 0.1 s before and 0.1 s after the expected moment. For 2.3 the answer must be
        // hidden at 2.2 s and visible at 2.4 s.
        stage.Advance(reveal - 0.1f);
        EXPECT_FALSE(stage.Sees(target)) << typed;
        EXPECT_EQ(stage.Sees("No pasa nada: podrás intentarlo otra vez más tarde"), firstTime);
        stage.Advance(0.2f);
        EXPECT_TRUE(stage.Sees(target)) << typed;

        stage.Tap("Continuar"); // off while the answer is heard
        stage.Advance(0.5f);
        EXPECT_FALSE(stage.Sees("With a little milk."));
        // Together with the half second above this makes 1.3 s since the tap that had no effect.
        stage.Advance(0.8f);
        stage.Tap("Continuar");
        stage.Advance(0.5f);
        EXPECT_TRUE(stage.Sees("With a little milk."));
    }
}

TEST(MainV2, ASynonymIsFollowedByAnotherTry) {
    MainV2Stage stage;
    // The angle brackets must come through as plain text; the event line below repeats them
    // unchanged.
    stage.ShowPhrase("big car", {"large car", "a <big> car"});
    stage.Submit("a <big> car");
    stage.Advance(3);
    EXPECT_TRUE(stage.Sees("Conocías un sinónimo")) << stage.Describe();
    // Once the tip stands still nothing may go on asking for frames.
    EXPECT_FALSE(stage.stage.NeedsFrame());
    stage.Tap("Entendido");
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("Continuar"));
    stage.Tap("Intentar de nuevo");
    // The field needs a moment to come back before the second try can be typed.
    stage.Advance(1.2f);
    stage.Submit("big car");
    stage.Advance(1.5f);
    stage.Tap("Continuar");
    stage.Advance(0.5f);
    stage.Tap("Continuar");

    ASSERT_EQ(stage.results.size(), 1);
    // Both tries end in one result. The second is exactly right, yet the tag keeps the fact that a
    // synonym came first.
    EXPECT_THAT(*stage.results[0]->tags, ElementsAre(SessionItemResultTag::UsedAlternative));
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Result Correct: a <big> car", "AlternativeAnswerTip Shown",
                            "AlternativeAnswerTip Dismissed", "Result Correct: big car",
                            "Listened autoplay results", "ExampleScreen Shown", "Listened autoplay results",
                            "Stop"));
}

TEST(MainV2, TheKeyboardStaysUntilSomethingIsSubmitted) {
    MainV2Stage stage;
    stage.ShowPhrase("hello");
    // Blanks alone are not an answer: Enter leaves no progress and the exercise stays open.
    stage.Submit("   ");
    EXPECT_THAT(stage.progress, ElementsAre());
    stage.Press(Key::Escape);
    EXPECT_FALSE(stage.stage.input.focus.Get());
    // Escape has taken the focus away, but after 0.6 s typing reaches the field again, as the 26
    // letters below show.
    stage.Advance(0.6f);
    stage.Type(std::string(40, 'x'));
    stage.Submit("");
    EXPECT_EQ(stage.progress.size(), 1);
    // Of the 40 letters the field keeps 26; the rest are dropped as they are typed.
    EXPECT_EQ(EventLines(stage.Screen().Results()).back(), "Result Incorrect: " + std::string(26, 'x'));
    stage.Advance(1);
    EXPECT_FALSE(stage.stage.input.focus.Get());
}

// The answers have 26, 32 and 74 characters. The field that stops at 26 for "hello" has to make
// room for the longest answer accepted, alternatives included, or the last two could not be
// entered.
TEST(MainV2, EveryRightAnswerCanBeTyped) {
    const char* longest = "Could you please tell me where I can find the nearest underground station?";
    for (std::string typed : {"Tomorrow we will meet mom.", "Could I have a warm coffee, mom?", longest}) {
        MainV2Stage stage;
        stage.ShowPhrase("Tomorrow we will meet mom.", {"Could I have a warm coffee, mom?", longest});
        stage.Submit(typed);
        EXPECT_EQ(EventLines(stage.Screen().Results()).back(), "Result Correct: " + typed);
    }
}

TEST(MainV2, OnlyBlanksBetweenWordsCount) {
    struct Case {
        std::string typed, answer;
    };
    for (auto& [typed, answer] :
         {Case{" hello ", "hello"}, Case{" Tomorrow we will meet mom. ", "Tomorrow we will meet mom."},
          // The field is full before "in".
          Case{"I have bought some fruits in the market", "I have bought some fruits"},
          Case{" I have bought some fruits in the market", "I have bought some fruits"}}) {
        MainV2Stage stage;
        stage.ShowPhrase(answer.c_str());
        stage.Submit(typed);
        EXPECT_EQ(EventLines(stage.Screen().Results()).back(), "Result Correct: " + answer) << typed;
    }
}

TEST(MainV2, AnswersCountAsTheyAreTyped) {
    MainV2Stage stage;
    // The texts carry a zero-width space, no-break spaces, a tab, a line break, doubled blanks and
    // an accent as a separate character. They have to compare equal to what a keyboard gives:
    // single blanks, nothing at the ends and a composed é.
    stage.ShowPhrase("\u200bNew\u00a0 York cafe\u0301\n", {" a\tcafe\u0301 in  New York\u00a0"});
    stage.Submit("a café in New York");
    stage.Advance(3);
    EXPECT_THAT(stage.Describe(), testing::HasSubstr("\nNew York café en lugar de a café in New York\n"));
    stage.Tap("Entendido");
    stage.Advance(1);
    stage.Tap("Intentar de nuevo");
    stage.Advance(1.2f);
    // This time the separate accent is in the typed text, and the event line shows it composed.
    stage.Submit("New York cafe\u0301");
    EXPECT_EQ(EventLines(stage.Screen().Results()).back(), "Result Correct: New York café");
    EXPECT_THAT(*stage.Screen().Results()->tags, ElementsAre(SessionItemResultTag::UsedAlternative));
}

TEST(MainV2, WhatIsTypedStaysInItsPlace) {
    MainV2Stage stage;
    stage.ShowPhrase("hello");
    auto* field = stage.Root().GetInChildren<InputField>().at(0);
    stage.Type(std::string(26, 'W'));
    // W is wide, so the width runs out before the 26 characters do. The field refuses the rest and
    // does not grow past the text width.
    EXPECT_LT(field->Text().size(), 26);
    EXPECT_LE(field->node.Parent()->rect.Width(), Space::textWidth + 0.5f);
    // The length is read once, before the first Backspace, so the loop stops with one letter left.
    // By then the size must be back to the full one.
    for (size_t i = field->Text().size(); i > 1; --i) {
        stage.Press(Key::Backspace);
        float size = field->Style().size;
        // Sizes move in quarter steps: 20.25 passes, while 20.3 would be floored to 20.25 and
        // fail.
        EXPECT_EQ(size, std::floor(size * 4) / 4) << "each size keeps its font in memory";
    }
    EXPECT_EQ(field->Style().size, UI::Type::answer.size);
}

TEST(MainV2, TheFieldStandsInTheMiddle) {
    MainV2Stage stage;
    for (auto sentence :
         {"hola", "¿Podría decirme, por favor, dónde puedo encontrar la estación de metro más "
                  "cercana, y a qué hora sale el último tren?"}) {
        stage.Show({.main = Make(SessionItemMain{.answer = Answer("hello", sentence)})});
        stage.Advance(1);
        // Looked up again after each Show, because the field belongs to the screen of that item.
        auto* field = stage.Root().GetInChildren<InputField>().at(0);
        EXPECT_NEAR(field->node.rect.CanvasCentre().x, 0, 0.5f) << sentence;
    }
}

TEST(MainV2, TheContentMakesRoomForTheKeyboard) {
    MainV2Stage stage;
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    stage.ShowPhrase("hello");
    // Each call lets half a second pass before it measures, so the content has time to move. The
    // position is rounded to whole units.
    auto lift = [&] {
        stage.Advance(0.5f);
        return std::lround(stage.Screen().SafeArea().node.rect.Position().y);
    };
    // The height is given as a fraction: 300 of 667, which is half of the screen's 1334 pixels.
    stage.device.keyboard.height.Set(300 / 667.f);
    EXPECT_EQ(lift(), 84);
    auto* picture = stage.Root().GetInChildren<ImageContainerFetchedWithPlaceholder>().at(0);
    constexpr float lessonBar = 32;
    float top = picture->node.rect.CanvasCentre().y + picture->node.rect.Height() / 2;
    EXPECT_LT(top, 667 - lessonBar);
    stage.Press(Key::Escape);
    stage.device.keyboard.height.Set(0);
    EXPECT_EQ(lift(), 84); // it comes back at once
    stage.device.keyboard.height.Set(300 / 667.f);
    stage.Submit("hello");
    stage.device.keyboard.height.Set(0);
    // Before the submission a lowered keyboard left the content up at 84; afterwards it comes down
    // to 0.
    EXPECT_EQ(lift(), 0);
}

TEST(MainV2, TheExampleEndsWhatFollowsTheAnswer) {
    MainV2Stage stage;
    stage.ShowPhrase("hello", {}, Make(Tip{.description = "Say it with a smile.", .force = true}));
    stage.Submit("hello");
    // Continuar already works here, before the answer has been heard. Going on cancels that sound,
    // so the single autoplay line stands after ExampleScreen Shown and is the example's.
    stage.Advance(0.15f);
    stage.Tap("Continuar");
    stage.Advance(1);
    EXPECT_THAT(
        EventLines(stage.Screen().Results()),
        ElementsAre("Start", "Result Correct: hello", "ExampleScreen Shown", "Listened autoplay results"));
    EXPECT_FALSE(stage.Sees("Continuar"));
    stage.Tap("Ver el consejo");
    stage.Advance(0.5f);
    stage.Tap("Entendido");
    // Index 4 is the line that follows the four checked above.
    EXPECT_EQ(EventLines(stage.results.at(0)).at(4), "LanguageTip forced");
}

TEST(MainV2, ADoubleTapDoesNotSkipTheExample) {
    MainV2Stage stage;
    stage.ShowPhrase("hello");
    stage.Submit("hello");
    stage.Advance(1);
    stage.Tap("Continuar");
    // Must have no effect: if this tap reached the example's own Continuar, the exercise would end
    // before the example was seen.
    stage.Tap("Continuar");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("With a little milk."));
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.size(), 1);
}

TEST(MainV2, GoesOnWithoutSoundAndPicture) {
    MainV2Stage stage;
    for (int i = 0; i < 2; ++i) // when it gets ready, and when it should play
        stage.device.http.Next("answer", {.status = 404});
    stage.device.http.Next("lesson-coffee", {.status = 404});
    stage.ShowPhrase("hello");
    stage.Advance(1.5f);
    EXPECT_EQ(stage.analytics->Count(TavroAnalytics::EventImageLoadingFailedMainModeV2), 1);
    stage.Submit("hola");
    // For "hola" the answer is due after 2.3 s. With no sound to wait for, Continuar works 0.3 s
    // later, where it would otherwise still be off.
    stage.Advance(2.6f);
    stage.Tap("Continuar");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("With a little milk."));
}

TEST(MainV2, HelpsWhoHesitates) {
    MainV2Stage stage;
    stage.ShowPhrase("hello");
    const char* whatToDo = "Traduce “Quisiera un café, por favor.” al inglés.";
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.Sees(whatToDo)) << stage.Describe();
    stage.Type("h");
    // Typing clears the first hint, and the advice to listen must not follow at once; it is there
    // 8.5 s after the letter.
    stage.Advance(2.5f);
    EXPECT_FALSE(stage.Sees(whatToDo) || stage.Sees("Intenta escuchar"));
    stage.Advance(6);
    EXPECT_TRUE(stage.Sees("Intenta escuchar"));

    // A second stage on which nothing is typed, so the first hint is not cleared by typing and has
    // to give way to the second by itself.
    MainV2Stage idle;
    idle.ShowPhrase("hello");
    idle.Advance(12);
    EXPECT_TRUE(idle.Sees("Intenta escuchar"));
    EXPECT_FALSE(idle.Sees(whatToDo)) << "one hint lies on the other";
}

TEST(MainV2, WhoAlwaysListensIsToldSo) {
    MainV2Stage stage;
    stage.ShowPhrase("hello");
    stage.Advance(1);
    // Each round waits 1.5 s, so that the sound can be played before the button is tapped again.
    for (int i = 0; i < 5; ++i) {
        stage.Tap("ListenButton");
        stage.Advance(1.5f);
    }
    stage.Submit("hello");
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Si respondes sin escuchar, el acierto es completo."));
    EXPECT_EQ(EventLines(stage.Screen().Results()).back(), "Tooltip");
}

TEST(MainV2, TheLevelTestShowsLess) {
    MainV2Stage stage;
    // Set before the phrase is shown, since it decides what the screen offers.
    stage.data.useSltV4Variant = true;
    stage.ShowPhrase("big car", {"large car"});
    EXPECT_FALSE(stage.Sees("ListenButton"));
    stage.Submit("large car");
    stage.Advance(3);
    stage.Tap("Entendido");
    stage.Advance(1.8f);
    // After a synonym the level test gives no second try and no example: this one Continuar is
    // enough to produce the result.
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.size(), 1);
}
