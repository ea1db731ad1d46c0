/*
 * Checks how ParseMarkup splits tagged text into shown text, runs of style and links, and that
 * escaped or plain text comes out as it went in. Shown looks at the text alone. StyleOf searches
 * the shown text for a part and returns the style there, so cases use letters that occur once.
 */
#include "engine/text/Markup.h"
#include "engine/text/TextStyle.h"

#include <gtest/gtest.h>

#include <ctime>

using namespace Engine;

namespace {

std::string Shown(std::string_view markup) {
    return ParseMarkup(markup, StyleSheet::Default()).text;
}

/// The style of the run that holds the first place where `part` is shown.
TagStyle StyleOf(const MarkupText& text, std::string_view part) {
    // The part has to occur: npos lies behind the start of any run and would give the style of the
    // last one.
    size_t at = text.text.find(part);
    TagStyle style;
    // Runs are in order of their beginnings, so the last one that begins at or before the place
    // wins.
    for (auto& run : text.runs)
        if (run.begin <= at) style = run.style;
    return style;
}

} // namespace

TEST(Markup, ShowsWhatIsNoTag) {
    // Unknown tags and values that can't be read stay visible as letters, while a known closing
    // tag without an opener vanishes. A broken byte becomes U+FFFD and the escape character is
    // dropped.
    const std::pair<const char*, const char*> cases[] = {
        {"a<b", "a<b"},
        {"<x>", "<x>"},
        {"</x>", "</x>"},
        {"1 < 2 > 0", "1 < 2 > 0"},
        {"a <i am> b", "a <i am> b"},
        {"<color=nice>a", "<color=nice>a"},
        {"<size=>a", "<size=>a"},
        {"<size=5000>a", "<size=5000>a"},
        {"<<b>x</b>", "<x"},
        {"</mark>free</COLOR=#007AFF>", "free"},
        {"one<br>two", "one\ntwo"},
        {"<uppercase>niño</uppercase>s", "NIÑOs"},
        {"bad \xff byte", "bad \xEF\xBF\xBD byte"},
        {"<", "<"},
        {"cut off\x1b", "cut off"},
        {"", ""},
    };
    for (auto [markup, shown] : cases)
        EXPECT_EQ(Shown(markup), shown) << markup;
}

TEST(Markup, EscapedTextIsShownAsItIs) {
    for (std::string text :
         {"<b>Ana</b>", "a<b", "<<sprite index=0>>", "¿<br>?", "</color>", "[<b>a</b>", "a["}) {
        // Real tags around the text show that the escape neither spoils them nor leaks into them.
        EXPECT_EQ(Shown("<b>" + EscapeMarkup(text) + "</b>"), text);
        EXPECT_EQ(PlainText(text).text, text);
    }
    // Text from outside can't undo the escape of what follows it.
    EXPECT_EQ(Shown(EscapeMarkup("\x1b<b>")), "<b>");
}

TEST(Markup, TagsCloseInAnyOrder) {
    auto text =
        ParseMarkup("<font=\"OpenSans-Regular SDF\"><link=k1><color=#FFFFFFFF><u>hi</u></color></mark>"
                    "</link></font> <b><color=#FF0000>x</b>y</color>z",
                    StyleSheet::Default());
    EXPECT_EQ(text.text, "hi xyz");
    ASSERT_EQ(text.links, std::vector<std::string>{"k1"});
    TagStyle hi = StyleOf(text, "hi");
    EXPECT_EQ(hi.font, "OpenSans-Regular SDF");
    // An index into `links`, not the name itself.
    EXPECT_EQ(hi.link, 0);
    EXPECT_TRUE(hi.underline);
    EXPECT_EQ(hi.colour, Colours::white);
    // A closing tag ends its own kind and leaves the others open: x is bold and red, y only red, z
    // plain.
    EXPECT_EQ(StyleOf(text, "x").weight, 700);
    EXPECT_EQ(StyleOf(text, "y").weight, std::nullopt);
    EXPECT_EQ(StyleOf(text, "y").colour, Colour::Hex(0xFF0000));
    EXPECT_EQ(StyleOf(text, "z"), TagStyle{});
}

TEST(Markup, ReadsValues) {
    auto text =
        ParseMarkup("<mark color=#FFE8E880 padding=\"1, 2,3,4\" radius=8>a</mark><mark=#112233>b</mark>"
                    "<size=050.500%>c</size><line-height=20px>d</line-height><font-weight=600>e</font-weight>"
                    "<alpha=#99>f<color=#00FF00>g</color>h</alpha><u color=#0000FF>i</u><#FF0000>j</color>"
                    "<align=\"center\">k</align>",
                    StyleSheet::Default());
    EXPECT_EQ(StyleOf(text, "a").mark, (TextMark{Colour::Hex(0xFFE8E8, 128.f / 255), {1, 2, 3, 4}, 8}));
    EXPECT_EQ(StyleOf(text, "b").mark, (TextMark{Colour::Hex(0x112233), {}}));
    // A padding that is too large or no number falls back to zeros, but the mark itself stays.
    for (auto* huge : {"<mark=#112233 padding=\"1e9,0,0,0\">a", "<mark=#112233 padding=\"0,nan,0,0\">a"})
        EXPECT_EQ(StyleOf(ParseMarkup(huge, StyleSheet::Default()), "a").mark->padding, Edges()) << huge;
    EXPECT_EQ(StyleOf(text, "c").size, (Measure{50.5f, true}));
    EXPECT_EQ(StyleOf(text, "d").lineHeight, (Measure{20, false}));
    EXPECT_EQ(StyleOf(text, "e").weight, 600);
    // Hexadecimal 99 is 153, and 153 / 255 = 0.6. The colour inside brings an alpha of its own, 1,
    // and 0.6 returns when it closes.
    EXPECT_FLOAT_EQ(StyleOf(text, "f").alpha.value_or(1), 0.6f);
    EXPECT_EQ(StyleOf(text, "g").alpha, 1);
    EXPECT_FLOAT_EQ(StyleOf(text, "h").alpha.value_or(1), 0.6f);
    EXPECT_EQ(StyleOf(text, "i").underlineColour, Colour::Hex(0x0000FF));
    EXPECT_EQ(StyleOf(text, "j").colour, Colour::Hex(0xFF0000));
    EXPECT_EQ(StyleOf(text, "k").align, "center");
}

TEST(Markup, NamedStylesCloseWhatTheyOpened) {
    StyleSheet sheet;
    sheet.Set("Strong", "<font-weight=600><color=#007AFF>");
    // The name is found whatever its case. Closing the style takes back its weight and blue, but
    // not the green opened inside it, so b is green. The next two closing tags uncover red for c
    // and nothing for d.
    auto text =
        ParseMarkup("<color=#FF0000><style=strong><color=#00FF00>a</style>b</color>c</color>d", sheet);
    EXPECT_EQ(text.text, "abcd");
    EXPECT_EQ(StyleOf(text, "a").weight, 600);
    EXPECT_EQ(StyleOf(text, "b").weight, std::nullopt);
    EXPECT_EQ(StyleOf(text, "b").colour, Colour::Hex(0x00FF00));
    EXPECT_EQ(StyleOf(text, "c").colour, Colour::Hex(0xFF0000));
    EXPECT_EQ(StyleOf(text, "d").colour, std::nullopt);
}

TEST(Markup, SpritesAreOneCharacter) {
    auto text = ParseMarkup("a<sprite index=1 color=#FFCECE>b<color=#FF0000><sprite index=0 tint=1></color>",
                            StyleSheet::Default());
    EXPECT_EQ(text.text, "a\uE000b\uE000");
    // Has to hold before the runs are read by index.
    ASSERT_EQ(text.runs.size(), 4u);
    EXPECT_EQ(text.runs[1].style.sprite, 1);
    EXPECT_EQ(text.runs[1].style.colour, Colour::Hex(0xFFCECE));
    EXPECT_EQ(text.runs[2].style.sprite, -1);
    // The red of the tag around it is not handed to this sprite.
    EXPECT_EQ(text.runs[3].style.colour, std::nullopt);
}

TEST(Markup, LongNonsenseIsNeitherSlowNorDeep) {
    std::clock_t start = std::clock(); // of this process alone, however busy the machine is
    // Each "<" might begin a tag. A search to the end from every one would take about five
    // thousand million steps.
    EXPECT_EQ(Shown(std::string(100000, '<')).size(), 100000u);
    std::string nested;
    // Opens 60000 tags and closes just the styles, so a parser that recursed for each level could
    // run out of stack.
    for (int i = 0; i < 20000; ++i)
        nested += "<b><color=#FF0000><style=None>";
    for (int i = 0; i < 20000; ++i)
        nested += "</style>";
    EXPECT_EQ(Shown(nested + "x"), "x");
    EXPECT_LT(std::clock() - start, 5 * CLOCKS_PER_SEC);
}
