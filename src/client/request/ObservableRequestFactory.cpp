#include "client/request/ObservableRequestFactory.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/preferences/UserPreferences.h"
#include "core/util/Errors.h"
#include "engine/device/Clock.h"
#include "model/service/ClientConfig.h"

namespace Tavro {

using Engine::Done;
using Engine::Stream;

// The backend needs a moment before it takes a new token.
static constexpr double pauseAfterRenewal = 0.1;
static constexpr double pauseBetweenAttempts = 1;
// After a call was abandoned: what its work does with the answer still counts.
static constexpr double secondsForALateAnswer = 5;

/// Shared by all attempts of a request.
struct ObservableRequestFactory::Request {
    std::string name;
    Engine::WallTime start;
    bool hasNewTokens = false; ///< since the last attempt, which was refused without them
};

Stream<std::any> ObservableRequestFactory::Attempts(const std::string& name, const Stream<std::any>& work,
                                                    int timeout, int attempts, bool renewsTokens) {
    using Answer = Stream<std::any>;
    auto request = std::make_shared<Request>(Request{name, {}});
    auto handle = [this, request, renewsTokens](std::exception_ptr error) {
        return HandleException(error, renewsTokens ? request : nullptr).Then([](Done) {
            return Answer::Empty();
        });
    };
    auto report = [this, name](std::exception_ptr error) { ReportError(name, error); };

    auto counted = work.OnSubscribe([this, request] { CallBegins(*request); }).Finally([this, request] {
        CallEnds(*request);
    });
    auto once = RunOn(counted, secondsForALateAnswer).Timeout(*scheduler, timeout / 1000.0).Recover(handle);
    auto attempt = InThisSession(once);
    // Or a learner whose tokens expired during a long silence would be signed out by the last attempt.
    auto useNewTokens = [this, request, attempt](std::exception_ptr error) {
        if (!request->hasNewTokens) return Answer::Failing(error);
        return Stream<Done>::Of({}).Delay(*scheduler, pauseBetweenAttempts).Then([attempt](Done) {
            return attempt;
        });
    };
    auto result =
        attempt.Retry(*scheduler, attempts, pauseBetweenAttempts).Recover(useNewTokens).OnError(report);
    double delay = DebugNetworkDelay();
    return delay > 0 ? result.Delay(*scheduler, delay) : result;
}

void ObservableRequestFactory::CheckApiResponse(const Client::IApiResponse& response) {
    log.Information("checkApiResponse: apiresponse code:{0} type:{1}, error:{2}", response.statusCode,
                    response.responseType, response.errorText);
    if (response.Arrived()) return;
    throw std::runtime_error(response.errorText == Client::CancelledText ? "task was cancelled"
                                                                         : "HTTP socket error");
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
    request.hasNewTokens = false;
    Count(+1);
}

void ObservableRequestFactory::CallEnds(const Request& request) {
    analytics->TrackRequestDuration(request.name, int((clock->Utc() - request.start).count()));
    Count(-1);
}

void ObservableRequestFactory::Count(int change) {
    requestsInProgress += change;
    inProgress.Set(requestsInProgress > 0);
    secondInProgress.Set(requestsInProgress > 1);
}

void ObservableRequestFactory::ReportError(const std::string& requestName, const std::exception_ptr& error) {
    analytics->TrackRequestError(requestName, error);
}

Stream<Done> ObservableRequestFactory::HandleException(const std::exception_ptr& error,
                                                       const RequestRef& renewsTokensFor) {
    log.Error("Caught exception {apiException}", error);
    auto cause = FindStatusError(error);
    if (StatusOf(cause) == 401 && renewsTokensFor) return RenewTokens(cause, renewsTokensFor);
    return Stream<Done>::Failing(cause);
}

Stream<Done> ObservableRequestFactory::RenewTokens(std::exception_ptr unauthorized,
                                                   const RequestRef& request) {
    log.Debug("Reauth");
    using Renewed = TokenRenewal::Renewed;
    auto wait = [this](const auto& response) {
        return Renewed::Of(response).Delay(*scheduler, pauseAfterRenewal);
    };
    // New tokens are stored even if the request that needed them is no longer wanted.
    auto renewed =
        RunOn(tokens->RefreshForApiException().Then(wait).OnValue([this, request](const auto& response) {
            log.Debug("Storing the new tokens");
            tokens->Store(response);
            request->hasNewTokens = true;
        }));
    return renewed.WhenDone().Then([=](Done) { return Stream<Done>::Failing(unauthorized); });
}

} // namespace Tavro
