// What a frame costs to draw, without a scene: only the painter, the compositor and texts.
#include "engine/draw/Compositor.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Painter.h"
#include "engine/text/TextLayout.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

using namespace Engine;

namespace {

constexpr float density = 2;
constexpr Rect canvas{0, 0, 375, 812};

/// Some 200 things, 60 of them texts, as on a busy dashboard.
class Screen {
public:
    Screen() {
        for (int i = 0; i < 60; ++i) {
            TextLayout& text = texts.emplace_back();
            text.SetMarkup("Lección " + std::to_string(i) + ": en el <b>café</b>",
                           {.size = 14, .lineHeight = 20, .colour = Colour::Hex(0x646774)});
            text.SetWidth(150);
        }
    }

    void Draw(Painter& painter) const {
        painter.Box(canvas, Colour::Hex(0xF3F8FF));
        Shadow low{2, 8, Colour::Hex(0x29324A, 0.1f)};
        for (int i = 0; i < 60; ++i) {
            float x = 20 + float(i % 2) * 170, y = 780 - float(i / 2) * 26;
            if (i % 6 == 0)
                painter.Box({20, y - 60, 335, 72}, BoxStyle{.corners = Corners::All(20), .shadow = low});
            painter.Circle({x, y - 10}, 9, Colour::Hex(0xE0EFFF));
            painter.Icon("volume_up", {x, y - 10}, 14, Colour::Hex(0x007AFF));
            painter.Text(texts[size_t(i)], {x + 14, y});
        }
        for (int i = 0; i < 10; ++i)
            painter.Box({20, 40 + float(i) * 60, 300, 8}, Colour::Hex(0x127AFC), Corners::Round());
    }

private:
    std::vector<TextLayout> texts;
};

void Slide(benchmark::State& state) {
    Screen left, right;
    Compositor compositor(750, 1624);
    std::vector<double> times;
    int frame = 0;
    for (auto _ : state) {
        auto start = std::chrono::steady_clock::now();
        Painter painter(canvas, density);
        float x = -375.f * float(frame++ % 18) / 18;
        painter.PushTransform(Transform::Move({x, 0}));
        left.Draw(painter);
        painter.Pop();
        painter.PushTransform(Transform::Move({x + 375, 0}));
        right.Draw(painter);
        painter.Pop();
        compositor.Show(painter.Take());
        times.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::sort(times.begin(), times.end());
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["p99_ms"] = times[times.size() * 99 / 100];
}
BENCHMARK(Slide)->Unit(benchmark::kMillisecond);

void SameFrameAgain(benchmark::State& state) {
    Screen screen;
    Compositor compositor(750, 1624);
    for (auto _ : state) {
        Painter painter(canvas, density);
        screen.Draw(painter);
        compositor.Show(painter.Take());
    }
}
BENCHMARK(SameFrameAgain)->Unit(benchmark::kMicrosecond);

void LayOutText(benchmark::State& state) {
    TextLayout text;
    int i = 0;
    for (auto _ : state) {
        text.SetMarkup("Elegiremos lecciones que te <b>sirvan</b> desde la semana " + std::to_string(i++),
                       {.size = 16, .lineHeight = 24});
        text.SetWidth(200);
        benchmark::DoNotOptimize(text.Size());
    }
}
BENCHMARK(LayOutText)->Unit(benchmark::kMicrosecond);

void DrawText(benchmark::State& state) {
    TextLayout text;
    text.SetMarkup("Elegiremos lecciones que te <b>sirvan</b> desde la primera semana",
                   {.size = 16, .lineHeight = 24});
    text.SetWidth(200);
    int i = 0;
    for (auto _ : state) {
        text.SetLook(3, {.alpha = float(++i % 100) / 100});
        benchmark::DoNotOptimize(text.Draw(density).left);
    }
}
BENCHMARK(DrawText)->Unit(benchmark::kMicrosecond);

} // namespace
