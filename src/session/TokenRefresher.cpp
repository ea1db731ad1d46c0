#include "session/TokenRefresher.h"

#include "client/TavroClient.h"
#include "client/core/ApiException.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/preferences/UserPreferences.h"
#include "core/util/Errors.h"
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
static constexpr int threeAttempts = 3;
static constexpr double shortestPeriod = 1;
static constexpr double secondsBeforeExpiry = 30;
static constexpr double longestDelay = 60; // after it

static std::optional<Engine::WallTime> ReadExpiry(const std::string& token) {
    auto expiry = ExpiryOf(token);
    if (!expiry) LogFactory::Create<TokenRefresher>().Error("JWT token is not valid");
    return expiry;
}

static double Seconds(std::chrono::duration<double> time) {
    return time.count();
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
    client->Create().SetJwtToken(token);
    preferences->jwtToken.Set(token);
    preferences->refreshToken.Set(response->refreshToken.OrEmpty());
    if (response->user) preferences->lastKnownEmail.Set(response->user->email.OrEmpty());
    loginState->SetResponse(response);

    // The phone's clock may be wrong by days: where the token doesn't tell its life, that has to make sense.
    auto now = clock->Utc();
    auto expiry = ReadExpiry(token);
    auto known = LifeOf(token);
    if (!known && expiry && *expiry > now) known = *expiry - now;
    takenAt = now;
    secondsToLive = known ? Seconds(*known) : RefreshIntervalMinutes * 60 + secondsBeforeExpiry;
    StopDaemon();
    StartDaemon((secondsToLive - secondsBeforeExpiry) / 60);
    EndExchange();
}

void TokenRefresher::Forget() {
    takenAt.reset();
    StopDaemon();
    preferences->jwtToken.Clear();
    preferences->refreshToken.Clear();
    EndExchange();
}

// ---- The occasions for an exchange

Stream<TokenRefresher::ResponseRef> TokenRefresher::SignIn(const std::string& requestName,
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
    RefreshIfNeeded(threeAttempts);
}

void TokenRefresher::OnFocusRegained() {
    if (!takenAt) return log.Warning("JwtExpirationDate not set - skipping");
    double left = secondsToLive - SecondsSince(*takenAt);
    if (left < -longestDelay) {
        log.Warning("Refresh from - OnApplicationFocus");
        log.Warning("Refresh token");
        RefreshIfNeeded(threeAttempts);
    } else if (daemon.Active() && !failure) {
        // It sees to a token that has only just expired, but stood still while the phone had stopped the app.
        StopDaemon();
        StartDaemon((left - secondsBeforeExpiry) / 60);
    }
}

Stream<Done> TokenRefresher::ForceRefresh() {
    return WhenIdle().Then([this](bool) {
        Exchange(threeAttempts);
        return WhenExchanged();
    });
}

/// The request has attempts of its own. One that is refused all the same tells the learner that the session
/// is over; without an answer nobody knows.
Stream<Done> TokenRefresher::Renew() {
    RefreshIfNeeded(1);
    return WhenExchanged().Recover([](std::exception_ptr error) {
        return EndsSession(error) ? Stream<Done>::Of({}) : Stream<Done>::Failing(error);
    });
}

// ---- The exchange

double TokenRefresher::SecondsSince(Engine::WallTime moment) const {
    return std::abs(Seconds(clock->Utc() - moment));
}

void TokenRefresher::RefreshIfNeeded(int attempts) {
    bool wait = exchanging.Get() || (lastRefresh && SecondsSince(*lastRefresh) < secondsBetweenRefreshes);
    bool empty = !loginState->IsLoggedIn() || preferences->refreshToken.Get().empty();
    if (wait || empty)
        log.Warning("RefreshSkipped - Wait: {wait} IsNullOrEmpty: {empty}", wait, empty);
    else
        Exchange(attempts);
}

void TokenRefresher::Exchange(int attempts) {
    auto request = Make(Model::RefreshRequest{.refreshToken = preferences->refreshToken.Get()});
    auto attempt = [=, this](Done) {
        lastRefresh = clock->Utc();
        return client->Create().UserApi().RefreshWithHttpInfoAsync(request).Timeout(*scheduler,
                                                                                    secondsToWait);
    };
    auto read = [](const Client::ApiResponse<ResponseRef>& answer) {
        CheckPair(answer.data, answer.statusCode);
        return answer.data;
    };
    auto onFailure = [this](std::exception_ptr error) {
        log.Error(error);
        if (!EndsSession(error)) lastRefresh.reset(); // the next one needn't wait
    };
    auto onLastFailure = [this](std::exception_ptr error) {
        if (EndsSession(error)) {
            daemon.End();
            loginState->ClearLoginState();
        } else {
            TryAgainSoon();
        }
        EndExchange(error);
    };
    exchanging.Set(true);
    exchange = Stream<Done>::Of({})
                   .Then(attempt)
                   .Map(read)
                   .OnError(onFailure)
                   .Retry(*scheduler, attempts, 0)
                   .Subscribe(
                       life, [this](auto& response) { OnNextSkipCheck(response); }, onLastFailure);
}

/// The backend may have answered, and takes the tokens again only for a minute.
void TokenRefresher::TryAgainSoon() {
    StopDaemon();
    bool mayHelp = takenAt && SecondsSince(*takenAt) < secondsToLive + longestDelay;
    if (mayHelp) StartDaemon(secondsBetweenRefreshes / 60);
}

void TokenRefresher::EndExchange(std::exception_ptr error) {
    exchange.End();
    failure = std::move(error);
    exchanging.Set(false);
}

Stream<bool> TokenRefresher::WhenIdle() const {
    return Engine::First<bool>(exchanging, [](bool busy) { return !busy; });
}

Stream<Done> TokenRefresher::WhenExchanged() const {
    return WhenIdle().Then(
        [this](bool) { return failure ? Stream<Done>::Failing(failure) : Stream<Done>::Of({}); });
}

} // namespace Tavro
