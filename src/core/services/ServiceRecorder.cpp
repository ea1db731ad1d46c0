/*
 * Writes down calls in their order and answers them from prepared values, looked up by the
 * operation alone, whichever service is named. `Call` answers at once and ignores the delay, which
 * only `Ask` keeps.
 */
#include "core/services/ServiceRecorder.h"

namespace Tavro {

void ServiceRecorder::Record(ServiceCall call) {
    // NOTE: never the values, which may say who the learner is.
    log.Debug("{service} {operation}", call.service, call.operation);
    calls.push_back(std::move(call));
}

std::optional<ServiceValue> ServiceRecorder::Call(ServiceCall call) {
    // Looked up before `call` is moved away. The iterator stays valid, as `Record` doesn't touch
    // `answers`.
    auto answer = answers.find(call.operation);
    Record(std::move(call));
    return answer == answers.end() ? std::nullopt : std::optional(answer->second.value);
}

Engine::Stream<ServiceValue> ServiceRecorder::Ask(ServiceCall call) {
    using Answered = Engine::Stream<ServiceValue>;
    // Recording inside `Then` puts it off until the stream is subscribed; a stream that is only
    // made leaves no trace.
    return Engine::Stream<Engine::Done>::Of({}).Then([this, call](Engine::Done) {
        Record(call);
        auto answer = answers.find(call.operation);
        if (answer == answers.end()) return Answered::Empty();
        auto& [value, delay] = answer->second;
        return delay > 0 ? Answered::Of(value).Delay(*scheduler, delay) : Answered::Of(value);
    });
}

} // namespace Tavro
