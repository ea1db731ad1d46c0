#include "placement/state/TestStateSaver.h"

namespace Tavro {

TestStateSaver::TestStateSaver() = default;
TestStateSaver::~TestStateSaver() = default;

void TestStateSaver::Save(const State& state, std::function<void(const Answer&)> take) {
    waiting = state;
    takeAnswer = std::move(take);
    if (!sending.Running()) sending = SendAll();
}

void TestStateSaver::Forget() {
    waiting = nullptr;
    sending.Stop();
    busy.Set(false);
}

Engine::Routine TestStateSaver::SendAll() {
    busy.Set(true);
    while (waiting) {
        co_await Engine::EndOfFrame();
        try {
            auto call = client->Create().StartingLevelTestApi().SaveSLTStateWithHttpInfoAsync(
                std::exchange(waiting, nullptr));
            auto request = requests->Create("slt-state", std::move(call));
            auto answer = co_await request;
            log.Information("The test's state was saved");
            if (answer && *answer) takeAnswer(*answer);
        } catch (...) {
            log.Error(std::current_exception());
        }
    }
    busy.Set(false);
}

} // namespace Tavro
