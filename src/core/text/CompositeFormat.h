#pragma once

#include <concepts>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Tavro {

/// What fills a hole: a text or a whole number.
class FormatArgument {
public:
    FormatArgument(std::string_view text) : text(text) {}
    FormatArgument(const char* text) : text(text) {}
    FormatArgument(std::string text) : text(std::move(text)) {}
    template<std::integral Number>
    requires(!std::same_as<Number, bool> && !std::same_as<Number, char>) FormatArgument(Number number)
        : text(std::to_string(number)) {}

    const std::string& Text() const { return text; }

private:
    std::string text;
};

/// Fills the holes `{0}`, `{1}` ... of a text; `{{` and `}}` stand for braces. Nothing when the text has any
/// other brace, or a hole without an argument.
std::optional<std::string> FormatComposite(std::string_view format,
                                           std::span<const FormatArgument> arguments);

} // namespace Tavro
