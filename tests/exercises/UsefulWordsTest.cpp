/*
 * Checks words and sentences that open a tooltip with their translation when tapped. The fixture
 * puts both groups on one page, gives each its own tooltip and counts the selections of both in
 * one counter. Tests tap by visible text and then let time pass, because the tooltips differ in
 * how soon they change. Sounds are recorded rather than played, so clicks can be compared by name.
 */
#include "Roleplays.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "exercises/roleplay/HighlightedClickableTextGroup.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

/// Words above sentences, each with a tooltip of their own.
struct UsefulWords : testing::Test {
    UsefulWords() {
        // Both tooltips are set up before the groups that are given them.
        wordTooltip.SetData(stage.Root());
        sentenceTooltip.SetData(stage.Root());
        ShowWords({Said("onion", "cebolla"), Said("garlic", "ajo"), Said("bread", "pan")});
        sentences.SetData({.phrases = {Said("What do we need?", "¿Qué necesitamos?"),
                                       Said("See you at <seven>!", "¡Nos vemos a las siete!")},
                           .tooltip = sentenceTooltip,
                           .onHighlightedWordPressed = [this] { ++selections; }});
        stage.Advance();
    }
    void ShowWords(Model::List<HighlightedClickablePhrases::Phrase> shown) {
        words.SetData(
            {.words = std::move(shown), .tooltip = wordTooltip, .onPressed = [this] { ++selections; }});
        stage.Advance();
    }
    void TapAndWait(const char* what, float seconds = 0.6f) {
        stage.TapWords(what);
        stage.Advance(seconds);
    }

    std::vector<std::string> OnPlates() {
        std::vector<std::string> selected;
        // The selected word is known by the colour in its markup, while the result holds the text
        // without markup.
        for (auto* label : words.node.GetInChildren<Label>())
            if (label->Text().find(HexOf(Colours::skyDeep)) != std::string::npos)
                selected.push_back(label->ShownText());
        return selected;
    }

    struct Stage : MediaStage {
        // Bound while the stage is constructed, which is before the widgets below are added to it.
        Stage() { container.Bind<AudioEffectController, RecordedSounds>().One<RecordedSounds>(); }
    };
    // The members depend on each other in this order: the page needs the stage, and the widgets
    // need the page.
    Stage stage;
    Build page{stage.Root()};
    HighlightedClickableTextGroup& words = page.At(40, 300, 295, 44).Add<HighlightedClickableTextGroup>();
    HighlightedClickablePhrases& sentences = page.At(40, 450, 295, 0).Add<HighlightedClickablePhrases>();
    NlpWritingCorrectionTooltip& wordTooltip = page.Add<NlpWritingCorrectionTooltip>();
    NlpWritingCorrectionTooltip& sentenceTooltip = page.Add<NlpWritingCorrectionTooltip>();
    int selections = 0;
};

TEST_F(UsefulWords, TheTooltipOfTheWordsMovesAtOnce) {
    TapAndWait("onion");
    EXPECT_TRUE(stage.Sees("cebolla"));
    // After 0.05 seconds the old tooltip has had no time to leave, so the new word must take it
    // over directly.
    TapAndWait("garlic", 0.05f);
    EXPECT_TRUE(stage.Sees("ajo"));
    EXPECT_THAT(OnPlates(), ElementsAre("garlic"));

    // A second tap on the selected word closes the tooltip and isn't counted.
    TapAndWait("garlic");
    EXPECT_FALSE(wordTooltip.node.ActiveInTree());
    EXPECT_EQ(selections, 2) << "the end of a selection is none";
    TapAndWait("garlic");
    EXPECT_TRUE(stage.Sees("ajo"));
    stage.Tap("ajo");
    stage.Advance(0.6f);
    EXPECT_FALSE(wordTooltip.node.ActiveInTree());
    // Had the word stayed selected, this tap would close the tooltip instead of opening it. The
    // count is 4: onion, and garlic three times.
    TapAndWait("garlic");
    EXPECT_TRUE(stage.Sees("ajo")) << "the tap on the tooltip has deselected it";
    EXPECT_EQ(selections, 4);
}

TEST_F(UsefulWords, TheTooltipOfTheSentencesLeavesFirst) {
    TapAndWait("onion");
    TapAndWait("What do");
    // After 0.1 seconds the tooltip still holds the old sentence; the new one follows once it has
    // left.
    TapAndWait("See you", 0.1f);
    EXPECT_TRUE(stage.Sees("¿Qué necesitamos?"));
    stage.Advance(0.6f);
    EXPECT_TRUE(stage.Sees("¡Nos vemos a las siete!"));
    EXPECT_TRUE(stage.Sees("cebolla")) << "words and sentences don't know of each other";
}

TEST_F(UsefulWords, ATapBesideTheLettersSelectsAWord) {
    Label& garlic = *words.node.GetInChildren<Label>().at(1);
    Rect letters = garlic.node.rect.BoundsIn(stage.Root().rect);
    // The points lie 10 to the side of the letters and 8 below or above them, at two opposite
    // corners.
    for (Vec2 beside : {Vec2{letters.x - 10, letters.y - 8}, Vec2{letters.Right() + 10, letters.Top() + 8}}) {
        stage.TapAt(beside);
        stage.Advance(0.6f);
        EXPECT_TRUE(stage.Sees("ajo"));
        // Deselects the word again, or the second point would close the tooltip.
        TapAndWait("garlic");
    }
}

TEST_F(UsefulWords, EachTapClicksAndSaysTheWord) {
    stage.Serve("https://content/line.mp3", ToneFile(0.3f));
    auto& audio = stage.Get<SessionItemAudioController>();
    // The second "onion" ends the selection, yet it has to click and speak like the first.
    for (const char* tapped : {"onion", "onion", "What do"}) {
        // Drops what was recorded before, so the list below holds this tap alone.
        stage.Sounds().Take();
        TapAndWait(tapped, 0.1f);
        EXPECT_THAT(stage.Sounds().Take(), ElementsAre("Click"));
        EXPECT_TRUE(audio.IsPlaying()) << tapped;
        // The tone lasts 0.3 seconds and must be over, or the next check could hear the previous
        // tap.
        stage.Advance(1);
    }
}

TEST_F(UsefulWords, WhatIsMissingDoesNoHarm) {
    // The null entry and the empty text get no child, which leaves salt and soup.
    ShowWords({nullptr, Said(""),
               Make(Model::TranslatableTextWithAudio{
                   .text = "<b>salt</b> {0}", .translation = "", .audio = Make(Model::Audio{})}),
               Said("soup", "sopa")});
    EXPECT_EQ(words.node.ChildCount(), 2) << "and nothing is left of the words before";
    TapAndWait("soup");
    // Soup is open at this point, so a word without a translation also has to close the tooltip of
    // another.
    TapAndWait("salt");
    EXPECT_FALSE(wordTooltip.node.ActiveInTree()) << "nothing to say";
    TapAndWait("soup");
    EXPECT_TRUE(stage.Sees("sopa"));
    ShowWords({});
    EXPECT_EQ(words.node.ChildCount(), 0);
    // Neither phrases nor a callback are given, and the next frame has to cope with that.
    sentences.SetData({.tooltip = sentenceTooltip});
    stage.Advance();
}

} // namespace
} // namespace Tavro::UI
