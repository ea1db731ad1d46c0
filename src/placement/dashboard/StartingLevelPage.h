#pragma once

#include "model/service/StartingLevelDashboard.h"
#include "model/service/StartingLevelState.h"

#include <string>
#include <vector>

namespace Tavro::UI {

/// What the page of the starting-level test says, from the backend's records. Any of them may be missing.
struct StartingLevelPage {
    using Item = Model::Ref<Model::StartingLevelDashboardItem>;

    struct Part {
        Item item;
        bool completed = false;
        bool locked = false;
        const char* icon = nullptr; ///< of the skill; none for a part that has none

        bool Active() const { return !completed && !locked; }
    };
    struct Day {
        int number = 0;
        std::vector<Part> parts;
    };

    StartingLevelPage(const Model::Ref<Model::StartingLevelDashboard>& dashboard,
                      const Model::Ref<Model::StartingLevelState>& state, int version, int selectedId);

    std::vector<Day> days;
    Model::StartingLevelDashboardText header;
    Model::StartingLevelDashboardText footer;
    std::string level; ///< what was found so far, as the catalogue knows it
    bool finished = false;
    const char* button = "";
    const char* hint = ""; ///< at the current part; once all is done, at the button

    static constexpr int none = -1;
    int current = none;  ///< the part that the learner does next
    int justDone = none; ///< hands over to the current one, or to the button
};

} // namespace Tavro::UI
