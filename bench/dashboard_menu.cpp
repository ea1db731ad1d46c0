/*
 * Times the drawing of single frames while the side menu slides beside a page of thirty buttons in
 * a scroll list. Stepping the clock and turning the menu round happen while timing is paused, so
 * only DrawFrame is counted.
 */
#include "Frames.h"
#include "core/device/ExternalUrls.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "ui/controls/ButtonText.h"
#include "ui/testing/ToolkitStage.h"

namespace Tavro::UI {
namespace {

/// One frame while the side menu pushes a full page aside, or goes again. Budget: 4 ms.
void MenuFrame(benchmark::State& state) {
    ToolkitStage stage;
    stage.container.Bind<ExternalUrls>().One();
    Build page = Build(stage.Root()).Box();
    page.Fill(Plate::airPage);
    Build list = page.Scroll({.padding = Edges::All(20), .gap = 10});
    for (int i = 0; i < 30; ++i)
        list.Add<ButtonText>(ButtonType::Basic).SetData({.text = "Escuchar otra vez"});
    auto& menu = Build(stage.Root()).Add<ScreenDashboardMenu>(page);
    stage.Advance();
    for (auto _ : state) {
        state.PauseTiming();
        // A tween count of zero means that the last slide has ended. Only then is the menu turned
        // round: hidden if its node is active, shown if not.
        if (stage.stage.motion.TweenCount() == 0) menu.node.ActiveSelf() ? menu.Hide() : menu.Show();
        stage.device.clock.Advance(TestStage::frameSeconds);
        state.ResumeTiming();
        DrawFrame(stage.stage);
    }
}
BENCHMARK(MenuFrame)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro::UI
