/*
 * Checks how Describe turns a program level into the Spanish texts and the tick state that the
 * page shows. Each test walks a table of cases, fills a model item with English templates and
 * numbers, and compares the result with the expected wording. The translations come from the
 * localisation context that the fixture takes out of its stage.
 */
#include "dashboard/personalised/LevelDescription.h"

#include "core/localisation/LocalizationContext.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using Status = UserProgramItemStatus;

struct Levels : testing::Test {
    ToolkitStage stage;
    // Refers into the container of the stage, so it must stay declared after it: members are
    // initialised in that order.
    const LocalizationContext& texts = *stage.container.Get<LocalizationContext>();
};

TEST_F(Levels, OfTheFirstVersion) {
    struct Case {
        const char* description;
        bool first;
        const char *days, *preview, *rest;
    };
    // The days vanish only for a first level without further paragraphs. The split falls at the
    // first blank line, so later ones stay inside the rest.
    for (auto& [description, first, days, preview, rest] :
         {Case{"Pides.\n\nPagas.\n\nTe vas.", true, "Días 1 a 42", "Pides.", "Pagas.\n\nTe vas."},
          {"Pides.", true, "", "Pides.", ""},
          {"Pides.", false, "Días 1 a 42", "Pides.", ""}}) {
        auto level = Describe(UserProgramItem{.title = "The {0} level",
                                              .practiceDays = "Days {0}",
                                              .description = description,
                                              .firstPracticeDay = 1,
                                              .lastPracticeDay = 42,
                                              .userLevel = UserLevel::Basic},
                              first, texts);
        EXPECT_EQ(level.title, "Nivel básico");
        EXPECT_EQ(level.days, days);
        EXPECT_EQ(level.preview, preview);
        EXPECT_EQ(level.rest, rest);
        EXPECT_TRUE(level.hasTick);
        EXPECT_FALSE(level.done);
    }
}

TEST_F(Levels, InDetail) {
    struct Case {
        const char* weeks;
        bool first;
        Status status;
        const char* shown;
        bool done;
    };
    // Being first counts as done even while the status is InProgress. An empty weeks template
    // gives empty days and takes the tick away, yet the level can still be done.
    for (auto& [weeks, first, status, shown, done] :
         {Case{"Weeks {0} to {1}", false, Status::InProgress, "Semanas 1 a 6", false},
          {"Weeks {0} to {1}", false, Status::Completed, "Semanas 1 a 6", true},
          {"Weeks {0} to {1}", true, Status::InProgress, "Semanas 1 a 6", true},
          {"", false, Status::Completed, "", true}}) {
        auto level = Describe(UserProgramV3DetailItem{.practiceWeeks = weeks,
                                                      .description = "Hasta {0}\n\nY más",
                                                      .firstPracticeWeek = 1,
                                                      .lastPracticeWeek = 6,
                                                      .status = status,
                                                      .userLevel = UserLevel::Basic},
                              first, texts);
        EXPECT_EQ(level.days, shown);
        EXPECT_EQ(level.hasTick, *shown != 0);
        EXPECT_EQ(level.done, done);
        EXPECT_EQ(level.preview, "Hasta básico");
    }
}

} // namespace
} // namespace Tavro::UI
