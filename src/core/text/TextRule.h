#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

namespace Tavro {

/// A placeholder and what takes its place. The value is asked for only when the placeholder is there.
struct TextRule {
    std::string_view placeholder;
    std::function<std::string()> value;
};

/// Applies the rules in their order, each to all places. A value may bring placeholders for later rules.
std::string ApplyRules(std::string text, std::span<const TextRule> rules);

} // namespace Tavro
