#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "placement/widgets/LogoProgressAnimationController.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

struct LogoProgressTest : testing::Test {
    LogoProgressTest() {
        Build page(stage.Root());
        page.Fill({.fill = Colours::white});
        logo = page.At(32, 140, Space::textWidth, 196).Add<LogoProgressAnimationController>();
    }
    float NameAlpha() { return logo->node.FindChild("wordmark")->Get<Picture>()->Alpha(); }

    ToolkitStage stage;
    Handle<LogoProgressAnimationController> logo;
};

TEST(LogoPercentageAndFill, ShowsWhatLiesBetweenNothingAndAll) {
    ToolkitStage stage;
    auto& fill = Build(stage.Root()).Add<LogoPercentageAndFill>();
    struct {
        float percentage;
        const char* text;
        float height;
    } cases[] = {
        {1.2f, "100%", 120}, {-0.5f, "0%", 0}, {0.999f, "99%", 119.88f}, {1, "100%", 120}, {0.5f, "50%", 60}};
    for (auto& [percentage, text, height] : cases) {
        fill.SetPercentageAndFill(percentage);
        stage.Advance();
        EXPECT_TRUE(stage.Sees(text)) << percentage;
        EXPECT_NEAR(fill.node.FindChild("Filled")->rect.Height(), height, 0.01f);
        EXPECT_EQ(fill.GetPercentage(), percentage);
    }
}

TEST_F(LogoProgressTest, FillsThenTurnsIntoTheNameThenTells) {
    int done = 0;
    logo->SetData([&] { ++done; });
    stage.Advance(0.5f);
    stage.Shot("logo-1.png");
    EXPECT_EQ(NameAlpha(), 0);
    stage.Advance(0.45f);
    EXPECT_EQ(NameAlpha(), 0);
    stage.Advance(0.55f);
    stage.Shot("logo-2.png");
    EXPECT_GT(NameAlpha(), 0);
    EXPECT_EQ(done, 0);
    stage.Advance(0.6f);
    stage.Shot("logo-3.png");
    EXPECT_EQ(NameAlpha(), 1);
    EXPECT_FALSE(stage.Sees("100%"));
    EXPECT_EQ(done, 1);
}

TEST_F(LogoProgressTest, WhoeverIsToldMayTakeItAway) {
    logo->SetData([&] { logo->node.Destroy(); });
    stage.Advance(3);
    EXPECT_FALSE(logo);
}

TEST_F(LogoProgressTest, DoneAtOnceEndsWhatRuns) {
    int done = 0;
    logo->SetData([&] { ++done; });
    stage.Advance(0.3f);
    logo->MarkAsDone();
    stage.Advance(3);
    EXPECT_EQ(NameAlpha(), 1);
    EXPECT_EQ(done, 0);

    auto& title = logo->node.Add<Engine::Group>();
    logo->titleGroup = title;
    logo->SetData([] {});
    EXPECT_EQ(title.Alpha(), 1);
    logo->MarkAsDone();
    EXPECT_EQ(title.Alpha(), 0);
}

} // namespace
} // namespace Tavro::UI
