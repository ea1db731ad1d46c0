/*
 * Measures the gap between the two halves of the logo on a test stage: none after a second, more
 * than 50 right after a tap on "Empezar", none again a second later.
 */
#include "app/compose/OpenApp.h"
#include "engine/testing/TestStage.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

TEST(Opening, TheHalvesOfTheMarkMeetAgainWhenAsked) {
    Engine::TestStage stage;
    OpenApp(stage.stage);
    auto apart = [&] {
        auto& root = stage.Root();
        return root.FindChild("logo-right")->rect.CanvasCentre().x -
               root.FindChild("logo-left")->rect.CanvasCentre().x;
    };
    stage.Advance(1);
    EXPECT_EQ(apart(), 0);
    stage.Tap("Empezar");
    EXPECT_GT(apart(), 50);
    stage.Advance(1);
    EXPECT_EQ(apart(), 0);
}

} // namespace
} // namespace Tavro
