#pragma once

#include "core/log/Logger.h"
#include "core/services/Learner.h"
#include "core/services/OutsideServices.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Reports crashes, and errors that the app survived. Knows which learner is affected by the UUID alone.
class TavroCrashlytics {
public:
    /// At the start of the app.
    void Initialize();

    void LogError(const std::exception_ptr& error) { services->Call(ReportOf(error)); }
    void LogMessage(const std::string& message);

    static ServiceCall ReportOf(const std::exception_ptr& error);

private:
    static constexpr Logger log = LogFactory::Create<TavroCrashlytics>();
    static constexpr auto service = "Crashlytics";

    void OnUserChanged(const std::optional<Learner>& user);

    Engine::Inject<OutsideServices> services;
    Engine::Inject<SignedInLearner> login;
    Engine::Lifetime life;
};

} // namespace Tavro
