#pragma once

#include "client/request/TokenRenewal.h"
#include "engine/device/Clock.h"
#include "engine/inject/Inject.h"
#include "model/record/Text.h"

#include <optional>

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
    ~TokenRefresher() override;

    /// Takes a new pair, unless its token expires no later than the stored one.
    void OnNext(const ResponseRef& response);
    /// Takes a new pair, whatever it is, and times the next exchange.
    void OnNextSkipCheck(const ResponseRef& response);

    /// Exchanges the tokens now. Ends without a value when none are stored.
    Renewed ForceRefresh();

    /// Exchanges the tokens again and again. Does nothing while it runs, or after it ended by an error.
    void StartDaemon(double periodMinutes = RefreshIntervalMinutes);
    void StopDaemon();

    /// Forgets the tokens, and drops the answer to an exchange that is under way.
    void Forget();

    Renewed RefreshForApiException() override;
    Renewed RefreshForExercise() override;
    void Store(const ResponseRef& response) override { OnNext(response); }

    /// When the token expires; nothing when it can't be read.
    static std::optional<Engine::WallTime> GetExpDateFromJWT(const Model::Text& token);

private:
    /// Only the first exchange in ten seconds may go out. Says whether this is one, and begins the ten
    /// seconds.
    bool MayRefresh(const Model::Text& refreshToken);
    Renewed RefreshIfNeeded();
    Renewed Exchange(const Model::Text& refreshToken);
    void OnFocus();

    Engine::Inject<TavroClient> client;
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<Engine::Clock> clock;
    Engine::Inject<Engine::Scheduler> scheduler;

    std::optional<Engine::WallTime> jwtExpDate;
    double lastRefresh = -1000; ///< steady time
    int session = 0;            ///< counts log-outs
    Engine::Subscription daemon;
    Engine::Lifetime life;
};

} // namespace Tavro
