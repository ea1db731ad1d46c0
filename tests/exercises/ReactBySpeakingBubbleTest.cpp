/*
 * Drives a speech bubble through its correction animation on a simulated stage and checks its
 * text, colours, strike lines, height, sounds and taps. The fixture stacks two bubbles in a
 * column. A test gives one its data with Say, plays the tween from PlayTextCorrections through
 * Talk and then advances the stage itself, so it can look at single frames. Pieces, Text and
 * Strikes read the state back from the bubble's label.
 */
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "exercises/reacting/AnimatedStrikethrough.h"
#include "exercises/reacting/ReactBySpeakingConversationBubble.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"
#include "ui/UIExtensions.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using enum Model::TextOperationType;
using enum ReactBySpeakingColorState;
using testing::ElementsAre;
using testing::Pair;
using Bubble = ReactBySpeakingConversationBubble;

// A range is {start, length}: {3, 3} is "go " and {6, 5} is "goes ". The four ranges cover all 15
// characters, spaces included.
const Bubble::Data heGoesHome{
    .text = "he go goes home",
    .corrections = {{Equals, {0, 3}}, {Delete, {3, 3}}, {Insert, {6, 5}}, {Equals, {11, 4}}}};
// Here the spaces at 5, 11, 25 and 32 belong to no range, so the bubble has to cope with gaps
// between corrections.
const Bubble::Data tomatoes{.text = "I can Can I help with the tomato tomatoes?",
                            .corrections = {{Delete, {0, 5}},
                                            {Insert, {6, 5}},
                                            {Equals, {12, 13}},
                                            {Delete, {26, 6}},
                                            {Insert, {33, 8}},
                                            {Equals, {41, 1}}}};
// 80 of the 92 characters are inserted, the hardest case for growing without a jump.
const Bubble::Data muchIsMissing{
    .text = "Yes please, I would like to have a table by the window for two for tonight at eight, please.",
    .corrections = {{Equals, {0, 4}}, {Insert, {4, 80}}, {Equals, {84, 8}}}};

struct ReactBySpeakingBubble : testing::Test {
    // Makes Play public, so that a test can run a bubble's tween from outside a component.
    struct Talk : Component {
        using Component::Play;
    };

    // Members are initialised in this order: the column needs the stage, and the talk and both
    // bubbles need the column.
    MediaStage stage;
    Build lines = Build(stage.Root()).At(20, 60, 335, 0).Column({.gap = 10});
    Talk& talk = lines.Target().Add<Talk>();
    Bubble& bubble = lines.Add<Bubble>();
    Bubble& below = lines.Add<Bubble>();

    // Advances once after setting the data, so that the layout is up to date before a test
    // measures it.
    void Say(Bubble::Data line) {
        bubble.SetData(std::move(line));
        stage.Advance();
    }
    Label& Text() { return *bubble.node.GetInChildren<Label>().at(0); }
    AnimatedStrikethrough& Strikes() { return *Text().node.Get<AnimatedStrikethrough>(); }
    /// What can be read, and in which colour.
    std::vector<std::pair<std::string, std::string>> Pieces() {
        MarkupText markup = ParseMarkup(Text().Text(), StyleSheet::Default());
        std::vector<std::pair<std::string, std::string>> pieces;
        for (size_t i = 0; i < markup.runs.size(); ++i) {
            auto& [begin, style] = markup.runs[i];
            // A run knows just its beginning, so it ends where the next one begins, and the last
            // at the end of the text.
            size_t end = i + 1 < markup.runs.size() ? markup.runs[i + 1].begin : markup.text.size();
            // Words still to be inserted are in the markup at size 0. Without them "he go goes
            // home" starts out as "he go " and "home".
            if (style.size && style.size->value == 0) continue;
            pieces.emplace_back(markup.text.substr(begin, end - begin),
                                HexOf(style.colour.value_or(Text().Tint())));
        }
        return pieces;
    }
};

TEST_F(ReactBySpeakingBubble, TurnsIntoTheModelAnswer) {
    Say(heGoesHome);
    EXPECT_THAT(Pieces(), ElementsAre(Pair("he go ", "05050533"), Pair("home", "05050533")));
    EXPECT_THAT(Strikes().Lines(), ElementsAre(testing::Field(&Rect::width, 0)));

    talk.Play(bubble.PlayTextCorrections());
    // Just past the 1.8 s that these corrections take, so the final colours are due.
    stage.Advance(1.9f);
    EXPECT_THAT(Pieces(), ElementsAre(Pair("he ", "0CB531FF"), Pair("go ", "05050533"),
                                      Pair("goes ", "050505FF"), Pair("home", "0CB531FF")));
    // Character 5 is the space after "go": the strike spans the whole deleted range, 3 to 5.
    EXPECT_FLOAT_EQ(Strikes().Lines()[0].x, Text().CharacterBox(3).x);
    EXPECT_FLOAT_EQ(Strikes().Lines()[0].Right(), Text().CharacterBox(5).Right());
}

TEST_F(ReactBySpeakingBubble, WhatIsRightDoesntMove) {
    Say({.text = "Yes, please", .corrections = {{Equals, {0, 11}}}, .colorState = Perfect});
    float height = bubble.node.rect.Height();
    talk.Play(bubble.PlayTextCorrections());
    // Checks before it advances, so the very first frame must already have the final colour and
    // height.
    for (int frame = 0; frame < 120; ++frame) {
        EXPECT_THAT(Pieces(), ElementsAre(Pair("Yes, please", "0CB531FF")));
        EXPECT_EQ(bubble.node.rect.Height(), height);
        stage.Advance();
    }
}

TEST_F(ReactBySpeakingBubble, GrowsEvenlyWithItsText) {
    for (const auto& line : {heGoesHome, tomatoes, muchIsMissing}) {
        Say(line);
        float before = bubble.node.rect.Height(), height = before;
        talk.Play(bubble.PlayTextCorrections());
        for (int frame = 0; frame < 120; ++frame) {
            stage.Advance();
            float next = bubble.node.rect.Height();
            EXPECT_GE(next, height);
            EXPECT_LE(next - height, 6) << "a jump in frame " << frame << " of " << line.text;
            Rectangle& column = lines.Target().rect;
            // y points up, so the lower bubble's top must stay 10, the gap of the column, under
            // this bubble's bottom edge while it grows.
            EXPECT_NEAR(below.node.rect.BoundsIn(column).Top(), bubble.node.rect.BoundsIn(column).y - 10,
                        0.01f);
            EXPECT_NEAR(bubble.TopEdge().rect.BoundsIn(bubble.node.rect).y, bubble.node.rect.Box().Top(),
                        0.01f);
            height = next;
        }
        // Without corrections the text is laid out as a whole, which gives the height that the
        // animation has to end with.
        bubble.SetData({.text = line.text});
        stage.Advance();
        EXPECT_EQ(bubble.node.rect.Height(), height) << "as high as its whole text";
    }
}

TEST_F(ReactBySpeakingBubble, StrikesStayOnTheirWords) {
    Say(tomatoes);
    talk.Play(bubble.PlayTextCorrections());
    stage.Advance(0.5f);
    // Measured anew at each call, because the words inserted before "tomato" push it along and
    // onto the next line. Character 26 is its first letter.
    auto tomato = [&] { return Text().CharacterBox(26); };
    float firstLine = tomato().y;
    for (int frame = 0; frame < 90; ++frame) {
        stage.Advance();
        // The last strike is the one on "tomato", the second deletion.
        Rect strike = Strikes().Lines().back();
        EXPECT_FLOAT_EQ(strike.x, tomato().x);
        EXPECT_GT(strike.y, tomato().y);
        EXPECT_LT(strike.Top(), tomato().Top());
    }
    EXPECT_LT(tomato().y, firstLine) << "it has wrapped";
}

TEST_F(ReactBySpeakingBubble, AStrikeGrowsLineByLine) {
    // The one deletion covers all 52 characters and wraps, which gives two strike lines.
    Say({.text = "I want that you give to me a table by the window now", .corrections = {{Delete, {0, 52}}}});
    Strikes().SetAmount(1);
    auto whole = Strikes().Lines();
    ASSERT_EQ(whole.size(), 2u);
    // One amount is spent along both lines in turn: at 0.25 the second has not begun, at 0.9 the
    // first is complete and the second partly drawn.
    Strikes().SetAmount(0.25f);
    EXPECT_GT(Strikes().Lines()[0].width, 0);
    EXPECT_EQ(Strikes().Lines()[1].width, 0);
    Strikes().SetAmount(0.9f);
    EXPECT_EQ(Strikes().Lines()[0], whole[0]);
    EXPECT_GT(Strikes().Lines()[1].width, 0);
    EXPECT_LT(Strikes().Lines()[1].width, whole[1].width);
}

TEST_F(ReactBySpeakingBubble, ShowsEachCharacterAsItWasHeard) {
    // Tags, a placeholder, an entity and a backslash with an n must all appear literally. The
    // deletion {0, 2} even splits the first tag after "<b", so the bubble's own markup must not
    // mix with the text.
    std::string text = "<b>🍅</b> {0} a < b [b] &amp; \\n";
    Say({.text = text, .corrections = {{Delete, {0, 2}}, {Insert, {2, 4}}, {Equals, {7, 9}}}});
    talk.Play(bubble.PlayTextCorrections());
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(Text().ShownText(), text);
        stage.Advance(0.1f);
    }
}

TEST_F(ReactBySpeakingBubble, AsksForItsSounds) {
    struct Case {
        Bubble::Data line;
        // Expected times in seconds from the start of the animation, empty where the sound must
        // not be requested.
        std::vector<float> strikethrough, addition;
        float seconds;
    };
    Bubble::Data exact = heGoesHome, missing = heGoesHome, tooMuch = heGoesHome;
    // Still has its deletion and insertion, yet expects no sound and an end after 0.1 s: the
    // Perfect state overrides the corrections.
    exact.colorState = Perfect;
    missing.corrections = {{Insert, {3, 3}}};
    tooMuch.corrections = {{Delete, {3, 3}}};
    for (auto& [line, strikethrough, addition, seconds] : {
             Case{heGoesHome, {0}, {1.675f}, 1.8f},
             Case{missing, {}, {1.675f}, 1.8f},
             Case{tooMuch, {0}, {}, 1.55f},
             Case{exact, {}, {}, 0.1f},
             Case{{.text = "Hi!"}, {}, {}, 0.1f},
         }) {
        std::vector<float> struck, added;
        float now = 0;
        Bubble::Data data = line;
        data.requestStrikethroughAudio = [&] { struck.push_back(now); };
        data.requestAdditionAudio = [&] { added.push_back(now); };
        Say(data);
        Tween corrections = talk.Play(bubble.PlayTextCorrections());
        // The clock moves on after the advance, so a callback sees the time at which its frame
        // began. The tolerance of one and a half frames allows for that.
        for (; corrections.Running(); now += MediaStage::frameSeconds)
            stage.Advance();
        constexpr float frame = 1.5f * MediaStage::frameSeconds;
        EXPECT_THAT(struck, testing::Pointwise(testing::FloatNear(frame), strikethrough));
        EXPECT_THAT(added, testing::Pointwise(testing::FloatNear(frame), addition));
        EXPECT_NEAR(now, seconds, frame);
    }
}

TEST_F(ReactBySpeakingBubble, ATapPlaysItsLineAndEndsAnother) {
    auto& controller = stage.Get<SessionItemAudioController>();
    auto sound = [&] { return controller.HandleFromClip(MakeClip(std::vector<float>(88200))); };
    int taps = 0;
    auto first = sound(), second = sound();
    Say({.text = "Hi!", .audio = first, .onClicked = [&] { ++taps; }});
    below.SetData({.text = "Hello!", .alignRight = true, .audio = second});
    stage.Advance();

    stage.Tap("Hi!");
    EXPECT_TRUE(first->IsAudioPlaying().Get());
    stage.Tap("Hello!");
    EXPECT_FALSE(first->IsAudioPlaying().Get());
    EXPECT_TRUE(second->IsAudioPlaying().Get());

    bubble.SetInteractable(false);
    // If the bubble still took taps, this one would end the second sound and raise the count to 2.
    stage.TapAt(bubble.node.rect.ToCanvas(bubble.node.rect.Box().Centre()));
    EXPECT_TRUE(second->IsAudioPlaying().Get());
    EXPECT_EQ(taps, 1);
}

} // namespace
} // namespace Tavro::UI
