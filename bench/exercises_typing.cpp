#include "Frames.h"
#include "engine/input/InputField.h"
#include "exercises/BindExercises.h"
#include "exercises/typing/ScreenExerciseMediumTyping.h"
#include "lesson/testing/ExerciseStage.h"

namespace Tavro::UI {
namespace {

constexpr int sentences = 10;
constexpr int gapsOfEach = 4;
constexpr const char* words[gapsOfEach] = {"Sunday", "makes", "soup", "all"};

Model::SessionItemAlternatives LongText() {
    auto item = Make(Model::SessionItemMediumTyping{
        .title = Make(Model::TranslatedString{.target = "My grandmother's kitchen"})});
    auto step = Make(Model::SessionItemMediumTypingStep{
        .answer = Make(Model::TranslatedString{.target = "Every Sunday she makes soup for all of us."}),
        .placeholder = "Every {Sunday} she {makes} hot {soup} for {all} of us."});
    for (const char* word : words)
        step->options.Add(Make(Model::SessionItemMediumTypingOption{
            .text = Make(Model::TranslatedString{.target = word, .translation = "una palabra"})}));
    for (int i = 0; i <= sentences; ++i)
        item->steps.Add(step);
    return {.mediumTyping = item};
}

/// A letter typed into the last sentence of a long text.
void TypeLetter(benchmark::State& state) {
    static const ExerciseMode mode = MediumTypingMode();
    ExerciseStage stage(mode);
    BindExercises(stage.container);
    auto waitForKeyboard = [&] { stage.AdvanceUntil([&] { return bool(stage.stage.input.focus.Get()); }); };
    stage.Show(LongText());
    waitForKeyboard();
    for (int gap = 0; gap < (sentences - 1) * gapsOfEach; ++gap) {
        stage.Type(words[gap % gapsOfEach]);
        stage.Press(Key::Enter);
        stage.Advance(0.3f);
        waitForKeyboard();
    }
    constexpr int letters = 30;
    auto clear = [&] {
        while (!stage.stage.input.focus.Get()->Text().empty())
            stage.Press(Key::Backspace);
    };
    TimeFrames(state, stage, letters, clear, [&] { stage.stage.input.Type("e"); });
    if (stage.Screen().Results()->stepResults.size() != (sentences - 1) * gapsOfEach)
        state.SkipWithError("It isn't the last sentence");
}
BENCHMARK(TypeLetter)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);

} // namespace
} // namespace Tavro::UI
