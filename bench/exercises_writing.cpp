#include "Frames.h"
#include "engine/text/Label.h"
#include "exercises/writing/NlpWritingHighlightedUserInput.h"
#include "exercises/writing/NlpWritingResultsView.h"
#include "exercises/writing/NlpWritingTypingView.h"
#include "media/testing/MediaStage.h"

namespace Tavro::UI {
namespace {

/// 300 words, every tenth of them a mistake.
Model::Ref<Model::NlpWritingResponse> LongGrade() {
    std::string text;
    Model::GrammarAndSpellingResponse grade{.wallOfTextCharIds = std::vector<int>(), .score = 0.8};
    for (int i = 0; i < 30; ++i) {
        grade.matches.Add(Make(Model::GrammarAndSpellingMatch{.message = "",
                                                              .replacements = {"went"},
                                                              .offset = int(text.size()) + 2,
                                                              .errorLength = 4,
                                                              .erroneousSegment = "goed"}));
        text += "I goed to the market with my sister and brother. ";
    }
    grade.text = text;
    return Make(Model::NlpWritingResponse{.grammarAndSpelling = Make(std::move(grade))});
}

/// The tooltip leaves one mistake and comes to another.
void TapInGradedText(benchmark::State& state) {
    ToolkitStage stage;
    auto& view = Build(stage.Root()).Inset({}).Add<NlpWritingResultsView>();
    view.SetData({});
    view.MoveToView(false);
    view.AllowPlayScoreAnimation();
    view.SetResults(LongGrade());
    stage.Advance(3);
    stage.DragFrom({0, 0}, {0, 20}); // the hint to scroll leaves

    auto& text =
        *view.node.GetInChildren<NlpWritingHighlightedUserInput>()[0]->node.GetInChildren<Label>()[0];
    size_t link = 0;
    auto tap = [&] {
        link = (link + 1) % 3;
        int character = text.Layout().Links()[link].characters.first;
        Vec2 point = text.node.rect.ToCanvas(text.CharacterBox(character).Centre());
        stage.stage.input.Down(1, point);
        stage.stage.input.Up(1, point);
    };
    constexpr int framesOfTooltip = 42;
    TimeFrames(state, stage, framesOfTooltip, tap);
}
BENCHMARK(TapInGradedText)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1260);

constexpr int words = 300;

std::string LongText() {
    const char* some[] = {"last ", "weekend ", "we ",  "cooked ", "a ",
                          "big ",  "soup, ",   "and ", "it ",     "rained.\n"};
    std::string text;
    for (int i = 0; i < words; ++i)
        text += some[i % std::size(some)];
    return text;
}

/// A key typed at the end of a long text.
void TypeKey(benchmark::State& state) {
    struct Item : Component {
        ScreenRun run;
    };
    MediaStage stage;
    ScreenRun& run = stage.Root().Add<Item>().run;
    run.Begin();
    auto& view = Build(stage.Root()).Add<NlpWritingTypingView>();
    view.node.rect.Fill();
    view.SetData({.run = &run, .nlpWritingExerciseData = Make(Model::SessionItemNlpWriting())});
    view.Activate();
    stage.Advance(1);
    stage.Tap("ButtonText");
    stage.device.keyboard.height.Set(274.f / 812);
    stage.Advance(1);

    constexpr int keys = 30;
    stage.device.clipboard.Copy(LongText());
    auto begin = [&] {
        stage.Press(Key::SelectAll);
        stage.Press(Key::Paste);
        stage.Advance(1);
    };
    TimeFrames(state, stage, keys, begin, [&] { stage.stage.input.Type("e"); });
    if (view.UserText().size() < LongText().size()) state.SkipWithError("There is no long text");
}
BENCHMARK(TypeKey)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);

} // namespace
} // namespace Tavro::UI
