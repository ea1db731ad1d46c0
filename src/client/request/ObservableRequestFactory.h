#pragma once

#include "client/core/ApiResponse.h"
#include "client/request/HeldConfiguration.h"
#include "client/request/RequestTimeouts.h"
#include "client/request/TokenRenewal.h"
#include "engine/device/Clock.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "engine/reactive/Stream.h"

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
    enum class RequestType { Generic, Image };

    /// `requestName` is a label for logs and analytics.
    template<class T>
    Engine::Stream<T> Create(const std::string& requestName, Call<T> call);
    /// For uploads of speech that is to be judged.
    template<class T>
    Engine::Stream<T> CreateVokon(const std::string& requestName, Call<T> call);
    template<class T>
    Engine::Stream<T> CreateRoleplayBotRequest(const std::string& requestName, Call<T> call,
                                               RequestKind kind);
    /// With a time-out of the caller's own, in milliseconds.
    template<class T>
    Engine::Stream<T> CreateRequest(const std::string& requestName, Call<T> call, int timeout);
    /// For work of other kinds. An image gets one attempt.
    template<class T>
    Engine::Stream<T> CreateExerciseOrImageObservable(const std::string& requestName, Engine::Stream<T> work,
                                                      RequestType type = RequestType::Generic);

    /// Whether a call is under way, also one that was abandoned after its time-out.
    const Engine::Property<bool>& RequestInProgress() const { return inProgress; }
    /// Whether more than one is.
    const Engine::Property<bool>& RequestInProgressSecond() const { return secondInProgress; }

private:
    Engine::Property<bool> inProgress;
    Engine::Property<bool> secondInProgress;
};

} // namespace Tavro
