#pragma once

#include <string>
#include <string_view>

namespace Tavro::MarkdownReplacer {

/// Turns the little markdown that a conversation bot writes into markup: bold, italic, struck through, lists.
/// Headers and quotes lose their markers. Every line ends with a line feed.
std::string ReplaceMarkdown(std::string_view text);

} // namespace Tavro::MarkdownReplacer
