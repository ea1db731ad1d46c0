/*
 * One left-to-right pass moves plain text into the result and shortens the view as it goes.
 * Argument texts are appended without being scanned, so braces in them survive. One bad brace
 * discards everything built so far.
 */
#include "core/text/CompositeFormat.h"

#include <charconv>

namespace Tavro {

std::optional<std::string> FormatComposite(std::string_view format,
                                           std::span<const FormatArgument> arguments) {
    std::string out;
    while (true) {
        const auto brace = format.find_first_of("{}");
        out += format.substr(0, brace);
        if (brace == std::string_view::npos) return out;

        const char kind = format[brace];
        format.remove_prefix(brace + 1);
        // Doubled braces are tested before holes, so `{{0}}` gives the text `{0}`.
        if (format.starts_with(kind)) {
            out += kind;
            format.remove_prefix(1);
            continue;
        }
        if (kind == '}') return std::nullopt;

        std::size_t hole = 0;
        const auto [end, error] = std::from_chars(format.data(), format.data() + format.size(), hole);
        format.remove_prefix(static_cast<std::size_t>(end - format.data()));
        // `{}`, `{ 0}`, `{0:x}` and a number too large for `size_t` all end here.
        if (error != std::errc{} || !format.starts_with('}') || hole >= arguments.size()) return std::nullopt;
        out += arguments[hole].Text();
        format.remove_prefix(1);
    }
}

} // namespace Tavro
