/*
 * Compares the texts used in the source code with the translations in the repository's .po files.
 * The tool list-strings prints the code's texts in the same format, so one parser reads both. One
 * test asks for a Spanish translation of each text in the code, the other that translations keep
 * the holes and tags of their sources.
 */
#include "core/text/CompositeFormat.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <map>
#include <sstream>

namespace Tavro {
namespace {

struct Entry {
    std::string places; // "src/ui/ScreenLogin.cpp:12"
    std::string source;
    std::string translation;
};

// Gives what stands between the first quote and the next unescaped one. A backslash followed by n
// becomes a line break; before a quote or another backslash it is simply dropped.
std::string Unquoted(std::string_view line) {
    std::string text;
    line = line.substr(line.find('"') + 1);
    for (std::size_t i = 0; i < line.size() && line[i] != '"'; ++i) {
        if (line[i] != '\\')
            text += line[i];
        else if (line[++i] == 'n')
            text += '\n';
        else
            text += line[i];
    }
    return text;
}

/// The texts of a .po file, without its header. What is marked fuzzy isn't compiled, so it counts as
/// untranslated.
std::vector<Entry> ReadPo(std::istream& file) {
    std::vector<Entry> entries;
    Entry entry;
    bool fuzzy = false;
    // Points to the field that quoted lines are added to, so a text may run over several lines. It
    // is null between entries, where quoted lines are ignored.
    std::string* part = nullptr;
    const auto finish = [&] {
        if (fuzzy) entry.translation.clear();
        // The header has an empty source and is left out here, as is the empty entry after
        // repeated blank lines.
        if (!entry.source.empty()) entries.push_back(entry);
        entry = {};
        fuzzy = false;
        part = nullptr;
    };
    for (std::string line; std::getline(file, line);) {
        // Blank lines between entries are a habit, not a rule.
        if (line.empty() ||
            (part == &entry.translation && (line.starts_with("#") || line.starts_with("msgid "))))
            finish();
        if (line.starts_with("#: ")) entry.places += line.substr(3) + " ";
        // This has to come after the check above: a comment that follows a translation first
        // closes the old entry, which clears the flag, and then marks the new one.
        if (line.starts_with("#,") && line.find("fuzzy") != std::string::npos) fuzzy = true;
        if (line.starts_with("msgid ")) part = &entry.source;
        if (line.starts_with("msgstr")) part = &entry.translation;
        if (part && (line.starts_with("msg") || line.starts_with('"'))) *part += Unquoted(line);
    }
    // The last entry may have no blank line after it.
    finish();
    return entries;
}

std::vector<Entry> Catalogue(const std::string& language) {
    std::ifstream file(TAVRO_SOURCE_DIR "/assets/strings/" + language + ".po");
    return ReadPo(file);
}

std::vector<Entry> TextsOfTheCode() {
    std::stringstream output;
    FILE* lister = popen(TAVRO_SOURCE_DIR "/tools/list-strings 2>/dev/null", "r");
    char buffer[4096];
    // The output is read to its end before the pipe is closed, or the tool could fail while still
    // writing.
    while (const auto size = fread(buffer, 1, sizeof buffer, lister))
        output.write(buffer, static_cast<std::streamsize>(size));
    EXPECT_EQ(pclose(lister), 0) << "tools/list-strings failed";
    return ReadPo(output);
}

/// All "{0}" or "[b]" of a text, in alphabetical order.
std::vector<std::string> Marks(std::string_view text, char open, char close) {
    std::vector<std::string> marks;
    // Sorting lets a translation change the order: "{1} of {0}" and "{0} de {1}" give the same
    // marks. A mark that isn't closed runs to the end of the text, so "a {0" gives "{0".
    for (auto at = text.find(open); at != std::string_view::npos; at = text.find(open, at + 1))
        marks.emplace_back(text.substr(at, text.find(close, at) + 1 - at));
    std::ranges::sort(marks);
    return marks;
}

TEST(StringsTest, EveryTextOfTheCodeHasItsSpanish) {
    std::map<std::string, std::string> spanish;
    for (const auto& entry : Catalogue("es"))
        spanish[entry.source] = entry.translation;
    // Looking up an absent source creates an empty entry, so absent, untranslated and fuzzy texts
    // fail alike.
    for (const auto& [places, source, unused] : TextsOfTheCode())
        EXPECT_FALSE(spanish[source].empty())
            << places << "\"" << source << "\" has no Spanish in assets/strings/es.po.\n"
            << "`tools/update-strings` adds the entry; then translate it.";
}

TEST(StringsTest, TranslationsKeepHolesAndTags) {
    // Some sources are only names for a text. What they stand for is in the English catalogue.
    std::map<std::string, std::string> english;
    for (const auto& [places, source, translation] : Catalogue("en"))
        english[source] = translation;
    // Ten arguments fill the holes {0} to {9}. Their values don't matter, only whether formatting
    // succeeds.
    const std::vector<FormatArgument> arguments(10, "");
    for (const auto& [places, source, translation] : Catalogue("es")) {
        const std::string& text = english.contains(source) ? english[source] : source;
        if (translation.empty()) continue;
        EXPECT_EQ(Marks(text, '[', ']'), Marks(translation, '[', ']')) << source;
        EXPECT_EQ(Marks(text, '{', '}'), Marks(translation, '{', '}')) << source;
        // Equal marks don't prove equal syntax, so both texts must also format, or both fail to.
        EXPECT_EQ(FormatComposite(text, arguments).has_value(),
                  FormatComposite(translation, arguments).has_value())
            << source;
    }
}

} // namespace
} // namespace Tavro
