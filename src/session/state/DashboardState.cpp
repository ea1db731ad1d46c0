/*
 * Fetches the classic dashboard and publishes it with its choices; a fetched answer takes the same
 * way through SetResponse as one handed in directly.
 */
#include "session/state/DashboardState.h"

#include "client/TavroClient.h"
#include "model/service/Dashboard.h"
#include "session/DashboardRequests.h"
#include "session/state/CheckedAnswers.h"

namespace Tavro {

void DashboardState::Refresh(const Model::Ref<Model::DashboardRequest>& request, BoundAction<> onSuccess,
                             BoundAction<std::exception_ptr> onError) {
    auto call = client->Create().DashboardApi().GetDashboardWithHttpInfoAsync(request);
    auto store = [this](const ResponseRef& answer) { SetResponse(answer); };
    requests->Fetch("dashboard", call, store, onSuccess, onError);
}

void DashboardState::SetResponse(const ResponseRef& newResponse) {
    // A null answer skips the check and leaves the chosen ids as they were; Clear is what sets
    // them back to 0, and it does so before the response goes.
    if (newResponse) {
        CheckAnswer(*newResponse);
        activeGoal.Set(newResponse->selectedGoalId);
        activeCourse.Set(newResponse->selectedCourseId);
    }
    response.Set(newResponse);
}

void DashboardState::Clear() {
    activeGoal.Set(0);
    activeCourse.Set(0);
    response.Set(nullptr);
}

DashboardState::GoalList DashboardState::Goals() const {
    return response.Get() ? response.Get()->goals : GoalList();
}

} // namespace Tavro
