#include "engine/text/TextStyle.h"

#include <algorithm>

namespace Engine {

namespace {

std::string Lowered(std::string_view name) {
    std::string out(name);
    std::transform(out.begin(), out.end(), out.begin(),
                   [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    return out;
}

} // namespace

void StyleSheet::Set(std::string_view name, std::string tags) {
    styles[Lowered(name)] = std::move(tags);
}

const std::string* StyleSheet::Find(std::string_view name) const {
    auto found = styles.find(Lowered(name));
    return found == styles.end() ? nullptr : &found->second;
}

StyleSheet& StyleSheet::Default() {
    static StyleSheet sheet;
    return sheet;
}

} // namespace Engine
