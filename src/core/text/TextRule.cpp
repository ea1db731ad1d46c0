#include "core/text/TextRule.h"

namespace Tavro {

std::string ApplyRules(std::string text, std::span<const TextRule> rules) {
    for (auto& rule : rules) {
        size_t at = text.find(rule.placeholder);
        if (at == std::string::npos) continue;
        std::string value = rule.value();
        for (; at != std::string::npos; at = text.find(rule.placeholder, at + value.size()))
            text.replace(at, rule.placeholder.size(), value);
    }
    return text;
}

} // namespace Tavro
