/*
 * Times the twentieth line of a dialogue as it swings in. Each run starts the dialogue anew, adds
 * nineteen lines and lets a second pass, so that their own swings are over before the last line
 * comes.
 */
#include "Frames.h"
#include "exercises/dialogue/DialogueView.h"
#include "media/testing/MediaStage.h"

namespace Tavro::UI {
namespace {

/// A line swings into a dialogue of twenty while the view scrolls.
void SwingIn(benchmark::State& state) {
    MediaStage stage;
    auto& dialogue = Build(stage.Root()).At(0, 102, 375, 458, Hold::TopCentre).Add<DialogueView>();
    bool isUser = false;
    auto addLine = [&] {
        // Turned before its use, so the first line is the learner's. A run adds twenty lines, an
        // even number, so each run begins and ends with the same sides.
        isUser = !isUser;
        auto& line =
            dialogue.AddLine({.translatedText = "¿Tiene una mesa cerca de la ventana para esta noche?",
                              .correctText = "Do you have a table by the window for tonight?",
                              .isUser = isUser,
                              .audio = stage.Get<SessionItemAudioController>().Preload(nullptr)});
        dialogue.SwingIn(line.node, isUser);
    };
    auto begin = [&] {
        dialogue.Begin(nullptr);
        while (dialogue.Size() < 19)
            addLine();
        stage.Advance(1);
    };
    auto doing = [&] {
        // Adds the twentieth line in the first frame of a run; after that the size stops it.
        if (dialogue.Size() < 20) addLine();
    };
    constexpr int framesOfSwing = 28;
    TimeFrames(state, stage, framesOfSwing, begin, doing);
}
BENCHMARK(SwingIn)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro::UI
