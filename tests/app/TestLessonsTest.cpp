/*
 * Takes a level test as one learner and checks what happens around its sections: leaving one
 * halfway, getting no first item, and taking many in a row. Each test has a sandbox of its own and
 * moves on with TakeUntil, which plays until a condition holds.
 */
#include "RepeatSection.h"

using namespace Tavro;

namespace {

TEST(TestLessons, ALessonThatWasLeftGoesOnWhereItStopped) {
    Sandbox sandbox;
    LevelTestTaker taker(sandbox);
    taker.Begin("hugo");
    // With one result given, the item compared is no longer the first, so a section that began
    // anew would be noticed.
    taker.TakeUntil([&] { return taker.Results().size() == 1; });
    taker.Advance(2);
    std::string left = *taker.ExerciseShown()->Results()->sessionItemId;
    taker.Tap("Back");
    taker.Advance(3);
    ASSERT_EQ(taker.ActiveScene(), Scene::StartingLevelSceneV2) << taker.Describe();
    taker.TakeUntil([&] { return taker.ActiveScene() == Scene::ExerciseSceneSltV4; });
    taker.Advance(2);
    EXPECT_EQ(taker.ExerciseShown()->Results()->sessionItemId, left);
}

TEST(TestLessons, AFirstItemThatNeverComesLeadsBackToTheDashboard) {
    Sandbox sandbox;
    LevelTestTaker taker(sandbox);
    taker.Begin("hugo");
    taker.TakeUntil([&] { return taker.CanTap("Vocabulario"); });
    // Set only now, so that the requests needed to get here aren't refused.
    for (int i = 0; i < 3 * everyAttempt; ++i)
        sandbox.Next("/exercise", {.status = 500});
    taker.TakeUntil([&] { return taker.Sees("Algo salió mal"); });
    taker.Tap("Continuar");
    taker.Advance(2);
    EXPECT_TRUE(taker.CanTap("Vocabulario")) << taker.Describe();
}

TEST(TestLessons, SectionsLeaveNothingBehind) {
    Sandbox sandbox;
    LevelTestTaker taker(sandbox);
    taker.Begin("hugo");
    RepeatSection(taker);
    // The first run may leave lasting traces, so the second is the measure. Three more follow, and
    // the sixth must equal it.
    auto second = RepeatSection(taker);
    for (int i = 0; i < 3; ++i)
        RepeatSection(taker);
    EXPECT_EQ(RepeatSection(taker), second);
}

} // namespace
