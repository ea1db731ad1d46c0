/*
 * Tests the path of a typed answer: CleanAnswer tidies blanks and invisible characters,
 * StringCheckedData judges the answer against its target, with case and accents apart, and the
 * highlighting functions turn that judgement into coloured markup. The alignment of two texts,
 * with an underscore for a gap, is checked by itself, as are the helpers that cut texts or make
 * random ones.
 */
#include "core/text/NeedlemanWunsch.h"
#include "core/text/StringCheckedData.h"
#include "core/text/TextUtilities.h"
#include "engine/device/TestDevice.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

using namespace TextUtilities;

// Joins the operations into one string to compare. The first 20 characters of each description are
// cut off, so it must be at least that long or substr throws; the closing bracket that stays parts
// the entries.
std::string Operations(std::string_view a, std::string_view b, bool backward = true) {
    std::string text;
    for (const auto& operation : NeedlemanWunsch::GetOperations(NeedlemanWunsch::Compare(a, b), backward))
        text += ToString(operation).substr(20);
    return text;
}

// Two gaps are taken over two mismatches if that saves a match: "ab" and "ba" meet on their a. On
// a tie the gap comes first, so "aa" against "a" gives "_a". An emoji is one character, however
// many bytes it has.
TEST(NeedlemanWunschTest, Aligns) {
    const struct {
        std::string_view a, b, first, second;
    } cases[] = {
        {"", "", "", ""},
        {"", "ab", "__", "ab"},
        {"ab", "", "ab", "__"},
        {"Helo wrld", "Hello world", "He_lo w_rld", "Hello world"},
        {"hello world", "helloworld", "hello world", "hello_world"},
        {"aa", "a", "aa", "_a"},
        {"ab", "ba", "_ab", "ba_"},
        {"a😀", "😁", "a😀", "_😁"},
    };
    for (const auto& [a, b, first, second] : cases) {
        const auto aligned = NeedlemanWunsch::Compare(a, b);
        EXPECT_EQ(Engine::Unicode::Encode(aligned.first), first) << a << " / " << b;
        EXPECT_EQ(Engine::Unicode::Encode(aligned.second), second) << a << " / " << b;
    }
}

// Positions count the target's characters before the operation, so both deletions from "ab" to ""
// are at 0. The default order begins at the end of the text. An underscore in the text itself
// reads as a gap, which makes "a_c" to "abc" an insertion.
TEST(NeedlemanWunschTest, ListsOperations) {
    EXPECT_EQ(Operations("Helo wrld", "Hello world"), "INS o @ 7]INS l @ 2]");
    EXPECT_EQ(Operations("ab", "ba"), "DEL b @ 2]INS b @ 0]");
    EXPECT_EQ(Operations("the cat", "The Cat"), "CHANGE c -> C @ 4]CHANGE t -> T @ 0]");
    EXPECT_EQ(Operations("a_c", "abc"), "INS b @ 1]");
    EXPECT_EQ(Operations("ab", "", false), "DEL a @ 0]DEL b @ 0]");
}

// Invisible characters have to go first: a zero-width space would keep the accent from joining the
// e of "café", and those around the last blank of "refund" would keep it from being trimmed.
TEST(TextUtilitiesTest, CleansAnswers) {
    for (const auto& [text, clean] : {std::pair("bread ", "bread"),
                                      {" \u00a0\tNew\u00a0 York\r\n", "New York"},
                                      {"New\vYork", "New York"},
                                      {"\ufeffre\u00adfund\u200b \u200b", "refund"},
                                      {"cafe\u200b\u0301", "café"},
                                      {"don’t  <b>", "don’t <b>"},
                                      {"\u200b \u2003", ""}})
        EXPECT_EQ(CleanAnswer(text), clean);
}

// Case and accents don't make an answer wrong, but a wrong answer gets false for both. Runs of
// blanks shrink to one in the answer alone, and a blank at its start isn't trimmed.
TEST(StringCheckedDataTest, JudgesCaseAndAccentsApart) {
    const struct {
        std::string_view answer, target;
        bool correct, accents, casing;
    } cases[] = {
        {"It’s", "It's", true, true, true},
        {"cafe", "Café", true, false, false},
        {"Manana", "Mañana", true, false, true},
        {"señor", "senor", true, false, true}, // one accent too many
        {"a\t \u00A0b", "a b", true, true, true},
        {"a b", "a  b", false, false, false}, // the target's blanks stay
        {" hello", "hello", false, false, false},
        {"STRASSE", "straße", false, false, false},
        {"\xff", "a", false, false, false}, // not a text at all
    };
    for (const auto& [answer, target, correct, accents, casing] : cases) {
        const StringCheckedData data(answer, target);
        EXPECT_EQ(data.isAnswerRegardedAsCorrect, correct) << answer;
        EXPECT_EQ(data.areAccentsCorrect, accents) << answer;
        EXPECT_EQ(data.isLetterCasingCorrect, casing) << answer;
    }
}

// Red marks what is wrong, black a letter that differs in case or accent alone. A missing
// character is a bold underscore, a blank typed for a letter a plain one, and a blank too many a
// sprite. `corrected` has the target's letters, unmarked, where `text` has black ones.
TEST(TextUtilitiesTest, MarksMistakes) {
    const struct {
        std::string_view answer, target, text, corrected;
    } cases[] = {
        {"Helo wrld", "Hello world", "He<#F44646><b>_</b></color>lo w<#F44646><b>_</b></color>rld",
         "He<#F44646><b>_</b></color>lo w<#F44646><b>_</b></color>rld"},
        {"cafe", "Café", "<#000000>c</color>af<#000000>e</color>", "Café"},
        {"Manana", "Mañana", "Ma<#000000>n</color>ana", "Mañana"},
        {"can Nancy", "I can Nancy", "<#F44646><b>_</b></color><#F44646><b>_</b></color>can Nancy",
         "<#F44646><b>_</b></color><#F44646><b>_</b></color>can Nancy"},
        {"ok 😀", "ok 😁", "ok <#F44646>😀</color>", "ok <#F44646>😀</color>"},
        {"hello  world", "helloworld", "hello<sprite index=0 color=#FFCECE>world",
         "hello<sprite index=0 color=#FFCECE>world"},
        {"ab d", "abcd", "ab<#F44646>_</color>d", "ab<#F44646>_</color>d"},
        {" hello", "hello", "<sprite index=0 color=#FFCECE>hello", "<sprite index=0 color=#FFCECE>hello"},
        {" hallo ", " hello ", "h<#F44646>a</color>llo", " h<#F44646>a</color>llo "},
        {"Cafe con lehe", "Café con leche", "Caf<#000000>e</color> con le<#F44646><b>_</b></color>he",
         "Café con le<#F44646><b>_</b></color>he"},
        // A letter with another accent than the expected one is wrong, not just accented wrongly.
        {"cafè a", "café", "caf<#F44646>è</color><sprite index=0 color=#FFCECE><#F44646>a</color>",
         "caf<#F44646>è</color><sprite index=0 color=#FFCECE><#F44646>a</color>"},
    };
    for (const auto& [answer, target, text, corrected] : cases) {
        const auto marked =
            GetMistakeHighlightedTextWithCasingAccentInDifferentColor(StringCheckedData(answer, target));
        EXPECT_EQ(marked.text, text);
        EXPECT_EQ(marked.corrected, corrected);
    }
}

// The answer's own letters are shown. One that is off in both case and accent, as é for E, is
// marked once.
TEST(TextUtilitiesTest, MarksCaseAndAccentsOfRightAnswers) {
    const struct {
        std::string_view answer, target, text;
    } cases[] = {
        {"cafe", "Café", "<#000000>c</color>af<#000000>e</color>"},
        {"oOps", "Oops", "<#000000>o</color><#000000>O</color>ps"}, // no letter is lost
        {"él", "El", "<#000000>é</color>l"},
    };
    for (const auto& [answer, target, text] : cases)
        EXPECT_EQ(GetCasingAccentsMistakeHighlightedText(StringCheckedData(answer, target)), text);
}

// A typed < must come out escaped, both beside the marks and inside them, or it would be read as
// the start of a tag.
TEST(TextUtilitiesTest, TypedMarkupIsNoMarkup) {
    const auto less = Engine::EscapeMarkup("<");
    const auto wrong = GetMistakeHighlightedTextWithCasingAccentInDifferentColor({"1<2", "1<3"});
    EXPECT_EQ(wrong.text, "1" + less + "<#F44646>2</color>");
    EXPECT_EQ(wrong.corrected, wrong.text);
    EXPECT_EQ(GetCasingAccentsMistakeHighlightedText({"a<B", "a<b"}), "a" + less + "<#000000>B</color>");
    EXPECT_EQ(GetMistakeHighlightedTextWithCasingAccentInDifferentColor({"a<", "a"}).text,
              "a<#F44646>" + less + "</color>");
}

// SubstringAfter cuts at the last separator, SubstringBefore at the first, and without one both
// give an empty text. The other two go by characters, so the two bytes of é count once.
TEST(TextUtilitiesTest, CutsTexts) {
    EXPECT_EQ(SubstringAfter("a/b/c", "/"), "c");
    EXPECT_EQ(SubstringBefore("a/b/c", "/"), "a");
    EXPECT_EQ(SubstringAfter("abc/", "/"), "");
    EXPECT_EQ(SubstringAfter("abc", "/"), "");
    EXPECT_EQ(SubstringBefore("abc", "/"), "");
    EXPECT_EQ(FirstThreeCharactersOf("Mié"), "Mié");
    EXPECT_EQ(FirstThreeCharactersOf("Miércoles"), "Mié");
    EXPECT_EQ(Capitalised("área"), "Área");
    EXPECT_EQ(Capitalised(""), "");
}

TEST(TextUtilitiesTest, RandomTextsUseEveryCharacter) {
    Engine::TestRandom random;
    const auto text = RandomString(random, 2000);
    EXPECT_EQ(text.size(), 2000);
    // With even draws the chance that one of the 36 is missing from 2000 is about 36 ·
    // (35/36)^2000, which is next to nothing.
    EXPECT_EQ(std::set(text.begin(), text.end()).size(), 36);
}

} // namespace
} // namespace Tavro
