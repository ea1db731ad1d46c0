#include "session/VersionText.h"

#include "engine/text/Ascii.h"

#include <array>

namespace Tavro {

std::string WithoutLetter(std::string_view version) {
    return std::string(version.substr(version.starts_with('v') ? 1 : 0));
}

static std::optional<std::array<int, 3>> Parts(std::string_view version) {
    std::array<int, 3> parts{};
    for (int& part : parts) {
        size_t dot = version.find('.');
        auto number = Engine::ToNumber<int>(version.substr(0, dot));
        if (!number) return std::nullopt;
        part = *number;
        if (dot == version.npos) break;
        version.remove_prefix(dot + 1);
    }
    return parts;
}

int VersionNumber(const Model::Text& text, int otherwise) {
    return Engine::ToNumber<int>(text.OrEmpty()).value_or(otherwise);
}

bool IsVersionAtLeast(std::string_view version, std::string_view minimum) {
    auto have = Parts(WithoutLetter(version));
    auto need = Parts(WithoutLetter(minimum));
    return !have || !need || *have >= *need;
}

} // namespace Tavro
