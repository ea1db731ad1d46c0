/*
 * Runs the debug auto player against a small lesson of three items on a clock that the tests move
 * by hand. What the lesson sends shows which items were passed, and the stop callback counts how
 * often the player gave up. Each test prepares its settings, calls SwitchOn, then Start, and lets
 * time pass.
 */
#include "../lesson/LessonWorld.h"

#include "core/preferences/UserPreferences.h"
#include "devtools/player/DebugAutoPlayer.h"

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct AutoPlayer : testing::Test {
    AutoPlayer() {
        // Set before the player is made, so the player finds it on even if it looks just once,
        // while being built.
        world.Get<BuildSettings>().isDebugMode = true;
        player = world.container.New<DebugAutoPlayer>();
        world.items = {world.Item("a"), world.Item("b"), world.Item("c")};
    }
    void SwitchOn() {
        world.Get<UserPreferences>().autoPlayExercises.Set(true);
        player->SetAutoplayState([this] { ++stops; });
    }
    LessonWorld world;
    std::shared_ptr<DebugAutoPlayer> player;
    int stops = 0;
};

TEST_F(AutoPlayer, SkipsEachItemAfterTheWait) {
    SwitchOn();
    world.Start(); // shows the first item for almost a second
    EXPECT_THAT(world.sent, IsEmpty());
    // Start has used up almost a second already, so this small step completes the first wait. The
    // next 0.9 seconds are too short for b.
    world.Advance(0.1f);
    EXPECT_THAT(world.sent, ElementsAre("a Correct"));
    world.Advance(0.9f);
    EXPECT_THAT(world.sent, ElementsAre("a Correct"));
    world.Advance(2);
    EXPECT_THAT(world.sent, ElementsAre("a Correct", "b Correct", "c Correct"));
}

TEST_F(AutoPlayer, StopsAtTheModeThatTheTesterWaitsFor) {
    world.Get<UserPreferences>().stopOnExerciseType.Set("Easy");
    SwitchOn();
    world.Start();
    world.Advance(2);
    EXPECT_EQ(stops, 1);
    EXPECT_THAT(world.sent, IsEmpty());
    // Switched on again, it leaves this item behind and stops at the next.
    SwitchOn();
    world.Advance(3);
    EXPECT_EQ(stops, 2);
    EXPECT_THAT(world.sent, ElementsAre("a Correct"));
}

TEST_F(AutoPlayer, AnErrorInTheLogStopsIt) {
    SwitchOn();
    world.Start();
    world.device.console.Error("Something broke");
    world.Advance(2);
    EXPECT_EQ(stops, 1);
    EXPECT_THAT(world.sent, IsEmpty());
}

TEST_F(AutoPlayer, OnlyPlaysInDebugBuilds) {
    world.Get<BuildSettings>().isDebugMode = false;
    // Replaces the fixture's player, which was made while the flag was still on.
    player = world.container.New<DebugAutoPlayer>();
    SwitchOn();
    world.Start();
    world.Advance(2);
    EXPECT_THAT(world.sent, IsEmpty());
}

} // namespace
} // namespace Tavro::UI
