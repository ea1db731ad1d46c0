/*
 * Times a long reading text in two ways: setting and drawing it, and scrolling it. LongText makes
 * the model from a script with markup, and Page shows it over the whole stage. Both benchmarks set
 * the text and advance once before they measure, which keeps the costs of first use out.
 */
#include "Frames.h"
#include "engine/layout/ScrollArea.h"
#include "exercises/comprehension/ReadingText.h"
#include "media/testing/MediaStage.h"

namespace Tavro::UI {
namespace {

/// 1,500 words in paragraphs of 50, with sub-headings, boxes and lists between them.
Model::Ref<Model::SessionItemReadingComprehensionText> LongText() {
    std::string words;
    for (int i = 0; i < 5; ++i)
        words += "Every Saturday, [b]Grace[/b] goes to the market at the bridge. ";
    // The sentence has ten words, so five of them make 50. They appear three times in a script, as
    // paragraph, box and list item: 150 words a block, and 1,500 in the ten blocks below.
    std::string script = "[sub-heading]The market[/sub-heading][p]" + words + "[/p][background]" + words +
                         "[/background][bullet-list][item]" + words + "[/item][/bullet-list]";
    Model::SessionItemReadingComprehensionText text{.heading = "Saturday at the market"};
    for (int i = 0; i < 10; ++i)
        text.blocks.Add(Make(Model::SessionItemReadingComprehensionTextBlock{
            .type = Model::SessionItemReadingComprehensionTextBlockType::Script, .script = script}));
    return Make(std::move(text));
}

struct Page : MediaStage {
    ReadingText& text = Build(Root()).Inset({}).Add<ReadingText>();
};

/// Built, laid out and drawn. Budget: 50 ms.
void BuildText(benchmark::State& state) {
    Page page;
    auto text = LongText();
    page.text.SetText(text);
    page.Advance();
    for (auto _ : state) {
        double start = ProcessorTime();
        // The same model is set again each time. The clock isn't advanced in the loop, so the time
        // covers only setting the text and one drawing.
        page.text.SetText(text);
        DrawFrame(page.stage);
        state.SetIterationTime(ProcessorTime() - start);
    }
}
BENCHMARK(BuildText)->Unit(benchmark::kMillisecond)->UseManualTime();

/// After strong flicks, up and down.
void ScrollText(benchmark::State& state) {
    Page page;
    page.text.SetText(LongText());
    page.Advance();
    // Looked up after the text was set, and kept for all runs; the text isn't set again while this
    // reference is in use.
    auto& area = *page.text.node.GetInChildren<ScrollArea>().at(0);
    TimeFrames(state, page, 60, [&] { area.SetVelocity({0, area.Vertical() > 0.5f ? 9000.f : -9000.f}); });
}
BENCHMARK(ScrollText)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1200);

} // namespace
} // namespace Tavro::UI
