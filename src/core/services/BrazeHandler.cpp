/*
 * Tells the engagement service who is signed in, passes on a few fixed requests, and logs what the
 * service tells back. Requests go through `Call`, which drops them on a desktop. `Start` follows
 * the login state and leads to `OnUserChanged`, while `Init` opens the way back, from `told`
 * through the table of lines to the log.
 */
#include "core/services/BrazeHandler.h"

#include "engine/device/Platform.h"

#include <map>

namespace Tavro {

/// What the service tells by itself, and how it is logged.
static const std::map<std::string, const char*> toldLines{
    {"OnInAppMessageButtonClicked", " OnInAppMessageButtonClicked: {0} {1}"},
    {"OnInAppMessageClicked", "OnInAppMessageClicked: {0}"},
    {"OnInAppMessageHTMLClicked", "OnInAppMessageHTMLClicked: {0} {1}"},
    {"OnInAppMessageDismissed", "OnInAppMessageDismissed: {0}"},
    {"BeforeInAppMessageDisplayed", "InAppMessage before displayed: {0}"},
    {"PushNotificationReceived", "Push Notification received: {0}"},
    {"InAppMessageLogger", "InAppMessage logger: {0}"},
};

void BrazeHandler::Call(std::string operation, std::vector<std::pair<std::string, ServiceValue>> values) {
    if (!platform->IsDesktop()) services->Call({service, std::move(operation), std::move(values)});
}

void BrazeHandler::Start() {
    login->CurrentLearner().Subscribe(life, [this](auto& user) { OnUserChanged(user); });
}

// Only the UUID decides whether anything is sent. Learner A, a sign-out and A again send the four
// calls once; A and then B send them for both.
void BrazeHandler::OnUserChanged(const std::optional<Learner>& user) {
    if (!user) return;
    std::string id = user->uuid.ToString();
    if (id == currentIdentity) return;
    currentIdentity = id;
    log.Information("user changed: {identity}", id);
    Call("ChangeUser", {{"id", id}});
    Call("SetFirstName", {{"firstName", user->firstName}});
    Call("SetEmail", {{"email", user->email}});
    Call("SetCountry", {{"country", config->LearnerCountry()}});
}

void BrazeHandler::Init() {
    listening.End();
    // `told` is shared by all services, so the service is compared as well as the operation. An
    // operation without a line in the table is passed over.
    listening = services->told.Subscribe(life, [](const ServiceCall& told) {
        auto line = toldLines.find(told.operation);
        if (told.service == service && line != toldLines.end())
            log.Information(line->second, told.TextAt(0), told.TextAt(1));
    });
    Call("SetInAppMessageListener");
}

void BrazeHandler::SendEventSignup() {
    Call("LogCustomEvent", {{"event", "lx_signup"}});
}

void BrazeHandler::TryToTriggerNextInAppMessage() {
    Call("DisplayNextInAppMessage");
}

void BrazeHandler::OnRequestInAppMessageButtonClick() {
    Call("RefreshFeed");
    Call("RefreshContentCards");
}

} // namespace Tavro
