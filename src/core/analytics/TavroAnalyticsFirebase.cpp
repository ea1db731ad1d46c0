/*
 * Adds Firebase to the logging base class: a Call is logged first, then its row and values become
 * one "LogEvent" service call. Failed requests also go to Crashlytics, between the log line and
 * the event.
 */
#include "core/analytics/TavroAnalyticsFirebase.h"

#include "core/analytics/AnalyticsRow.h"
#include "core/services/TavroCrashlytics.h"

namespace Tavro {

static ServiceValue ValueOf(const AnalyticsParameter& parameter, const std::vector<ServiceValue>& values) {
    if (parameter.constant) return parameter.constant;
    auto& value = values.at(parameter.value);
    // Only integer values can take this form; std::get throws on another type, as `at` above does
    // on a position without a value.
    if (parameter.form == AnalyticsParameter::Decimal) return std::to_string(std::get<int64_t>(value));
    return value;
}

void TavroAnalyticsFirebase::Send(const Call& call) {
    if (!call.row.event) return;
    ServiceCall event{"FirebaseAnalytics", "LogEvent", {{"event", call.row.event}}};
    for (auto& parameter : call.row.parameters) {
        if (parameter.name) event.values.emplace_back(parameter.name, ValueOf(parameter, call.values));
    }
    services->Call(std::move(event));
}

void TavroAnalyticsFirebase::Report(const Call& call) {
    TavroAnalyticsLogging::Report(call);
    Send(call);
}

void TavroAnalyticsFirebase::ReportRequestError(const Call& call, const std::exception_ptr& exception) {
    TavroAnalyticsLogging::Report(call);
    services->Call(TavroCrashlytics::ReportOf(exception));
    Send(call);
}

void TavroAnalyticsFirebase::ReportPopup(const Call& popup, const Call& requestError,
                                         const std::exception_ptr& exception) {
    // The request's line is only logged here, and its event is not sent. The popup alone goes
    // through Report, so one popup yields one analytics event.
    TavroAnalyticsLogging::Report(requestError);
    services->Call(TavroCrashlytics::ReportOf(exception));
    Report(popup);
}

void TavroAnalyticsFirebase::SetUserId(const std::string& id) {
    TavroAnalyticsLogging::SetUserId(id);
    services->Call({"FirebaseAnalytics", "SetUserId", {{"id", id}}});
}

} // namespace Tavro
