#include "LevelTestWorld.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::ElementsAre;

struct TestStateSaverTest : testing::Test {
    TestStateSaverTest() { world.Enter("5"); }

    /// The page that each request holds.
    std::vector<int> SavedPages() const {
        std::vector<int> pages;
        for (auto& save : world.Saves())
            pages.push_back(save->viewId);
        return pages;
    }

    LevelTestWorld world;
    StartingLevelTestStateV2& test = world.Later();
    const char* weeks = R"({"totalPracticeWeekCount":24,"resultLevels":[{"level":"intermediate"}]})";
};

TEST_F(TestStateSaverTest, OneAtATimeEachWithAllThatHasChanged) {
    world.Answer("/slt-state", 200, weeks, 2);
    test.UpdateFlowId(1);
    test.UpdateFlowId(2);
    test.State()->weeklyPracticeDays = 5; // after the last call, and still in the same frame
    world.stage.Advance(1);
    EXPECT_THAT(SavedPages(), ElementsAre(2));
    EXPECT_EQ(world.Saves()[0]->weeklyPracticeDays, 5);

    test.UpdateFlowId(3);
    world.stage.Advance(0.5f);
    test.UpdateFlowId(4);
    world.stage.Advance(0.2f);
    EXPECT_THAT(SavedPages(), ElementsAre(2));
    EXPECT_TRUE(test.Saving().Get());
    world.Answer("/slt-state", 200, "{}");
    world.stage.Advance(1);
    EXPECT_THAT(SavedPages(), ElementsAre(2, 4));
    EXPECT_FALSE(test.Saving().Get());
    EXPECT_EQ(test.State()->resultLevels[0]->level, UserLevel::Intermediate); // an answer without keeps them
}

TEST_F(TestStateSaverTest, ARepeatedOneUndoesNoneThatIsNewer) {
    world.Answer("/slt-state", 200, "{}", 9); // given up after 5 seconds, and may still arrive for 5 more
    world.Answer("/slt-state", 200, "{}");
    test.UpdateFlowId(1);
    world.stage.Advance(3);
    test.UpdateFlowId(2);
    world.stage.Advance(5);
    EXPECT_THAT(SavedPages(), ElementsAre(1, 1));
    world.Answer("/slt-state", 200, "{}");
    world.stage.Advance(3);
    EXPECT_THAT(SavedPages(), ElementsAre(1, 1, 2));
}

TEST_F(TestStateSaverTest, WhoWaitsHearsOfAFailureAndTheNextHasItAll) {
    world.stage.device.http.otherwise = [](auto&) { return Engine::HttpResponse{.status = 500}; };
    test.UpdateFlowId(7);
    test.Complete();
    bool over = false;
    Engine::First<bool>(test.Saving(), [](bool saving) { return !saving; })
        .Subscribe(
            world.life,
            [&](bool) {
                over = true;
                test.State()->weeklyPracticeDays = 5;
                test.Save(); // from within the news
            },
            nullptr);
    EXPECT_FALSE(over);
    world.stage.Advance(5);
    EXPECT_TRUE(over);
    EXPECT_TRUE(test.IsCompleted());

    world.stage.device.http.otherwise = [](auto&) {
        return Engine::HttpResponse{.status = 200, .body = "{}"};
    };
    world.stage.Advance(5);
    EXPECT_TRUE(world.Saves().back()->completed);
    EXPECT_EQ(world.Saves().back()->weeklyPracticeDays, 5);
    EXPECT_FALSE(test.Saving().Get());
}

TEST_F(TestStateSaverTest, NothingOfALearnerWhoLeftReachesTheNext) {
    world.Answer("/slt-state", 200, weeks, 3);
    test.Complete();
    bool over = false;
    Engine::First<bool>(test.Saving(), [](bool saving) { return !saving; })
        .Subscribe(
            world.life, [&](bool) { over = true; }, nullptr);
    world.stage.Advance(0.5f);
    test.UpdateFlowId(9);
    world.Get<AuthenticateUser>().LogOut();
    EXPECT_FALSE(test.IsCompleted());
    EXPECT_FALSE(test.Saving().Get());
    test.UpdateFlowId(10); // a page that is still sliding out

    world.Enter("5");
    world.stage.Advance(5);
    EXPECT_TRUE(world.Saves().empty());
    EXPECT_EQ(test.State()->totalPracticeWeekCount, 0);
    EXPECT_EQ(test.State()->viewId, -1);
    EXPECT_FALSE(over);
}

} // namespace
} // namespace Tavro
