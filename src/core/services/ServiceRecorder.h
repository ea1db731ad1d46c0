#pragma once

#include "core/log/Logger.h"
#include "core/services/OutsideServices.h"
#include "engine/inject/Inject.h"

#include <map>

namespace Tavro {

/// Stands in for all outside services: keeps each call, and answers only what it was told to.
class ServiceRecorder : public OutsideServices {
public:
    std::optional<ServiceValue> Call(ServiceCall call) override;
    Engine::Stream<ServiceValue> Ask(ServiceCall call) override;

    /// Sets the answer to an operation from now on; it comes after `delay` seconds where it is awaited.
    void Answer(const std::string& operation, ServiceValue value, double delay = 0) {
        answers[operation] = {std::move(value), delay};
    }
    const std::vector<ServiceCall>& Calls() const { return calls; }

private:
    static constexpr Logger log = LogFactory::Create<ServiceRecorder>();

    struct Prepared {
        ServiceValue value;
        double delay;
    };
    void Record(ServiceCall call);

    Engine::Inject<Engine::Scheduler> scheduler;
    std::map<std::string, Prepared> answers;
    std::vector<ServiceCall> calls;
};

} // namespace Tavro
