/*
 * Checks how tagged text is split into a flat list of parts, a type and its inner text apiece, and
 * what is logged about input that does not fit. One function serves both levels: with the layout
 * tags it finds paragraphs and lists, and with the list tags it finds the items within a list.
 * Faulty text does not make it throw; the parts are left out and the log says why.
 */
#include "core/text/StructureTags.h"

#include "core/log/LogCapture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Tavro {
namespace {

using StructureTagOperations::TaggedString;
using enum TextTags::Types;

TEST(StructureTagsTest, SplitsReadingTexts) {
    // Inner tags stay in the part as raw text, to be split or replaced later. The first closing
    // tag ends a part even if another [p] was opened within it, so "One[p]Two" is the whole part
    // and "Three[/p]" is dropped. Text between parts is dropped as well, and a part with no
    // matching end yields nothing.
    const struct {
        std::string_view text;
        std::vector<TaggedString> parts;
    } cases[] = {
        {"", {}},
        {"[p]One[/p][bullet-list][item]A[/item][/bullet-list]",
         {{Paragraph, "One"}, {BulletList, "[item]A[/item]"}}},
        {"x[p]One[/p]y[p][b]Two[/b][/p]", {{Paragraph, "One"}, {Paragraph, "[b]Two[/b]"}}},
        {"[/p][p]One[/p]", {{Paragraph, "One"}}},
        {"[p]One[p]Two[/p]Three[/p]", {{Paragraph, "One[p]Two"}}},
        {"[p]One[/q]", {}},
        {"[p]One", {}},
        {"] [ [p]One[/p]", {}}, // the lone bracket takes the tag's end for its own
    };
    for (const auto& [text, parts] : cases)
        EXPECT_EQ(StructureTagOperations::SplitTextWithTagsIgnoreNested(text, TextTags::LayoutTags), parts)
            << text;
}

TEST(StructureTagsTest, SplitsLists) {
    const std::vector<TaggedString> items = {{ListItem, "A"}, {ListItem, "B"}};
    // This is the form a list's inner text has after the first split.
    EXPECT_EQ(StructureTagOperations::SplitTextWithTagsIgnoreNested("[item]A[/item][item]B[/item]",
                                                                    TextTags::ListContentTags),
              items);
}

TEST(StructureTagsTest, SaysWhatItDrops) {
    // The stray closing tag gives two lines, first the warning and then the text that will not be
    // displayed. Its index 1 is the slash, not the bracket at 0.
    const struct {
        std::string_view text;
        std::vector<std::pair<LogLevel, std::string_view>> lines; // how each begins
    } cases[] = {
        {"[p]One[/p]", {}},
        {"[/p][p]One[/p]",
         {{LogLevel::Warning, "Found a closing tag marker before starting marker at string index 1\n"},
          {LogLevel::Error, "Found text which wasn't inside any tags, this will not be displayed: [/p]\n"}}},
        {"[p]One", {{LogLevel::Error, "Did not find opening tag"}}},
        {"[p]{0}[/q]", {{LogLevel::Error, "Could not find ending tag for [p]"}}},
    };
    for (const auto& [text, lines] : cases) {
        // A new capture for each row, so that events of earlier rows are not counted.
        LogCapture log;
        StructureTagOperations::SplitTextWithTagsIgnoreNested(text, TextTags::LayoutTags);
        // Stops here on a mismatch, since the loop below indexes the events by the number of
        // expected lines.
        ASSERT_EQ(log.Events().size(), lines.size()) << text;
        for (std::size_t i = 0; i < lines.size(); ++i) {
            EXPECT_EQ(log.Events()[i].level, lines[i].first);
            EXPECT_THAT(log.Events()[i].message, testing::StartsWith(std::string(lines[i].second)));
        }
    }
}

} // namespace
} // namespace Tavro
