#include "ProgrammeLearner.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::IsEmpty;

/// One lesson, and what it changes in front of the learner.
struct Way {
    const char* learner;
    std::string before;               ///< on the first page
    std::vector<std::string> changes; ///< told one after the other
    std::string button;               ///< that leads on
    std::string after;                ///< on the page behind it
};
void PrintTo(const Way& way, std::ostream* out) {
    *out << way.learner;
}

struct PersonalisedJourney : testing::TestWithParam<Way> {};

TEST_P(PersonalisedJourney, ALessonIsCountedAndItsChangeTold) {
    auto& way = GetParam();
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    learner.Begin(way.learner);
    auto shot = [&](const char* when) { learner.Shot("programme/" + std::string(way.learner) + when); };
    EXPECT_TRUE(learner.Sees(way.before)) << learner.Describe();
    shot("-1-before.png");

    learner.TakeNextLesson();
    learner.Advance(0.4f);
    shot("-2-back.png");
    for (auto& change : way.changes)
        EXPECT_TRUE(learner.WaitFor(change)) << change << "\n" << learner.Describe();
    learner.Advance(3);
    shot("-3-told.png");
    learner.Advance(6);
    shot("-4-at-rest.png");

    if (!way.button.empty()) {
        ASSERT_TRUE(learner.Sees(way.button)) << learner.Describe();
        learner.Tap(way.button);
        learner.Advance(4);
    }
    EXPECT_TRUE(learner.Finds(way.after)) << learner.Describe();
    shot("-5-after.png");
    if (learner.NextLesson()) {
        learner.OpenNextLesson();
        EXPECT_TRUE(learner.WaitFor("¡Vamos!")) << learner.Describe();
        shot("-6-next.png");
    }
    EXPECT_THAT(learner.Errors(), IsEmpty());
}

TEST(PersonalisedDashboard, DoesNotTakeBackWhoScrollsOn) {
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    learner.Begin("v3-level");
    learner.TakeNextLesson();
    learner.Advance(7); // the level's badge is filled
    learner.DragFrom({0, 0}, {0, 200});
    learner.Advance(4);
    EXPECT_TRUE(learner.Sees("Básico")) << learner.Describe();
    EXPECT_FALSE(learner.Sees("Ir a la siguiente semana"));
}

const std::string nextDay = "Ir al siguiente día", nextWeek = "Ir a la siguiente semana";

INSTANTIATE_TEST_SUITE_P(
    , PersonalisedJourney,
    testing::Values(
        Way{"ana", "Día de práctica 17", {"¡Día de práctica completado!"}, nextDay, "Día de práctica 18"},
        Way{"v3-lesson", "Día de práctica 17", {}, "", "Día de práctica 17"},
        Way{"v3-day", "Día de práctica 18", {"¡Día de práctica completado!"}, nextDay, "Día de práctica 19"},
        Way{"v3-week", "Semana de práctica 3", {"¡Semana completada!"}, nextWeek, "Semana de práctica 4"},
        Way{"v3-level", "Semana de práctica 6", {"¡Semana completada!"}, nextWeek, "Semana de práctica 7"},
        Way{"v3-programme", "Semana de práctica 24", {"¡Semana completada!"}, "", "Día de práctica 168"},
        Way{"lucia-day-17", "Día de práctica 17", {}, "", "Día de práctica 17"},
        Way{"mateo", "Tu primera semana", {}, "", "Tu primera semana"},
        Way{"v7-lesson", "Día 2", {}, "", "Día 2"},
        Way{"v7-day", "Día 2", {"¡Día de práctica completado!"}, nextDay, "Día 3"}),
    [](auto& info) { return TestName(info.param.learner); });

} // namespace
} // namespace Tavro
