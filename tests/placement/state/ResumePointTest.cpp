/*
 * Checks where a learner goes on after a break, given the saved step, page, test index and whether
 * a lesson was under way. Pages() builds a small web of linked pages, and each row of the table
 * lists values that must all lead to the same place. The rows are tried in every combination, once
 * for the versions with questions and once for those with sections.
 */
#include "placement/state/ResumePoint.h"

#include "core/util/Enumeration.h"
#include "model/record/Record.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

using namespace Model;
using enum ResumePoint::Where;

/// The pages' numbers are those that the table speaks of.
SLTDashboardResponse Pages() {
    SLTDashboardResponse test;
    test.startingLevelDashboard = Make(
        StartingLevelDashboard{.introFlowId = 1, .postFlowId = 90, .upperIntermediateProgramSkipId = 95});
    // Part 0 is the only InfoFlow. The pages before the lessons are 30 + part, so 31 to 36 belong
    // to parts 1 to 6.
    for (int part = 0; part <= 6; ++part) {
        using enum StartingLevelDashboardItemItemType;
        test.startingLevelDashboard->dashboardItems.Add(Make(StartingLevelDashboardItem{
            .id = part, .itemType = part == 0 ? InfoFlow : Exercise, .flowId = 15, .preFlowId = 30 + part}));
    }
    auto page = [&](int id, int next, const char* action = "") {
        auto option = Make(StartingLevelOption{.followUpQuestion = next, .specialAction = action});
        return test.startingLevelItems.Add(Make(StartingLevelItem{.id = id, .options = {option}}));
    };
    page(15, 16);
    page(16, 0);
    // Leads to a page that doesn't exist, which must not upset the search.
    page(41, 999);
    page(51, 0);
    page(90, 91);
    // The link to 94 is moved from the options to the hidden continuation, so 94 and 96 are found
    // only if hidden options are followed too.
    auto byItself = page(91, 94);
    std::swap(byItself->options, byItself->hiddenContinuation);
    page(94, 96, "upperIntermediateProgramSkip");
    // No other page links here. Only upperIntermediateProgramSkipId leads to 95, and from there to
    // 97.
    page(95, 97);
    // Whoever follows the links has to notice pages already seen, or the walk from 90 would not
    // end.
    page(96, 90); // in a circle
    page(97, 0);
    return test;
}

/// What is left out makes no difference.
struct Row {
    const char* when;
    std::vector<int> steps;
    std::vector<int> testIndexes;
    std::vector<int> lastPages;
    std::vector<bool> inLesson;
    ResumePoint::Where questions; ///< up to version 3
    ResumePoint::Where sections;  ///< later
};

TEST(ResumePoint, FollowsFromWhatWasSaved) {
    const std::vector<int> parts{1, 2, 3, 4, 5, 6}, all{0, 1, 2, 3, 4, 5, 6, 7};
    const std::vector<bool> either{false, true};
    // A row stands for the product of its lists: "before a lesson" has 6 steps, 2 indexes and 2
    // pages, so 24 states, each checked for both kinds of version. Step and page needn't fit
    // together, so page 36 is also tried with step 1. With sections, a test index of 2 or more
    // after a lesson leads to NextSection, where the questions still show the saved page.
    for (auto& row : std::vector<Row>{
             {"in the introduction", {-1}, {0, 1, 2}, {-1, 1, 2}, either, Flow, Flow},
             {"on the dashboard", all, {0, 1}, {-1}, either, Dashboard, Dashboard},
             {"on a page that tells how it works", {0}, {0}, {15, 16}, {false}, Flow, Flow},
             {"before a lesson", parts, {0, 1}, {31, 36}, {false}, Flow, Dashboard},
             {"after a lesson, without an answer", parts, {0, 1}, {41, 45, 64}, {true}, Flow, Dashboard},
             {"after the long lesson and its answer", parts, {2, 3}, {51, 53, 84}, {true}, Flow, NextSection},
             {"the same, and then back", parts, {2}, {34}, {false}, Flow, NextSection},
             {"with the programme", all, {0}, {90, 91, 94, 96}, {false}, LastFlow, LastFlow},
             {"where the advanced skip a part of it", all, {0}, {95, 97}, {false}, LastFlow, LastFlow}}) {
        for (int step : row.steps)
            for (int testIndex : row.testIndexes)
                for (int page : row.lastPages)
                    for (bool inLesson : row.inLesson)
                        for (bool hasSections : {false, true}) {
                            auto expected = hasSections ? row.sections : row.questions;
                            bool showsPage = expected == Flow || expected == LastFlow;
                            // Only the two flows show a page; otherwise it is -1. In the
                            // introduction it is page 1 whatever was saved, so step -1 with page 2
                            // still gives 1.
                            int shown = !showsPage ? -1 : step < 0 ? 1 : page;
                            StartingLevelState state{.step = step,
                                                     .viewId = page,
                                                     .testIndex = testIndex,
                                                     .inExerciseFlow = inLesson};
                            EXPECT_EQ(FindResumePoint(Pages(), state, hasSections),
                                      (ResumePoint{expected, shown}))
                                << row.when << ": step " << step << ", index " << testIndex << ", page "
                                << page << (hasSections ? ", sections" : ", questions");
                        }
    }
    // Without a dashboard there is nothing to look the page up in, so the saved step and page are
    // ignored and the default comes back.
    EXPECT_EQ(FindResumePoint({}, {.step = 3, .viewId = 15}, true), ResumePoint());
}

} // namespace
} // namespace Tavro
