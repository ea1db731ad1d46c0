/*
 * Turns crash reporting on once Firebase says that it is available, and only then starts to follow
 * the signed-in learner. Messages and errors don't wait for that: they go straight to the service.
 */
#include "core/services/TavroCrashlytics.h"

namespace Tavro {

void TavroCrashlytics::Initialize() {
    services->Ask({"Firebase", "CheckAndFixDependencies"})
        .Subscribe(life, [this](Engine::Outcome<ServiceValue> outcome) {
            // No value, or a number instead of text, is treated like an unavailable Firebase: the
            // error is logged, and collection isn't turned on from here.
            auto* answer = outcome.value ? std::get_if<std::string>(&*outcome.value) : nullptr;
            std::string status = answer ? *answer : "UnavailableOther";
            if (status != "Available") {
                log.Error("Could not resolve all Firebase dependencies: {0}", status);
                return;
            }
            services->Call({service, "SetCollectionEnabled", {{"enabled", 1}}});
            log.Information("Firebase initialized");
            login->CurrentLearner().Subscribe(life, [this](auto& user) { OnUserChanged(user); });
        });
}

void TavroCrashlytics::OnUserChanged(const std::optional<Learner>& user) {
    std::string id = user ? user->uuid.ToString() : "";
    log.Information("OnUserChanged {user}", id);
    services->Call({service, "SetUserId", {{"id", id}}});
}

void TavroCrashlytics::LogMessage(const std::string& message) {
    services->Call({service, "Log", {{"message", message}}});
}

// Only builds the report, so that it can be had without being sent; `LogError` sends it.
ServiceCall TavroCrashlytics::ReportOf(const std::exception_ptr& error) {
    return {service, "LogException", {{"exception", DescribeError(error)}}};
}

} // namespace Tavro
