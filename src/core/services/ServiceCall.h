#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace Tavro {

using ServiceValue = std::variant<std::string, int64_t>;

/// One call to a service outside the app, such as analytics or crash reports.
struct ServiceCall {
    std::string service;
    std::string operation;
    std::vector<std::pair<std::string, ServiceValue>> values = {};

    /// The value at this place as text; empty without one.
    std::string TextAt(size_t index) const;

    bool operator==(const ServiceCall&) const = default;
};

} // namespace Tavro
