/*
 * Checks the steps that lead from a learner's level to the highest one, first as plain data from
 * StepsOfPromise, with their marks and places, then as drawn by the widget for six levels in turn.
 * Ways reduces the steps to what the first test compares.
 */
#include "onboarding/widgets/ProgramPromise.h"

#include "media/testing/MediaStage.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum Model::UserLevel;
using enum PromiseStep::Mark;

/// Level and mark of each step.
auto Ways(Model::UserLevel from) {
    std::vector<std::pair<Model::UserLevel, PromiseStep::Mark>> way;
    for (auto& step : StepsOfPromise(from))
        way.emplace_back(step.level, step.mark);
    return way;
}

TEST(StepsOfPromise, LeadFromTheLearnersLevelToTheHighest) {
    EXPECT_THAT(Ways(Beginner), ElementsAre(std::pair(Beginner, Learner), std::pair(Basic, Level),
                                            std::pair(Intermediate, Level),
                                            std::pair(Upperintermediate, Level), std::pair(Advanced, Goal)));
    // Elementary has no step of its own: the way begins at Basic, and no step has the Learner
    // mark.
    EXPECT_THAT(Ways(Elementary),
                ElementsAre(std::pair(Basic, Level), std::pair(Intermediate, Level),
                            std::pair(Upperintermediate, Level), std::pair(Advanced, Goal)));
    EXPECT_THAT(Ways(Upperintermediate),
                ElementsAre(std::pair(Upperintermediate, Learner), std::pair(Advanced, Goal)));
    // At the top the way still has two steps, and again none is marked Learner.
    EXPECT_THAT(Ways(Advanced), ElementsAre(std::pair(Upperintermediate, Level), std::pair(Advanced, Goal)));
}

TEST(StepsOfPromise, StandAtEqualDistancesOnOneLine) {
    auto steps = StepsOfPromise(Beginner);
    EXPECT_EQ(steps.front().place, Vec2(-149, -62));
    // Of five steps this is the middle one, so it lies halfway between the ends: (-149 + 140) / 2
    // is -4.5 and (-62 + 57.5) / 2 is -2.25.
    EXPECT_EQ(steps[2].place, Vec2(-4.5f, -2.25f));
    EXPECT_EQ(steps.back().place, Vec2(140, 57.5f));
}

/// Also those of a learner who is at the top and begins one below.
TEST(ProgramPromise, EveryNameHasItsPlace) {
    MediaStage stage;
    auto& promise = Build(stage.Root()).Add<ProgramPromise>();
    for (auto level : {Beginner, Elementary, Basic, Intermediate, Upperintermediate, Advanced}) {
        // The same widget is filled again for each level, so steps left over from the level before
        // would show in the count below: 3 + 5 things for Beginner, but 3 + 2 for Advanced.
        promise.SetData({"Septiembre", "Mar", "18 meses", level});
        stage.Advance();
        EXPECT_THAT(Flaws(stage.Root()), IsEmpty()) << Name(level);
        EXPECT_THAT(Overlaps(stage), IsEmpty()) << Name(level);
        // The month was given as "Septiembre" and has to be shortened.
        EXPECT_TRUE(stage.Sees("Sep"));
        EXPECT_EQ(stage.Things().size(), 3 + StepsOfPromise(level).size()) << stage.Describe();
        stage.Shot("promise-from-" + Name(level) + ".png");
    }
}

} // namespace
} // namespace Tavro::UI
