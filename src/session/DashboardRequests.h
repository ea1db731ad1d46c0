#pragma once

#include "client/core/ApiException.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/util/BoundAction.h"
#include "session/Outbox.h"

namespace Tavro {

/// Fetches dashboards of every kind, the starting-level test's, too. The backend makes them from what the
/// learner did, so it has to know that first. The answers count that have a dashboard, and only as long as
/// nobody has given them up.
class DashboardRequests {
public:
    /// Stores the answer before `onSuccess` hears of it.
    template<class Answer, class Store>
    void Fetch(const std::string& requestName, ObservableRequestFactory::Call<Answer> call, Store store,
               BoundAction<> onSuccess, BoundAction<std::exception_ptr> onError) {
        auto take = [store](const Answer& answer) {
            if (!answer) throw Client::ApiException(204, "The answer has no dashboard");
            store(answer);
        };
        auto request = requests->Create(requestName, std::move(call));
        outbox->WhenSent(request.WhenDone())
            .Then([request](Engine::Done) { return request; })
            .OnValue(take)
            .Subscribe(
                underWay, [onSuccess](auto&) { onSuccess(); }, onError);
    }
    /// Nobody hears of what is under way any more, and nothing of it is stored: the learner has changed.
    void GiveUp() { underWay.End(); }

private:
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<Outbox> outbox;
    Engine::Lifetime underWay;
};

} // namespace Tavro
