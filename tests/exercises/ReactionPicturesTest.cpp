/*
 * Photographs the reaction exercise at chosen moments of scripted talks, once for each of two
 * screen heights. A test gives a Phone its item, moves time or taps an option, and shoots under a
 * name. The waits add up from the moment of showing, so changing one moves the pictures after it.
 */
#include "ExercisePictures.h"
#include "Reactions.h"
#include "exercises/dialogue/ScreenExerciseReaction.h"

namespace Tavro::UI {
namespace {

using namespace Model;

// Static, so that the tests can hand the same mode to their phones.
struct ReactionPictures : ExercisePictures {
    inline static const ExerciseMode mode = ReactionMode();
};

TEST_P(ReactionPictures, FromTheFirstLineToTheEnd) {
    Phone phone(mode);
    phone.Show({.reaction = Make(Dinner())});
    phone.Advance(0.4f);
    phone.Shoot("reaction-coming");
    // Now 1.1 seconds after the start, and 3.1 at the third picture, when the options are open.
    phone.Advance(0.7f);
    phone.Shoot("reaction-heard");
    phone.Advance(2);
    phone.Shoot("reaction-first");
    phone.TapAndWait("Nothing. Come for dinner!", 0.3f);
    phone.Shoot("reaction-right");
    // The pick and its result are shot 0.3 seconds apart to catch the change between them.
    phone.Advance(0.3f);
    phone.Shoot("reaction-revealed");
    // Leaves time for the next line to be heard and the second question to open.
    phone.Advance(4.5f);
    phone.TapAndWait("Audio", 0.6f);
    phone.Shoot("reaction");
    phone.TapAndWait("At eight o'clock.", 0.5f);
    phone.Shoot("reaction-wrong");
    phone.Advance(3);
    phone.Shoot("reaction-end");
}

TEST_P(ReactionPictures, PutOff) {
    Phone phone(mode);
    phone.Show({.reaction = Make(Dinner())});
    phone.Advance(3);
    phone.TapAndWait("Ahora no puedo escuchar", 1);
    phone.Shoot("reaction-put-off");
}

TEST_P(ReactionPictures, LongTextsAndManyOptions) {
    Phone phone(mode);
    auto question =
        PartnerSaid("Could you please tell me where I can find the nearest underground station?",
                    "¿Podría decirme, por favor, dónde puedo encontrar la estación de metro más cercana?");
    auto reply =
        LearnerPicks("Of course! Walk down this street as far as the market, and it's on your left.",
                     "¡Claro! Siga por esta calle hasta el mercado; está a la izquierda.",
                     {"+Of course! Walk down this street as far as the market, and it's on your left.",
                      "I found it yesterday in the underground, under a seat of the last train to the sea.",
                      "Yes, I could tell you where you can find a birthday present for your grandmother."});
    auto more = LearnerPicks("Yes.", "Sí.", {"+Yes.", "No.", "Never.", "Always.", "A little."});
    // The same question object stands in three places, so the talk grows long and ends with the
    // partner. The last choice has five options instead of three.
    phone.Show({.reaction = Make(SessionItemReaction{.profileImage = Drawing("person-grace"),
                                                     .steps = {question, reply, question, more, question}})});
    phone.Advance(3);
    phone.Shoot("reaction-long-first");
    // Taps by the text stored in the option, which avoids repeating the long sentence.
    phone.TapAndWait(reply->options[0]->text->c_str(), 5.5f);
    phone.Shoot("reaction-long-many");
    phone.TapAndWait("Yes.", 6);
    phone.Shoot("reaction-long-end");
}

INSTANTIATE_TEST_SUITE_P(Heights, ReactionPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
