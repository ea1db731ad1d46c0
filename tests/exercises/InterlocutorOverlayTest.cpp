/*
 * Checks how the overlay enlarges a chat partner's picture and line of text, by measuring boxes on
 * a stage whose time moves with Advance. The fixture lays out a small picture and a chat bubble as
 * one end of the way, and its Show and Hide play the overlay's tweens from and to them. The stage
 * is declared first because the members after it are built on its root.
 */
#include "engine/draw/Shape.h"
#include "exercises/roleplay/ChatBubble.h"
#include "exercises/roleplay/RoleplayBotInterlocutorOverlay.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

constexpr const char* onions = "Two onions and some garlic. Can you buy the bread?";
constexpr float seconds = 0.5f;

struct InterlocutorOverlay : testing::Test {
    struct Player : Component {
        using Component::Play;
    };
    MediaStage stage;
    Build page{stage.Root()};
    Node& smallPicture = page.Pin({0.5f, 1}, {60, 60}, {0, -106}).Box();
    ChatBubble& line = page.At(20, 500, ChatBubble::lineWidth, 0).Add<ChatBubble>();
    RoleplayBotInterlocutorOverlay& overlay = page.Inset({}).Add<RoleplayBotInterlocutorOverlay>();
    Player& player = stage.Root().Add<Player>();

    InterlocutorOverlay() {
        stage.Serve("https://content/emma.png", PictureFile(stage.device.assets, "person-emma"));
        overlay.SetData("https://content/emma.png");
        line.SetData({});
        line.SetText(onions);
        stage.Advance();
    }
    Tween Show(const std::string& text = onions) {
        return player.Play(overlay.Show(text, line.node, smallPicture, seconds));
    }
    Tween Hide() {
        // Text and buttons are on and the layout is rebuilt before the overlay is given the
        // bubble, so the bubble has its full size by then.
        line.DisplayText();
        line.DisplayButtons(true);
        stage.Root().RebuildLayout();
        return player.Play(overlay.Hide(line.node, smallPicture, seconds));
    }
    Rect On(Node& node) { return node.rect.BoundsIn(stage.Root().rect); }
    Rect Picture() { return On(overlay.node.GetInChildren<ImageContainerFetched>().at(0)->node); }
    Rect Plate(ChatBubble& bubble) { return On(bubble.node.Child(0)); }
    ChatBubble& Large() { return *overlay.node.GetInChildren<ChatBubble>().at(0); }
};

void ExpectNear(Rect is, Rect wanted, float about = 0.1f) {
    EXPECT_NEAR(is.x, wanted.x, about);
    EXPECT_NEAR(is.y, wanted.y, about);
    EXPECT_NEAR(is.width, wanted.width, about);
    EXPECT_NEAR(is.height, wanted.height, about);
}

TEST_F(InterlocutorOverlay, BringsPictureAndLineToTheMiddleAndBack) {
    Show();
    // No time has passed yet, so the large picture and bubble must still lie on the small ones.
    stage.Root().RebuildLayout();
    ExpectNear(Picture(), On(smallPicture));
    ExpectNear(Plate(Large()), Plate(line));
    stage.Advance(seconds + 0.1f);
    // Picture and plate form one centred column: the plate reaches from -137.5 to -55.5, the
    // picture from -12.5 to 137.5, with a gap of 43 between them.
    ExpectNear(Picture(), {-75, -12.5f, 150, 150});
    ExpectNear(Plate(Large()), {-150, -137.5f, 300, 82});

    smallPicture.rect.SetPosition({0, -50}); // the chat has another place for it now
    Tween way = Hide();
    Rect picture, plate;
    while (way.Running()) {
        // The boxes are taken before each step, since the overlay is inactive after the last one.
        // They are thus one frame short of the end, which the tolerance of 2 below allows for.
        picture = Picture();
        plate = Plate(Large());
        line.node.rect.SetY(line.node.rect.Position().y + 1); // it comes in from below
        stage.Advance();
    }
    ExpectNear(picture, On(smallPicture), 2);
    ExpectNear(plate, Plate(line), 2);
    EXPECT_FALSE(overlay.node.ActiveSelf());
}

TEST_F(InterlocutorOverlay, LooksTheSameAfterAWayThatWasCutOff) {
    auto frames = [&] {
        std::vector<Rect> boxes;
        Show();
        for (int frame = 0; frame < 40; ++frame) {
            stage.Advance();
            boxes.insert(boxes.end(), {Picture(), Plate(Large())});
        }
        return boxes;
    };
    // The first run is the yardstick. The second follows a Hide killed halfway, after 0.25 of 0.5
    // seconds, and must give the same 80 boxes without any tolerance.
    auto first = frames();
    Tween back = Hide();
    stage.Advance(seconds / 2);
    back.Kill();
    line.SetData({});
    line.SetText(onions);
    stage.Advance();
    EXPECT_EQ(frames(), first);
}

TEST_F(InterlocutorOverlay, TakesAllTouches) {
    int taps = 0;
    line.SetData({.onListenButtonClicked = [&] { ++taps; }});
    line.SetText(onions);
    line.DisplayText();
    line.DisplayButtons(true);
    stage.Advance();
    auto touchables = [&] {
        auto things = stage.Things();
        return std::ranges::count_if(things, &TestStage::Thing::touchable);
    };
    ASSERT_EQ(touchables(), 2);
    Show();
    // Touches 0 to 39 follow Show, touch 40 starts Hide, and the loop ends when the overlay is
    // inactive. Even touches aim at the large bubble's button, odd ones at the small bubble's.
    for (int touch = 0; overlay.node.ActiveSelf(); ++touch) {
        if (touch == 40) Hide();
        EXPECT_EQ(touchables(), 0) << touch;
        ChatBubble& touched = touch % 2 ? line : Large();
        stage.TapAt(touched.node.FindChild("Listen")->rect.CanvasCentre());
    }
    EXPECT_EQ(taps, 0);
    stage.Advance(seconds);
    stage.Tap("Listen");
    EXPECT_EQ(taps, 1);
}

TEST_F(InterlocutorOverlay, ShowsALongLineWhole) {
    std::string text;
    while (text.size() < 500)
        text += "First we wash the onions, then we cut them. ";
    for (Vec2 screen : {Vec2{750, 1624}, Vec2{750, 1334}})
        for (size_t length : {300, 500}) {
            stage.device.display.screen.Set(ScreenShape::Plain(screen));
            stage.Advance();
            Show(text.substr(0, length));
            stage.Advance(1);
            Rect plate = Plate(Large()), page = stage.Root().rect.Box();
            EXPECT_EQ(plate.Size(), Large().SizeWithText());
            EXPECT_GE(plate.y, page.y);
            EXPECT_LT(Picture().Top() + 33, page.Top() - 50) << "the voice stays below the lesson's bar";
            // Just the text of 300 characters must leave more than 40 free below the picture; for
            // 500 the condition holds by itself.
            EXPECT_TRUE(length > 300 || plate.Top() < Picture().y - 40) << "clear of the picture";
        }
}

TEST_F(InterlocutorOverlay, FollowsTheVoice) {
    auto voice = stage.Get<SessionItemAudioController>().HandleFromClip(DecodeClip(ToneFile(1, 1, 60)));
    Show();
    stage.Advance(1);
    auto widest = [&] {
        float width = 0;
        for (Shape* disc : overlay.node.GetInChildren<Shape>())
            if (disc->Fill() == Colours::air) width = On(disc->node).width;
        return width;
    };
    // At rest the disc is as wide as the picture, 150. It grows while the voice sounds and is back
    // 1.5 seconds after Play.
    EXPECT_NEAR(widest(), 150, 0.1f);
    overlay.Follow(*voice);
    voice->Play();
    stage.Advance(0.5f);
    EXPECT_NEAR(widest(), 216, 0.1f);
    stage.Advance(1);
    EXPECT_NEAR(widest(), 150, 0.1f);
}

} // namespace
} // namespace Tavro::UI
