#include "session/DeepLinkManager.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "core/preferences/UserPreferences.h"
#include "core/services/OutsideServices.h"
#include "core/util/DeepLinkUtil.h"
#include "engine/device/Links.h"
#include "model/service/SignIn.h"
#include "session/AuthenticateUser.h"
#include "session/TokenRefresher.h"

#include <simdjson.h>

namespace Tavro {

static const Logger log = LogFactory::Create<DeepLinkManager>();
static constexpr auto forgotPassword = "forgot-password";

DeepLinkManager::DeepLinkManager() {
    links->opened.Subscribe(life, [this](const std::string& url) { OnDeepLinkActivated(url); });
    services->told.Subscribe(life, [this](const ServiceCall& told) {
        if (told.service == "AppsFlyer" && told.operation == "onAppOpenAttribution")
            OnDeepLinkData(told.TextAt(0));
    });
    if (!links->launch.empty()) OnDeepLinkActivated(links->launch);
}

DeepLinkManager::~DeepLinkManager() = default;

void DeepLinkManager::ClearActions() {
    onSuccessFullLogIn.Clear();
    hideSpinner.Clear();
    showSpinner.Clear();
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
    if (!usedTokens.insert(*token).second) return log.Information("The reset link came again");
    log.Debug("Handling a reset link");
    showSpinner();
    progress.Set(Progress::UnderWay);
    authenticateUser->hideSpinnerAndClearDeeplink.Set(*this, [this] {
        progress.Set(Progress::SignedIn);
        hideSpinner();
        ClearActions();
    });

    auto request = Make(Model::RefreshRequest{.refreshToken = *token});
    requests->Create("forgot-password-login", client->Create().UserApi().RefreshWithHttpInfoAsync(request))
        .OnValue([this](auto& response) { tokenRefresher->OnNext(response); })
        .Subscribe(
            life, [this, token = *token](auto&) { HandleLogin(token); },
            [this, token = *token](std::exception_ptr error) { OnError(token, error); });
}

void DeepLinkManager::HandleLogin(const std::string& token) {
    MarkQuestionnaireCompleted();
    authenticateUser->TryAuthenticate({*this, [this] { OnLogin(); }}, {},
                                      {*this, [this, token](auto error) { OnError(token, error); }});
}

void DeepLinkManager::OnLogin() {
    MarkQuestionnaireCompleted();
    progress.Set(Progress::SignedIn);
    onSuccessFullLogIn();
    hideSpinner();
}

void DeepLinkManager::OnError(const std::string& token, const std::exception_ptr& error) {
    hideSpinner();
    authenticateUser->HideSpinner(); // the way to the first scene may have shown another one
    log.Error(error);
    usedTokens.erase(token);
    progress.Set(Progress::None);
}

void DeepLinkManager::MarkQuestionnaireCompleted() {
    preferences->questionnaireCompleted.Set(true);
    preferences->questionnaireHistory.Clear();
}

} // namespace Tavro
