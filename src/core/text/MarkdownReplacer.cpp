#include "core/text/MarkdownReplacer.h"

#include "engine/text/Unicode.h"

#include <algorithm>

namespace Tavro::MarkdownReplacer {

namespace Unicode = Engine::Unicode;

namespace {

/// In the order in which they are looked for: the longer marker before those that it begins with.
constexpr struct {
    std::u32string_view marker, opening, closing;
} emphases[] = {
    {U"--", U"<s>", U"</s>"},
    {U"***", U"<style=SemiBold><i>", U"</i></style>"},
    {U"**", U"<style=SemiBold>", U"</style>"},
    {U"*", U"<i>", U"</i>"},
};

bool IsMarker(char32_t c) {
    return c == U'*' || c == U'-';
}
bool IsOuterPunctuation(char32_t c) {
    return Unicode::IsPunctuation(c) && !IsMarker(c);
}

bool IsHeaderOrQuote(std::u32string_view word) {
    return word == U"#" || word == U"##" || word == U"###" || word == U">";
}

/// Emphasis may begin on one word and end on another, so each end of a word is looked at by itself.
std::u32string ReplaceEmphasis(std::u32string_view word) {
    // A dash or a rule, not the start of a style that nothing would end.
    if (std::ranges::all_of(word, IsMarker)) return std::u32string(word);

    std::u32string text(word);
    for (const auto& [marker, opening, closing] : emphases) {
        if (text.starts_with(marker)) text.replace(0, marker.size(), opening);
        if (text.ends_with(marker)) text.replace(text.size() - marker.size(), marker.size(), closing);
    }
    return text;
}

std::u32string ReplaceWord(std::u32string_view word) {
    if (word == U"*") return U"\n*"; // a list's bullet
    if (word.size() < 2) return std::u32string(word);

    const auto begin = std::ranges::find_if_not(word, IsOuterPunctuation);
    const auto prefix = word.substr(0, static_cast<std::size_t>(begin - word.begin()));
    auto inner = word.substr(prefix.size());
    while (inner.size() > 1 && IsOuterPunctuation(inner.back()))
        inner.remove_suffix(1);
    const auto suffix = word.substr(prefix.size() + inner.size());
    return std::u32string(prefix) + ReplaceEmphasis(inner) + std::u32string(suffix);
}

void AppendLine(std::u32string& out, std::u32string_view line) {
    if (line.starts_with(U'\n')) out += U'\n';

    bool firstIsEmpty = false;
    for (int number = 0;; ++number) {
        const auto end = std::ranges::find_if(line, Unicode::IsWhiteSpace);
        const auto word = line.substr(0, static_cast<std::size_t>(end - line.begin()));
        if (number == 0) firstIsEmpty = word.empty();
        if (!IsHeaderOrQuote(word)) {
            if (number > (firstIsEmpty ? 1 : 0)) out += U' ';
            out += ReplaceWord(word);
        }
        if (end == line.end()) break;
        line.remove_prefix(word.size() + 1);
    }
    out += U'\n';
}

} // namespace

std::string ReplaceMarkdown(std::string_view text) {
    static constexpr std::u32string_view lineEnd = U" \n"; // a bare line feed is a blank, as markdown has it
    const auto decoded = Unicode::Decode(text);
    std::u32string_view rest = decoded;
    std::u32string out;
    for (auto end = rest.find(lineEnd); end != std::u32string_view::npos; end = rest.find(lineEnd)) {
        AppendLine(out, rest.substr(0, end));
        rest.remove_prefix(end + lineEnd.size());
    }
    AppendLine(out, rest);
    return Unicode::Encode(out);
}

} // namespace Tavro::MarkdownReplacer
