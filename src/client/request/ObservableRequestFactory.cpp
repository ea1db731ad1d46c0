#include "client/request/ObservableRequestFactory.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/preferences/UserPreferences.h"
#include "core/util/Errors.h"
#include "engine/device/Clock.h"
#include "model/service/ClientConfig.h"

namespace Tavro {

using Engine::Done;
using Engine::Stream;

static constexpr double pauseBetweenAttempts = 1;
// After a call was abandoned: what its work does with the answer still counts.
static constexpr double secondsForALateAnswer = 5;
static constexpr double longestDisturbance = 10; // by an image
static constexpr int mostBreaks = 3;             // within a request, each so long that its tokens expire

/// Shared by all attempts of a request.
struct ObservableRequestFactory::Request {
    std::string name;
    Engine::WallTime start;
    std::string token; ///< that went with the last attempt
};

Stream<std::any> ObservableRequestFactory::Attempts(const std::string& name, const Stream<std::any>& work,
                                                    int timeout, int attempts, bool renewsTokens) {
    using Answer = Stream<std::any>;
    auto request = std::make_shared<Request>(Request{name, {}, {}});
    auto handle = [=, this](std::exception_ptr error) { return HandleException(error, renewsTokens); };
    auto report = [this, name](std::exception_ptr error) { ReportError(name, error); };

    auto timed = work.OnSubscribe([this, request] { CallBegins(*request); }).Finally([this, request] {
        CallEnds(*request);
    });
    auto counted =
        Counted(timed, timeout == noTimeout ? longestDisturbance : std::numeric_limits<double>::infinity());
    auto once = RunOn(counted).Timeout(*scheduler, timeout / 1000.0).Recover(handle);
    auto attempt = InThisSession(once);
    // Or whoever comes back after a long silence would be signed out, though there are new tokens by now.
    auto useNewTokens = [=, this](std::exception_ptr error) {
        if (StatusOf(error) != 401 || preferences->jwtToken.Get() == request->token)
            return Answer::Failing(error);
        return Stream<Done>::Of({}).Delay(*scheduler, pauseBetweenAttempts).Then([attempt](Done) {
            return attempt;
        });
    };
    auto result = attempt.Retry(*scheduler, attempts, pauseBetweenAttempts);
    for (int breaks = 0; breaks < mostBreaks; ++breaks)
        result = result.Recover(useNewTokens);
    result = result.OnError(report);
    double delay = DebugNetworkDelay();
    return delay > 0 ? result.Delay(*scheduler, delay) : result;
}

Stream<std::any> ObservableRequestFactory::RunOn(const Stream<std::any>& work) {
    using Tell = Stream<std::any>::Tell;
    return Stream<std::any>([this, work](Engine::Lifetime& life, Tell tell) {
        auto listener = std::make_shared<Tell>(std::move(tell));
        auto call = std::make_shared<Engine::Subscription>();
        life.Add([this, listener, call] {
            if (call->Active()) scheduler->After(running, secondsForALateAnswer, [call] { call->End(); });
        });
        *call = work.Subscribe(running, [weak = std::weak_ptr(listener)](Engine::Outcome<std::any> outcome) {
            if (auto listener = weak.lock()) (*listener)(std::move(outcome));
        });
    });
}

void ObservableRequestFactory::CheckApiResponse(const Client::IApiResponse& response) {
    log.Information("checkApiResponse: apiresponse code:{0} type:{1}, error:{2}", response.statusCode,
                    response.responseType, response.errorText);
    if (response.Arrived()) return;
    throw std::runtime_error(response.errorText == Client::CancelledText ? "task was cancelled"
                                                                         : "HTTP socket error");
}

Stream<std::any> ObservableRequestFactory::Counted(const Stream<std::any>& work, double seconds) {
    return Stream<std::any>([=, this](Engine::Lifetime& life, const Stream<std::any>::Tell& tell) {
        Count(+1);
        Engine::Subscription counted([this] { Count(-1); });
        auto stop = [counted]() mutable { counted.End(); };
        scheduler->After(life, seconds, stop);
        work.Finally(stop).Run(life, tell);
    });
}

int ObservableRequestFactory::RetryCount() const {
    auto configuration = config->Current();
    return configuration ? configuration->retryCount : 3;
}

double ObservableRequestFactory::DebugNetworkDelay() const {
    return preferences->debugNetworkDelay.Get() / 1000.0;
}

void ObservableRequestFactory::CallBegins(Request& request) {
    request.start = clock->Utc();
    request.token = preferences->jwtToken.Get();
}

void ObservableRequestFactory::CallEnds(const Request& request) {
    analytics->TrackRequestDuration(request.name, int((clock->Utc() - request.start).count()));
}

void ObservableRequestFactory::Count(int change) {
    requestsInProgress += change;
    inProgress.Set(requestsInProgress > 0);
    secondInProgress.Set(requestsInProgress > 1);
}

void ObservableRequestFactory::ReportError(const std::string& requestName, const std::exception_ptr& error) {
    analytics->TrackRequestError(requestName, error);
}

Stream<std::any> ObservableRequestFactory::HandleException(const std::exception_ptr& error,
                                                           bool renewsTokens) {
    log.Error("Caught exception {apiException}", error);
    auto cause = FindStatusError(error);
    auto failure = Stream<std::any>::Failing(cause);
    if (StatusOf(cause) != 401 || !renewsTokens) return failure;
    log.Debug("Reauth");
    return tokens->Renew().Then([failure](Done) { return failure; });
}

} // namespace Tavro
