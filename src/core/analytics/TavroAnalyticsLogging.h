#pragma once

#include "core/analytics/ActiveExercise.h"
#include "core/analytics/TavroAnalytics.h"
#include "core/log/Logger.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Writes each operation to the log, and does nothing else.
class TavroAnalyticsLogging : public TavroAnalytics {
public:
    void SetUserId(const std::string& id) override;

protected:
    void Report(const Call& call) override;
    void ReportRequestError(const Call& call, const std::exception_ptr& exception) override;
    void ReportPopup(const Call& popup, const Call& requestError,
                     const std::exception_ptr& exception) override;
    const ActiveExercise& Exercise() const override { return *exercise; }

private:
    static constexpr Logger log = LogFactory::Create<TavroAnalyticsLogging>();

    // Looked for late: the session's states use analytics themselves.
    Engine::InjectLazy<ActiveExercise> exercise;
};

} // namespace Tavro
