/*
 * Escapes text for addresses and picks the Content-Type and Accept values from lists of media
 * types. SelectHeaderContentType relies on IsJsonMime and so accepts any "+json" type, while
 * SelectHeaderAccept looks for plain "application/json" alone. The functions keep no state.
 */
#include "client/core/ClientUtils.h"

#include "engine/text/Ascii.h"

#include <algorithm>

namespace Tavro::Client {

namespace {

bool IsUnreserved(unsigned char c) {
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '-' ||
           c == '.' || c == '_' || c == '~';
}

} // namespace

std::string EncodeUrl(std::string_view text) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string encoded;
    // Unsigned, so that bytes above 127 shift to valid digits: "é" in UTF-8 becomes "%C3%A9".
    for (unsigned char c : text) {
        if (IsUnreserved(c))
            encoded += char(c);
        else
            encoded += {'%', digits[c >> 4], digits[c & 15]};
    }
    return encoded;
}

// Case and parameters don't count, so "Application/JSON ; charset=utf-8" is JSON. So is
// "application/problem+json", but "application/+json" isn't, as nothing precedes the suffix.
bool IsJsonMime(std::string_view type) {
    std::string name = Engine::Lowered(type.substr(0, type.find(';')));
    name.erase(name.find_last_not_of(" \t") + 1);
    if (name == "application/json" || name == "application/json-patch+json") return true;
    size_t slash = name.find('/');
    if (slash == 0 || slash == name.npos || name.find_first_of("/ \t", slash + 1) != name.npos) return false;
    std::string_view subtype = std::string_view(name).substr(slash + 1);
    return name.find_first_of(" \t") == name.npos && subtype.size() > 5 && subtype.ends_with("+json");
}

std::string SelectHeaderContentType(const std::vector<std::string>& offered) {
    if (offered.empty()) return {};
    auto json = std::ranges::find_if(offered, IsJsonMime);
    return json == offered.end() ? offered.front() : *json;
}

std::string SelectHeaderAccept(const std::vector<std::string>& accepted) {
    std::string all;
    for (auto& type : accepted) {
        if (Engine::SameName(type, "application/json")) return "application/json";
        all += (all.empty() ? "" : ",") + type;
    }
    return all;
}

} // namespace Tavro::Client
