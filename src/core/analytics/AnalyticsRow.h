#pragma once

#include "core/log/Logger.h"

#include <array>

namespace Tavro {

/// A parameter of an event: one of the operation's values, by its place, or a constant text.
struct AnalyticsParameter {
    enum Form { AsIs, Decimal };

    constexpr AnalyticsParameter() = default;
    constexpr AnalyticsParameter(const char* name, int value, Form form = AsIs)
        : name(name), value(value), form(form) {}
    constexpr AnalyticsParameter(const char* name, const char* constant) : name(name), constant(constant) {}

    const char* name = nullptr;
    const char* constant = nullptr;
    int value = 0;
    Form form = AsIs; ///< `Decimal` sends a number as text
};

/// How an operation is logged, and how it is sent to the analytics service.
struct AnalyticsRow {
    LogLevel level;
    const char* log;
    /// Null when the operation is only logged.
    const char* event = nullptr;
    std::array<AnalyticsParameter, 6> parameters{};
};

} // namespace Tavro
