/*
 * Plays touches against buttons and a tap indicator on a simulated stage, then checks clicks,
 * sounds and looks. The fixture follows each pointer event with a stage step, and its callbacks
 * count into one shared number. Looks are read from the child nodes named Body and Plate. Fills
 * fade over time, so a test steps 0.2 s before it expects the final colour, or reads without a
 * step to prove a jump.
 */
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonTextIcon.h"
#include "ui/controls/ClickIndicator.h"
#include "ui/controls/IconButtonWithSpinner.h"
#include "ui/controls/IconButtons.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Buttons : testing::Test {
    ToolkitStage stage;
    Build root{stage.Root()};
    Input& input = stage.stage.input;
    int clicks = 0;

    ButtonText& Add(ButtonType type = ButtonType::Basic) {
        auto& button = root.Add<ButtonText>(type);
        button.SetData({.text = "Listo", .onPointerClicked = [this] { ++clicks; }});
        stage.Advance();
        return button;
    }
    // Without a position the touch lands on the canvas origin, where the tests expect a button
    // that was given no place.
    void Down(Vec2 at = {}) {
        input.Down(1, at);
        stage.Advance();
    }
    void Up(Vec2 at = {}) {
        input.Up(1, at);
        stage.Advance();
    }
    static Node& Body(ButtonText& button) { return *button.node.FindChild("Body"); }
    static const BoxStyle& PlateOf(ButtonBase& button) {
        return button.node.FindChild("Plate")->Get<Shape>()->Style();
    }
};

TEST_F(Buttons, ClickOnRelease) {
    auto& button = Add();
    Down();
    EXPECT_TRUE(button.IsDown());
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(Body(button).rect.Position().y, -2);
    EXPECT_FALSE(PlateOf(button).shadow);
    stage.Advance(0.2f);
    EXPECT_EQ(PlateOf(button).fill, Colours::pale);
    Up();
    stage.Advance(0.2f);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(PlateOf(button).fill, Colours::white);
    EXPECT_TRUE(PlateOf(button).shadow);
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("Click"));
}

TEST_F(Buttons, LeavingOrScrollingCancelsTheClick) {
    Build list = root.Scroll();
    auto& button = list.Add<ButtonText>(ButtonType::Basic);
    button.SetData({.text = "Listo", .onPointerClicked = [this] { ++clicks; }});
    // Content 2000 high lets the list scroll, so it can take over a drag of 15 although the finger
    // stays on the button.
    list.Sized(300, 2000).Box();
    stage.Advance();
    Vec2 at = button.node.rect.CanvasCentre();
    stage.DragFrom(at, {0, 15}); // still on the button
    EXPECT_EQ(clicks, 0);
    EXPECT_FALSE(button.IsDown());
    EXPECT_EQ(Body(button).rect.Scale(), (Vec2{1, 1}));

    auto& free = Add();
    Down();
    // The press ends as the finger leaves. Up() then releases at the origin, back on the button,
    // and must not revive the click.
    input.Move(1, {0, 200});
    stage.Advance();
    EXPECT_FALSE(free.IsDown());
    Up();
    EXPECT_EQ(clicks, 0);
}

TEST_F(Buttons, SwitchedOffUnderTheFingerEndsThePress) {
    auto& button = Add();
    // One press is cut off and one is whole in each round. The cut one must leave the count at i,
    // the whole one takes it to i + 1, so three rounds end at 3.
    for (int i = 0; i < 3; ++i) {
        Down();
        button.SetInteractable(false);
        Up();
        EXPECT_EQ(clicks, i);
        button.SetInteractable(true);
        Down();
        Up();
    }
    EXPECT_EQ(Body(button).rect.Position().y, 0);
    EXPECT_EQ(Body(button).rect.Scale(), (Vec2{1, 1}));
    EXPECT_EQ(clicks, 3);

    button.SetInteractable(false);
    button.DoButtonPressed();
    EXPECT_EQ(clicks, 3);
}

TEST_F(Buttons, WhatCannotBeTouchedAnyMoreIsNotClicked) {
    auto& group = stage.Root().Add<Engine::Group>();
    Add();
    // The press begins while the group lets touches through. Closed before the release, the count
    // stays 0; left open, it becomes 1, so the count can be compared with the bool.
    for (bool open : {false, true}) {
        group.blocksTouches = true;
        Down();
        group.blocksTouches = open; // by another finger
        Up();
        EXPECT_EQ(clicks, open);
    }
}

TEST_F(Buttons, AClickMayDestroyTheButton) {
    auto& button = Add();
    // New data replaces the callback but keeps the old label. The callback destroys its own button
    // in mid-click, so neither the click handling nor this test may rely on the button afterwards.
    button.SetData({.onPointerClicked = [&] { button.node.Destroy(); }});
    EXPECT_TRUE(stage.Sees("Listo")) << "without a text the old one stays";
    stage.Tap("Listo");
    EXPECT_FALSE(stage.Sees("Listo"));
}

TEST_F(Buttons, MenuItemsStayStill) {
    auto& item = root.Add<ButtonTextIcon>(ButtonType::MenuItem);
    item.SetData({.text = "Ajustes", .icon = Icons::settings, .onPointerClicked = [this] { ++clicks; }});
    stage.Advance();
    Down();
    EXPECT_EQ(Body(item).rect.Scale(), (Vec2{1, 1}));
    Up();
    EXPECT_EQ(clicks, 1);
    EXPECT_THAT(stage.Sounds().Take(), IsEmpty());
}

TEST_F(Buttons, ColoursMoveOnlyWhenTheyCanBeSeen) {
    auto& button = root.Add<ButtonText>(ButtonType::Primary);
    // Nothing has been shown before the first step, so the colour jumps. Later the same call
    // starts from the old colour and fades to blue.
    button.SetInteractable(false);
    EXPECT_EQ(PlateOf(button).fill, Colours::pale);
    stage.Advance();
    button.SetInteractable(true);
    EXPECT_EQ(PlateOf(button).fill, Colours::pale);
    stage.Advance(0.2f);
    EXPECT_EQ(PlateOf(button).fill, Colours::blue);
    // One canvas width to the right is out of sight, so the colour jumps again.
    button.node.rect.SetX(375); // on a page that is about to slide in
    button.SetInteractable(false);
    EXPECT_EQ(PlateOf(button).fill, Colours::pale);
}

TEST_F(Buttons, ANewTypeIsNotSeenWorkingOnAButtonThatIsOff) {
    auto& button = root.Add<ButtonTextIcon>(ButtonType::Basic);
    button.SetInteractable(false);
    stage.Advance();
    button.SetData({.type = ButtonType::Primary, .icon = Icons::right});
    EXPECT_EQ(PlateOf(button).fill, Colours::pale);
    EXPECT_EQ(button.node.GetInChildren<Icon>().at(0)->Tint(), Colours::off);
}

TEST_F(Buttons, ASlowActionRunsOnce) {
    auto& button = root.Add<IconButtonWithSpinner>();
    std::function<void()> completed, failed;
    button.SetData({.onPointerClickedWithCompletedCallback = [&](auto ok, auto bad) {
        ++clicks;
        completed = ok;
        failed = bad;
    }});
    stage.Advance();
    Down();
    input.Move(1, {0, 200});
    stage.Advance();
    Up({0, 200});
    EXPECT_EQ(clicks, 0) << "sliding off starts nothing";

    // The second tap comes while the action still runs, since neither callback has been called,
    // and must not start another.
    Down();
    Up();
    Down();
    Up();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(PlateOf(button).fill.a, 0);
    failed();
    stage.Advance(1);
    EXPECT_EQ(PlateOf(button).fill, Colours::white);
    EXPECT_TRUE(button.Interactable());

    Down();
    Up();
    EXPECT_EQ(clicks, 2);
    // Unlike failure, which gives the button back for another try, completion leaves it hidden and
    // switched off.
    completed();
    stage.Advance(1);
    EXPECT_EQ(PlateOf(button).fill.a, 0);
    EXPECT_FALSE(button.Interactable());
    EXPECT_FALSE(stage.stage.NeedsFrame()) << "the hidden ring stands still";
}

TEST_F(Buttons, ATapIndicatorPulsesOverItsTarget) {
    Node& target = root.Sized(100, 40).Box();
    target.rect.SetPosition({60, 40});
    auto& indicator = root.Add<ClickIndicatorPrimary>();
    indicator.Show(target);
    EXPECT_EQ(indicator.node.rect.CanvasCentre(), (Vec2{60, 40}));
    auto& pulse = *indicator.node.FindChild("Box")->Get<Engine::Group>();
    stage.Advance(1);
    EXPECT_NEAR(pulse.Alpha(), 0.7f, 0.02f);
    stage.Advance(2);
    EXPECT_NEAR(pulse.Alpha(), 0.7f, 0.1f) << "again and again";

    indicator.node.SetActive(false);
    stage.Advance();
    EXPECT_FALSE(stage.stage.NeedsFrame());
    // Taken before Hide(), which destroys the node; the handle then reads as false where a plain
    // reference would dangle.
    Handle<Node> gone = indicator.node;
    indicator.Hide();
    EXPECT_FALSE(gone);
}

} // namespace
} // namespace Tavro::UI
