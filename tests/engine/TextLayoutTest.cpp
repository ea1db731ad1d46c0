/*
 * Checks how marked-up text becomes lines, boxes, links and pictures. The helpers build a laid-out
 * text in one call and turn its ranges of characters back into strings, so that the tests can
 * compare lines and words as text. The helper's lines are 24 high unless a test passes another
 * style, so heights come as sums of that. The origin is the text's upper left corner and y points
 * up, so places further down have a negative y.
 */
#include "engine/text/TextLayout.h"

#include "engine/draw/Bitmap.h"

#include <gmock/gmock.h>

using namespace Engine;

namespace {

TextLayout Layout(std::string_view markup, float width = TextLayout::unlimited,
                  TextStyle style = {.lineHeight = 24}) {
    TextLayout text;
    text.SetMarkup(markup, style);
    text.SetWidth(width);
    return text;
}

// Ranges count characters, while the text is UTF-8, where ñ takes two bytes, so both ends go
// through the characters' byte offsets. The last character has no successor to mark its end, and
// then the rest of the text is taken.
std::string Part(const TextLayout& text, TextRange range) {
    if (range.count == 0) return "";
    auto characters = text.Characters();
    size_t begin = characters[size_t(range.first)].offset;
    bool last = range.End() == int(characters.size());
    return text.Text().substr(begin,
                              last ? std::string::npos : characters[size_t(range.End())].offset - begin);
}

std::vector<std::string> LinesOf(const TextLayout& text) {
    std::vector<std::string> lines;
    for (auto& line : text.Lines())
        lines.push_back(Part(text, line.characters));
    return lines;
}

} // namespace

TEST(TextLayout, BreaksLinesWhereReadersExpectIt) {
    using testing::ElementsAre;
    // The blank at which a line breaks stays with the line it ends, and so does a line break. The
    // no-break space holds its two words together, so the second text breaks one word earlier.
    EXPECT_THAT(LinesOf(Layout("uno dos tres", 70)), ElementsAre("uno dos ", "tres"));
    EXPECT_THAT(LinesOf(Layout("uno dos\u00A0tres", 60)), ElementsAre("uno ", "dos\u00A0tres"));
    EXPECT_THAT(LinesOf(Layout("uno<br>dos\n")), ElementsAre("uno\n", "dos\n", ""));
    // A word without blanks breaks anywhere, but never gets a hyphen or leaves its width.
    TextLayout word = Layout("Esternocleidomastoideo\u00F1\u00F1", 80);
    EXPECT_GT(word.Lines().size(), 2u);
    EXPECT_LE(word.Size().x, 80.1f);
}

TEST(TextLayout, LinesAreAsHighAsTheirStyleSays) {
    EXPECT_EQ(Layout("uno dos tres", 60).Size().y, 48);
    // The line break inside the tag belongs to the first line and raises that one alone: 1.5 × 24
    // = 36, then 24.
    EXPECT_EQ(Layout("uno<line-height=150%>\n</line-height>dos").Size().y, 36 + 24);
    EXPECT_EQ(Layout("<line-height=20px>uno<br>dos</line-height>").Size().y, 40);
    EXPECT_EQ(Layout("uno <size=150%>dos</size>").Size().y, 36);
    EXPECT_EQ(Layout("").Size(), (Vec2{0, 0}));
}

TEST(TextLayout, WhatDoesNotFitEndsInAnEllipsis) {
    TextStyle two{.lineHeight = 24, .maxLines = 2};
    // Six widths, from 60 to 95, let the cut fall at different letters. The measured height must
    // keep to the line limit just like the laid-out one.
    for (float width = 60; width < 100; width += 7) {
        TextLayout text = Layout("Conversaciones telefónicas con clientes de otros países", width, two);
        EXPECT_EQ(text.Size().y, 48);
        EXPECT_EQ(text.PreferredSize(width).y, 48);
        EXPECT_LE(text.Size().x, width + 0.1f);
        EXPECT_GT(text.Lines()[1].box.width, 0);
    }
    EXPECT_EQ(Layout("uno dos", 200, two).Size(), Layout("uno dos", 200).Size());
}

TEST(TextLayout, PreferredSizeIsEnough) {
    for (auto* markup : {"¿Qué tal?", "a", "niño <b>pingüino</b> 😀 fin", "AV. To be, or not to be.   "}) {
        TextLayout text = Layout(markup);
        Vec2 wanted = text.PreferredSize();
        // The measured width is handed back exactly, so rounding must not push the last word onto
        // a second line. At 0.6 of it a text has to break, unless it is a single letter.
        text.SetWidth(wanted.x);
        EXPECT_EQ(text.Lines().size(), 1u) << markup;
        EXPECT_EQ(text.PreferredSize(wanted.x * 0.6f).y > 24, std::string_view(markup) != "a") << markup;
        EXPECT_EQ(text.Size(), wanted) << "measuring changes nothing";
    }
    EXPECT_EQ(Layout("fin   ").Size().x, Layout("fin").Size().x);
}

TEST(TextLayout, CharacterBoxesMatchWhatIsDrawn) {
    // Every letter alone on the picture lies inside its own box, up to what letters may lean out.
    TextLayout text = Layout("¿Ágil niño AVe? 😀 Hgj", 90, {.size = 20, .lineHeight = 30});
    auto characters = text.Characters();
    for (int shown = 0; shown < int(characters.size()); ++shown) {
        for (int i = 0; i < int(characters.size()); ++i)
            text.SetLook(i, {.alpha = i == shown ? 1.f : 0.f});
        const auto& picture = text.Draw(4);
        const auto& bitmap = picture.mask ? picture.mask : picture.coloured;
        const TextCharacter& character = text.Characters()[size_t(shown)];
        EXPECT_EQ(bool(bitmap), character.visible);
        if (!bitmap) continue;
        // The picture counts pixels downwards, four to a unit, and the layout counts units
        // upwards. With a top of 20 and a height of 40 the ink reaches from -15 to -5.
        Rect ink{float(picture.left) / 4, -float(picture.top + bitmap->Height()) / 4,
                 float(bitmap->Width()) / 4, float(bitmap->Height()) / 4};
        EXPECT_GE(ink.x, character.box.x - 2) << shown;
        EXPECT_LE(ink.Right(), character.box.Right() + 2) << shown;
        EXPECT_GE(ink.y, character.box.y - 1) << shown;
        EXPECT_LE(ink.Top(), character.box.Top() + 1) << shown;
    }
}

TEST(TextLayout, FindsWords) {
    // Apostrophes and hyphens join when letters stand on both sides, while an underscore, a
    // quotation mark or a lone hyphen parts.
    TextLayout text = Layout("¡It’s a well-known snake_case 'word' - 2nd niño! don't");
    std::vector<std::string> words;
    for (TextRange word : text.Words())
        words.push_back(Part(text, word));
    EXPECT_THAT(words, testing::ElementsAre("It’s", "a", "well-known", "snake", "case", "word", "2nd", "niño",
                                            "don't"));
}

TEST(TextLayout, FindsLinks) {
    // The closing mark tag has no opening one and must neither show up in the text nor end the
    // link.
    TextLayout text =
        Layout("<font=\"OpenSans-Regular SDF\"><link=k1><color=#FFFFFFFF><u>hi</u></color></mark></link>"
               "</font> you <link=\"k 2\">there and here</link>",
               70);
    ASSERT_EQ(text.Links().size(), 2u);
    EXPECT_EQ(text.Links()[0].id, "k1");
    EXPECT_EQ(text.Links()[0].text, "hi");
    EXPECT_EQ(text.Links()[0].characters, (TextRange{0, 2}));
    EXPECT_EQ(text.Links()[1].id, "k 2");
    // Each of its characters leads to a link, on whichever line; what stands between doesn't.
    for (int i = 0; i < int(text.Characters().size()); ++i) {
        Rect box = text.Characters()[size_t(i)].box;
        if (box.width == 0) continue;
        const TextLink* link = text.LinkAt(box.Centre());
        // The letters of hi are 0 and 1, then a blank, you and another blank go up to 6, so the
        // second link begins at 7.
        EXPECT_EQ(link ? link->id : "", i < 2 ? "k1" : i < 7 ? "" : "k 2") << i;
    }
    EXPECT_EQ(text.LinkAt({-5, -5}), nullptr);
}

TEST(TextLayout, AlignsEachLine) {
    TextLayout text = Layout("uno\n<align=\"center\">dos\n</align><align=right>tres</align>", 200);
    auto lines = text.Lines();
    EXPECT_FLOAT_EQ(lines[0].box.x, 0);
    EXPECT_FLOAT_EQ(lines[1].box.Centre().x, 100);
    EXPECT_FLOAT_EQ(lines[2].box.Right(), 200);
    // Character 4 is the d that follows uno and its line break: the boxes of characters shift
    // along with their line.
    EXPECT_FLOAT_EQ(text.Characters()[4].box.x, lines[1].box.x);
}

TEST(TextLayout, SpritesAreCharacters) {
    TextLayout text;
    text.SetSprites({{.width = 2, .height = 0.2f}});
    text.SetMarkup("a<sprite index=0>b<sprite index=7>", {.size = 10});
    auto characters = text.Characters();
    ASSERT_EQ(characters.size(), 4u);
    EXPECT_EQ(characters[1].code, 0xE000u);
    EXPECT_TRUE(characters[1].visible);
    EXPECT_NEAR(characters[1].box.width, 20, 0.1);
    EXPECT_EQ(characters[3].box.width, 0) << "an unknown sprite takes no room";

    text.SetSprites({{.width = 2, .height = 0.2f, .margin = 0.5f}});
    text.SetMarkup("<sprite index=0>", {.size = 10});
    // A width of 2 × 10 and a margin of 0.5 × 10 on both sides make 30. The picture begins after
    // the left margin and holds just the 20 of the sprite.
    EXPECT_NEAR(text.Size().x, 30, 0.1);
    EXPECT_EQ(text.Draw(1).left, 5);
    EXPECT_EQ(text.Draw(1).mask->Width(), 20);
}

TEST(TextLayout, CaretStandsBetweenCharacters) {
    TextLayout text = Layout("uno dos\ntres\n", 200);
    // 13 characters give 14 places for the caret, the last of them on the line after the final
    // break.
    for (int i = 0; i <= 13; ++i) {
        Rect caret = text.Caret(i);
        EXPECT_EQ(text.CaretAt({caret.x + 0.1f, caret.Centre().y}), i);
    }
    // Right of the first line the caret stays before its line break, at 7, as 8 is already the
    // start of the next line.
    EXPECT_EQ(text.CaretAt({1000, -5}), 7);
    EXPECT_EQ(text.CaretAt({1000, -1000}), 13);
    EXPECT_EQ(Layout("").CaretAt({5, 5}), 0);
    EXPECT_GT(Layout("").Caret(0).height, 16);

    TextLayout longer, spaced;
    longer.SetPlain("ooo", {.characterSpacing = 5});
    spaced.SetPlain("oo", {.characterSpacing = 5});
    EXPECT_NEAR(spaced.Caret(2).x, longer.Caret(2).x, 0.6) << "the next letter won't push it on";
}

TEST(TextLayout, WhatWouldTakeAllMemoryIsntDrawn) {
    std::string letters;
    for (char c = 'A'; c <= 'Z'; ++c)
        letters += std::string(1, c) + "\n";
    std::string blanks(500'000, ' ');
    for (auto& markup : {"<size=999><color=#FF0000>" + letters, "<u>" + blanks + "</u>."}) {
        auto picture = Layout(markup).Draw(2);
        EXPECT_FALSE(picture.mask || picture.coloured);
    }
    // The limit must leave ordinary long text alone: 52 lines at four pixels a unit are still
    // drawn.
    EXPECT_TRUE(Layout(letters + letters, 300).Draw(4).mask);
}

TEST(TextLayout, LongTextIsQuick) {
    // Ten thousand characters, each in tags of its own.
    std::string markup;
    for (int i = 0; i < 10000; ++i)
        markup += "<color=#FF0000><b>x</b></color> ";
    TextLayout text = Layout(markup, 300);
    EXPECT_EQ(text.Characters().size(), 20000u);
}
