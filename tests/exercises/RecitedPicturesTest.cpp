/*
 * Takes pictures of the recited conversation, in which partner and learner speak lines in turn.
 * The tests wait for the learner's turn, simulate a recording with a prepared verdict and take
 * pictures at moments chosen by elapsed time. One talk shows right, wrong and unclear lines, a
 * second the way out for those who can't speak, and a third how long lines and their translations
 * fit.
 */
#include "ExercisePictures.h"
#include "Talks.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/speaking/ScreenExerciseRecitedConversation.h"
#include "model/content/SpeechResponse.h"

namespace Tavro::UI {
namespace {

using namespace Model;

struct RecitedPictures : ExercisePictures {
    inline static const ExerciseMode recited = RecitedConversationMode();
    struct Learner : Phone {
        Learner() : Phone(recited) {}
        // Marks each tutorial as already seen, so that no hint covers the lines. It has to run
        // before Show. The first talk leaves it out, because its hints belong in the picture.
        void KnowsHints() {
            for (auto& hint : TableOf(TutorialType()))
                device.store.Set(TutorialTracker::Key(TutorialType(hint.number)), true);
        }
        void AwaitNextTurn() {
            AwaitTurn(*this);
            Advance(0.5f);
        }
    };
};

TEST_P(RecitedPictures, Talk) {
    Learner learner;
    // A "+" marks the lines the learner says. The third line has a second wording, which the
    // partner uses when the line before it wasn't understood.
    learner.Show(RecitedTalk(
        {{"Are you hungry?", 0, nullptr, "¿Tienes hambre?"},
         {"+Yes, I'm very hungry.", 0, nullptr, "Sí, tengo mucha hambre."},
         {"Then let's cook something.", 0, "Sorry, I didn't get that. Let's cook anyway!",
          "Perdón, no te entendí. ¡Cocinemos de todos modos!"},
         {"+Good idea! I can cut the onions.", 0, nullptr, "¡Buena idea! Yo puedo cortar las cebollas."},
         {"Thanks! Don't cry.", 0, nullptr, "¡Gracias! No llores."},
         {"+I never cry.", 0, nullptr, "Nunca lloro."}}));
    learner.Advance(0.7f);
    learner.Shoot("recited-swings");
    learner.Advance(0.6f);
    learner.Shoot("recited-partner");
    learner.AwaitNextTurn();
    learner.Shoot("recited-first-time");

    // The finger goes down and up in separate steps, with a picture taken while it is held. The
    // position is read once, so the release lands where the press did.
    Vec2 microphone = RecordButton(learner).node.rect.CanvasCentre();
    learner.stage.input.Down(1, microphone);
    learner.Advance(1.5f);
    learner.Shoot("recited-recording");
    // The verdict is prepared before the release that ends the recording. At 0.3 seconds after it
    // the line is still being judged, and a second later the result is in view.
    learner.ExerciseStage::Judge(
        {.errorClass = ErrorClass::MisRecognized, .asrResultString = "Yes, I'm very angry."}, 1);
    learner.stage.input.Up(1, microphone);
    learner.Advance(0.3f);
    learner.Shoot("recited-judging");
    learner.Advance(1);
    learner.Shoot("recited-wrong");

    learner.AwaitNextTurn();
    learner.Shoot("recited-second-turn");
    learner.SpeakFor(heardCorrect);
    learner.Shoot("recited-right");
    learner.AwaitNextTurn();
    learner.SpeakFor(heardUnclear, 1);
    learner.Shoot("recited-unclear");
    learner.Advance(8);
    learner.Shoot("recited-end");
    learner.TapAndWait("Replay", 1.6f);
    learner.Shoot("recited-replay");
}

TEST_P(RecitedPictures, WhoCannotSpeak) {
    Learner learner;
    learner.Show(RecitedTalk({{"Are you hungry?"}, {"+Yes, I'm very hungry."}}));
    learner.AwaitNextTurn();
    // Giving up on speaking ends the talk at once, so two lines are enough here.
    learner.TapAndWait("Ahora no puedo hablar", 0.6f);
    learner.Shoot("recited-cannot-speak");
}

TEST_P(RecitedPictures, TwelveLongLines) {
    Learner learner;
    learner.KnowsHints();
    std::vector<Said> lines;
    // Each round adds one line of the partner and one of the learner, twelve in all. The six turns
    // awaited below depend on this number.
    for (int i = 0; i < 6; ++i) {
        lines.push_back(
            {"Could you please tell me where I can find the nearest underground station?", 0, nullptr,
             "¿Podría decirme, por favor, dónde puedo encontrar la estación de metro más cercana?"});
        lines.push_back({"+Go along this street until you see the old church, then turn left and ask again.",
                         0, nullptr,
                         "Siga por esta calle hasta ver la iglesia vieja, doble a la izquierda y "
                         "pregunte otra vez."});
    }
    learner.Show(RecitedTalk(lines));
    for (int turn = 1; turn <= 6; ++turn) {
        learner.AwaitNextTurn();
        learner.Shoot("recited-long-" + std::to_string(turn));
        // The verdict returns the target sentence with the misheard words tagged red. A
        // misrecognized line still leads on to the next turn.
        learner.SpeakFor({.errorClass = ErrorClass::MisRecognized,
                          .taggedTargetString = "Go along this <red>street</red> until you see the old "
                                                "<red>church</red>, then turn left and ask again."});
    }
    learner.Shoot("recited-long-wrong");
    learner.Advance(4);
    learner.Shoot("recited-long-end");
}

// GoogleTest instantiates each fixture by name, so the derived one needs its own values even if
// its base has some. Every talk is drawn at both heights, to show whether it still fits the
// shorter one.
INSTANTIATE_TEST_SUITE_P(Heights, RecitedPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
