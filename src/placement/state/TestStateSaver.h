#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "engine/motion/Owner.h"
#include "model/service/StartingLevelState.h"

namespace Tavro {

/// Brings how far a learner is to the backend. Saves go one at a time, each with all that has changed by the
/// end of its frame, so that none undoes another. A failed one is only logged: the next has it all.
class TestStateSaver : public Engine::Owner {
public:
    using State = Model::Ref<Model::StartingLevelState>;
    using Answer = Model::Ref<Model::SLTStateResponse>;

    TestStateSaver();
    ~TestStateSaver() override;

    /// `takeAnswer` isn't called for a learner who has gone meanwhile.
    void Save(const State& state, std::function<void(const Answer&)> takeAnswer);
    /// What hasn't been sent yet won't be.
    void Forget();
    /// Whether something has yet to arrive.
    const Engine::Property<bool>& Busy() const { return busy; }

private:
    static constexpr Logger log = LogFactory::Create<TestStateSaver>();
    Engine::Routine SendAll();

    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    State waiting;
    std::function<void(const Answer&)> takeAnswer;
    Engine::Routine sending;
    Engine::Property<bool> busy;
};

} // namespace Tavro
