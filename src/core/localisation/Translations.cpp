/*
 * Looks texts up in the catalogue, notes those it lacks as missing, and fills holes afterwards.
 */
#include "core/localisation/Translations.h"

namespace Tavro {

std::string Translations::Translate(std::string_view source) const {
    if (source.empty()) return {}; // nothing to translate, nothing missing
    const auto translation = catalogue.Find(source);
    if (!translation) missing->AddTemplate(source);
    return std::string(translation.value_or(source));
}

std::string Translations::Translate(std::string_view source,
                                    std::span<const FormatArgument> arguments) const {
    const auto translation = Translate(source);
    if (auto text = FormatComposite(translation, arguments)) return *text;
    log.Error("The holes of this text can't be filled: {text}", translation);
    // The source gets the same arguments. If they don't fit it either, it comes back with its
    // holes unfilled.
    return FormatComposite(source, arguments).value_or(std::string(source));
}

} // namespace Tavro
