#include "LessonWorld.h"

using namespace Tavro;
using namespace Tavro::UI;
using testing::ElementsAre;

TEST(LessonLoop, LeadsFromItemToItemAndBack) {
    LessonWorld world;
    world.items = {world.Item("a"), world.Item("b"), world.Item("c")};
    world.Start();
    for (auto* answer : {"right", "wrong", "right"}) {
        ASSERT_TRUE(world.Sees(answer)) << world.Describe();
        world.Tap(answer);
        world.Advance(1);
    }
    EXPECT_THAT(world.sent, ElementsAre("a Correct", "b Incorrect", "c Correct"));
    world.Advance(3);
    EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
}
