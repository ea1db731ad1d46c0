/*
 * Draws matching exercises on a phone stage at two screen heights and takes pictures at chosen
 * moments: a pair found, a card chosen, a mistake, the end. An item is built from two columns of
 * options and an order that ties them by id; touches then find the cards by that id and side. The
 * tests move the clock by hand between touch and picture, so the seconds advanced decide which
 * moment is caught.
 */
#include "ExercisePictures.h"
#include "exercises/matching/ScreenExerciseMatching.h"

namespace Tavro::UI {
namespace {

using namespace Model;
using Option = SessionItemMatchingOption;
using Kind = SessionItemMatchingOptionType;

struct MatchingPictures : ExercisePictures {
    inline static const ExerciseMode mode = MatchingMode();

    static Option Word(const char* text) { return {.type = Kind::Text, .text = text}; }
    static Option Picture(const char* name) { return {.type = Kind::Image, .image = Drawing(name)}; }
    static Option Heard(const char* name) { return {.type = Kind::Audio, .audio = Sound(name)}; }

    /// `order` says which left card belongs to each right one.
    static SessionItemAlternatives Item(const char* description, std::vector<Option> left,
                                        std::vector<Option> right, std::vector<int> order) {
        auto item = Make(SessionItemMatching{.description = description});
        for (size_t i = 0; i < left.size(); ++i) {
            // The left ids are positions. With `order` {4, 0, 3, 1, 2} the first right card gets
            // id 4 and so belongs to the fifth left one. Both `right` and `order` need at least as
            // many entries as `left`.
            left[i].matchId = int(i);
            right[i].matchId = order[i];
            item->options.Add(
                Make(SessionItemMatchingOptionsRandomPair{.left = Make(left[i]), .right = Make(right[i])}));
        }
        return {.matching = item};
    }
    // Goes through the cards on the screen and taps the middle of the first with this id and side.
    // If none fits, it returns without a tap and without a failure.
    static void Touch(Phone& phone, int id, bool isLeft) {
        for (auto* card : phone.Root().GetInChildren<MatchingItem>())
            if (card->Id() == id && card->IsLeft() == isLeft)
                return phone.TapAt(card->node.rect.CanvasCentre());
    }
    static void Pair(Phone& phone, int left, int right) {
        Touch(phone, left, true);
        Touch(phone, right, false);
    }
};

TEST_P(MatchingPictures, Pictures) {
    Phone phone(mode);
    phone.Show(Item(
        "Une cada palabra con su imagen",
        {Word("the train"), Word("the beach"), Word("the coffee"), Word("the guitar"), Word("the house")},
        {Picture("lesson-house"), Picture("lesson-train"), Picture("lesson-music"), Picture("lesson-beach"),
         Picture("lesson-coffee")},
        {4, 0, 3, 1, 2}));
    phone.Advance(1);
    phone.Shoot("matching-pictures");
    Pair(phone, 0, 0);
    phone.Advance(0.1f);
    phone.Shoot("matching-pictures-right");
    phone.Advance(1);
    Touch(phone, 1, true);
    phone.Advance(0.2f);
    phone.Shoot("matching-as-drawn");
    // The second touch takes the choice back. Otherwise right card 3 would be judged against left
    // card 1 instead of standing chosen alone.
    Touch(phone, 1, true);
    Touch(phone, 3, false);
    phone.Advance(0.2f);
    phone.Shoot("matching-pictures-chosen");
    Touch(phone, 2, true);
    phone.Advance(0.2f);
    phone.Shoot("matching-pictures-wrong");
    // Cards 2 and 3 ignore touches while their mistake is shown, so it has to end before the loop
    // pairs them.
    phone.Advance(0.5f);
    for (int id : {1, 2, 3, 4})
        Pair(phone, id, id);
    phone.Advance(2);
    phone.Shoot("matching-pictures-end");
}

TEST_P(MatchingPictures, Sounds) {
    Phone phone(mode);
    phone.Show(Item(
        "Escucha y une cada sonido con su palabra",
        {Heard("spoon"), Heard("knife"), Heard("pan"), Heard("plate"), Heard("fork")},
        {Word("un sartén"), Word("una cuchara"), Word("un cuchillo"), Word("un plato"), Word("un tenedor")},
        {2, 0, 1, 3, 4}));
    phone.Shoot("matching-sounds");
    Touch(phone, 1, true);
    phone.Advance(0.4f);
    phone.Shoot("matching-sounds-playing");
    Touch(phone, 1, false);
    phone.Advance(1);
    // Left card 0 is the spoon and right id 2 is "un sartén", the word for the pan, so this is a
    // mistake.
    Pair(phone, 0, 2);
    phone.Advance(0.2f);
    phone.Shoot("matching-sounds-wrong");
    phone.TapAndWait("Ahora no puedo escuchar", 0.8f);
    phone.Shoot("matching-sounds-put-off");
}

TEST_P(MatchingPictures, LongTexts) {
    Phone phone(mode);
    phone.Show(Item("Une cada frase en inglés con la traducción que le corresponde, aunque sea un poco larga",
                    {Word("Congratulations!"), Word("Could you please tell me where the station is?"),
                     Word("See you"), Word("I'm looking forward to seeing you at the party on Saturday.")},
                    {Word("¡Felicitaciones!"), Word("Nos vemos"),
                     Word("Tengo muchas ganas de verte en la fiesta del sábado por la noche."),
                     Word("¿Podría decirme, por favor, dónde queda la estación?")},
                    {0, 2, 3, 1}));
    phone.Shoot("matching-long");
    for (int id : {0, 1, 2, 3})
        Pair(phone, id, id);
    phone.Advance(2);
    phone.Shoot("matching-long-end");
}

// Runs the three tests above twice, once with 812 and once with 667.
INSTANTIATE_TEST_SUITE_P(Heights, MatchingPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
