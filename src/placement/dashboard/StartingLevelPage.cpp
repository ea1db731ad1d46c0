/*
 * Works out everything the page shows from the backend's records, entirely in the constructor. The
 * learner's step is compared with the id of each part to tell done, current and locked ones apart,
 * and the parts are gathered into days in the order they come.
 */
#include "placement/dashboard/StartingLevelPage.h"

#include "core/localisation/LocalizationContext.h"
#include "dashboard/shared/LevelNames.h"
#include "lesson/screens/SkillAreas.h"
#include "model/record/Record.h"
#include "ui/theme/Icons.h"

#include <algorithm>

namespace Tavro::UI {

using namespace Model;

/// From version 4 on each part has the number of its skill; the first one tells how it all works.
static const char* IconOf(int id) {
    if (id == 0) return Icons::tip;
    return id >= int(SkillArea::Vocabulary) && id <= int(SkillArea::Speaking) ? SkillAreaIcon(SkillArea(id))
                                                                              : nullptr;
}

static std::string LevelFound(const StartingLevelState& state, int version) {
    std::string found;
    if (version > 1)
        found = LevelInSentence(state.userLevel);
    else if (!state.resultGoals.empty() && state.resultGoals[0])
        found = state.resultGoals[0]->level.OrEmpty();
    // Whichever source the version uses, an empty result falls back to the basic level.
    return found.empty() ? Wire(UserLevel::Basic) : found;
}

StartingLevelPage::StartingLevelPage(const Ref<StartingLevelDashboard>& dashboard,
                                     const Ref<StartingLevelState>& sent, int version, int selectedId) {
    static const StartingLevelState beginning{};
    const StartingLevelState& state = sent ? *sent : beginning;
    button = version > 6 ? Tr("SLT dashboard button_week 1") : Tr("Show my program");
    level = LevelFound(state, version);
    // Button and level are set by now; without a dashboard there are no days or texts, and
    // `finished` stays false.
    if (!dashboard) return;

    auto textOf = [](auto& text) { return text ? *text : StartingLevelDashboardText(); };
    header = textOf(dashboard->preInfo);
    footer = textOf(state.levelFound ? dashboard->endInfo : dashboard->postInfo);

    // Before the first part there is an introduction. Who left it begins with that part all the same.
    int step = std::max(state.step, 0);
    bool endedEarly = version < 4 && state.levelFound;
    for (auto& item : dashboard->dashboardItems) {
        if (!item) continue;
        // With step 2, parts 0 and 1 are completed, 2 is active and 3 is locked.
        bool completed = item->id < step;
        bool locked = item->id > step;
        Part part{item, completed, locked, IconOf(item->id)};
        // A test that ended early lists only the parts before the first one not completed.
        if (endedEarly && !part.completed) break;
        // A day begins only when the group number rises: 1, 1, 2 gives two days, while a lower
        // number joins the last day.
        if (days.empty() || item->groupId > days.back().number) days.push_back({item->groupId, {}});
        days.back().parts.push_back(part);
        if (part.Active()) current = item->id;
        // Set only if the learner came from a part already done: with step 3, a selected 2 marks
        // part 2, but a selected 3 marks nothing.
        if (item->id == step - 1 && selectedId != none && selectedId < step) justDone = item->id;
    }
    // An empty list counts as finished too, since `all_of` holds when there is nothing to check.
    finished = endedEarly || std::ranges::all_of(dashboard->dashboardItems,
                                                 [step](auto& item) { return !item || item->id < step; });
    hint = step == 0 && !finished ? Tr("Read now") : version > 7 ? Tr("Tap to start") : Tr("Tap to begin");
}

} // namespace Tavro::UI
