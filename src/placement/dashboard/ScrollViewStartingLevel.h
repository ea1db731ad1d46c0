#pragma once

#include "dashboard/shared/ScrollViewBase.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/StartingLevelState.h"

namespace Tavro::UI {

/// The page of the starting-level test: its parts, day by day.
class ScrollViewStartingLevel : public ScrollViewBase {
public:
    struct Data {
        Model::Ref<Model::StartingLevelDashboard> dashboard;
        Model::Ref<Model::StartingLevelState> state;
        int version = 1;     ///< of the test
        int selectedId = -1; ///< the item that the learner started last
        std::function<void(const Model::StartingLevelDashboardItem&)> onStartExercise;
        std::function<void()> onStartPostFlow;
    };
    /// Again after every change.
    void CreateItems(Data next);
    /// The page has slid in.
    void OnReady() {}
    /// What scrolls.
    Node& Page() const { return *scrollRect->Content(); }
    Handle<Node> GoalImage() const { return nullptr; }

private:
    void Look(Build b) override;
    Handle<Node> column;
};

} // namespace Tavro::UI
