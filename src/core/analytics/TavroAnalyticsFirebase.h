#pragma once

#include "core/analytics/TavroAnalyticsLogging.h"
#include "core/services/OutsideServices.h"

namespace Tavro {

/// Logs each operation, then sends it to the analytics service. Errors also go to the crash reporter.
class TavroAnalyticsFirebase : public TavroAnalyticsLogging {
public:
    void SetUserId(const std::string& id) override;

protected:
    void Report(const Call& call) override;
    void ReportRequestError(const Call& call, const std::exception_ptr& exception) override;
    void ReportPopup(const Call& popup, const Call& requestError,
                     const std::exception_ptr& exception) override;

private:
    void Send(const Call& call);

    Engine::Inject<OutsideServices> services;
};

} // namespace Tavro
