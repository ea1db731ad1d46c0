#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace Tavro {

/// A link that leads into the app: one of the app's own, as "tavro://forgot-password?token=…", or one of the
/// web site, whose path names the action after "/app/".
struct DeepLinkUtil {
    std::optional<std::string> action;
    std::map<std::string, std::string, std::less<>> queryParams;

    /// Links come from outside: what can't be read has no action and no parameters.
    static DeepLinkUtil Parse(std::string_view url);
    std::optional<std::string> Parameter(std::string_view key) const;
};

} // namespace Tavro
