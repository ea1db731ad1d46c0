/*
 * Plays the listening exercise on a simulated stage: one question is shown, time is moved on in
 * seconds, and taps name the text they hit. Three records fill at different moments: progress soon
 * after an option is accepted, results once Continuar has ended the exercise, and the event lines
 * of the screen's own results, which can be read before that. The pauses between taps are
 * therefore part of what is tested.
 */
#include "exercises/listening/ScreenExerciseListening.h"

#include "Items.h"
#include "core/preferences/UserPreferences.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;

// The mode is static because it is handed to the base constructor, which runs before any ordinary
// member of this struct exists.
struct ListeningStage : ExerciseStage {
    inline static const ExerciseMode mode = ListeningMode();
    ListeningStage() : ExerciseStage(mode) {}

    void ShowMarcus() {
        // The plus sign marks the right option and is not part of its text, so the tests tap it
        // without the sign.
        Show({.listening = Make(SessionItemListening{
                  .id = "a",
                  .exerciseItemId = 7,
                  .answer = Answer("I need some fruit for the party.", "Necesito fruta para la fiesta."),
                  .answerAudio = Sound("marcus"),
                  .question = "¿Qué va a comprar Marcus?",
                  .options = Options({"+Fruit for the party", "Two train tickets", "A birthday present"})})});
    }
};

TEST(Listening, TheSentenceIsHeardBeforeTheOptionsWork) {
    ListeningStage stage;
    stage.ShowMarcus();
    stage.Advance(0.8f);
    stage.Tap("Fruit for the party");
    stage.Advance(0.5f);
    EXPECT_THAT(stage.progress, ElementsAre());
    stage.Advance(0.5f);

    // The tap at 0.8 s has left nothing behind by 1.3 s; the same tap at 1.8 s counts, and its
    // progress is there 0.45 s later.
    stage.Tap("Fruit for the party");
    stage.Advance(0.25f);
    EXPECT_FALSE(stage.Sees("Continuar"));
    stage.Advance(0.2f);
    EXPECT_EQ(stage.progress, std::vector<std::string>{"Correct 1.00"});
    stage.Advance(1.5f);
    stage.Tap("ListenButtonLarge");
    stage.Tap("Continuar");
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "Listened autoplay", "Result Correct: Fruit for the party",
                            "Listened autoplay results", "Listened", "Stop"));
}

TEST(Listening, WorksWithoutSound) {
    ListeningStage stage;
    stage.device.http.Next("marcus", {.status = 200, .body = ToneFile(1)}, 30);
    stage.ShowMarcus();
    stage.Advance(5);
    stage.Tap("Two train tickets");
    stage.Advance(0.3f);
    EXPECT_THAT(stage.progress, ElementsAre());
    EXPECT_FALSE(stage.Sees("Continuar"));
    stage.Tap("Two train tickets");
    stage.Advance(1.4f);
    EXPECT_FALSE(stage.Sees("Continuar"));
    stage.Advance(0.3f);
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
}

TEST(Listening, WhoPutsItOffAtOnceHearsNothing) {
    ListeningStage stage;
    stage.ShowMarcus();
    const char* cannot = "Ahora no puedo escuchar";
    stage.Tap(cannot);
    stage.Tap("Continuar"); // a double tap: it stands in the same place
    stage.Advance(0.5f);
    // Read from the screen, because the stage holds no result until the exercise has ended.
    EXPECT_THAT(EventLines(stage.Screen().Results()), ElementsAre("Start", "Stop"));
    EXPECT_TRUE(stage.results.empty());
    stage.Tap("ListenButtonLarge"); // later is fine
    EXPECT_THAT(EventLines(stage.Screen().Results()), ElementsAre("Start", "Stop", "Listened"));
}

TEST(Listening, CanBePutOff) {
    ListeningStage stage;
    stage.ShowMarcus();
    stage.Advance(0.5f);
    stage.Tap("Ahora no puedo escuchar");
    stage.Advance(0.8f);
    EXPECT_TRUE(stage.Sees("Necesito fruta para la fiesta."));
    auto& preferences = stage.Get<UserPreferences>();
    auto now = stage.device.clock.Utc();
    // The break lasts about an hour from the tap. The clock is read 0.8 s after it, and a minute
    // on either side leaves room for that.
    EXPECT_TRUE(preferences.ShouldSkipSpeakingAndListening(now + std::chrono::minutes(59)));
    EXPECT_FALSE(preferences.ShouldSkipSpeakingAndListening(now + std::chrono::minutes(61)));

    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
    // The first Stop comes from putting the exercise off, the second from leaving it.
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Listened autoplay", "Stop", "Stop"));

    stage.data.useSltV4Variant = true;
    stage.ShowMarcus();
    EXPECT_FALSE(stage.Sees("Ahora no puedo escuchar"));
}
