/*
 * Replaces placeholders in a flow's texts: the caller's rules come first, then the shared ones,
 * and the tag replacer works on the result.
 */
#include "placement/flow/FlowTags.h"

#include "engine/text/Markup.h"
#include "session/state/LoginState.h"

namespace Tavro {

std::string FlowTags::Replace(const std::string& text, std::vector<TextRule> rules) const {
    // Wrapped before the shared rules are added, so only the caller's rules warn about an empty
    // value.
    for (auto& rule : rules)
        rule.value = [tag = rule.placeholder, value = std::move(rule.value)] {
            std::string found = value();
            if (found.empty()) log.Warning("There is nothing to say for {tag}", tag);
            return found;
        };
    rules.push_back({"#FIRST_NAME#", [this] { return Engine::EscapeMarkup(loginState->GetUserName()); }});
    rules.push_back({"[strong]", [] { return "<b><color=#050505>"; }});
    rules.push_back({"[/strong]", [] { return "</color></b>"; }});
    return tagReplacer.Replace(ApplyRules(text, rules));
}

} // namespace Tavro
