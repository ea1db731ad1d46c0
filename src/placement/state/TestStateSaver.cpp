#include "placement/state/TestStateSaver.h"

namespace Tavro {

using Answer = Model::Ref<Model::SLTStateResponse>;

TestStateSaver::TestStateSaver(TakeAnswer takeAnswer) : takeAnswer(std::move(takeAnswer)) {}

void TestStateSaver::Save(const State& state) {
    waiting = state;
    if (!busy.Get()) sending = SendAll();
}

void TestStateSaver::Forget() {
    waiting = nullptr;
    sending.Stop();
    busy = Engine::Property<bool>();
}

Engine::Routine TestStateSaver::SendAll() {
    busy.Set(true);
    while (waiting) {
        co_await Engine::EndOfFrame();
        auto noneUnderWay = Engine::First<int>(*underWay, [](int count) { return count == 0; });
        co_await noneUnderWay;
        try {
            auto request = Request(std::exchange(waiting, nullptr));
            auto answer = co_await request;
            log.Information("The test's state was saved");
            if (answer && *answer) takeAnswer(**answer);
        } catch (...) {
            log.Error(std::current_exception());
        }
    }
    busy.Set(false);
}

Engine::Stream<Answer> TestStateSaver::Request(const State& state) {
    auto call = client->Create().StartingLevelTestApi().SaveSLTStateWithHttpInfoAsync(state);
    auto count = [all = underWay](int change) { return [=] { all->Set(all->Get() + change); }; };
    return requests->Create("slt-state", call.OnSubscribe(count(1)).Finally(count(-1)));
}

} // namespace Tavro
