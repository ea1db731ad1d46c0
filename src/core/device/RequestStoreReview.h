#pragma once

#include "core/log/Logger.h"
#include "core/services/OutsideServices.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Asks a happy learner to rate the app in the store, without leaving the app.
class RequestStoreReview {
public:
    virtual ~RequestStoreReview() = default;
    virtual void Request() = 0;
};

class RequestStoreReviewPlatform : public RequestStoreReview {
public:
    void Request() override;

private:
    static constexpr Logger log = LogFactory::Create<RequestStoreReviewPlatform>();

    void Launch();

    Engine::Inject<OutsideServices> services;
    /// A review is ready or on the screen.
    bool prepared = false;
    Engine::Lifetime life;
};

/// Only logs.
class RequestStoreReviewEditor : public RequestStoreReview {
public:
    void Request() override;
};

} // namespace Tavro
