#include "session/DeepLinkManager.h"

#include "core/preferences/UserPreferences.h"
#include "core/services/OutsideServices.h"
#include "core/util/DeepLinkUtil.h"
#include "engine/device/Links.h"
#include "model/service/SignIn.h"
#include "session/AuthenticateUser.h"
#include "session/TokenRefresher.h"

#include <simdjson.h>

namespace Tavro {

static constexpr auto forgotPassword = "forgot-password";

DeepLinkManager::DeepLinkManager() {
    links->opened.Subscribe(life, [this](const std::string& url) { OnDeepLinkActivated(url); });
    services->told.Subscribe(life, [this](const ServiceCall& told) {
        if (told.service == "AppsFlyer" && told.operation == "onAppOpenAttribution")
            OnDeepLinkData(told.TextAt(0));
    });
    if (!links->launch.empty()) OnDeepLinkActivated(links->launch);
}

void DeepLinkManager::Start() {
    started = true;
    if (!early.empty()) Exchange(std::exchange(early, {}));
}

Engine::Stream<bool> DeepLinkManager::HasSignedIn() const {
    return Engine::First<Progress>(progress, [](Progress now) { return now != Progress::UnderWay; })
        .Map([](Progress now) { return now == Progress::SignedIn; });
}

// ---- Links from outside. Their parameters may be secrets: logs leave them out.

void DeepLinkManager::OnDeepLinkActivated(const std::string& url) {
    log.Warning("Deeplink url: {url}", url.substr(0, url.find_first_of("?#")));
    auto link = DeepLinkUtil::Parse(url);
    if (link.action == forgotPassword)
        HandleForgotPassword(link.Parameter("token"));
    else
        log.Warning("Dunno what to do with action {action}", link.action);
}

void DeepLinkManager::OnDeepLinkData(const std::string& json) {
    simdjson::dom::parser parser;
    simdjson::dom::element data;
    std::string_view path, token;
    if (parser.parse(json).get(data) || data["path"].get(path)) return;
    log.Information("OnDeepLinkData path: {path}", path.substr(0, path.find_first_of("?#")));
    if (!path.starts_with(std::string("/app/") + forgotPassword)) return;
    HandleForgotPassword(data["token"].get(token) ? Model::Text() : Model::Text(token));
}

// ---- The link of a password mail: its token is exchanged like one for a refresh

void DeepLinkManager::HandleForgotPassword(const Model::Text& token) {
    if (token.OrEmpty().empty()) return log.Error("The reset link has no token");
    if (started)
        Exchange(*token);
    else
        early = *token;
}

void DeepLinkManager::Exchange(const std::string& token) {
    if (!usedTokens.insert(token).second) return log.Information("The reset link came again");
    log.Debug("Handling a reset link");
    showSpinner();
    progress.Set(Progress::UnderWay);
    exchange.End(); // of a link before
    exchange = tokenRefresher->SignIn("forgot-password-login", token)
                   .Subscribe(
                       life, [this](auto& response) { HandleLogin(response); },
                       [this, token](std::exception_ptr error) { OnError(token, error); });
}

/// Whatever goes now is deleted at the end of the frame. It would still run until then.
Engine::Routine DeepLinkManager::HandleLogin(Model::Ref<Model::LoginResponse> response) {
    co_await Engine::EndOfFrame();
    hideSpinner();
    preferences->questionnaireCompleted.Set(true);
    preferences->questionnaireHistory.Clear();
    progress.Set(Progress::SignedIn);
    authenticateUser->SignInAnew(response);
}

void DeepLinkManager::OnError(const std::string& token, const std::exception_ptr& error) {
    hideSpinner();
    log.Error(error);
    usedTokens.erase(token);
    progress.Set(Progress::None);
}

} // namespace Tavro
