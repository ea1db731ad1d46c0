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
    using TakeAnswer = std::function<void(const Model::SLTStateResponse&)>;

    explicit TestStateSaver(TakeAnswer takeAnswer);

    void Save(const State& state);
    /// The learner goes. What hasn't been sent yet won't be, no late answer is taken, and whoever waits for
    /// the end of a save hears nothing.
    void Forget();
    /// Whether something has yet to arrive. False after a failure, too.
    const Engine::Property<bool>& Busy() const { return busy; }

private:
    static constexpr Logger log = LogFactory::Create<TestStateSaver>();
    Engine::Routine SendAll();
    Engine::Stream<Model::Ref<Model::SLTStateResponse>> Request(const State& state);

    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    TakeAnswer takeAnswer;
    State waiting;
    Engine::Routine sending;
    Engine::Property<bool> busy;
    /// Also those that timed out and were repeated, as long as they may still arrive.
    std::shared_ptr<Engine::Property<int>> underWay = std::make_shared<Engine::Property<int>>();
};

} // namespace Tavro
