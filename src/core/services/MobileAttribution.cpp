/*
 * Reports to the attribution service that the app started, who signed in, and two milestones: the
 * signup and the finished questionnaire. `Start` has to come first, since it initializes the
 * service and follows the login state. The variant for the editor writes the same milestones to
 * the log and calls no service.
 */
#include "core/services/MobileAttribution.h"

namespace Tavro {

static const Logger attributionLog = LogFactory::Create<MobileAttributionEditor>();
static constexpr auto tavroVersion = "TAVRO_VERSION";

void MobileAttributionAppsFlyer::Start() {
    // Subscribed before "Initialize" and "Start", so that what the service tells while it starts
    // is heard too.
    services->told.Subscribe(life, [](const ServiceCall& told) {
        if (told.service != service) return;
        // The link that opened the app may sign the learner in: it isn't for logs.
        if (told.operation == "onAppOpenAttribution") return log.Information(told.operation);
        log.Information(told.operation + " {data}", told.TextAt(0));
    });
    services->Call({service, "Initialize", {{"devKey", settings->appsFlyerDevKey}, {"appId", ""}}});
    services->Call({service, "Start"});
    login->CurrentLearner().Subscribe(life, [this](auto& user) { OnUserChanged(user); });
    log.Information("MobileAtributionAppsFlyer - Start");
}

void MobileAttributionAppsFlyer::OnUserChanged(const std::optional<Learner>& user) {
    // The service goes on with the last learner, who is most likely the next one as well.
    if (!user) return;
    // The service gets the learner's UUID, not the name or e-mail address that `Learner` also
    // holds.
    std::string id = user->uuid.ToString();
    log.Debug("OnUserChanged {user}", id);
    services->Call({service, "SetCustomerUserId", {{"id", id}}});
}

void MobileAttributionAppsFlyer::Signup(AuthenticationMethod method) {
    // The first value names the event, and the others describe it: the app's version and how the
    // learner signed up.
    services->Call({service,
                    "SendEvent",
                    {{"event", "af_complete_registration"},
                     {tavroVersion, settings->version},
                     {"af_registration_method", Name(method)}}});
}

void MobileAttributionAppsFlyer::QuestionnaireDone() {
    services->Call(
        {service, "SendEvent", {{"event", "af_tutorial_completion"}, {tavroVersion, settings->version}}});
}

void MobileAttributionEditor::Signup(AuthenticationMethod method) {
    attributionLog.Debug("Signup {method}", method);
}

void MobileAttributionEditor::QuestionnaireDone() {
    attributionLog.Debug("QuestionnaireDone");
}

} // namespace Tavro
