/*
 * Plays the fourth lesson of a prepared course tap by tap, as a learner would, and compares what
 * the backend heard of each exercise. `Journey` signs the learner in and opens the lesson on
 * construction, so a test begins at the splash. The taps must follow the lesson's order exactly,
 * including the intros and examples in between. `Results` gives one line for each exercise with
 * its verdict and events, in the order in which they reached the sandbox.
 */
#include "LearnerOnPhone.h"
#include "ui/controls/SpinningRing.h"

using namespace Tavro;
using testing::ElementsAre;
using testing::HasSubstr;

/// A learner with three lessons done, who has just opened the fourth.
struct Journey : LearnerOnPhone {
    /// With a folder for pictures it is on a low phone and saves what is there before each tap.
    explicit Journey(Sandbox& sandbox, const std::string& learnerKey, std::string pictures = {})
        : LearnerOnPhone(sandbox), pictures(std::move(pictures)) {
        // `this->` is needed: the plain name is the parameter, which was moved from and no longer
        // tells whether a folder was given.
        if (!this->pictures.empty()) {
            device.display.screen.Set(Engine::ScreenShape::Plain({750, 1334}));
            // The hook holds `this`, so it belongs to this one object and would still save for it
            // if the `Journey` were copied.
            beforeTouch = [this] { Save(); };
        }
        OpenCourse(learnerKey, "En la cafetería");
        Tap("Empezar la lección 4");
    }

    /// From the first item of lucia's lesson, once it is answered, to the first new one.
    void TypeTheLastOfTheReview() {
        // Expects the first item's "Continuar" to have been tapped already, and stops behind the
        // splash of the new items, with the first of them open.
        Tap("Continuar"); // the intro of typing
        Write("I'd like a coffee");
        Tap("Continuar");
        Tap("Continuar"); // the example
        Tap("¡Vamos!");
    }

private:
    void Save() {
        // Adding 100 and cutting the first digit pads to two places, so that the files sort in
        // order: the first is 101 and becomes "01", the twelfth 112 and "12". This holds for 99
        // pictures.
        std::string number = std::to_string(100 + ++saved).substr(1);
        Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" / pictures / (number + ".png"));
    }

    // A folder below "shots" in the build directory. Empty means that no pictures are taken.
    std::string pictures;
    int saved = 0;
};

TEST(LessonJourney, FromTheFirstItemToTheDashboard) {
    Sandbox sandbox;
    Journey journey(sandbox, "lucia");
    journey.Tap("¡Vamos!");
    journey.Tap("Entendido");
    journey.Tap("Could I have the recipe?");
    journey.Tap("Continuar");
    journey.TypeTheLastOfTheReview();

    journey.Tap("the kitchen"); // wrong
    journey.Tap("Continuar");
    journey.Tap("Continuar"); // the intro of listening
    journey.Tap("Fruit for the party");
    journey.Tap("Continuar");
    journey.Write("some garlic");
    journey.Tap("Entendido"); // a synonym
    // The synonym is not counted as wrong. The learner gets a second try within the same exercise,
    // which is why one line below has two `Result` events and the tag `UsedAlternative`.
    journey.Tap("Intentar de nuevo");
    journey.Write("a little garlic");
    journey.Tap("Continuar");
    journey.Tap("Continuar");
    journey.Tap("Flour and eggs");
    journey.Tap("Continuar");
    journey.Tap("the market"); // once more, for it was wrong
    journey.Tap("Continuar");
    ASSERT_TRUE(journey.AdvanceUntil([&] { return journey.Sees("¡Lección 4 completada!"); }))
        << journey.Describe();
    // Seven lines for six different items: "the kitchen" was wrong, so that item came once more at
    // the end and is the last line, now correct.
    EXPECT_THAT(
        journey.Results(),
        ElementsAre("Correct Start Result Listened Stop",
                    "Correct Start Tooltip Result Listened ExampleScreen Listened Stop",
                    "Incorrect Start Result Listened Stop", "Correct Start Listened Result Listened Stop",
                    "Correct [UsedAlternative] Start Result AlternativeAnswerTip AlternativeAnswerTip Result "
                    "Listened "
                    "ExampleScreen Listened Stop",
                    "Correct Start Listened Result Listened Stop", "Correct Start Result Listened Stop"));

    journey.Tap("Continuar");
    auto isThere = [&] { return journey.ActiveScene() == Scene::DashboardScene; };
    auto ringTurns = [&] { return !journey.Root().GetInChildren<UI::SpinningRing>().empty(); };
    // Stops at whichever comes first. If the dashboard appears without the ring having been seen,
    // the next check fails.
    journey.AdvanceUntil([&] { return isThere() || ringTurns(); });
    EXPECT_TRUE(ringTurns()) << "the page is empty for more than a second";
    EXPECT_TRUE(journey.AdvanceUntil(isThere)) << journey.Describe();
}

TEST(LessonJourney, OfALearnerWhoPicksPieces) {
    Sandbox sandbox;
    Journey journey(sandbox, "diego");
    journey.Tap("¡Vamos!");
    journey.Tap("Entendido");
    journey.Tap("Could I have the recipe?");
    journey.Tap("Continuar");
    for (auto* piece : {"I like", "a", "coffee"}) // the first one is wrong
        journey.Tap(piece);
    journey.Tap("Continuar");
    journey.Tap("Ver el consejo");
    journey.Tap("Entendido");
    // Goes through the possible answers again and again, taps what can be tapped within a second
    // and passes over the rest. The limit of 14 rounds lets the test fail with a description if
    // the lesson never ends.
    for (int i = 0; i < 14 && !journey.Sees("¡Lección 4 completada!"); ++i) {
        for (auto* step :
             {"Could I have the recipe?", "I'd like", "a", "coffee", "¡Vamos!", "the market",
              "Fruit for the party", "a little", "gar", "lic", "Flour and eggs", "Continuar"}) {
            if (journey.AdvanceUntil([&] { return journey.CanTap(step); }, 1)) journey.Tap(step);
        }
    }
    EXPECT_TRUE(journey.Sees("¡Lección 4 completada!")) << journey.Describe();
    // Six lines: the near-correct item does not come again. "a little", "gar" and "lic" are the
    // three `Keyboard` events of the fifth.
    EXPECT_THAT(journey.Results(),
                ElementsAre("Correct Start Result Listened Stop",
                            "NearCorrect Start Keyboard Keyboard Keyboard Result Listened Stop",
                            "Correct Start Result Listened Stop",
                            "Correct Start Listened Result Listened Stop",
                            "Correct Start Keyboard Keyboard Keyboard Result Listened Stop",
                            "Correct Start Listened Result Listened Stop"));
}

TEST(LessonJourney, OnALowPhoneWithMistakesAndAPause) {
    Sandbox sandbox;
    Journey journey(sandbox, "lucia", "lesson-low");
    journey.Tap("¡Vamos!");
    journey.Tap("Entendido");
    journey.Advance(6); // the hint comes
    journey.Tap("Where is the recipe?");
    journey.Tap("Continuar");
    journey.Tap("Continuar");
    journey.Write("I like one cofee");
    journey.Tap("Continuar");
    journey.Tap("Continuar");
    journey.Tap("Back"); // the open item is left as it is
    ASSERT_TRUE(journey.WaitFor("3 de 7 completadas")) << journey.Describe();
    // Two lines only, for the item that was open when "Back" was tapped is not reported. The
    // `Tooltip` of the first comes from the hint that the pause of 6 s brought up.
    EXPECT_THAT(journey.Results(),
                ElementsAre("Incorrect Start Tooltip Result Listened Stop",
                            "Incorrect Start Tooltip Result Tooltip Listened ExampleScreen Listened Stop"));

    journey.Advance(3);       // the page has to slide in
    journey.Tap("Continuar"); // the same lesson from its beginning
    journey.Tap("¡Vamos!");
    journey.Tap("Could I have the recipe?");
    journey.Tap("Continuar");
    journey.Write("I'd like a coffee");
    journey.Tap("Continuar");
    journey.Tap("Continuar");
    journey.Tap("¡Vamos!");
    journey.Tap("the market");
    journey.Tap("Continuar");
    journey.Tap("Continuar"); // the intro of listening
    // Affects the rest of the lesson too: after "a little garlic" it is complete, without the
    // second listening item "Flour and eggs".
    journey.Tap("Ahora no puedo escuchar");
    journey.Tap("Continuar");
    journey.Write("a little garlic");
    journey.Tap("Continuar");
    journey.Tap("Continuar");
    ASSERT_TRUE(journey.AdvanceUntil([&] { return journey.Sees("¡Lección 4 completada!"); }))
        << journey.Describe();
    // The last request of all, since the list still holds those of the first, abandoned run.
    EXPECT_THAT(sandbox.Requests("/exercise").back().body, HasSubstr("skipSpeakingAndListening"));
    journey.Tap("Continuar");
    EXPECT_TRUE(journey.WaitFor("4 de 7 completadas")) << journey.Describe();
}

TEST(LessonJourney, AnAnswerThatWasLostIsSentBeforeTheNext) {
    Sandbox sandbox;
    Journey journey(sandbox, "lucia");
    journey.Tap("¡Vamos!");
    journey.Tap("Entendido");
    journey.Tap("Could I have the recipe?");
    // Set on the phone's own connection and after the answer was tapped, so it catches the request
    // that "Continuar" sends, and the sandbox doesn't hear it.
    journey.device.http.Next("/exercise", {}, 100); // nobody answers
    journey.Tap("Continuar");
    journey.TypeTheLastOfTheReview();
    journey.Tap("the kitchen");
    // The lost result stands first, so it was sent again before the second one. The third item is
    // answered but has no line, as its "Continuar" was not tapped.
    EXPECT_THAT(journey.Results(),
                ElementsAre("Correct Start Result Listened Stop",
                            "Correct Start Tooltip Result Listened ExampleScreen Listened Stop"));
}
