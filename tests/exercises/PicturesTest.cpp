#include "Items.h"
#include "exercises/BindExercises.h"
#include "exercises/choice/ScreenExerciseEasy.h"
#include "exercises/choice/ScreenExerciseMain.h"
#include "exercises/listening/ScreenExerciseListening.h"
#include "exercises/typing/ScreenExerciseMainV2.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

using namespace Model;

/// The modes with texts as long as they get, on a phone with a notch and on a low one. The pictures are in
/// the build folder, under "shots".
struct ExercisePictures : testing::TestWithParam<int> {
    struct Phone : ExerciseStage {
        explicit Phone(const ExerciseMode& mode) : ExerciseStage(mode) {
            BindExercises(container);
            if (GetParam() == 667) device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        }
        void Shoot(const std::string& name) {
            Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" /
                 (std::to_string(GetParam()) + "-" + name + ".png"));
            Rect screen = Root().rect.Box();
            for (auto& thing : Things()) {
                if (thing.text.empty()) continue;
                EXPECT_EQ(thing.box.Intersect(screen).height, thing.box.height) << name << ": " << thing.text;
                auto* label = thing.node->Get<Label>();
                EXPECT_TRUE(!label || label->PreferredHeight() <= thing.box.height + 0.5f)
                    << name << ": \"" << thing.text << "\" doesn't fit";
            }
        }
        void TapAndWait(const char* what, float seconds) {
            Tap(what);
            Advance(seconds);
        }
    };
    static SessionItemMain Phrase() {
        return {.answer = Answer("I'd like a coffee, please.",
                                 "Quisiera un café con leche deslactosada, por favor."),
                .answerAudio = Sound("answer"),
                .example = Answer("I'd like a coffee, please. With a little milk and no sugar.",
                                  "Quisiera un café, por favor. Con un poco de leche y sin azúcar."),
                .exampleAudio = Sound("example"),
                .image = Drawing("lesson-coffee"),
                .tip = Make(Tip{.example = "I'd like a coffee.",
                                .description =
                                    "[b]I'd like[/b] es «quisiera». [b]I like[/b] solo cuenta que algo "
                                    "te gusta."})};
    }
};

TEST_P(ExercisePictures, Easy) {
    static const ExerciseMode mode = EasyMode();
    Phone phone(mode);
    phone.Show(
        {.easy = Make(SessionItemEasy{
             .answer = Answer("Could I have the recipe, please?", "¿Me das la receta de la sopa, por favor?"),
             .answerAudio = Sound("answer"),
             .image = Drawing("lesson-book"),
             .options = Options({"+Could I have the recipe?", "Do I have the recipe?",
                                 "Could you have the receipt?", "Where is the recipe?"})})});
    phone.Shoot("easy-first");
    phone.TapAndWait("Entendido", 0.5f);
    phone.Shoot("easy");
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

INSTANTIATE_TEST_SUITE_P(Heights, ExercisePictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
