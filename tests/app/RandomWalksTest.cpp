/*
 * Runs random walks from six kinds of start, each with every seed, and expects that the learner
 * can go on afterwards and that nothing was lost, mixed up or logged without a reason. Each case
 * builds its own walk, lets the start bring it to some page, storms for up to 79 deeds and then
 * calms down. The checks read what the walk has gathered.
 */
#include "RandomWalk.h"

namespace Tavro {
namespace {

using testing::IsEmpty;

struct Start {
    const char* name;
    std::vector<std::string> learners;
    std::function<void(RandomWalk&)> begin;
};
void PrintTo(const Start& start, std::ostream* out) {
    *out << start.name;
}

void TalkWithBot(RandomWalk& walk) {
    walk.Begin();
    walk.Learner().Tap("En la cafetería");
    walk.Learner().PlayTo(Model::ExerciseModeType::RoleplayBot, 6);
}
void TakeLevelTest(RandomWalk& walk) {
    walk.Begin();
    size_t steps = size_t(walk.Dice(40));
    walk.Learner().TakeUntil([&] { return walk.Learner().way.size() >= steps || walk.IsOnDashboard(); });
}
/// Half of them come back from a lesson, and hear what it has changed.
void UseProgramme(RandomWalk& walk) {
    walk.Begin();
    walk.Learner().Arrive();
    if (walk.Learner().NextLesson() && walk.Dice(2)) walk.Learner().TakeNextLesson();
}

// The name is also the subject that is hashed into the seed, so renaming a start or changing its
// learners gives other walks for the same seeds.
const std::vector<Start> starts = {
    {"Roleplay", {"rosa"}, TalkWithBot},
    {"LevelTest", {"carmen", "julia", "pablo", "nora", "hugo"}, TakeLevelTest},
    {"LogIn", {"lucia", "ines", "elena"}, [](auto& walk) { walk.Begin(true); }},
    {"Courses", {"lucia", "camila", "valeria"}, [](auto& walk) { walk.Begin(); }},
    {"Programme", {"ana", "v3-day", "v3-week", "lucia-day-17", "v7-quota"}, UseProgramme},
    {"FirstWeek", {"v5-week-one", "mateo", "v7-lesson", "v7-day", "v7-revision", "v7-week"}, UseProgramme}};

// These have found faults.
const std::vector<int> usualSeeds = {104, 116, 117, 119, 136, 9189};

struct RandomWalks : testing::TestWithParam<std::tuple<Start, int>> {};

TEST_P(RandomWalks, EndWithALearnerWhoCanGoOn) {
    auto& [start, seed] = GetParam();
    RandomWalk walk(start.name, seed, start.learners);
    std::string fault;
    // Caught, so that the steps are still printed and the other checks still made when a walk gets
    // stuck.
    try {
        start.begin(walk);
        walk.Storm(walk.Dice(80));
        walk.GoOn();
    } catch (const std::exception& error) {
        fault = error.what();
    }
    SCOPED_TRACE("WALKS=" + std::to_string(seed) + " leads here:\n" + walk.Steps());
    EXPECT_TRUE(fault.empty()) << fault;
    EXPECT_THAT(walk.EndedSessions(), IsEmpty());
    EXPECT_THAT(walk.LostAnswers(), IsEmpty());
    EXPECT_THAT(walk.Strays(), IsEmpty());
    EXPECT_THAT(walk.Faults(), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, RandomWalks,
                         testing::Combine(testing::ValuesIn(starts),
                                          testing::ValuesIn(Engine::Seeds("WALKS", usualSeeds))),
                         [](auto& info) {
                             // Has to be unique and made of letters and digits, as in "LogIn104".
                             return std::get<0>(info.param).name + std::to_string(std::get<1>(info.param));
                         });

} // namespace
} // namespace Tavro
