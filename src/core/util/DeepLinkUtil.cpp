/*
 * Reads a link from left to right, cutting scheme, host, path and query pairs off the front of a
 * view. Names and values of the query are decoded only after the cuts at "&" and "=", so an
 * escaped separator stays within its value.
 */
#include "core/util/DeepLinkUtil.h"

#include "engine/text/Ascii.h"

#include <algorithm>
#include <charconv>

namespace Tavro {

namespace {

/// Cuts off and gives what stands before the first of these characters.
std::string_view TakeUntil(std::string_view& text, std::string_view ends) {
    // The character that ends the part stays in front of the rest; without one, the whole text is
    // taken.
    auto part = text.substr(0, text.find_first_of(ends));
    text.remove_prefix(part.size());
    return part;
}

std::string Decode(std::string_view text) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); i++) {
        unsigned char byte = 0;
        auto digits = text.substr(i + 1, 2);
        // Both digits have to be read, or the "%" stands as it is: "100%" and "%4g" stay
        // unchanged.
        bool escaped = text[i] == '%' && digits.size() == 2 &&
                       std::from_chars(digits.data(), digits.data() + 2, byte, 16).ptr == digits.data() + 2;
        decoded += escaped ? char(byte) : text[i];
        if (escaped) i += 2;
    }
    return decoded;
}

std::string DecodeQuery(std::string_view text) {
    std::string spaced(text);
    // This has to come before the decoding, or a real plus, sent as "%2B", would become a blank
    // too.
    std::ranges::replace(spaced, '+', ' ');
    return Decode(spaced);
}

// "/app/lesson/5" gives "lesson". Without the marker the action is an empty text, whereas a link
// that can't be read has no action at all.
std::string ActionOfPath(const std::string& path) {
    constexpr std::string_view marker = "/app/";
    auto begin = path.find(marker);
    if (begin == std::string::npos) return {};
    begin += marker.size();
    return path.substr(begin, path.find('/', begin) - begin);
}

} // namespace

DeepLinkUtil DeepLinkUtil::Parse(std::string_view url) {
    DeepLinkUtil link;
    bool own = url.starts_with("tavro");
    url = url.substr(0, url.find('#'));
    if (TakeUntil(url, ":/?").empty() || !url.starts_with("://")) return link;
    url.remove_prefix(3);

    std::string host = Engine::Lowered(TakeUntil(url, "/?"));
    std::string path = Decode(TakeUntil(url, "?"));
    link.action = own ? host : ActionOfPath(path);

    while (!url.empty()) {
        url.remove_prefix(1); // the "?" or "&"
        auto pair = TakeUntil(url, "&");
        auto name = pair.substr(0, pair.find('='));
        // Leaves out what has no "=", including the empty pair between two "&".
        if (name.size() == pair.size()) continue;
        auto [known, added] = link.queryParams.try_emplace(DecodeQuery(name));
        // A repeated name collects its values: "a=1&a=2" gives "1,2".
        known->second += (added ? "" : ",") + DecodeQuery(pair.substr(name.size() + 1));
    }
    return link;
}

std::optional<std::string> DeepLinkUtil::Parameter(std::string_view key) const {
    auto found = queryParams.find(key);
    return found == queryParams.end() ? std::nullopt : std::optional(found->second);
}

} // namespace Tavro
