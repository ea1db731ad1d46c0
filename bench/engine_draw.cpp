// What it costs to lay out and draw a busy screen, headless, at 750 x 1624.
#include "Frames.h"
#include "engine/device/TestDevice.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <ctime>

using namespace Engine;

namespace {

// Members are initialised in the order of their declaration. The device takes the scheduler, and
// the stage takes the scheduler, the device's ports and the container, so the stage has to stay
// last.
struct App {
    Scheduler scheduler;
    TestDevice device{scheduler};
    Container container;
    Stage stage{scheduler, device.ports, container};

    // The clock moves before the drawing, so that each picture belongs to a new moment, a sixtieth
    // of a second after the one before.
    void Frame() {
        device.clock.Advance(1.0 / 60);
        DrawFrame(stage);
    }
};

/// A disc with an icon, and a text beside it: four nodes.
void AddRow(Node& list, int number) {
    Node& row = list.AddChild("Row");
    row.rect.SetHeight(27);
    row.Add<HorizontalGroup>(LinearStyle{.spacing = 8});
    Node& disc = row.AddChild("Disc");
    disc.Add<LayoutElement>().SetPreferred({24, 24});
    disc.Add<Shape>(Colour::Hex(0xE0EFFF), Corners::Round());
    disc.AddChild("Icon").Add<Icon>("volume_up", Colour::Hex(0x007AFF), 14);
    row.AddChild("Text").Add<Label>("Lección " + std::to_string(number) + ": en el <b>café</b>",
                                    TextStyle{.size = 14, .lineHeight = 20, .colour = Colour::Hex(0x646774)});
}

/// Some 200 nodes with 60 texts on ten cards with shadows.
Node& AddScreen(Node& parent) {
    Node& screen = parent.AddChild("Screen");
    screen.rect.Fill();
    screen.Add<Shape>(Colour::Hex(0xF3F8FF));
    for (int i = 0; i < 10; ++i) {
        Node& card = screen.AddChild("Card");
        card.rect.SetSize({160, 150});
        // Two columns of five rows. Card 5 is in the right column at 85 and in row 5 / 2 = 2, so
        // its height is 310 - 310 = 0, the middle. Rows are 155 apart and cards 150 high, which
        // leaves gaps of 5.
        card.rect.SetPosition({i % 2 ? 85.f : -85.f, 310 - 155 * float(i / 2)});
        card.Add<Shape>(
            BoxStyle{.corners = Corners::All(20), .shadow = Shadow{2, 8, Colour::Hex(0x29324A, 0.1f)}});
        card.Add<VerticalGroup>();
        // Cards get 5, 6 or 7 rows in turn, 59 in all. Since k stays below 10, no number comes
        // twice: card 2 has the lessons 20 to 26.
        for (int k = 0; k < 5 + i % 3; ++k)
            AddRow(card, 10 * i + k);
    }
    return screen;
}

/// Once a process: the fonts are found and read.
void FirstText(benchmark::State& state) {
    for (auto _ : state) {
        TextLayout text;
        text.SetMarkup("Hola", {.size = 16});
        benchmark::DoNotOptimize(text.Draw(2).left);
    }
}
// One iteration only: a second would find the fonts already read and would pull the average down.
// Text drawn earlier in the same process would take the cost away as well.
BENCHMARK(FirstText)->Iterations(1)->Unit(benchmark::kMillisecond);

/// In processor time: other programs may take the machine away in the middle of a frame.
void MeasureFrames(benchmark::State& state, App& app, const std::function<void()>& change) {
    // One entry an iteration, in milliseconds. The change is timed together with the frame that
    // follows it, so whatever a caller does in its callback is part of the result.
    std::vector<double> times;
    for (auto _ : state) {
        std::clock_t start = std::clock();
        change();
        app.Frame();
        times.push_back(double(std::clock() - start) * 1000 / CLOCKS_PER_SEC);
    }
    // Sorted, the times give their percentiles by index: of 200 times, the median is number 100
    // and the 99th percentile number 198, counted from zero. Both indices stay within the list as
    // long as there was one iteration.
    std::sort(times.begin(), times.end());
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["p99_ms"] = times[times.size() * 99 / 100];
}

void LayOutAndDrawScreen(benchmark::State& state) {
    App app;
    // The old screen is destroyed within the measured change. Without that, screens would pile up
    // under the root and each frame would cost more than the last.
    MeasureFrames(state, app, [&] {
        app.stage.Root().DestroyChildren();
        AddScreen(app.stage.Root());
    });
}
BENCHMARK(LayOutAndDrawScreen)->Unit(benchmark::kMillisecond);

void SlideTwoScreens(benchmark::State& state) {
    App app;
    Node& left = AddScreen(app.stage.Root());
    Node& right = AddScreen(app.stage.Root());
    // A frame before the measuring takes the first layout and drawing of both screens out of the
    // times.
    app.Frame();
    int frame = 0;
    MeasureFrames(state, app, [&] {
        // A slide of 18 steps that then starts again at 0. Step 1 is 41.67 pixels, rounded to 42
        // and halved to -21 units; step 17 ends at -354. Rounding comes before halving, as a unit
        // is two pixels wide here.
        float x = -std::round(750.f * float(frame++ % 18) / 18) / 2; // by whole pixels, as the app's pages
        left.rect.SetX(x);
        right.rect.SetX(x + 375);
    });
}
BENCHMARK(SlideTwoScreens)->Unit(benchmark::kMillisecond);

void ScrollFiveHundredRows(benchmark::State& state) {
    App app;
    app.stage.Root().Add<Shape>(Colours::white);
    Node& list = app.stage.Root().AddChild("List");
    constexpr float height = 500 * 24;
    list.rect.SetSize({335, height});
    list.Add<VerticalGroup>();
    for (int i = 0; i < 500; ++i)
        AddRow(list, i);
    app.Frame();
    // The furthest that the list's centre may be from the canvas's before an end of the list comes
    // into view. With a canvas 812 high that is (12000 - 812) / 2 = 5594. The list moves by 11 a
    // frame from -5594 and jumps back before it would pass 5594.
    float lastRow = (height - app.stage.CanvasSize().y) / 2, y = -lastRow;
    MeasureFrames(state, app, [&] { list.rect.SetY(y = y + 11 > lastRow ? -lastRow : y + 11); });
}
BENCHMARK(ScrollFiveHundredRows)->Unit(benchmark::kMillisecond);

void UnchangedFrame(benchmark::State& state) {
    App app;
    AddScreen(app.stage.Root());
    app.Frame();
    // The empty change leaves the cost of a frame in which nothing differs from the one before,
    // apart from the clock.
    MeasureFrames(state, app, [] {});
}
BENCHMARK(UnchangedFrame)->Unit(benchmark::kMicrosecond);

void LayOutText(benchmark::State& state) {
    TextLayout text;
    int i = 0;
    for (auto _ : state) {
        // The running number makes each text differ from the last, so that no iteration sets the
        // same markup twice in a row.
        text.SetMarkup("Elegiremos lecciones que te <b>sirvan</b> desde la semana " + std::to_string(i++),
                       {.size = 16, .lineHeight = 24});
        text.SetWidth(200);
        benchmark::DoNotOptimize(text.Size());
    }
}
BENCHMARK(LayOutText)->Unit(benchmark::kMicrosecond);

void MoveOneLetter(benchmark::State& state) {
    TextLayout text;
    text.SetMarkup("Elegiremos lecciones que te <b>sirvan</b> desde la primera semana",
                   {.size = 16, .lineHeight = 24});
    text.SetWidth(200);
    int i = 0;
    for (auto _ : state) {
        // Markup and width are set once, outside the loop; only the look at index 3 changes. Its
        // offset grows by 0.1 an iteration up to 9.9 and then falls back to 0.
        text.SetLook(3, {.offset = {0, float(++i % 100) / 10}});
        benchmark::DoNotOptimize(text.Draw(2).left);
    }
}
BENCHMARK(MoveOneLetter)->Unit(benchmark::kMicrosecond);

} // namespace
