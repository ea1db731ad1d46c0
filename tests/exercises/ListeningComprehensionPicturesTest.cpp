/*
 * Takes pictures of the listening exercise in its various states, once for each parameter the
 * suite is run with. Each test shows an item on a phone, moves it on with taps and waits, and
 * shoots under fixed names. One walks from the introduction to giving up, the other fills title,
 * question, options and transcript with long texts. The steps build on one another, so a shot
 * depends on the taps and waits before it.
 */
#include "ExercisePictures.h"
#include "exercises/comprehension/ScreenExerciseListeningComprehension.h"

namespace Tavro::UI {
namespace {

using namespace Model;

// Builds a new item at each call, so the test with long texts can change its own copy freely. The
// first question has its right option in the middle, the second at the top; the [correct] marks
// enclose the words of the transcript that hold the answer.
Ref<SessionItemListeningComprehension> Message() {
    auto step = [](const char* question, const char* transcript, std::vector<const char*> options) {
        return Make(SessionItemListeningComprehensionStep{.audio = Sound("clip"),
                                                          .slowAudio = Sound("slow-clip"),
                                                          .transcription = transcript,
                                                          .question = question,
                                                          .options = Options(std::move(options))});
    };
    return Make(SessionItemListeningComprehension{
        .title = "El domingo de Marcus",
        .description = "Marcus te deja un mensaje. Escúchalo completo y luego responde.",
        .image = Drawing("lesson-beach"),
        .steps = {
            step("Where did Marcus go?",
                 "Hi, it's Marcus! On Sunday [correct]we went to the beach[/correct], but it was too cold "
                 "to swim.",
                 {"To the mountains", "+To the beach", "To the pool"}),
            step("What did they eat?", "We [correct]ate hot soup[/correct].",
                 {"+Hot soup", "Ice cream", "Fresh fish"})}});
}

TEST_P(ExercisePictures, ListeningComprehension) {
    static const ExerciseMode mode = ListeningComprehensionMode();
    Phone phone(mode);
    phone.Show({.listeningComprehension = Message()});
    phone.Advance(1);
    phone.Shoot("recording-intro");
    // The hint comes by waiting alone: nothing is tapped in these eight seconds.
    phone.Advance(8);
    phone.Shoot("recording-intro-hint");
    phone.TapAndWait("play", 0.8f);
    phone.Shoot("recording-playing");
    phone.Advance(2.5f);
    phone.Shoot("recording-question-first");
    phone.TapAndWait("listen", 0.5f);
    phone.Shoot("recording-listening");
    phone.Advance(1);
    phone.TapAndWait("speed", 0.4f);
    phone.Shoot("recording-slow");
    phone.TapAndWait("To the mountains", 0.6f);
    phone.Shoot("recording-wrong");
    phone.TapAndWait("transcript", 1);
    phone.Shoot("recording-transcript");
    // A transcript opened before the right answer leads back to the question; the one that follows
    // the answer, shot as recording-explained, leads on with Continuar.
    phone.TapAndWait("Volver a la pregunta", 0.6f);
    phone.TapAndWait("To the beach", 0.6f);
    phone.Shoot("recording-right");
    phone.Advance(1);
    phone.Shoot("recording-explained");
    phone.TapAndWait("Continuar", 0.6f);
    phone.TapAndWait("Ahora no puedo escuchar", 0.6f);
    phone.Shoot("recording-postponed");
    phone.TapAndWait("Continuar", 0.5f);

    // The flag is set before the item is shown again, so the new introduction comes up with it.
    phone.data.hideCannotButtons = true;
    phone.Show({.listeningComprehension = Message()});
    phone.Advance(1);
    phone.Shoot("recording-intro-link-hidden");
}

TEST_P(ExercisePictures, ListeningComprehensionWithLongTexts) {
    static const ExerciseMode mode = ListeningComprehensionMode();
    Phone phone(mode);
    auto item = Message();
    item->title = "Un fin de semana en la montaña con toda la familia de Marcus";
    item->description = "Marcus te deja un mensaje muy largo en el contestador y te cuenta todo lo que hizo. "
                        "Escúchalo completo, sin prisa, y luego responde las preguntas sobre él.";
    auto& step = *item->steps[0];
    step.question = "Where did Marcus and his whole family want to go on Sunday before it began to rain?";
    step.options = Options({"+To the mountains behind the old railway station by the river",
                            "To the beach, but only until lunch", "To the pool", "Nowhere at all"});
    // The transcript gets seven of these sentences with the fifth one marked, so the marked part
    // lies well below the beginning.
    std::string sentence = "On Sunday we wanted to go to the mountains, but then it began to rain. ";
    step.transcription = "Hi! " + sentence + sentence + sentence + sentence + "[correct]" + sentence +
                         "[/correct]" + sentence + sentence;
    phone.Show({.listeningComprehension = item});
    phone.Advance(1);
    phone.Shoot("recording-long-intro");
    // Goes from the introduction to the first question without playing the recording.
    phone.Screen().SkipCorrect();
    phone.Advance(1);
    phone.Get<FlowTutorialController>().HideTooltips();
    phone.TapAndWait("listen", 0.5f);
    phone.Shoot("recording-long-question");
    phone.TapAndWait("transcript", 1);
    phone.Shoot("recording-long-transcript");
}

} // namespace
} // namespace Tavro::UI
