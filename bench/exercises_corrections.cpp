/*
 * Times twelve conversation bubbles that play the same text correction together. Before each run,
 * begin fills all bubbles again and gathers their animations in one sequence, which Talk plays; it
 * exists to make Play public. The bubbles themselves are made once and reused.
 */
#include "Frames.h"
#include "exercises/reacting/ReactBySpeakingConversationBubble.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"

namespace Tavro::UI {
namespace {

struct Talk : View {
    using View::Play;
};

/// Twelve lines of a talk correct themselves at once.
void Correct(benchmark::State& state) {
    using enum Model::TextOperationType;
    MediaStage stage;
    Build column = Build(stage.Root()).At(20, 0, 335, 0).Column({.gap = 10});
    auto& talk = column.Target().Add<Talk>();
    std::vector<Handle<ReactBySpeakingConversationBubble>> lines;
    for (int i = 0; i < 12; ++i)
        lines.emplace_back(column.Add<ReactBySpeakingConversationBubble>());
    auto begin = [&] {
        Sequence corrections;
        for (auto& line : lines) {
            line->SetData({.text = "I can Can I help with the tomato tomatoes?",
                           .corrections = {{Delete, {0, 5}},
                                           {Insert, {6, 5}},
                                           {Equals, {12, 13}},
                                           {Delete, {26, 6}},
                                           {Insert, {33, 8}},
                                           {Equals, {41, 1}}},
                           .alignRight = true,
                           .audio = stage.Get<SessionItemAudioController>().Preload(nullptr)});
            // Inserted at time 0, the animations run side by side; appended, they would follow one
            // another.
            corrections.Insert(0, line->PlayTextCorrections());
        }
        talk.Play(corrections);
    };
    constexpr int framesOfCorrections = 108;
    TimeFrames(state, stage, framesOfCorrections, begin);
}
BENCHMARK(Correct)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro::UI
