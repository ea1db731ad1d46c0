/*
 * Tests the exercise in which one tap on an option decides. Market builds an item with four
 * options or those given, the stage shows it, and the tests tap, advance time and read the result,
 * its events and the progress. Several show one item after another on the same stage, since what
 * the first leaves behind could spoil the next.
 */
#include "exercises/choice/ScreenExerciseEasy.h"

#include "Items.h"
#include "core/preferences/TutorialTracker.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;

static SessionItemAlternatives Market(List<Ref<SessionItemOption>> options) {
    return {.easy = Make(SessionItemEasy{.id = "a",
                                         .exerciseItemId = 7,
                                         .answer = Answer("the market", "el mercado"),
                                         .answerAudio = Sound("market"),
                                         .image = Drawing("lesson-market"),
                                         .options = std::move(options)})};
}

static SessionItemAlternatives Market() {
    return Market(Options({"the kitchen", "the mirror", "the marker", "+the market"}));
}

struct EasyStage : ExerciseStage {
    inline static const ExerciseMode mode = EasyMode();
    explicit EasyStage(bool firstTime = false) : ExerciseStage(mode) {
        if (!firstTime)
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::EasyExercisePopupTutorial);
    }
};

TEST(Easy, OneTapDecides) {
    EasyStage stage;
    stage.Show(Market());
    stage.Tap("the kitchen");
    stage.Advance(0.5f);
    // At 0.5 s the other options have gone but Continuar is not there yet; 0.8 s later it can be
    // tapped.
    EXPECT_FALSE(stage.Sees("the mirror") || stage.Sees("Continuar"));
    stage.Advance(0.8f);
    stage.Tap("Continuar");

    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Incorrect);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Result Incorrect: the kitchen", "Listened autoplay results", "Stop"));
    EXPECT_THAT(stage.progress, ElementsAre("Incorrect 1.00"));
}

TEST(Easy, OnlyAnAnswerFromMemoryIsGreen) {
    EasyStage stage;
    for (bool listens : {false, true}) {
        stage.Show(Market());
        stage.Advance(0.5f);
        if (listens) stage.Tap("ListenButton");
        stage.Advance(1.5f);
        stage.Tap("the market");
        stage.Advance(0.1f);
        // Both rounds end as Correct. Having listened first costs the green text and adds one tag
        // to the result, so the number of tags equals listens read as 0 or 1.
        EXPECT_EQ(GreenText(stage), listens ? "" : "the market");
        stage.Advance(0.3f);
        stage.Tap("Continuar");
        EXPECT_EQ(stage.results.back()->resultCode, SessionItemResultCode::Correct);
        EXPECT_EQ(stage.results.back()->tags.size(), listens);
    }
}

TEST(Easy, NothingOfAnItemIsLeftForTheNext) {
    EasyStage stage;
    auto placeOfTranslation = [&] { return stage.Root().FindChild("Translation")->rect.CanvasCentre().y; };
    stage.Show(Market());
    stage.Advance(0.5f);
    float before = placeOfTranslation();
    stage.Tap("the market");
    stage.Advance(0.5f);
    EXPECT_NEAR(placeOfTranslation(), before - 24, 0.1f);
    stage.Tap("Continuar");

    stage.Show(Market(Options({"+the market", "the shop"})));
    stage.Advance(0.5f);
    // The right answer moved the translation by 24 units. The next item must find it exactly where
    // it was, not shifted again from its last place.
    EXPECT_EQ(placeOfTranslation(), before);
    EXPECT_FALSE(stage.Sees("the mirror") || stage.Sees("Continuar"));
    EXPECT_EQ(GreenText(stage), "");
}

TEST(Easy, HelpsWhoHesitates) {
    EasyStage stage(true);
    stage.Show(Market());
    EXPECT_FALSE(stage.Sees("¿Cuál es?")) << "the page has only just arrived";
    // Help comes in turn: first the explanation, and the hint at the right option only after that
    // has been closed and the learner has waited again.
    stage.Advance(7);
    EXPECT_TRUE(stage.Sees("¿Cuál es?"));
    EXPECT_FALSE(stage.Sees("Prueba con esta"));
    stage.Tap("Entendido");
    stage.Advance(6);
    EXPECT_TRUE(stage.Sees("Prueba con esta")) << stage.Describe();
    stage.Tap("the market");
    stage.Advance(1);
    stage.Tap("Continuar");

    stage.Show(Market());
    // On the second item both first-time helps are used up, and waiting brings the advice to
    // listen instead. Listening beforehand, as in the third item, keeps that away too.
    stage.Advance(6);
    EXPECT_FALSE(stage.Sees("¿Cuál es?") || stage.Sees("Prueba con esta"));
    EXPECT_TRUE(stage.Sees("Intenta escuchar"));
    // Read while the item is still open, so there is no Stop yet, and nothing of the first item's
    // events is in the list.
    EXPECT_THAT(EventLines(stage.Screen().Results()), ElementsAre("Start", "Tooltip"));

    stage.Show(Market());
    stage.Tap("ListenButton");
    stage.Advance(6);
    EXPECT_FALSE(stage.Sees("Intenta escuchar")) << "that was done";
}
