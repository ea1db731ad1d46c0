#include "core/text/HoleText.h"

namespace Tavro {

HoleText HoleText::FromBraces(std::string_view text) {
    HoleText result;
    size_t plainFrom = 0;
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{', open + 1)) {
        size_t close = text.find('}', open);
        if (close == text.npos) break;
        if (close == open + 1) continue;
        result.before.emplace_back(text.substr(plainFrom, open - plainFrom));
        result.inner.emplace_back(text.substr(open + 1, close - open - 1));
        plainFrom = close + 1;
        open = close;
    }
    result.end = text.substr(plainFrom);
    return result;
}

std::string HoleText::Fill(const std::function<std::string(size_t)>& textOf) const {
    std::string filled;
    for (size_t hole = 0; hole < Count(); ++hole)
        filled += before[hole] + textOf(hole);
    return filled + end;
}

} // namespace Tavro
