#pragma once

#include "core/util/BoundAction.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "model/record/List.h"
#include "model/record/Ref.h"

#include <exception>

namespace Tavro::Model {
struct DashboardRequest;
struct DashboardResponse;
struct Goal;
} // namespace Tavro::Model

namespace Tavro {

class DashboardRequests;
class TavroClient;

/// The classic dashboard as the backend sent it last, and what the learner has chosen in it.
class DashboardState {
public:
    using ResponseRef = Model::Ref<Model::DashboardResponse>;
    using GoalList = Model::List<Model::Ref<Model::Goal>>;

    /// The ids of what is chosen; 0 before a dashboard has arrived.
    Engine::Property<int> activeGoal;
    Engine::Property<int> activeCourse;

    /// Fetches the dashboard and stores it before `onSuccess` hears of it.
    void Refresh(const Model::Ref<Model::DashboardRequest>& request, BoundAction<> onSuccess,
                 BoundAction<std::exception_ptr> onError);
    /// Mends the answer. One without a page is refused: it throws, and the dashboard stays as it was. Whoever
    /// hears of the answer finds its choices stored.
    void SetResponse(const ResponseRef& newResponse);
    void Clear();

    const Engine::Property<ResponseRef>& Response() const { return response; }
    /// Absent before a dashboard has arrived.
    GoalList Goals() const;

private:
    Engine::Inject<TavroClient> client;
    Engine::Inject<DashboardRequests> requests;
    Engine::Property<ResponseRef> response;
};

} // namespace Tavro
