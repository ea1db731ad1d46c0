/*
 * Keeps named sets of tags in one map; storing and looking up both lower the name first, so letter
 * case makes no difference.
 */
#include "engine/text/Ascii.h"
#include "engine/text/TextStyle.h"

namespace Engine {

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
