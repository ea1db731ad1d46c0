/*
 * Plays the choice, listening and typing exercises through scripted taps, typed keys and passing
 * time, and takes a named picture at each stage worth looking at. Each test builds a Phone on one
 * mode and shows an item whose filled member fits that mode. It then alternates between letting
 * time pass and shooting, because what a picture holds depends on how many seconds have gone by.
 * The last test has no script: it pushes overlong texts through four modes in one loop until a
 * result comes out.
 */
#include "ExercisePictures.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/choice/ScreenExerciseEasy.h"
#include "exercises/choice/ScreenExerciseMain.h"
#include "exercises/listening/ScreenExerciseListening.h"
#include "exercises/typing/ScreenExerciseMainV2.h"

namespace Tavro::UI {
namespace {

using namespace Model;

// Builds a new item on each call, so a test may add steps or alternatives to its own without
// touching another test's. Neither is set here: the test by options has to add the steps itself.
SessionItemMain Phrase() {
    return {
        .answer = Answer("I'd like a coffee, please.", "Quisiera un café con leche deslactosada, por favor."),
        .answerAudio = Sound("answer"),
        .example = Answer("I'd like a coffee, please. With a little milk and no sugar.",
                          "Quisiera un café, por favor. Con un poco de leche y sin azúcar."),
        .exampleAudio = Sound("example"),
        .image = Drawing("lesson-coffee"),
        .tip = Make(Tip{.example = "I'd like a coffee.",
                        .description = "[b]I'd like[/b] es «quisiera». [b]I like[/b] solo cuenta que algo "
                                       "te gusta."})};
}

TEST_P(ExercisePictures, Easy) {
    // The test body runs once for each height, but a static is built only the first time. Both
    // runs share this mode, and it outlives the Phone built on it.
    static const ExerciseMode mode = EasyMode();
    Phone phone(mode);
    phone.Show(
        {.easy = Make(SessionItemEasy{
             .answer = Answer("Could I have the recipe, please?", "¿Me das la receta de la sopa, por favor?"),
             .answerAudio = Sound("answer"),
             .image = Drawing("lesson-book"),
             .options = Options({"+Could I have the recipe?", "Do I have the recipe?",
                                 "Could you have the receipt?", "Where is the recipe?"})})});
    phone.Advance(0.3f);
    phone.Shoot("easy-first");
    // The hint has to be confirmed before the options are tapped. The picture before this line is
    // the one that shows it.
    phone.TapAndWait("Entendido", 0.5f);
    phone.Shoot("easy");
    // A wrong option: the right one is marked with a leading plus in the list given to Options.
    // The plus is no part of the text on the screen, so taps name an option without it.
    phone.TapAndWait("Do I have the recipe?", 0.5f);
    phone.Shoot("easy-wrong");
    phone.Advance(1);
    phone.Shoot("easy-end");
}

TEST_P(ExercisePictures, Listening) {
    static const ExerciseMode mode = ListeningMode();
    Phone phone(mode);
    phone.Show({.listening = Make(SessionItemListening{
                    .answer = Answer("I'm going to the market. I need some fruit for the party.",
                                     "Voy al mercado. Necesito fruta para la fiesta."),
                    .answerAudio = Sound("answer"),
                    .question = "¿Qué va a comprar Marcus en el mercado de la esquina?",
                    .options = Options({"+Fruit for the party", "Two train tickets to the station by the sea",
                                        "A birthday present"})})});
    // The two waits add up: this picture is taken after 0.8 s, while the sentence is still
    // playing, and the next one after 1.8 s.
    phone.Advance(0.8f);
    phone.Shoot("listening-playing");
    phone.Advance(1);
    phone.Shoot("listening");
    phone.TapAndWait("A birthday present", 0.5f);
    phone.Shoot("listening-wrong");
    phone.Advance(1.5f);
    phone.Shoot("listening-end");
}

TEST_P(ExercisePictures, MainByOptions) {
    static const ExerciseMode mode = MainMode();
    Phone phone(mode);
    auto item = Make(Phrase());
    item->steps = {
        Make(SessionItemOptionStep{.options = Options({"+I'd like", "I like", "I'm like"}),
                                   .reveal = "I'd like "}),
        Make(
            SessionItemOptionStep{.options = Options({"an coffee,", "coffees,", "+a coffee,", "the coffee,"}),
                                  .reveal = "a coffee, "}),
        Make(SessionItemOptionStep{.options = Options({"+please.", "sorry."}), .reveal = "please."})};
    phone.Show({.main = item});
    phone.Advance(0.5f);
    phone.Shoot("main");
    phone.TapAndWait("I'd like", 0.5f);
    // A wrong choice, and "a coffee," is never tapped afterwards. The tap on "please." 1.5 s later
    // works only if the screen has gone on to the third step by itself.
    phone.TapAndWait("an coffee,", 0.5f);
    phone.Shoot("main-wrong");
    phone.Advance(1);
    phone.TapAndWait("please.", 1);
    phone.Shoot("main-end");
    phone.TapAndWait("Continuar", 0.5f);
    phone.Shoot("main-example");
    phone.TapAndWait("Ver el consejo", 0.5f);
    phone.Shoot("tip");
}

TEST_P(ExercisePictures, MainByTyping) {
    static const ExerciseMode mode = MainModeV2();
    Phone phone(mode);
    phone.Show({.main = Make(Phrase())});
    // About 0.337. The f matters, since 274 / 812 in whole numbers would be 0 and leave no
    // keyboard. The value is the same for both heights under test.
    phone.device.keyboard.height.Set(274.f / 812);
    phone.Advance(2);
    phone.Shoot("typing-first");
    phone.Type("I'd like a coff");
    phone.Advance(0.5f);
    phone.Shoot("typing");
    phone.Type("e, pleese.");
    phone.Press(Key::Enter);
    phone.device.keyboard.height.Set(0);
    phone.Advance(2);
    phone.Shoot("typing-nearly-right");
    phone.Advance(6);
    phone.Shoot("typing-end");
    phone.TapAndWait("Continuar", 0.5f);
    phone.Shoot("typing-example");
}

TEST_P(ExercisePictures, LongAnswersAreTypedInSmallerLetters) {
    static const ExerciseMode mode = MainModeV2();
    Phone phone(mode);
    auto item = Make(Phrase());
    // The typed text is one letter away from this alternative but several from the main answer.
    // With 30 characters against 26 it is also the longer of the two, which is what the picture is
    // about.
    item->alternatives = {Make(SessionItemMainAnswerAlternative{.text = "I would like a coffee, please."})};
    phone.Show({.main = item});
    phone.device.keyboard.height.Set(274.f / 812);
    phone.Advance(2);
    phone.Type("I would like a coffee, pleese.");
    phone.Advance(0.5f);
    phone.Shoot("typing-long");
    phone.Press(Key::Enter);
    phone.device.keyboard.height.Set(0);
    phone.Advance(2);
    phone.Shoot("typing-long-nearly-right");
}

// ---- Texts that are longer than anybody drew

TEST_P(ExercisePictures, LongTextsDoNotRunIntoEachOther) {
    // Modes and items go together by index: modes[3] plays items[3]. Whoever adds, removes or
    // moves an entry must do the same in the other array.
    static const ExerciseMode modes[] = {EasyMode(), ListeningMode(), MainMode(), MainModeV2()};
    auto answer =
        Answer("Could you please tell me where I can find the nearest underground station?",
               "¿Podría decirme, por favor, dónde puedo encontrar la estación de metro más cercana?");
    auto example =
        Answer("I'd like a coffee, please. With a little milk and no sugar, and a piece of that cake.",
               "Quisiera un café, por favor. Con un poco de leche y sin azúcar, y un trozo de ese pastel.");
    auto options = Options({"+Could you please tell me where it is?", "Could you please tell me when it is?",
                            "Where do I find the station?", "Tell me where it is, and tell me now!", "No"});
    auto step = Make(SessionItemOptionStep{.options = options, .reveal = "Could you please tell me "});
    auto main = Make(SessionItemMain{.answer = answer, .example = example, .steps = {{step, step, step}}});
    // The typing mode gets an item of its own with a short answer and no steps, but keeps the long
    // translation.
    auto typed = Make(SessionItemMain{.answer = Answer("Where is the station?", answer->translation->c_str()),
                                      .example = example});
    SessionItemAlternatives items[] = {
        {.easy = Make(SessionItemEasy{.answer = answer, .answerAudio = Sound("answer"), .options = options})},
        {.listening = Make(SessionItemListening{.answer = example,
                                                .answerAudio = Sound("answer"),
                                                .question = answer->translation,
                                                .options = options})},
        {.main = main},
        {.main = typed}};

    for (size_t i = 0; i < std::size(items); ++i) {
        Phone phone(modes[i]);
        // Hints count as seen from the start. The loop below taps only a wrong option and
        // "Continuar", so a hint waiting for another button would hold it up.
        for (auto seen :
             {TutorialType::EasyExercisePopupTutorial, TutorialType::MainExerciseButtonTutorial,
              TutorialType::MainExerciseListenTutorial, TutorialType::MainExerciseFirstTimeTutorial,
              TutorialType::MainV2TranslateIntoEnglishTutorial,
              TutorialType::MainV2RepetitionReminderTutorial})
            phone.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(seen);
        phone.Show(items[i]);
        // Eight rounds are the limit, so a screen that gets stuck fails the check on the results
        // below instead of looping for ever.
        for (int step = 0; step < 8 && phone.results.empty(); ++step) {
            // Goes on as soon as a text field has the focus. Where no field takes it, the limit of
            // 2 passes and the picture is taken then.
            phone.AdvanceUntil([&] { return bool(phone.stage.input.focus.Get()); }, 2);
            // Mode and round make up the name, so round 2 of the listening mode is "long-12". The
            // names stay unique as long as both numbers have one digit.
            phone.Shoot("long-" + std::to_string(i) + std::to_string(step));
            // "no" is wrong on purpose, as is the option tapped below, so the screens also show
            // what they say after a mistake.
            if (phone.stage.input.focus.Get()) {
                phone.Type("no");
                phone.Press(Key::Enter);
            }
            for (auto* next : {"Could you please tell me when it is?", "Continuar"})
                if (phone.Sees(next)) phone.Tap(next);
        }
        EXPECT_EQ(phone.results.size(), 1);
    }
}

INSTANTIATE_TEST_SUITE_P(Heights, ExercisePictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
