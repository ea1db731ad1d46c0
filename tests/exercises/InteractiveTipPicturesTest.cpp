/*
 * Takes pictures of the interactive tip, a dialogue whose gaps are filled by tapping words, at the
 * states a learner passes through. Each picture also runs the page checks for overlaps and for
 * text behind the lesson's bar. Some tests go further and measure the scroll position or the
 * distance between parts. The waits are chosen so that the picture falls into the intended moment
 * of the replay, so changing them changes what is seen.
 */
#include "ExercisePictures.h"
#include "Tips.h"
#include "engine/layout/ScrollArea.h"
#include "exercises/dialogue/ScreenExerciseInteractiveTip.h"

namespace Tavro::UI {
namespace {

using namespace Model;

const ExerciseMode tipMode = InteractiveTipMode();

// The numbers given to a word are the gaps it fits, counted from 0 through all lines: `love` fits
// the first, `to` the second, `can't` the third. Words without a number fit nowhere.
SessionItemInteractiveTip LongInvitation() {
    return {.title = "Invitar con [casesensitive]would you like[/casesensitive]",
            .steps = {TipLine("Would you like to come?", "¿Quieres venir?"),
                      TipLine("Would you like some soup?", "¿Quieres sopa?"),
                      TipLine("Yes, I'd {love} to!", "¡Sí, me encantaría!"),
                      TipLine("I'd like {to}, but I {can't}.", "Me gustaría, pero no puedo."),
                      TipLine("How about tomorrow?", "¿Qué tal mañana?")},
            .options = {TipWord("to", {1}), TipWord("would"), TipWord("love", {0}), TipWord("want"),
                        TipWord("can't", {2}), TipWord("for")},
            .tip = Make(Tip{.example = "Would you like to come?",
                            .description = "Con [b]would you like[/b] invitas. [b]Do you like[/b] solo "
                                           "pregunta si algo te gusta."})};
}

struct InteractiveTipPictures : ExercisePictures {
    struct TipPhone : Phone {
        TipPhone() : Phone(tipMode) {
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::InteractiveTipFirstTimeTip);
        }
        // Waits a second so that the first picture shows the page at rest.
        void Show(SessionItemInteractiveTip item) {
            ExerciseStage::Show({.interactiveTip = Make(std::move(item))});
            Advance(1);
        }
    };
};

TEST_P(InteractiveTipPictures, AsDrawn) {
    TipPhone phone;
    phone.Show(LongInvitation());
    phone.Shoot("tip-first");
    // Goes into the first gap, where `love` belongs. `to` and `can't` are right, so after the
    // retry a single word is left to place.
    phone.TapAndWait("would", 0.6f);
    phone.Shoot("tip-filling");
    phone.TapAndWait("to", 0.6f);
    phone.TapAndWait("can't", 0.9f);
    phone.Shoot("tip-wrong");
    phone.TapAndWait("Intentar de nuevo", 0.6f);
    phone.Shoot("tip-retry");
    phone.TapAndWait("love", 1.2f);
    phone.Shoot("tip-replay");
    phone.Advance(3);
    phone.Shoot("tip-replay-later");
    phone.Advance(8);
    phone.Shoot("tip-end");
    phone.TapAndWait("Hint", 0.5f);
    phone.Shoot("tip-hint");
}

TEST_P(InteractiveTipPictures, WordsInThreeRowsAndLongLines) {
    TipPhone phone;
    auto item = LongInvitation();
    item.title = "Invitar, aceptar y rechazar con [casesensitive]would you like[/casesensitive] entre amigos";
    // Adds the gaps 3 and 4 in a line that wraps, and four more words for the board.
    item.steps.Add(TipLine("We could meet at the {station} in front of the old {market}, or would you "
                           "rather take a taxi to the restaurant?",
                           "Podríamos vernos en la estación frente al mercado viejo, ¿o prefieres ir al "
                           "restaurante en taxi?"));
    item.options.Add(TipWord("station", {3}));
    item.options.Add(TipWord("market", {4}));
    item.options.Add(TipWord("reservation"));
    item.options.Add(TipWord("restaurant"));
    phone.Show(item);
    phone.Shoot("tip-long");
    for (auto word : {"love", "to", "can't", "station"})
        phone.TapAndWait(word, 0.6f);
    phone.Shoot("tip-long-last");
    // The last word starts the replay; the long wait lets it get further down the text.
    phone.TapAndWait("market", 7.8f);
    phone.Shoot("tip-long-replay");
    phone.Advance(6);
    phone.Shoot("tip-long-end");
}

TEST_P(InteractiveTipPictures, EachTextBeginsWithItsTitle) {
    TipPhone phone;
    auto item = LongInvitation();
    // Repeats the first line five times to make the text longer than the page. That line has no
    // gap, so the numbers of the words still hold.
    item.steps->insert(item.steps->begin(), 5, item.steps[0]);
    // Shows the same item twice on one phone. Position 1 is the top; tapping a word scrolls down,
    // and the second round proves that the next item begins at the top again.
    for (auto* name : {"tip-begins", "tip-begins-again"}) {
        phone.Show(item);
        auto& page = *phone.Root().GetInChildren<SoftScroll>().front();
        phone.Shoot(name);
        EXPECT_EQ(page.Area().Vertical(), 1) << name;
        phone.TapAndWait("love", 0.6f);
        EXPECT_LT(page.Area().Vertical(), 1);
        phone.Screen().SkipIncorrect();
        phone.Advance(1);
    }
}

/// As in a window whose size somebody changes.
TEST_P(InteractiveTipPictures, OnAScreenThatGetsLower) {
    TipPhone phone;
    phone.Show(LongInvitation());
    // Changes the screen after the page was laid out. The text has to give way, so that its lower
    // edge keeps about 15.5 above the board's hint.
    phone.device.display.screen.Set(ScreenShape::Plain({750, 1200}));
    phone.Advance(0.5f);
    phone.Shoot("tip-lower");
    auto places = phone.Root().GetInChildren<SoftScroll>();
    auto* hint = phone.Root().GetInChildren<WordBoard>().front()->Buttons().Target().Parent();
    EXPECT_NEAR(places.front()->node.rect.BoundsIn(hint->rect).Min().y - hint->rect.Box().Top(), 15.5f, 0.5f);
}

TEST_P(InteractiveTipPictures, WithoutGaps) {
    TipPhone phone;
    // No words are given, so there is no board to fill.
    phone.Show(
        {.title = "Saludar",
         .steps = {TipLine("Good morning!", "¡Buenos días!"), TipLine("Good night!", "¡Buenas noches!")}});
    phone.Shoot("tip-without-gaps");
}

INSTANTIATE_TEST_SUITE_P(Heights, InteractiveTipPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
