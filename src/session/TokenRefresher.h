#pragma once

#include "client/request/TokenRenewal.h"
#include "core/log/Logger.h"
#include "engine/device/Clock.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"

#include <optional>
#include <string>

namespace Engine {
class Scheduler;
class Stage;
} // namespace Engine

namespace Tavro {

class LoginState;
class ObservableRequestFactory;
class TavroClient;
class UserPreferences;

/// Keeps the learner signed in. The backend gives tokens in pairs: one that goes with every request and soon
/// expires, and one that is exchanged for the next pair. That is done half a minute before the expiry, when
/// the app comes back long after it, after a request was refused, and when somebody asks for it.
class TokenRefresher : public TokenRenewal {
public:
    using ResponseRef = Model::Ref<Model::LoginResponse>;
    static constexpr double RefreshIntervalMinutes = 9;

    TokenRefresher();

    /// Takes a new pair, unless its token expires no later than the stored one.
    void OnNext(const ResponseRef& response);
    /// Takes a new pair, whatever it is, and times the next exchange by it.
    void OnNextSkipCheck(const ResponseRef& response);

    /// Exchanges a refresh token, the stored one or that of a link, for the pair that signs its learner in.
    /// Leaves it to the caller, who knows whether it still counts.
    Renewed SignIn(const std::string& requestName, const std::string& refreshToken);

    /// Exchanges the tokens, however fresh they are, and leaves the new ones to the caller. Ends without a
    /// value when none are stored, or when others are by then.
    Renewed ForceRefresh();

    /// Exchanges the tokens again and again. Does nothing while it runs, nor after it ended by an error: the
    /// next pair that is taken starts it anew.
    void StartDaemon(double periodMinutes = RefreshIntervalMinutes);
    void StopDaemon();

    /// Forgets the tokens. The answer to an exchange that is under way is dropped.
    void Forget();

    // After a refused request. Their answers come back through `Store`.
    Renewed RefreshForApiException() override;
    Renewed RefreshForExercise() override;
    void Store(const ResponseRef& response) override;

private:
    static constexpr Logger log = LogFactory::Create<TokenRefresher>();

    bool CheckIfTokenIsNewer(const std::string& token) const;
    /// One exchange in ten seconds may go out. Says whether this one may, and begins the ten seconds.
    bool MayRefresh(const std::string& token);
    std::string TokenOfLogin() const;

    Renewed RefreshIfNeeded();
    Renewed ThreeAttempts();
    Renewed OneAttempt(const std::string& token);
    /// Exchanges the tokens after a refused request; `skipped` is the answer where that isn't due.
    Renewed AfterRefusal(const Renewed& skipped);
    /// Others see that the exchange is under way.
    Renewed Marked(const Renewed& exchange);
    Engine::Stream<bool> WhenIdle() const;
    /// Ends without a value once another pair, or none, is stored.
    Renewed Exchange(const std::string& token);
    bool IsStored(const std::string& refreshToken) const;
    void OnTick();
    void OnFocusRegained();

    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<Engine::Clock> clock;
    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Inject<Engine::Stage> stage;

    std::optional<Engine::WallTime> jwtExpDate; ///< by the phone's own clock
    std::optional<double> lastRefresh;          ///< steady time
    /// An exchange is under way; no two overlap. Whoever runs one may outlive this object.
    std::shared_ptr<Engine::Property<bool>> refreshing = std::make_shared<Engine::Property<bool>>();
    ResponseRef renewedAfter401; ///< until it is stored
    bool daemonStarted = false;
    Engine::Subscription daemon;
    Engine::Lifetime life;
};

} // namespace Tavro
