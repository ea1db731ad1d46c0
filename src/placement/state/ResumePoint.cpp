/*
 * Works out where a returning learner goes on from the saved step, page and test index. The checks
 * run from special to general: the intro, then the sections if the test has them, then the saved
 * page. For that page the flow after the test is searched, to tell whether the test ends with it.
 * An empty result means the dashboard.
 */
#include "placement/state/ResumePoint.h"

#include "placement/state/FlowItem.h"

#include <algorithm>

namespace Tavro {

using namespace Model;
using Where = ResumePoint::Where;

// True only for a page that comes directly before an exercise; other kinds of dashboard items
// don't count.
static bool IsBeforeLesson(const StartingLevelDashboard& dashboard, int page) {
    return std::ranges::any_of(dashboard.dashboardItems, [page](auto& item) {
        return item && item->preFlowId == page &&
               item->itemType == StartingLevelDashboardItemItemType::Exercise;
    });
}

/// Where a page may lead, whatever the learner's level.
static std::vector<int> PagesAfter(const StartingLevelItem& item, const StartingLevelDashboard& dashboard) {
    std::vector<int> pages;
    FlowItem page(item);
    for (auto* options : {&page.options, &page.hiddenContinuation})
        for (auto& option : *options)
            pages.push_back(option.followUpQuestion);
    // The skip's target stands on the dashboard, not in the option, so it has to be added
    // separately.
    if (page.HasSpecialActionOfType(SpecialActionType::UpperIntermediateProgramSkip))
        pages.push_back(dashboard.upperIntermediateProgramSkipId);
    return pages;
}

static bool IsInLastFlow(const SLTDashboardResponse& test, int page) {
    auto& dashboard = *test.startingLevelDashboard;
    // The list grows while it is walked, hence the index instead of iterators, which push_back
    // could invalidate. A page enters only once, so loops between pages end: if 10 leads to 11 and
    // 11 back to 10, the list stays {10, 11}.
    std::vector<int> known{dashboard.postFlowId};
    for (size_t i = 0; i < known.size(); ++i) {
        if (known[i] == page) return true;
        auto& items = test.startingLevelItems;
        auto item = std::ranges::find_if(items, [&](auto& item) { return item && item->id == known[i]; });
        // A page that isn't among the items leads nowhere, but it was still compared above.
        if (item == items.end()) continue;
        for (int next : PagesAfter(**item, dashboard))
            if (std::ranges::count(known, next) == 0) known.push_back(next);
    }
    return false;
}

ResumePoint FindResumePoint(const SLTDashboardResponse& test, const StartingLevelState& state,
                            bool hasSections) {
    if (!test.startingLevelDashboard) return {};
    auto& dashboard = *test.startingLevelDashboard;
    // A negative step comes first: the learner is sent to the intro, whatever page was saved.
    if (state.step < 0) return {Where::Flow, dashboard.introFlowId};
    if (hasSections) {
        bool inSection = state.step >= int(SkillArea::Vocabulary) && state.step <= int(SkillArea::Speaking);
        // Must come before the next check, which would send a learner in the exercise flow to the
        // plain dashboard.
        if (inSection && state.testIndex > 1) return {Where::NextSection};
        if (state.inExerciseFlow || IsBeforeLesson(dashboard, state.viewId)) return {};
    }
    // No page was saved, so there is none to return to.
    if (state.viewId < 0) return {};
    return {IsInLastFlow(test, state.viewId) ? Where::LastFlow : Where::Flow, state.viewId};
}

} // namespace Tavro
