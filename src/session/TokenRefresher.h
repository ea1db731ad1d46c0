#pragma once

#include "client/request/TokenRenewal.h"
#include "core/log/Logger.h"
#include "engine/device/Clock.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "model/record/Ref.h"

#include <optional>
#include <string>

namespace Engine {
class Scheduler;
class Stage;
} // namespace Engine

namespace Tavro::Model {
struct LoginResponse;
}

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
    Engine::Stream<ResponseRef> SignIn(const std::string& requestName, const std::string& refreshToken);

    /// Exchanges the tokens, however fresh they are, since a new login says more of the learner.
    Engine::Stream<Engine::Done> ForceRefresh();

    /// Exchanges the tokens again and again. Does nothing while it runs, nor after the backend has refused
    /// them: the next pair that is taken starts it anew.
    void StartDaemon(double periodMinutes = RefreshIntervalMinutes);
    void StopDaemon();

    /// Forgets the tokens.
    void Forget();

    Engine::Stream<Engine::Done> Renew() override;

private:
    static constexpr Logger log = LogFactory::Create<TokenRefresher>();

    bool CheckIfTokenIsNewer(const std::string& token) const;
    /// By the phone's clock, for steady time leaves out what the phone has slept. It may be set back.
    double SecondsSince(Engine::WallTime moment) const;
    void OnTick();
    void OnFocusRegained();

    /// Begins an exchange, unless one is under way or was answered in the last ten seconds.
    void RefreshIfNeeded(int attempts);
    /// The new pair is taken, also when nobody waits for it any more. Whom the backend refuses counts as
    /// signed out, but keeps the tokens: the next start tries them again.
    void Exchange(int attempts);
    void TryAgainSoon();
    void EndExchange(std::exception_ptr error = nullptr);
    Engine::Stream<bool> WhenIdle() const;
    /// The end of the exchange that is under way, or else of the last one.
    Engine::Stream<Engine::Done> WhenExchanged() const;

    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<Engine::Clock> clock;
    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Inject<Engine::Stage> stage;

    std::optional<Engine::WallTime> takenAt; ///< the tokens
    double secondsToLive = 0;                ///< from then on
    Engine::Subscription daemon;
    bool daemonStarted = false;

    Engine::Subscription exchange; ///< ends with the pair that it was begun with
    Engine::Property<bool> exchanging;
    std::exception_ptr failure;                  ///< of the last exchange
    std::optional<Engine::WallTime> lastRefresh; ///< that the backend answered, or may still answer
    Engine::Lifetime life;
};

} // namespace Tavro
