/*
 * Turns analytics calls into log lines: the values of a call fill the message of its row, at that
 * row's level.
 */
#include "core/analytics/TavroAnalyticsLogging.h"

#include "core/analytics/AnalyticsRow.h"

namespace Tavro {

void TavroAnalyticsLogging::Report(const Call& call) {
    std::vector<LogValue> values;
    for (auto& value : call.values)
        std::visit([&](auto& v) { values.emplace_back(v); }, value);
    log.Log(call.row.level, call.row.log, values);
}

void TavroAnalyticsLogging::ReportRequestError(const Call& call, const std::exception_ptr&) {
    // The qualified name skips virtual dispatch, so an override of Report in a subclass isn't
    // entered from here.
    TavroAnalyticsLogging::Report(call);
}

void TavroAnalyticsLogging::ReportPopup(const Call& popup, const Call&, const std::exception_ptr&) {
    TavroAnalyticsLogging::Report(popup);
}

void TavroAnalyticsLogging::SetUserId(const std::string& id) {
    log.Information("SetUserId {id}", id);
}

} // namespace Tavro
