/*
 * Turns the value at a place in a call into text, with numbers in decimal and nothing past the
 * end.
 */
#include "core/services/ServiceCall.h"

namespace Tavro {

std::string ServiceCall::TextAt(size_t index) const {
    if (index >= values.size()) return {};
    auto& value = values[index].second;
    auto* number = std::get_if<int64_t>(&value);
    return number ? std::to_string(*number) : std::get<std::string>(value);
}

} // namespace Tavro
