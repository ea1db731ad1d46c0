/*
 * Measures the layout of a column of cards when it is built, when its width or one title changes,
 * when nothing changes and when it moves. Screen builds the cards and draws them once, so the
 * later benchmarks start from a finished layout. Two of them call RebuildLayout alone and leave
 * out the drawing; the others time whole frames.
 */
#include "Frames.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"

using namespace Engine;

namespace {

// Holds references into the stage's tree and owns no nodes. The view is made from the app and the
// column from the view, so their order of declaration matters.
struct Screen {
    TestStage& app;
    Node& view = app.Root().AddChild("View");
    Node& column = view.AddChild("Column");
    std::vector<Label*> titles;
    std::vector<Label*> texts;

    /// A card with a picture's place, a title and a text: five nodes.
    Screen(TestStage& app, int cards) : app(app) {
        view.rect.Fill();
        view.Add<Mask>();
        // Both anchors lie on the view's upper edge, so the column is as wide as the view. With
        // the pivot at its top it grows downwards when the fitter below gives it its preferred
        // height.
        column.rect.SetAnchors({0, 1}, {1, 1});
        column.rect.SetPivot({0.5f, 1});
        column.rect.SetSizeDelta({0, 0});
        column.Add<VerticalGroup>(LinearStyle{.padding = Edges::All(16), .spacing = 8, .expandWidth = true});
        column.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
        for (int i = 0; i < cards; ++i) {
            Node& card = column.AddChild();
            card.Add<Shape>(BoxStyle{.corners = Corners::All(12)});
            card.Add<HorizontalGroup>(LinearStyle{.padding = Edges::All(12), .spacing = 12});
            card.AddChild().Add<LayoutElement>().SetPreferred({40, 40});
            Node& words = card.AddChild();
            // The words take the width that the 40 units of the picture's place leave over, so a
            // narrower column means narrower lines.
            words.Add<LayoutElement>().SetFlexible({1, -1});
            words.Add<VerticalGroup>();
            titles.push_back(&words.AddChild().Add<Label>("Lección " + std::to_string(i)));
            texts.push_back(&words.AddChild().Add<Label>("At the market: fruit, vegetables and prices"));
        }
        Frame();
    }
    void Frame() {
        app.device.clock.Advance(TestStage::frameSeconds);
        DrawFrame(app.stage);
    }
};

/// 200 nodes, their first layout and picture included.
void MakeScreen(benchmark::State& state) {
    TestStage app;
    for (auto _ : state) {
        Screen screen(app, 40);
        // The end of the scope frees no nodes, so the view is destroyed by hand; otherwise each
        // iteration would leave another screen under the root.
        screen.view.Destroy();
    }
}
BENCHMARK(MakeScreen)->Unit(benchmark::kMillisecond);

/// All widths change, and with them all lines.
void LayOutAll(benchmark::State& state) {
    TestStage app;
    Screen screen(app, 40);
    int i = 0;
    for (auto _ : state) {
        // The column gets narrower by 3 an iteration, down to 147 less than the view, and then has
        // the full width again. Its height is passed back as it was, since the fitter sees to
        // that.
        screen.column.rect.SetSizeDelta({-float(++i % 50) * 3, screen.column.rect.SizeDelta().y});
        screen.column.RebuildLayout();
    }
}
BENCHMARK(LayOutAll)->Unit(benchmark::kMicrosecond);

void OneTextChanges(benchmark::State& state) {
    TestStage app;
    Screen screen(app, int(state.range(0)));
    int i = 0;
    for (auto _ : state) {
        // The two words take turns, so the text is a new one each time. It needs at least two
        // cards. With 40 and with 500 of them, the results show how far the cost of one change
        // depends on the list's length.
        screen.titles[1]->SetText(++i % 2 ? "one" : "two");
        screen.column.RebuildLayout();
    }
}
BENCHMARK(OneTextChanges)->Arg(40)->Arg(500)->Unit(benchmark::kMicrosecond);

void NothingChanges(benchmark::State& state) {
    TestStage app;
    Screen screen(app, 40);
    for (auto _ : state)
        screen.Frame();
}
BENCHMARK(NothingChanges)->Unit(benchmark::kMicrosecond);

/// Whole frames of a list that moves: long lists should cost what short ones do.
void ScrollList(benchmark::State& state) {
    TestStage app;
    Screen screen(app, int(state.range(0)));
    auto& area = screen.view.Add<ScrollArea>();
    area.SetContent(screen.column);
    float y = 0;
    for (auto _ : state) {
        // The position runs 0, 3, 6 and so on to 402, the first value above 400, and then starts
        // again at 0.
        screen.column.rect.SetY(y = y > 400 ? 0 : y + 3);
        screen.Frame();
    }
}
BENCHMARK(ScrollList)->Arg(20)->Arg(500)->Unit(benchmark::kMicrosecond);

} // namespace
