/*
 * Feeds answers of -1, 0 and 1 to the level test and follows the level, the next lesson and the
 * moment the level counts as found. Each test fills world.state before Enter, because Enter sends
 * it to the program as the backend's answer. Changes made to it afterwards have no effect until
 * the next Enter.
 */
#include "LevelTestWorld.h"

namespace Tavro {
namespace {

using namespace Model;
using enum UserLevel;

// Up to version 3: questions with three answers find one level.

TEST(LevelQuestionsTest, AnswersFindTheLevel) {
    struct Case {
        UserLevel start;
        std::vector<int> answers;
        UserLevel found;
    };
    // An answer moves the level down, keeps it or moves it up. In the fourth row Elementary gets a
    // 0, goes to Basic and back, and its second 0 ends the search. The first two rows end at the
    // top and the bottom of the range.
    for (auto& c : std::vector<Case>{{Basic, {1, 1}, Upperintermediate},
                                     {Beginner, {-1}, Beginner},
                                     {Elementary, {0, 0}, Elementary},
                                     {Elementary, {0, 1, 0, -1, 0}, Elementary},
                                     {Elementary, {1, -1, 1, -1, 1}, Basic}}) {
        LevelTestWorld world;
        world.state->initialLevel = c.start;
        world.Enter("2");
        auto& test = world.First();
        int told = 0;
        for (int answer : c.answers) {
            // Checked before the last answer too, so a row must hold exactly as many answers as
            // the search needs.
            EXPECT_FALSE(test.State()->levelFound);
            test.HandleUserAnswer(answer, [&] { ++told; });
        }
        EXPECT_TRUE(test.State()->levelFound);
        EXPECT_EQ(told, 1);
        EXPECT_EQ(test.GetCurrentLessonLevel(), c.found);
        EXPECT_EQ(test.State()->answers.size(), c.answers.size());
    }
}

TEST(LevelQuestionsTest, EachAnswerLeadsToTheNextLessonOfItsLevel) {
    LevelTestWorld world;
    world.Enter("2");
    auto& test = world.First();
    // Lesson ids are 10 * course + index. Basic starts with 30 in course 3, a 0 leads on to 31,
    // and a 1 moves up to course 4 and its first lesson, 40.
    EXPECT_EQ(test.ChooseLesson().lesson->lessonId, 30);
    test.HandleUserAnswer(0, nullptr);
    EXPECT_EQ(test.ChooseLesson().lesson->lessonId, 31);
    test.HandleUserAnswer(1, nullptr);
    EXPECT_EQ(test.ChooseLesson().lesson->lessonId, 40);
}

TEST(LevelQuestionsTest, GoOnWhereTheyStoppedOnAnotherDay) {
    auto answer = [](const char* text) { return Make(StartingLevelAnswer{.level = Basic, .answer = text}); };
    LevelTestWorld world;
    world.state->userLevel = Basic;
    // Two answers at Basic make 32 the next lesson, and the saved "0" counts towards the two that
    // find a level.
    world.state->answers = {answer("1"), answer("0")};
    world.Enter("1");
    EXPECT_EQ(world.First().ChooseLesson().lesson->lessonId, 32);
    world.First().HandleUserAnswer(0, nullptr); // the second that was just right
    EXPECT_TRUE(world.First().State()->levelFound);

    // The next learner has nothing of it.
    world.Get<AuthenticateUser>().LogOut();
    // One saved answer must give 31. Leftovers of the first learner would lead further on or count
    // the level as found.
    world.state->answers = {answer("0")};
    world.Enter("1");
    EXPECT_EQ(world.First().ChooseLesson().lesson->lessonId, 31);
    EXPECT_FALSE(world.First().State()->levelFound);
}

TEST(LevelQuestionsTest, TheFirstItemIsDoneOnceAlsoWithoutTheIntroduction) {
    for (auto* version : {"2", "8"}) {
        LevelTestWorld world;
        world.Enter(version);
        StartingLevelTestState& test = version[0] == '2' ? world.First() : world.Later();
        ASSERT_EQ(test.State()->step, -1);
        // The step starts at -1, so BeginItem has to bring it to 0 for one increase to end at 1.
        test.BeginItem(0);
        test.IncreaseStep();
        EXPECT_EQ(test.State()->step, 1) << version;
    }
}

TEST(LevelQuestionsTest, WhoeverHasDoneAllItemsHasALevel) {
    LevelTestWorld world;
    world.state->userLevel = Elementary;
    // One past the last item, 6. The step alone makes the level found, since going back one step
    // undoes it while the saved answer stays.
    world.state->step = 7;
    world.state->answers = {Make(StartingLevelAnswer{.level = Basic, .answer = "-1"})};
    world.Enter("2");
    EXPECT_TRUE(world.First().State()->levelFound);
    world.First().DecreaseStep();
    EXPECT_FALSE(world.First().State()->levelFound);
}

} // namespace
} // namespace Tavro
