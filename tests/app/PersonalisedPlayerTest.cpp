/*
 * Lets the AutomaticPlayer work the app and checks how far it gets, mainly by counting the
 * requests that start an exercise. Play comes first in each test: it builds the app, logs in and
 * then creates the player. After that the tests only let time pass and never tap anything
 * themselves.
 */
#include "AutomaticPlayer.h"
#include "ProgrammeLearner.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::IsEmpty;

/// The automatic player takes over from the login on.
struct PersonalisedPlayer : testing::Test {
    void Play(const std::string& learnerKey, float dashboardWait) {
        learner.Build(debugBuild);
        learner.LogIn(learnerKey);
        player.emplace(learner, dashboardWait);
    }
    size_t LessonsBegun() { return sandbox.Requests("/start-exercise").size(); }

    Sandbox sandbox;
    ProgrammeLearner learner{sandbox};
    // Empty until Play. Declared after the learner it works on, so it is destroyed before it.
    std::optional<AutomaticPlayer> player;
};

TEST_F(PersonalisedPlayer, PlaysThroughADayIntoTheNextOne) {
    Play("v3-lesson", 5);
    EXPECT_TRUE(learner.AdvanceUntil([&] { return LessonsBegun() == 3; }, 300)) << learner.Describe();
    EXPECT_TRUE(learner.WaitFor("Día de práctica 18")) << learner.Describe();
    EXPECT_EQ(player->stops, 0);
}

TEST_F(PersonalisedPlayer, WaitsForTheEndOfACelebration) {
    Play("v3-week", 0);
    // The second start shows that the player got past the celebration although it was given no
    // waiting time on the dashboard.
    EXPECT_TRUE(learner.AdvanceUntil([&] { return LessonsBegun() == 2; }, 300)) << learner.Describe();
    EXPECT_TRUE(learner.WaitFor("Día de práctica 22")) << learner.Describe();
}

TEST_F(PersonalisedPlayer, PlaysTheFirstWeekIntoTheWholeProgramme) {
    Play("v7-day", 1);
    EXPECT_TRUE(learner.WaitFor("Día de práctica 8", 600)) << learner.Describe();
    EXPECT_TRUE(learner.AdvanceUntil([&] { return LessonsBegun() == 8; }, 300)) << learner.Describe();
    EXPECT_EQ(player->stops, 0);
}

TEST_F(PersonalisedPlayer, ReadsThePagesAmongTheLessons) {
    Play("v5-week-one", 1);
    constexpr size_t lessonsOfTheWeek = 10;
    // An eleventh start lies beyond the ten lessons of the week, so the player must have got past
    // the pages among them.
    EXPECT_TRUE(learner.AdvanceUntil([&] { return LessonsBegun() > lessonsOfTheWeek; }, 1200))
        << learner.Describe();
    EXPECT_EQ(player->stops, 0);
}

} // namespace
} // namespace Tavro
