/*
 * Takes pictures of the speaking exercise in its successive states, for the screen heights the
 * test is run with. Each test shows one sentence, then lets time pass, presses or answers for the
 * backend, and shoots when the wanted state is on screen. The waits build on each other, so
 * changing one shifts the pictures after it.
 */
#include "ExercisePictures.h"
#include "exercises/speaking/ScreenExerciseSpeaking.h"
#include "model/content/SpeechResponse.h"

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;

namespace {

struct SpeakingPhone : ExercisePictures::Phone {
    // Static, because the base class takes it in its constructor, before any ordinary member of
    // this struct would exist.
    inline static const ExerciseMode mode = SpeakingMode();
    SpeakingPhone() : Phone(mode) {}

    void ShowSentence(const char* target, const char* translation) {
        Show({.speaking = Make(SessionItemSpeaking{.id = "a",
                                                   .exerciseItemId = 7,
                                                   .answer = Answer(target, translation),
                                                   .answerAudio = Sound("recipe"),
                                                   .speakingItemId = 70})});
    }
};

} // namespace

TEST_P(ExercisePictures, Speaking) {
    SpeakingPhone phone;
    phone.ShowSentence("Could I have the recipe?", "¿Me das la receta?");
    phone.Advance(0.7f);
    phone.Shoot("speaking-model");
    phone.Advance(1.2f);
    phone.Shoot("speaking-waiting");

    // The finger goes down and up by hand instead of through SpeakFor, so that a picture can be
    // taken while it is still held.
    phone.stage.input.Down(7, phone.Root().rect.ToCanvas({0, GetParam() == 667 ? -216.f : -216.f}));
    phone.Advance(1.5f);
    phone.Shoot("speaking-recording");
    phone.stage.input.Up(7, phone.Root().rect.ToCanvas({0, -216}));
    // The verdict is held back for 3 seconds: after 0.5 the screen is still judging, and after 3.5
    // more the verdict is there.
    phone.Judge({.errorClass = ErrorClass::MisRecognized,
                 .taggedTargetString = "<green>Could I</green> have the <red>recipe</red>?"},
                3);
    phone.Advance(0.5f);
    phone.Shoot("speaking-judging");
    phone.Advance(3.5f);
    phone.Shoot("speaking-wrong");
    // Leaves time for the model to play again and for the button to come back before the next try.
    phone.Advance(4.5f);
    phone.SpeakFor(heardUnclear);
    phone.Shoot("speaking-unclear");
    phone.Advance(3.5f);
    phone.Shoot("speaking-again");
    phone.SpeakFor(heardCorrect);
    phone.Shoot("speaking-right");
    phone.TapAndWait("Intentar de nuevo", 1.5f);
    // Has no tagged target, just other words that were heard, unlike the mistake above.
    phone.SpeakFor({.errorClass = ErrorClass::MisRecognized, .asrResultString = "Good eye half the race"});
    phone.Shoot("speaking-other");
    phone.Advance(3.2f);
    phone.Shoot("speaking-nice-try");
}

TEST_P(ExercisePictures, SpeakingLong) {
    SpeakingPhone phone;
    // A long sentence and translation show how the text wraps.
    phone.ShowSentence(
        "I would have loved to come to the birthday party, but my sister had already bought the "
        "tickets for the concert that evening.",
        "Me habría encantado ir a la fiesta de cumpleaños, pero mi hermana ya había comprado las "
        "entradas para el concierto de esa noche.");
    phone.Advance(2);
    phone.Shoot("speaking-long");
    phone.TapAndWait("CannotSpeak", 0.6f);
    phone.Shoot("speaking-postponed");
}
