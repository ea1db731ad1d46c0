/*
 * Checks the three helpers that turn marked-up text into the rich text a label shows. TagReplacer
 * swaps bracket tags by way of a table, MarkdownReplacer turns Markdown into style tags, and
 * RichTextTagUtilities finds tags and edits attributes in text that is already rich. The first two
 * return new text, while the attribute change works in place on the string it is given. Most tests
 * are tables of input and expected output, so a new case is a new row.
 */
#include "core/text/MarkdownReplacer.h"
#include "core/text/RichTextTagUtilities.h"
#include "core/text/TagReplacer.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

TEST(TagReplacerTest, ReplacesTheTagsOfItsTable) {
    const TagReplacer standard;
    const TagReplacer legacy(TagTables::legacy);
    const TagReplacer questionnaire(TagTables::questionnaire);
    const TagReplacer reading(TagTables::readingComprehension);
    const auto strip = TagReplacer::Strip();
    // Rows hold references to the replacers above, which therefore have to outlive the table. Tags
    // missing from the chosen table stay as written, and so do a capital [B] and an unclosed [b.
    // Stripping removes known tags without putting anything in their place, so [br] leaves
    // "hellonow" in one piece.
    const struct {
        const TagReplacer& replacer;
        std::string_view text, expected;
    } cases[] = {
        {standard, "Say [highlight]hello[/highlight][br]now", "Say <color=#0CB531>hello</color>\nnow"},
        {standard, "[x] [B] [b", "[x] [B] [b"},
        {standard, "[b][correct]a[/correct][/b]",
         "<b><font-weight=600><color=#007AFF>a</color=#007AFF></font-weight></b>"},
        {strip, "Say [highlight]hello[/highlight][br]now", "Say hellonow"},
        {strip, "[i]a[/i][0][semi-strong]b[/semi-strong]", "[i]a[/i][0]b"},
        {legacy, "[highlight]a[/highlight]", "<color=#007AFF>a</color>"},
        {questionnaire, "[b]a[/b]", "[b]a[/b]"},
        {reading, "[b]a[/b][br]", "<style=ReadingBold>a</style>\n"},
    };
    for (const auto& [replacer, text, expected] : cases)
        EXPECT_EQ(replacer.Replace(text), expected);
}

TEST(TagReplacerTest, KeepsAMissingTextMissing) {
    // The first optional has no value; the initialiser belongs to the second one alone. A missing
    // text has to stay missing and not turn into an empty one.
    const std::optional<std::string> missing, present = "[b]";
    EXPECT_EQ(TagReplacer().Replace(missing), std::nullopt);
    EXPECT_EQ(TagReplacer().Replace(present), "<b>");
}

TEST(MarkdownReplacerTest, ReplacesMarkdown) {
    // Results end with a line break, even for empty input. A single break in the source becomes a
    // space unless a space stands before it, in which case it is kept. An asterisk followed by a
    // space starts a list line, even in mid-sentence, and dashes that enclose no word stay as they
    // are. The heading and quote signs vanish, but the space after them remains.
    const struct {
        std::string_view text, expected;
    } cases[] = {
        {"", "\n"},
        {"**Bold** text, *italic*.", "<style=SemiBold>Bold</style> text, <i>italic</i>.\n"},
        {"**two words**", "<style=SemiBold>two words</style>\n"},
        {"***both***", "<style=SemiBold><i>both</i></style>\n"},
        {"(*aside*)", "(<i>aside</i>)\n"},
        {"--gone-- now", "<s>gone</s> now\n"},
        {"# Title", " Title\n"},
        {"> said", " said\n"},
        {"line one \nline two", "line one\nline two\n"},
        {"one\ntwo", "one two\n"},
        {"one \n\ntwo", "one\n\ntwo\n"},
        {"Do: * this * that", "Do: \n* this \n* that\n"},
        {"a -- b", "a -- b\n"},
        {"---", "---\n"},
        {"(--) ...", "(--) ...\n"},
        {"¿**Cómo**?", "¿<style=SemiBold>Cómo</style>?\n"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(MarkdownReplacer::ReplaceMarkdown(text), expected) << text;
}

TEST(RichTextTagUtilitiesTest, ChangesAnAttribute) {
    // A bare value ends at a space or at the closing bracket, a quoted one at its second quote,
    // and the quotes are kept. Where the value has no proper end, or the attribute is absent, the
    // text must come back unchanged.
    const struct {
        std::string text, expected;
    } cases[] = {
        {"<mark color=#FFFF0080>", "<mark color=#00FF0080>"},
        {"<mark color=#FFFF0080 padding=1>", "<mark color=#00FF0080 padding=1>"},
        {"<mark color=\"#FFFF0080\" x>", "<mark color=\"#00FF0080\" x>"},
        {"<mark color=\"#FFFF0080>", "<mark color=\"#FFFF0080>"},
        {"<mark color=#FF", "<mark color=#FF"},
        {"<mark color=", "<mark color="},
        {"<mark color", "<mark color"},
        {"<mark>", "<mark>"},
    };
    // Copies the row, because the call edits text in place and the table is const.
    for (auto [text, expected] : cases) {
        RichTextTagUtilities::ChangeFirstOccurrenceOfAttributeValue(text, "color", "#00FF0080", 0);
        EXPECT_EQ(text, expected);
    }
}

TEST(RichTextTagUtilitiesTest, FindsTheMarkOfALink) {
    std::string text = "<mark color=#1><link=a>x</link><link=b><mark color=#2>y</mark></link>";
    // The search for the mark starts at link b, so the first mark, which stands before it, keeps
    // its colour.
    const auto link = RichTextTagUtilities::FindIndexOfLinkTag(text, "b");
    const auto mark = RichTextTagUtilities::FindIndexOfFirstOccurringTagFromIndex(text, "mark", link);
    RichTextTagUtilities::ChangeFirstOccurrenceOfAttributeValue(text, "color", "#3", mark);
    EXPECT_EQ(text, "<mark color=#1><link=a>x</link><link=b><mark color=#3>y</mark></link>");

    EXPECT_EQ(RichTextTagUtilities::FindIndexOfLinkTag(text, "c"), RichTextTagUtilities::npos);
    // A start beyond the end of the text yields npos instead of an error.
    EXPECT_EQ(RichTextTagUtilities::FindIndexOfFirstOccurringTagFromIndex(text, "mark", 999),
              RichTextTagUtilities::npos);
}

} // namespace
} // namespace Tavro
