/*
 * Checks visible components by the pixels they leave and by the sizes and links that labels
 * report. The stage draws into memory, and several tests keep a copy of the picture, change
 * something and compare it with a later one. Time comes from the test device's clock, so an
 * animation gets just as far as a test advances it.
 */
#include "engine/device/TestDevice.h"
#include "engine/draw/Burst.h"
#include "engine/draw/Compositor.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

struct VisibleComponents : testing::Test {
    Scheduler scheduler;
    TestDevice device{scheduler};
    Container container;
    Stage stage{scheduler, device.ports, container};

    Node& Add(Node& parent, Vec2 position, Vec2 size) {
        Node& node = parent.AddChild();
        node.rect.SetPosition(position);
        node.rect.SetSize(size);
        return node;
    }

    // Draws a frame first, so the copy shows the changes made so far. The stride is in bytes and a
    // pixel takes four, hence the division that turns it into a number of pixels.
    std::vector<uint32_t> Pixels() {
        stage.Frame();
        Compositor& picture = stage.Picture();
        return {picture.Pixels(), picture.Pixels() + picture.Height() * picture.Stride() / 4};
    }
};

} // namespace

TEST_F(VisibleComponents, ACloneLooksTheSame) {
    Node& card = Add(stage.Root(), {0, 100}, {200, 120});
    card.Add<Group>(0.8f);
    card.Add<Mask>(Corners::All(20));
    card.Add<Shape>(BoxStyle{.fill = Colour::Hex(0xE0EFFF), .stroke = 2});
    // One letter is moved on its own, so the clone has to take over looks that were set after the
    // text.
    Add(card, {0, 30}, {180, 30})
        .Add<Label>("Hola <b>niño</b>", TextStyle{.size = 20})
        .SetLook(1, {.offset = {0, 5}});
    Add(card, {-60, -20}, {40, 40}).Add<Icon>("volume_up", Colour::Hex(0x007AFF));
    Add(card, {0, -20}, {60, 8})
        .Add<Meter>(Meter::Look{.fill = Colour::Hex(0x0CB531), .track = Colours::white}, 0.4f);
    auto& picture =
        Add(card, {60, -20}, {40, 40}).Add<Picture>(Image::Load(TAVRO_SOURCE_DIR "/assets/art/logo.svg"));
    picture.SetRounding(Corners::All(8));
    auto original = Pixels();
    stage.Frame();
    EXPECT_TRUE(stage.Picture().Refresh().empty()) << "nothing changed, nothing is drawn";

    // The clone is made while the card is still there to copy, and the card goes before the
    // comparison, so the picture shows the clone alone.
    card.CloneLook(stage.Root());
    card.Destroy();
    EXPECT_EQ(Pixels(), original);
}

TEST_F(VisibleComponents, ARoundThingThatChangesItsColourKeepsWhatIsAroundIt) {
    for (Vec2 size : {Vec2{52, 52}, {103, 48}, {48, 103}}) {
        Node& node = Add(stage.Root(), {}, size);
        BoxStyle style{.fill = Colour::Hex(0x007AFF), .corners = Corners::Round()};
        style.shadow = Shadow{4, 16, Colours::black};
        auto& plate = node.Add<Shape>(style);
        auto original = Pixels();
        plate.SetFill(Colour::Hex(0xF3F3F3));
        // Without this frame the other colour would not be drawn, and going back to the first
        // would prove nothing.
        Pixels();
        plate.SetFill(style.fill);
        EXPECT_EQ(Pixels(), original) << size.x << " × " << size.y;
        node.Destroy();
    }
}

TEST_F(VisibleComponents, LabelsMeasureWhileInactive) {
    Node& node = Add(stage.Root(), {}, {120, 20});
    auto& label = node.Add<Label>("Elegiremos lecciones para ti", TextStyle{.size = 16, .lineHeight = 24});
    label.SetMargins({10, 4, 10, 4});
    node.SetActive(false);
    EXPECT_GT(label.PreferredWidth(), 150);
    // Margins of 10 leave 100 of the 120 for the text, which then takes three lines: 72, and 8 for
    // the margins above and below. At a width of 400 one line is enough: 32.
    EXPECT_EQ(label.PreferredHeight(), 3 * 24 + 8);
    EXPECT_EQ(label.PreferredSizeOf("Hola").y, 24 + 8);
    node.rect.SetWidth(400);
    EXPECT_EQ(label.PreferredHeight(), 24 + 8);
}

TEST_F(VisibleComponents, LinksAreFoundWhereTheyAreSeen) {
    Node& node = Add(stage.Root(), {30, -50}, {200, 80});
    node.rect.SetRotation(90);
    auto& label = node.Add<Label>("uno <link=here>dos</link> tres", TextStyle{.align = TextAlign::Centre});
    label.SetPlace(TextPlace::Bottom);
    for (int i = 0; i < 12; ++i) {
        // The node is turned, so a letter's centre has to go through ToCanvas before LinkAt can
        // find it. Characters 4 to 6 are dos.
        const TextLink* link = label.LinkAt(node.rect.ToCanvas(label.CharacterBox(i).Centre()));
        EXPECT_EQ(link != nullptr, i >= 4 && i < 7) << i;
    }
    // Without wrapping the text still stands in the middle.
    label.SetWrapping(false);
    // In the node's own space the middle is 0, so equal distances to the left and right add up to
    // 0.
    EXPECT_NEAR(label.CharacterBox(0).x + label.CharacterBox(11).Right(), 0, 0.1);
}

TEST_F(VisibleComponents, ABurstIsSeenWhileItFlies) {
    auto& burst = Add(stage.Root(), {}, {10, 10}).Add<Burst>(Burst::Look{.colours = {Colour::Hex(0xFFBA26)}});
    auto empty = Pixels();
    Tween flight = burst.Fire();
    auto advance = [&](int frames) {
        while (frames-- > 0) {
            device.clock.Advance(0.05);
            stage.Frame();
        }
    };
    // This is 0.3 seconds, in mid-flight. The 40 frames below add 2 seconds, which takes it past
    // its end.
    advance(6);
    EXPECT_NE(Pixels(), empty);
    advance(40);
    EXPECT_EQ(Pixels(), empty);
    EXPECT_FALSE(flight.Running());
}
