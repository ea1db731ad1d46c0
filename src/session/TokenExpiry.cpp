#include "session/TokenExpiry.h"

#include "core/util/Base64.h"

#include <algorithm>
#include <simdjson.h>

namespace Tavro {

/// The claims of a token, as JSON: the second of its parts, in the alphabet for addresses.
static std::string PayloadOf(std::string_view jwt) {
    size_t first = jwt.find('.');
    size_t second = first == jwt.npos ? jwt.npos : jwt.find('.', first + 1);
    if (second == jwt.npos) return {};
    std::string text(jwt.substr(first + 1, second - first - 1));
    std::ranges::replace(text, '-', '+');
    std::ranges::replace(text, '_', '/');
    text.resize((text.size() + 3) / 4 * 4, '=');
    return FromBase64(text);
}

static std::optional<Engine::WallTime> TimeIn(std::string_view jwt, std::string_view claim) try {
    constexpr int64_t farAway = 1'000'000'000'000; // milliseconds still fit into 64 bits
    simdjson::dom::parser parser;
    int64_t seconds = 0;
    if (parser.parse(PayloadOf(jwt))[claim].get(seconds) || std::abs(seconds) > farAway) return std::nullopt;
    return Engine::WallTime(std::chrono::seconds(seconds));
} catch (const std::runtime_error&) {
    return std::nullopt;
}

std::optional<Engine::WallTime> ExpiryOf(std::string_view jwt) {
    return TimeIn(jwt, "exp");
}

std::optional<std::chrono::milliseconds> LifeOf(std::string_view jwt) {
    auto issue = TimeIn(jwt, "iat"), expiry = ExpiryOf(jwt);
    if (!issue || !expiry || *issue >= *expiry) return std::nullopt;
    return *expiry - *issue;
}

} // namespace Tavro
