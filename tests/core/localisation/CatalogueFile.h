/*
 * Builds a compiled gettext catalogue in memory, so that tests need no files of their own. A head
 * of seven numbers is followed by a table of sources, a table of translations and then the texts.
 */
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace Tavro::Testing {

/// The bytes of a compiled catalogue with these texts and their translations.
inline std::string CatalogueFile(const std::vector<std::pair<std::string, std::string>>& texts,
                                 bool swapped = false) {
    const auto count = static_cast<std::uint32_t>(texts.size());
    const std::uint32_t sources = 28, translations = sources + count * 8;
    std::string head, body;
    const auto put = [&](std::uint32_t number) {
        for (int i = 0; i < 4; ++i)
            head += static_cast<char>(number >> 8 * (swapped ? 3 - i : i));
    };
    // A row holds length and offset, and the offset must be taken before the text is added. For
    // one pair "a" and "b" the tables end at 44, so "a" lies at 44 and "b" at 46, after the zero
    // byte that the length leaves out.
    const auto row = [&](const std::string& text) {
        put(static_cast<std::uint32_t>(text.size()));
        put(translations + count * 8 + static_cast<std::uint32_t>(body.size()));
        body += text + '\0';
    };
    for (std::uint32_t number : {0x950412deu, 0u, count, sources, translations, 0u, 0u})
        put(number);
    for (const auto& [source, translation] : texts)
        row(source);
    for (const auto& [source, translation] : texts)
        row(translation);
    return head + body;
}

} // namespace Tavro::Testing
