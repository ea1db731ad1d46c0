/*
 * Times a matching exercise from the tap on a pair until the cards have moved. Each run shows five
 * new pairs, waits a second for the screen to settle and then taps two cards, so the frames that
 * follow hold the answer's animation.
 */
#include "Frames.h"
#include "exercises/matching/ScreenExerciseMatching.h"
#include "lesson/testing/ExerciseStage.h"

namespace Tavro::UI {
namespace {

using Kind = Model::SessionItemMatchingOptionType;

// The two halves of a pair share a matchId, from 1 for the train to 5 for the house. The left one
// is a word, the right one a picture whose address is made from that word.
Model::SessionItemAlternatives FivePairs() {
    auto item = Make(Model::SessionItemMatching{.description = "Une cada palabra con su imagen"});
    int id = 0;
    for (std::string name : {"train", "beach", "coffee", "music", "house"}) {
        auto image = Make(Model::Image{.url = "https://content/lesson-" + name + ".png"});
        ++id;
        item->options.Add(Make(Model::SessionItemMatchingOptionsRandomPair{
            .left = Make(Model::SessionItemMatchingOption{.matchId = id, .type = Kind::Text, .text = name}),
            .right =
                Make(Model::SessionItemMatchingOption{.matchId = id, .type = Kind::Image, .image = image})}));
    }
    return {.matching = item};
}

/// The lowest pair leaves its columns, all others sink, and it arrives at the top.
void PairLeaves(benchmark::State& state) {
    // Static, so the mode is made once and outlives each stage that is built with it.
    static const ExerciseMode mode = MatchingMode();
    ExerciseStage stage(mode);
    TimeFrames(state, stage, 40, [&] {
        stage.Show(FivePairs());
        stage.Advance(1);
        auto cards = stage.Root().GetInChildren<MatchingItem>();
        // The last two cards in the tree's order; there must be at least two, or the index would
        // be out of range.
        for (auto* card : {cards[cards.size() - 2], cards.back()})
            stage.TapAt(card->node.rect.CanvasCentre());
    });
}
BENCHMARK(PairLeaves)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(800);

} // namespace
} // namespace Tavro::UI
