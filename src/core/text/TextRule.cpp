/*
 * Passes one text through a list of rules, each working on what the one before has left.
 */
#include "core/text/TextRule.h"

#include "core/text/TextUtilities.h"

namespace Tavro {

std::string ApplyRules(std::string text, std::span<const TextRule> rules) {
    for (auto& rule : rules) {
        if (text.find(rule.placeholder) != std::string::npos)
            TextUtilities::ReplaceAll(text, rule.placeholder, rule.value());
    }
    return text;
}

} // namespace Tavro
