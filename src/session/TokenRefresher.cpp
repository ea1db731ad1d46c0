#include "session/TokenRefresher.h"

#include "client/TavroClient.h"
#include "client/core/ApiException.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/preferences/UserPreferences.h"
#include "engine/scene/Stage.h"
#include "model/service/SignIn.h"
#include "session/TokenExpiry.h"
#include "session/state/LoginState.h"

namespace Tavro {

using Client::ApiException;
using Engine::Done;
using Engine::Stream;

static constexpr double secondsBetweenRefreshes = 10;
static constexpr double secondsToWait = 5;
static constexpr int attempts = 3;
static constexpr double shortestPeriod = 1;

static std::optional<Engine::WallTime> ReadExpiry(const std::string& token) {
    auto expiry = ExpiryOf(token);
    if (!expiry) LogFactory::Create<TokenRefresher>().Error("JWT token is not valid");
    return expiry;
}

static void CheckPair(const TokenRefresher::ResponseRef& response, int status) {
    if (!response || response->token.OrEmpty().empty())
        throw ApiException(status, "The refresh brought no token");
}

TokenRefresher::TokenRefresher() {
    stage->focusChanged.Subscribe(life, [this](bool focused) {
        if (focused) OnFocusRegained();
    });
}

// ---- New pairs

bool TokenRefresher::CheckIfTokenIsNewer(const std::string& token) const {
    std::string stored = preferences->jwtToken.Get();
    if (stored.empty()) {
        log.Warning("CheckIfTokenIsNewer - userPreferenceToken empty or null");
        return true;
    }
    return ReadExpiry(stored) < ReadExpiry(token); // one that can't be read counts as the oldest
}

void TokenRefresher::OnNext(const ResponseRef& response) {
    if (CheckIfTokenIsNewer(response->token.OrEmpty()))
        OnNextSkipCheck(response);
    else
        log.Warning("TokenIsOlderOrSame - discarding results");
}

void TokenRefresher::OnNextSkipCheck(const ResponseRef& response) {
    const std::string& token = response->token.OrEmpty();
    renewedAfter401 = nullptr;
    client->Create().SetJwtToken(token);
    preferences->jwtToken.Set(token);
    preferences->refreshToken.Set(response->refreshToken.OrEmpty());
    if (response->user) preferences->lastKnownEmail.Set(response->user->email.OrEmpty());
    loginState->SetResponse(response);

    // The phone's clock may be wrong by days: where the token doesn't tell its life, that has to make sense.
    auto now = clock->Utc();
    auto expiry = ReadExpiry(token);
    auto life = LifeOf(token);
    if (!life && expiry && *expiry > now) life = *expiry - now;

    using Minutes = std::chrono::duration<double, std::ratio<60>>;
    jwtExpDate.reset();
    if (life) jwtExpDate = now + *life;
    StopDaemon();
    StartDaemon(life ? Minutes(*life).count() - 0.5 : RefreshIntervalMinutes);
}

void TokenRefresher::Forget() {
    renewedAfter401 = nullptr;
    jwtExpDate.reset();
    StopDaemon();
    preferences->jwtToken.Clear();
    preferences->refreshToken.Clear();
}

// ---- The occasions for an exchange

TokenRefresher::Renewed TokenRefresher::SignIn(const std::string& requestName,
                                               const std::string& refreshToken) {
    auto request = Make(Model::RefreshRequest{.refreshToken = refreshToken});
    return requests->Create(requestName, client->Create().UserApi().RefreshWithHttpInfoAsync(request))
        .OnValue([](auto& response) { CheckPair(response, 204); });
}

void TokenRefresher::StartDaemon(double periodMinutes) {
    if (daemonStarted) return;
    log.Warning("Start TokenRefresh Daemon: {period}", periodMinutes);
    daemonStarted = true;
    daemon = scheduler->Every(life, std::max(shortestPeriod, periodMinutes * 60), [this] { OnTick(); });
}

void TokenRefresher::StopDaemon() {
    if (!daemonStarted) return;
    log.Warning("Stop TokenRefresh Daemon");
    daemonStarted = false;
    daemon.End();
}

void TokenRefresher::OnTick() {
    log.Warning("Refresh from - Daemon");
    RefreshIfNeeded().Subscribe(
        life, [this](auto& response) { OnNext(response); },
        [this, running = daemon](std::exception_ptr error) mutable {
            log.Error(error);
            running.End();
        });
}

void TokenRefresher::OnFocusRegained() {
    if (lastRefresh && clock->Steady() - *lastRefresh < secondsBetweenRefreshes) return;
    if (!jwtExpDate) {
        log.Warning("JwtExpirationDate not set - skipping");
        return;
    }
    // The daemon sees to a token that has only just expired.
    if (clock->Utc() - std::chrono::minutes(1) <= *jwtExpDate) return;
    log.Warning("Refresh from - OnApplicationFocus");
    log.Warning("Refresh token");
    RefreshIfNeeded().Subscribe(
        life, [this](auto& response) { OnNext(response); },
        [](std::exception_ptr error) { log.Error(error); });
}

TokenRefresher::Renewed TokenRefresher::ForceRefresh() {
    lastRefresh.reset();
    if (!MayRefresh(preferences->refreshToken.Get())) return Renewed::Empty();
    return WhenIdle().Then([this](bool) { return ThreeAttempts(); });
}

TokenRefresher::Renewed TokenRefresher::RefreshForExercise() {
    return AfterRefusal(Renewed::Empty());
}

TokenRefresher::Renewed TokenRefresher::RefreshForApiException() {
    return AfterRefusal(Renewed::Fail(ApiException(401, "Handled 401")));
}

TokenRefresher::Renewed TokenRefresher::AfterRefusal(const Renewed& skipped) {
    std::string token = TokenOfLogin();
    if (!refreshing->Get() && MayRefresh(token)) return OneAttempt(token);
    // The tokens that are on their way serve this request too. Without them its next attempts would be
    // wasted.
    return WhenIdle().Then([skipped](bool) { return skipped; });
}

void TokenRefresher::Store(const ResponseRef& response) {
    // Somebody else may have signed in since the answer came, or nobody may be.
    if (response.Is(renewedAfter401)) OnNext(response);
}

// ---- The exchange

std::string TokenRefresher::TokenOfLogin() const {
    auto& login = loginState->Response().Get();
    return login ? login->refreshToken.OrEmpty() : std::string();
}

bool TokenRefresher::MayRefresh(const std::string& token) {
    bool wait = lastRefresh && clock->Steady() - *lastRefresh < secondsBetweenRefreshes;
    if (wait || token.empty()) {
        log.Warning("RefreshSkipped - Wait: {wait} IsNullOrEmpty: {empty}", wait, token.empty());
        return false;
    }
    lastRefresh = clock->Steady();
    return true;
}

TokenRefresher::Renewed TokenRefresher::RefreshIfNeeded() {
    if (refreshing->Get() || !MayRefresh(preferences->refreshToken.Get())) return Renewed::Empty();
    return ThreeAttempts();
}

TokenRefresher::Renewed TokenRefresher::ThreeAttempts() {
    std::string token = preferences->refreshToken.Get();
    auto attempt = [=, this](Done) { return IsStored(token) ? Exchange(token) : Renewed::Empty(); };
    auto signOut = [=, this](std::exception_ptr error) {
        if (IsStored(token) && WasAnswered(error)) loginState->ClearLoginState();
    };
    return Marked(Stream<Done>::Of({})
                      .Then(attempt)
                      .OnError([](std::exception_ptr error) { log.Error(error); })
                      .Retry(*scheduler, attempts, 0)
                      .OnError(signOut));
}

TokenRefresher::Renewed TokenRefresher::OneAttempt(const std::string& token) {
    return Marked(Exchange(token).OnValue([this](auto& response) { renewedAfter401 = response; }));
}

TokenRefresher::Renewed TokenRefresher::Marked(const Renewed& exchange) {
    auto mark = [busy = refreshing](bool isBusy) { return [=] { busy->Set(isBusy); }; };
    return exchange.OnSubscribe(mark(true)).Finally(mark(false));
}

Stream<bool> TokenRefresher::WhenIdle() const {
    return Engine::First<bool>(*refreshing, [](bool busy) { return !busy; });
}

bool TokenRefresher::IsStored(const std::string& refreshToken) const {
    return refreshToken == preferences->refreshToken.Get();
}

TokenRefresher::Renewed TokenRefresher::Exchange(const std::string& token) {
    using Answer = Client::ApiResponse<ResponseRef>;
    auto request = Make(Model::RefreshRequest{.refreshToken = token});
    auto take = [=, this](const Answer& answer) {
        if (!IsStored(token)) return Renewed::Empty();
        CheckPair(answer.data, answer.statusCode);
        return Renewed::Of(answer.data);
    };
    auto allowAnother = [this](std::exception_ptr error) {
        if (!WasAnswered(error)) lastRefresh.reset();
    };
    return client->Create()
        .UserApi()
        .RefreshWithHttpInfoAsync(request)
        .Timeout(*scheduler, secondsToWait)
        .Then(take)
        .OnError(allowAnother);
}

} // namespace Tavro
