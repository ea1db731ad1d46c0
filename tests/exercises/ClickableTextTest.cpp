/*
 * Drives a text with tappable places and the tooltip that explains them on a simulated stage. The
 * fixture puts both on one page, joins them through SetData, writes a sentence with three places
 * and counts selections. A test taps through the laid-out character boxes, advances time so that
 * the bubble can come or go, then reads the seen text, the bubble's box or the colour of the
 * selected place.
 */
#include "engine/text/Label.h"
#include "exercises/clickable/HighlightedClickableText.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "ui/UIExtensions.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

struct Sentence : HighlightedClickableText {
    Sentence()
        : HighlightedClickableText(
              {.text = Type::graded, .link = Colours::red, .selected = Colours::blush, .underline = {}}) {}

    void Write(const char* text) {
        HoleText cut = HoleText::FromBraces(text);
        std::vector<Place> places;
        // Each message is "not " plus the place's own words, so {goed} gives "not goed" and a test
        // can tell which place is open. Build the list before Show, which takes cut by move.
        for (size_t i = 0; i < cut.Count(); ++i)
            places.push_back({cut.Inner(i), "not " + cut.Inner(i)});
        Show(std::move(cut), std::move(places));
    }
    // Blush is handed over only as the selected colour, so its hex code in the markup means that a
    // place is marked.
    bool HasPlate() const { return textField->Text().find(HexOf(Colours::blush)) != std::string::npos; }
    const Label& Text() const { return *textField; }
};

struct ClickableText : testing::Test {
    ToolkitStage stage;
    Build page = Build(stage.Root()).At(20, 100, 335, 400).Box();
    Sentence& text = page.At(0, 200, 335, 100).Add<Sentence>();
    NlpWritingCorrectionTooltip& tooltip = page.Add<NlpWritingCorrectionTooltip>();
    int selections = 0;

    ClickableText() {
        tooltip.SetData(page);
        text.SetData({.tooltip = tooltip, .onHighlightedWordPressed = [this] { ++selections; }});
        text.Write("I {goed} home and <b>{eated}</b> {1 < 2}.");
        stage.Advance();
    }
    /// Both are shown escaped, so the text that is seen says where they are.
    void TapLink(size_t link) {
        auto& label = text.Text();
        int character = label.Layout().Links()[link].characters.first + 1;
        stage.TapAt(label.node.rect.ToCanvas(label.CharacterBox(character).Centre()));
    }
    Rect Bubble() { return tooltip.node.rect.BoundsIn(page.Target().rect); }
};

TEST_F(ClickableText, OnePlaceIsSelectedAtATime) {
    TapLink(0);
    stage.Advance(0.6f);
    EXPECT_TRUE(stage.Sees("not goed"));
    EXPECT_TRUE(text.HasPlate());

    TapLink(1);
    stage.Advance(0.1f);
    EXPECT_TRUE(stage.Sees("not goed")) << "it leaves first";
    stage.Advance(0.7f);
    EXPECT_TRUE(stage.Sees("not eated"));
    EXPECT_EQ(selections, 2);

    // A second tap on the selected place closes it without calling the callback, so the count
    // stays at 2.
    TapLink(1);
    stage.Advance(0.6f);
    EXPECT_FALSE(tooltip.node.ActiveInTree());
    EXPECT_FALSE(text.HasPlate());
    EXPECT_EQ(selections, 2);
}

TEST_F(ClickableText, ATapOnTheTooltipEndsTheSelection) {
    TapLink(0);
    stage.Advance(0.6f);
    stage.Tap("not goed");
    stage.Advance(0.6f);
    EXPECT_FALSE(tooltip.node.ActiveInTree());
    EXPECT_FALSE(text.HasPlate());
}

TEST_F(ClickableText, ATapWhileTheTooltipMovesOnEndsBoth) {
    TapLink(0);
    stage.Advance(0.6f);
    TapLink(1);
    // After 0.05 s the first message is still leaving, so the next tap takes back a choice whose
    // tooltip has yet to appear. It must not come up later either.
    stage.Advance(0.05f);
    TapLink(1);
    stage.Advance(1);
    EXPECT_FALSE(tooltip.node.ActiveInTree());
    EXPECT_FALSE(text.HasPlate());
}

TEST_F(ClickableText, TheTooltipPointsAtTheFirstLineOfAPlaceThatWraps) {
    text.Write("We sat at home {and had dinner with all of them} again.");
    stage.Advance();
    const Label& label = text.Text();
    const TextRange place = label.Layout().Links()[0].characters;
    stage.TapAt(label.node.rect.ToCanvas(label.CharacterBox(place.End() - 1).Centre()));
    stage.Advance(0.6f);
    Rect first = label.CharacterBox(place.first);
    // Y grows upwards, so this holds only if the last character stands on a lower line than the
    // first. Without a wrap the checks below would prove nothing.
    ASSERT_LT(label.CharacterBox(place.End() - 1).Top(), first.y);
    Vec2 begin = page.Target().rect.FromCanvas(label.node.rect.ToCanvas(first.Centre()));
    EXPECT_NEAR(Bubble().y, begin.y + 21, 3);
    EXPECT_GT(Bubble().Centre().x, begin.x);
}

TEST_F(ClickableText, ATapBesideAShortPlaceCounts) {
    text.Write("It is {a} apple.");
    stage.Advance();
    const Label& label = text.Text();
    auto tapBeside = [&](float distance) {
        Rect letter = label.CharacterBox(label.Layout().Links()[0].characters.first);
        stage.TapAt(label.node.rect.ToCanvas({letter.Right() + distance, letter.Centre().y}));
        stage.Advance(0.6f);
    };
    // The miss goes first, as a hit would leave a plate behind. A tap 20 units right of the letter
    // is too far, 8 is near enough.
    tapBeside(20);
    EXPECT_FALSE(text.HasPlate());
    tapBeside(8);
    EXPECT_TRUE(text.HasPlate());
}

TEST_F(ClickableText, WhatStandsInItIsPlainText) {
    EXPECT_THAT(text.Text().ShownText(), testing::HasSubstr("<b>"));
    EXPECT_THAT(text.Text().ShownText(), testing::HasSubstr("1 < 2"));
}

TEST_F(ClickableText, TheTooltipKeepsWithinItsBounds) {
    Rect room = page.Target().rect.Box();
    // Half of the page's width of 335 is 167.5, so two points press against the sides near the
    // top, and the third lies near the bottom.
    for (Vec2 point : {Vec2{-167, 195}, Vec2{167, 195}, Vec2{0, -190}}) {
        tooltip.Show(point, "A long message that tells what to write in place of this one");
        stage.Advance(0.6f);
        Rect bubble = Bubble();
        EXPECT_GE(bubble.x, room.x + 20);
        EXPECT_LE(bubble.Right(), room.Right() - 20);
        EXPECT_EQ(bubble.y > point.y, point.y < 0) << "above it, or below where it has no room above";
    }
}

} // namespace
} // namespace Tavro::UI
