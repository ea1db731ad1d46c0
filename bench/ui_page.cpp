#include "Frames.h"
#include "engine/scene/Factory.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/controls/OptionButton.h"
#include "ui/controls/Switch.h"
#include "ui/overlays/PopoverGrammarTip.h"
#include "ui/screens/SlidingScreenContainer.h"
#include "ui/testing/ToolkitStage.h"

namespace Tavro::UI {
namespace {

constexpr int rows = 15; // of four components each

class FullPage : public Screen {
    void Look(Build b) override {
        Build list = b.Scroll({.padding = Edges::All(20), .gap = 10});
        for (int i = 0; i < rows; ++i) {
            list.Add<ButtonText>(ButtonType::Basic).SetData({.text = "Escuchar otra vez"});
            list.Add<OptionButton>(OptionButton::Template::Wide).SetData({.text = "a little garlic"});
            list.Add<SwitchBasicText>().SetData({.text = "Efectos de sonido"});
            list.Add<InputFieldPrimaryGeneric>().SetData({.label = "Nombre"});
        }
    }
};

/// Made, laid out and drawn. Budget: 16 ms.
void FirstPicture(benchmark::State& state) {
    ToolkitStage stage;
    Build root(stage.Root());
    for (auto _ : state) {
        auto& page = root.Add<FullPage>();
        DrawFrame(stage.stage);
        state.PauseTiming();
        page.node.Destroy();
        DrawFrame(stage.stage);
        state.ResumeTiming();
    }
}
BENCHMARK(FirstPicture)->Unit(benchmark::kMillisecond);

/// One frame while one full page slides over another. Budget: 4 ms.
void SlideFrame(benchmark::State& state) {
    ToolkitStage stage;
    Build root(stage.Root());
    auto& container = root.Add<SlidingScreenContainer>();
    container.SetInitialScreen(root.Add<FullPage>());
    Screen* next = &root.Add<FullPage>();
    stage.Advance();
    for (auto _ : state) {
        state.PauseTiming();
        if (stage.stage.input.Enabled()) next = container.MoveToScreen(*next).Get();
        stage.device.clock.Advance(TestStage::frameSeconds);
        state.ResumeTiming();
        DrawFrame(stage.stage);
    }
}
BENCHMARK(SlideFrame)->Unit(benchmark::kMillisecond);

/// One frame while a sheet slides over a full page, or away again. Budget: 4 ms.
void SheetFrame(benchmark::State& state) {
    ToolkitStage stage;
    auto& page = Build(stage.Root()).Add<FullPage>();
    auto& sheet = stage.container.Get<Factory<PopoverGrammarTip>>()->Create(page.node);
    sheet.SetData({.tip = Model::Make(Model::Tip{.title = "Artículos", .example = "a little garlic"})});
    stage.Advance();
    for (auto _ : state) {
        state.PauseTiming();
        if (stage.stage.motion.TweenCount() == 0) sheet.IsShown() ? sheet.Hide() : sheet.Show();
        stage.device.clock.Advance(TestStage::frameSeconds);
        state.ResumeTiming();
        DrawFrame(stage.stage);
    }
}
BENCHMARK(SheetFrame)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro::UI
