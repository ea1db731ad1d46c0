#include "devtools/playground/Playground.h"

#include "devtools/playground/Pages.h"
#include "devtools/playground/ScreenUiComponents.h"
#include "ui/testing/ToolkitStage.h"

namespace Tavro::UI::Playground {
namespace {

constexpr float untilAllStandsStill = 1;

class SamplePage : public Screen {
public:
    explicit SamplePage(const Page& page) : page(page) {}

private:
    void Look(Build b) override { page.build(b); }
    const Page& page;
};

} // namespace

void SaveShots(const std::filesystem::path& folder) {
    ToolkitStage stage;
    auto shoot = [&](const std::string& name, Screen& screen) {
        stage.Advance(untilAllStandsStill);
        stage.Shot(std::filesystem::absolute(folder / (name + ".png")));
        screen.node.Destroy();
    };
    Build root(stage.Root());
    shoot("first", root.Add<ScreenUiComponents>());
    for (const Page& page : Pages())
        shoot(page.name, root.Add<SamplePage>(page));
}

} // namespace Tavro::UI::Playground
