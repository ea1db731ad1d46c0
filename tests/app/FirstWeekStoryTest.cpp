#include "Looks.h"
#include "ProgrammeLearner.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::IsEmpty;

/// A lesson of the first week, and how the page tells what it has changed.
struct Story {
    const char* learner;
    int lessons;
    std::vector<std::string> steps; ///< seen one after the other
};

struct FirstWeekStory : testing::TestWithParam<Story> {};

/// Every tenth of a second is also saved as a picture: `montage` makes a sheet of them.
TEST_P(FirstWeekStory, CanBeFollowedInEveryFrame) {
    auto& story = GetParam();
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    TakeScreen(learner, 667);
    learner.Begin(story.learner);
    for (int i = 0; i < story.lessons; ++i) {
        learner.Advance(5); // the one before is told
        learner.TakeNextLesson();
    }
    learner.Advance(0.4f); // the lesson's page is gone

    size_t told = 0;
    for (int frame = 0; frame < 90; ++frame) {
        learner.Advance(0.1f);
        char name[80];
        std::snprintf(name, sizeof name, "shots/programme/story-%s-%02d.png", story.learner, frame);
        learner.Shot(std::filesystem::path(TAVRO_BUILD_DIR) / name);
        EXPECT_THAT(UI::Overlaps(learner), IsEmpty()) << name;
        if (told < story.steps.size() && learner.Sees(story.steps[told])) ++told;
    }
    EXPECT_EQ(told, story.steps.size()) << learner.Describe();
}

INSTANTIATE_TEST_SUITE_P(
    , FirstWeekStory,
    testing::Values(
        // All days stand on one page: it comes back to the next one.
        Story{"mateo", 2, {"Habla", "Semana de práctica 1", "La cocina", "¡Vamos!"}},
        Story{"v7-lesson", 1, {"Gramática", "¡Vamos!"}},
        Story{"v7-day", 1, {"Escucha", "Semana de práctica 1", "Ir al siguiente día"}},
        Story{
            "v7-week", 1, {"El tren se retrasó", "Semana de práctica 1", "¡Terminaste tu primera semana!"}}),
    [](auto& info) { return TestName(info.param.learner); });

TEST(FirstWeek, ShowsTheWayToTheNextDayAboveTheFadingEdge) {
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    TakeScreen(learner, 667);
    learner.Begin("v7-day");
    learner.TakeNextLesson();
    learner.Advance(9);
    auto things = learner.Things();
    auto button = std::ranges::find(things, nextDay, &Engine::TestStage::Thing::text);
    ASSERT_NE(button, things.end()) << learner.Describe();
    constexpr float fadeBegins = 60 - 667 / 2.f;
    auto& box = button->node->GetInParents<UI::ButtonBase>()->node.rect;
    EXPECT_GT(box.CanvasCentre().y - box.Height() / 2, fadeBegins);
    learner.Shot("programme/first-week-next-day-667.png");
}

} // namespace
} // namespace Tavro
