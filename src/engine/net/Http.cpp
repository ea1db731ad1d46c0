/*
 * Keeps headers as a plain list, filtered on the way in and searched by name without regard to
 * case.
 */
#include "engine/net/Http.h"

#include "engine/text/Ascii.h"

#include <algorithm>

namespace Engine {

namespace {

// What a header's name or value may hold: a line break would begin another header.
std::string Printable(std::string_view text) {
    std::string result;
    // Taken as unsigned, bytes from 0x80 on pass, so UTF-8 text survives. "a\r\nb: c" becomes "ab:
    // c".
    std::ranges::copy_if(text, std::back_inserter(result),
                         [](unsigned char c) { return (c >= ' ' && c != 0x7f) || c == '\t'; });
    return result;
}

} // namespace

HttpHeaders::HttpHeaders(std::initializer_list<Header> headers) {
    for (auto& header : headers)
        Add(header.name, header.value);
}

void HttpHeaders::Add(std::string_view name, std::string_view value) {
    headers.push_back({Printable(name), Printable(value)});
}

void HttpHeaders::Set(std::string_view name, std::string_view value) {
    // The new header goes to the end, not to the place of the old one.
    Remove(name);
    Add(name, value);
}

void HttpHeaders::Remove(std::string_view name) {
    std::erase_if(headers, [&](const Header& header) { return SameName(header.name, name); });
}

std::string_view HttpHeaders::Get(std::string_view name) const {
    // Searched from the back, so the last one added wins. The view holds only until the headers
    // change; `Has` tells an empty value from a missing header.
    auto found = std::find_if(headers.rbegin(), headers.rend(),
                              [&](const Header& header) { return SameName(header.name, name); });
    return found == headers.rend() ? std::string_view() : found->value;
}

bool HttpHeaders::Has(std::string_view name) const {
    return std::ranges::any_of(headers, [&](const Header& header) { return SameName(header.name, name); });
}

} // namespace Engine
