/*
 * Asks the store for a review in two steps: RequestReviewFlow gets it ready, and only its success
 * leads to LaunchReviewFlow. The flag `prepared` is set from that success until the launch is
 * answered, and a request made in between goes no further than a log line.
 */
#include "core/device/RequestStoreReview.h"

namespace Tavro {

static const Logger reviewLog = LogFactory::Create<RequestStoreReviewEditor>();
static constexpr auto service = "GooglePlayReview";

/// The store answers with the name of an error, "NoError" when all is well.
static bool Succeeded(const Engine::Outcome<ServiceValue>& outcome) {
    // The class's own log is private, so this free function makes one of the same type.
    constexpr Logger log = LogFactory::Create<RequestStoreReviewPlatform>();
    // An outcome without a value is unequal to the text, so it goes on to the failures below.
    if (outcome.value == ServiceValue("NoError")) return true;
    if (outcome.error)
        log.Error(outcome.error);
    else
        log.Error("{error}", outcome.value ? std::get<std::string>(*outcome.value) : "PlayStoreNotFound");
    return false;
}

void RequestStoreReviewPlatform::Request() {
    log.Debug("Store review requested (Android)");
    if (prepared) return;
    log.Information("RequestReviewContext - Android");
    services->Ask({service, "RequestReviewFlow"})
        .Subscribe(life, [this](Engine::Outcome<ServiceValue> outcome) {
            // `prepared` is still false here, so a later Request can try again.
            if (!Succeeded(outcome)) return;
            prepared = true;
            log.Information("RequestReviewContext Done- Android");
            Launch();
        });
}

void RequestStoreReviewPlatform::Launch() {
    log.Information("RequestReview - Android");
    services->Ask({service, "LaunchReviewFlow"})
        .Subscribe(life, [this](Engine::Outcome<ServiceValue> outcome) {
            // Cleared before the answer is looked at, so a launch that failed doesn't block the
            // next Request.
            prepared = false;
            if (Succeeded(outcome)) log.Information("RequestReview Done - Android");
        });
}

void RequestStoreReviewEditor::Request() {
    reviewLog.Debug("Store review requested (Editor)");
}

} // namespace Tavro
