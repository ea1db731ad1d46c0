#pragma once

#include "client/core/ApiResponse.h"
#include "client/request/HeldConfiguration.h"
#include "client/request/RequestTimeouts.h"
#include "client/request/TokenRenewal.h"
#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "engine/reactive/Stream.h"

#include <any>
#include <limits>

namespace Engine {
class Clock;
}

namespace Tavro::Model {
struct LoginResponse;
}

namespace Tavro {

class TavroAnalytics;
class UserPreferences;

/// The way to the backend for all others: limits each attempt by a time-out, repeats failed ones, has the
/// tokens renewed after a 401, and reports how long requests take and which fail.
///
///     requests->Create("login", client->Create().UserApi().LoginWithHttpInfoAsync(Make(LoginRequest{...})))
///         .Subscribe(life, [this](auto& answer) { ... }, [this](auto error) { ... });
///
/// Nothing is sent before somebody subscribes. Every attempt sends the body as it was when the call was made,
/// with the headers of its own moment. The value and errors come on the main thread.
class ObservableRequestFactory {
public:
    template<class T>
    using Call = Engine::Stream<Client::ApiResponse<T>>;
    enum class RequestType {
        Generic,
        Image,         ///< gets one attempt
        RepeatedImage, ///< gets as many as requests to the backend
    };

    /// `requestName` is a label for logs and analytics.
    template<class T>
    Engine::Stream<T> Create(const std::string& requestName, Call<T> call) {
        return CreateRequest(requestName, std::move(call),
                             TimeoutOf(RequestKind::Generic, config->Current()));
    }
    /// For uploads of speech that is to be judged.
    template<class T>
    Engine::Stream<T> CreateVokon(const std::string& requestName, Call<T> call) {
        return CreateRequest(requestName, std::move(call), TimeoutOf(RequestKind::Speech, config->Current()));
    }
    template<class T>
    Engine::Stream<T> CreateRoleplayBotRequest(const std::string& requestName, Call<T> call,
                                               RequestKind kind) {
        return CreateRequest(requestName, std::move(call), TimeoutOf(kind, config->Current()));
    }
    /// With a time-out of the caller's own, in milliseconds.
    template<class T>
    Engine::Stream<T> CreateRequest(const std::string& requestName, Call<T> call, int timeout) {
        auto checked = call.Map([](Client::ApiResponse<T> response) {
            CheckApiResponse(response);
            return std::move(response.data);
        });
        return Attempts(requestName, std::move(checked), timeout, RetryCount());
    }
    /// For work of other kinds. An image may take minutes: it has the time-outs of its download.
    template<class T>
    Engine::Stream<T> CreateExerciseOrImageObservable(const std::string& requestName, Engine::Stream<T> work,
                                                      RequestType type = RequestType::Generic) {
        int timeout =
            type == RequestType::Generic ? TimeoutOf(RequestKind::Generic, config->Current()) : noTimeout;
        return Attempts(requestName, std::move(work), timeout, type == RequestType::Image ? 1 : RetryCount());
    }

    /// Work that isn't begun any more once the learner who is there now has gone: it would go out with the
    /// token of whoever comes next. Then it ends without a value.
    template<class T>
    Engine::Stream<T> InThisSession(Engine::Stream<T> work) {
        return Engine::Stream<Engine::Done>::Of({}).Then([this, work, created = session](Engine::Done) {
            return created == session ? work : Engine::Stream<T>::Empty();
        });
    }
    /// The learner goes. What was created until now makes no further attempts.
    void EndSession() { ++session; }

    /// Whether a call is under way, also one that was abandoned just now. An image counts for ten seconds at
    /// most: what waits for a quiet moment would wait for minutes.
    const Engine::Property<bool>& RequestInProgress() const { return inProgress; }
    /// Whether more than one is.
    const Engine::Property<bool>& RequestInProgressSecond() const { return secondInProgress; }

private:
    static constexpr Logger log = LogFactory::Create<ObservableRequestFactory>();

    struct Request;
    static constexpr int noTimeout = std::numeric_limits<int>::max();

    template<class T>
    Engine::Stream<T> Attempts(const std::string& name, const Engine::Stream<T>& work, int timeout,
                               int attempts) {
        constexpr bool renewsTokens = !std::is_same_v<T, Model::Ref<Model::LoginResponse>>;
        return Attempts(name, work.Map([](T value) { return std::any(std::move(value)); }), timeout, attempts,
                        renewsTokens)
            .Map([](const std::any& value) { return std::any_cast<T>(value); });
    }
    Engine::Stream<std::any> Attempts(const std::string& name, const Engine::Stream<std::any>& work,
                                      int timeout, int attempts, bool renewsTokens);

    static void CheckApiResponse(const Client::IApiResponse& response);
    /// Lets the work go on for some seconds when nobody listens any more.
    Engine::Stream<std::any> RunOn(const Engine::Stream<std::any>& work);
    /// The same work, which counts as in progress meanwhile, but not for longer than `seconds`.
    Engine::Stream<std::any> Counted(const Engine::Stream<std::any>& work, double seconds);
    int RetryCount() const;
    double DebugNetworkDelay() const;
    void CallBegins(Request& request);
    void CallEnds(const Request& request);
    void Count(int change);
    void ReportError(const std::string& requestName, const std::exception_ptr& error);
    /// Always fails, after a 401 once the tokens have been renewed.
    Engine::Stream<std::any> HandleException(const std::exception_ptr& error, bool renewsTokens);

    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Inject<Engine::Clock> clock;
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<TavroAnalytics> analytics;
    // Looked for late: the session that holds both makes requests itself.
    Engine::InjectLazy<HeldConfiguration> config;
    Engine::InjectLazy<TokenRenewal> tokens;

    int session = 0; ///< counts them
    int requestsInProgress = 0;
    Engine::Property<bool> inProgress;
    Engine::Property<bool> secondInProgress;
    Engine::Lifetime running;
};

} // namespace Tavro
