/*
 * Plays items whose texts are full of tags through five exercise modes and checks that the
 * expected texts appear on the screen letter for letter. Each case gets its own stage and is
 * answered correctly until a result arrives. Meanwhile the texts on the screen are gathered in a
 * set, which is compared only at the end, so it doesn't matter in which order they came or whether
 * they were there together.
 */
#include "Items.h"
#include "exercises/BindExercises.h"
#include "exercises/choice/ScreenExerciseEasy.h"
#include "exercises/choice/ScreenExerciseMain.h"
#include "exercises/listening/ScreenExerciseListening.h"
#include "exercises/typing/ScreenExerciseEasyTyping.h"
#include "exercises/typing/ScreenExerciseMainV2.h"

#include <gmock/gmock.h>

#include <set>

namespace Tavro::UI {

using namespace Model;

/// What looks like a tag in a lesson is part of its text.
TEST(PlainTexts, FromOutsideAreShownAsTheyAre) {
    constexpr auto target = "1 <b>2</b>", translation = "[b]3[/b] <i>4</i>", option = "<u>5</u>";
    constexpr auto example = "<s>6</s>", translatedExample = "<i>7</i>";
    auto answer = Answer(target, translation);
    auto options = Options({"+<u>5</u>", "no"});
    auto main = Make(SessionItemMain{
        .answer = answer,
        .example = Answer(example, translatedExample),
        .steps = {Make(SessionItemOptionStep{.options = options, .reveal = target})},
    });
    // The texts are compared as whole strings. A translation that stands inside a longer sentence
    // therefore needs that sentence spelled out, as in the typing case.
    struct {
        ExerciseMode mode;
        SessionItemAlternatives item;
        std::set<std::string> texts;
    } const cases[] = {
        {EasyMode(),
         {.easy = Make(SessionItemEasy{.answer = answer, .options = options})},
         {translation, option, target}},
        {MainMode(), {.main = main}, {translation, option, target, example, translatedExample}},
        {MainModeV2(),
         {.main = main},
         {translation, "Traduce “[b]3[/b] <i>4</i>” al inglés.", target, example, translatedExample}},
        {ListeningMode(),
         {.listening = Make(SessionItemListening{.answer = answer, .question = "?", .options = options})},
         {option, target, translation}},
        {EasyTypingMode(),
         {.easyTyping =
              Make(SessionItemEasyTyping{.answer = answer,
                                         .options = {Make(SessionItemEasyTypingOption{.text = "<b>"})},
                                         .placeholder = "{a}<i>"})},
         {translation, "<i>"}},
    };
    for (auto& each : cases) {
        ExerciseStage stage(each.mode);
        BindExercises(stage.container);
        stage.Show(each.item);
        std::set<std::string> seen;
        // At most 200 rounds of 0.1 s, so 20 s for each case. Looking comes before advancing, so
        // the very first state is seen too.
        for (int i = 0; i < 200 && stage.results.empty(); ++i, stage.Advance(0.1f)) {
            for (auto& thing : stage.Things())
                seen.insert(thing.text);
            // Acts only in rounds 19, 39, 59 and so on, about every 2 s, which leaves texts time
            // to appear and be gathered.
            if (i % 20 != 19) continue;
            if (stage.stage.input.focus.Get()) {
                stage.Type(target);
                stage.Press(Key::Enter);
            }
            // One tap in a round, in this order: a hint is confirmed before an option is chosen.
            for (auto* next : {"Entendido", option, "Continuar"})
                if (stage.CanTouch(next)) {
                    stage.Tap(next);
                    break;
                }
        }
        for (auto& text : each.texts)
            EXPECT_TRUE(seen.contains(text)) << text << " in " << Name(each.mode.type);
    }
}

} // namespace Tavro::UI
