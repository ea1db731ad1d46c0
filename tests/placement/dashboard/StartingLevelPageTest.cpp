/*
 * Builds StartingLevelPage from a dashboard, a state, a version and the id of the part started
 * last, and checks what it works out, without drawing anything. PartsOnDays() makes the dashboard,
 * and Read() turns the resulting days into one line that a table of cases can compare. Part ids
 * count up from 0 here, so the state's step is also the position of the part that is due.
 */
#include "placement/dashboard/StartingLevelPage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;

Ref<StartingLevelDashboard> PartsOnDays(std::vector<int> days) {
    auto dashboard = Make(StartingLevelDashboard{
        .postInfo = Make(StartingLevelDashboardText{.title = "still open"}),
        .endInfo = Make(StartingLevelDashboardText{.title = "level found"}),
    });
    for (int day : days)
        dashboard->dashboardItems.Add(
            Make(StartingLevelDashboardItem{.id = int(dashboard->dashboardItems.size()), .groupId = day}));
    return dashboard;
}

/// "1: x x | 2: ! - -": done, current and locked parts of each day.
std::string Read(const StartingLevelPage& page) {
    std::string text;
    for (auto& day : page.days) {
        text += (text.empty() ? "" : " | ") + std::to_string(day.number) + ":";
        // Completed is asked first, so a part that is both completed and locked reads as x.
        for (auto& part : day.parts)
            text += part.completed ? " x" : part.locked ? " -" : " !";
    }
    return text;
}

TEST(StartingLevelPage, ListsWhatIsDoneAndWhatComesNext) {
    struct Case {
        int version, step;
        bool levelFound;
        std::string parts;
        bool finished;
        std::string footer, hint;
    };
    // The footer goes by levelFound, not by finished: version 4 at step 3 has found the level and
    // goes on, while at step 5 it is finished with the level still open. In version 2 a found
    // level ends the test, and at step 3 the parts 3 and 4 are no longer listed.
    for (auto& c : std::vector<Case>{
             {2, -1, false, "1: ! - | 2: - - | 3: -", false, "still open", "Read now"},
             {2, 0, false, "1: ! - | 2: - - | 3: -", false, "still open", "Read now"},
             {2, 2, false, "1: x x | 2: ! - | 3: -", false, "still open", "Tap to begin"},
             {2, 3, true, "1: x x | 2: x", true, "level found", "Tap to begin"},
             {2, 0, true, "", true, "level found", "Tap to begin"},
             {4, 3, true, "1: x x | 2: x ! | 3: -", false, "level found", "Tap to begin"},
             {4, 5, false, "1: x x | 2: x x | 3: x", true, "still open", "Tap to begin"},
             {8, 9, true, "1: x x | 2: x x | 3: x", true, "level found", "Tap to start"},
         }) {
        auto state = Make(StartingLevelState{.step = c.step, .levelFound = c.levelFound});
        StartingLevelPage page(PartsOnDays({1, 1, 2, 2, 3}), state, c.version, -1);
        SCOPED_TRACE(c.parts + " in version " + std::to_string(c.version));
        EXPECT_EQ(Read(page), c.parts);
        EXPECT_EQ(page.finished, c.finished);
        EXPECT_EQ(page.current == StartingLevelPage::none, c.finished);
        EXPECT_EQ(page.footer.title, c.footer);
        EXPECT_EQ(page.hint, c.hint);
    }
}

TEST(StartingLevelPage, HandsOverAfterThePartThatWasStartedLast) {
    struct Case {
        int selected, step, justDone;
    };
    // A part is just done when it was selected and the step is now one higher, as with 2 before 3.
    // With 3 before 3 it was left unfinished. In the last case -1 is one less than 0 too, but it
    // means that no part was selected.
    for (auto& c : std::vector<Case>{{-1, 3, -1}, {2, 3, 2}, {3, 3, -1}, {0, 1, 0}, {4, 5, 4}, {-1, 0, -1}}) {
        auto state = Make(StartingLevelState{.step = c.step});
        StartingLevelPage page(PartsOnDays({1, 1, 2, 2, 3}), state, 8, c.selected);
        EXPECT_EQ(page.justDone, c.justDone) << c.selected << " before " << c.step;
    }
}

TEST(StartingLevelPage, NamesTheLevelThatWasFound) {
    auto state = Make(StartingLevelState{});
    // Captures state by reference, so the later calls see what is added below. Version 1 then
    // takes the level from the result goal, version 4 from userLevel.
    auto level = [&](int version) { return StartingLevelPage(nullptr, state, version, -1).level; };
    EXPECT_EQ(level(1), "basic");
    EXPECT_EQ(level(4), "basic");
    state->userLevel = UserLevel::Upperintermediate;
    state->resultGoals.Add(Make(StartingLevelResultGoal{.level = "elementary"}));
    EXPECT_EQ(level(1), "elementary");
    EXPECT_EQ(level(4), "upperintermediate");
}

TEST(StartingLevelPage, StandsGapsInTheData) {
    for (int version : {1, 4, 8}) {
        EXPECT_FALSE(StartingLevelPage(nullptr, nullptr, version, 3).finished);
        // The part of day 1 comes after one of day 2 and is listed with it, the null item is left
        // out, and without a state the first part is the current one. A missing dashboard isn't
        // finished, but an empty one is.
        auto dashboard = PartsOnDays({2, 1});
        dashboard->dashboardItems.Add(nullptr);
        dashboard->postInfo = nullptr;
        EXPECT_EQ(Read(StartingLevelPage(dashboard, nullptr, version, 3)), "2: ! -");
        EXPECT_TRUE(StartingLevelPage(PartsOnDays({}), nullptr, version, 3).finished);
    }
}

} // namespace
} // namespace Tavro::UI
