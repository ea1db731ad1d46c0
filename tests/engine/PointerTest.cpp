/*
 * Puts a finger on a stage through its input and checks which components hear of it, and in what
 * order. The handler components write lines to one shared list, and their optional hooks let a
 * test act from inside an event. The fixture's Down, Move and Up pass the touch to the input and
 * then advance the stage, so a step has taken effect before the next begins. Most checks take the
 * list and empty it in one go, so they cover what happened since the check before.
 */
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/testing/TestStage.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Shared by the handlers of all nodes, so that the order of events across nodes can be checked and
// not just the events of one. It outlives a test, which is why the fixture clears it.
std::vector<std::string> heard;

/// Writes down all it hears.
class Press : public Component, public PressHandler, public ClickHandler {
public:
    std::function<void(Pointer&)> onClick;
    // Runs after the line is written and before a click is told, so a test can change the tree
    // between the two.
    std::function<void()> onUp;

    void OnPointerDown(Pointer&) override { heard.push_back(node.name + " down"); }
    void OnPointerUp(Pointer& p) override {
        // The flag tells a press taken away by a drag from a finger that was simply lifted.
        heard.push_back(node.name + (p.dragging ? " up dragging" : " up"));
        if (onUp) onUp();
    }
    void OnPointerExit(Pointer&) override { heard.push_back(node.name + " exit"); }
    void OnPointerClick(Pointer& p) override {
        heard.push_back(node.name + " click");
        if (onClick) onClick(p);
    }
};

class Draggable : public Component, public DragHandler {
public:
    // Both hooks run last in their method: they may destroy the node, so nothing of it is used
    // after them.
    std::function<void(Pointer&)> onBegin;
    std::function<void(Pointer&)> onDrag;

    void OnBeginDrag(Pointer& p) override {
        heard.push_back(node.name + " begin");
        if (onBegin) onBegin(p);
    }
    void OnDrag(Pointer& p) override {
        heard.push_back(node.name + " drag");
        if (onDrag) onDrag(p);
    }
    void OnEndDrag(Pointer&) override { heard.push_back(node.name + " end"); }
};

class InputPointers : public testing::Test {
protected:
    InputPointers() { heard.clear(); }

    // The place is relative to the parent: a box at {} inside one at {0, 100} is touched at {0,
    // 100}. The parent keeps the node; the caller gets a reference that is good until the node is
    // destroyed.
    Node& Box(Node& parent, std::string name, Vec2 at, Vec2 size) {
        Node& node = parent.AddChild(std::move(name));
        node.rect.SetPosition(at);
        node.rect.SetSize(size);
        return node;
    }
    // Moves finger 1, the same one that Down and Up use when none is given.
    void Move(Vec2 to) {
        stage.stage.input.Move(1, to);
        stage.Advance();
    }
    void Down(Vec2 at, int finger = 1) {
        stage.stage.input.Down(finger, at);
        stage.Advance();
    }
    void Up(Vec2 at, int finger = 1) {
        stage.stage.input.Up(finger, at);
        stage.Advance();
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    // Must stay above root, which is initialised from it.
    TestStage stage;
    Node& root = stage.Root();
};

TEST_F(InputPointers, TopmostNodeWins) {
    // One change to a fresh pair of boxes, and the name of the node that should then hear the tap.
    // An empty name means that nobody hears it.
    struct Case {
        const char* what;
        std::function<void(Node& lower, Node& upper)> change;
        std::string hit;
    };
    // In the turned case a square of 100 about the origin, turned by 45 degrees, reaches only as
    // far as |x| + |y| = 70.7 or so. The tap at 45, 45 adds up to 90 and misses it, though it
    // would hit the square unturned.
    for (auto& [what, change, hit] : std::vector<Case>{
             {"later sibling", [](Node&, Node&) {}, "upper"},
             {"inactive", [](Node&, Node& upper) { upper.SetActive(false); }, "lower"},
             {"disabled handler", [](Node&, Node& upper) { upper.Get<Press>()->SetEnabled(false); }, "lower"},
             {"no size", [](Node&, Node& upper) { upper.rect.SetScale(0); }, "lower"},
             {"turned away", [](Node&, Node& upper) { upper.rect.SetRotation(45); }, "lower"},
             {"group lets through", [](Node&, Node& upper) { upper.Add<Group>().blocksTouches = false; },
              "lower"},
             {"cut off by a mask",
              [](Node&, Node& upper) {
                  // The frame now reaches far less than 45 from its middle, and the mask makes
                  // that the limit for what is inside it too.
                  upper.Parent()->rect.SetSize({10, 10});
                  upper.Parent()->Add<Mask>();
              },
              "lower"},
             {"covered by a plate",
              [](Node&, Node& upper) { upper.Parent()->AddChild("plate").Add<Shape>(Colours::white); }, ""},
         }) {
        Node& page = Box(root, "page", {}, {100, 100});
        Node& lower = Box(page, "lower", {}, {100, 100});
        lower.Add<Press>();
        // The frame is a later sibling of lower, so upper lies on top. It also gives a case
        // something to mask or cover without touching lower.
        Node& upper = Box(Box(page, "frame", {}, {100, 100}), "upper", {}, {100, 100});
        upper.Add<Press>();
        change(lower, upper);
        stage.TapAt({45, 45});
        // The first word of the first line is the node's name: "upper down" gives "upper". The
        // plate takes the tap, but neither it nor the frame and page above it have a handler, so
        // nothing is written, and lower doesn't get the tap instead.
        EXPECT_EQ(heard.empty() ? "" : heard[0].substr(0, heard[0].find(' ')), hit) << what;
        heard.clear();
        // Otherwise the old boxes would lie beneath the next case's page and could be hit in its
        // place.
        page.Destroy();
    }
}

TEST_F(InputPointers, SmallThingsCanHaveALargerArea) {
    Node& link = Box(root, "link", {}, {20, 10});
    link.Add<Press>();
    // The link is 10 high, so a tap 20 away misses until the touch area is added.
    stage.TapAt({0, 20});
    EXPECT_THAT(Heard(), IsEmpty());
    link.Add<TouchArea>();
    stage.TapAt({0, 20});
    EXPECT_THAT(Heard(), ElementsAre("link down", "link up", "link click"));
}

TEST_F(InputPointers, ClickNeedsTheSameNode) {
    Box(root, "a", {0, 0}, {100, 50}).Add<Press>();
    Box(root, "b", {0, 100}, {100, 50}).Add<Press>();
    Down({0, 0});
    Move({0, 100});
    Up({0, 100});
    // b hears nothing, since it never had the press, and a hears of the release although the
    // finger is elsewhere.
    EXPECT_THAT(Heard(), ElementsAre("a down", "a exit", "a up"));
    Down({0, 0});
    Move({0, 100});
    Move({0, 5});
    Move({0, 100});
    // The click depends on where the finger is lifted, not on where it has been. Leaving twice is
    // told twice, and coming back in between keeps the press alive.
    Up({0, 0});
    EXPECT_THAT(Heard(), ElementsAre("a down", "a exit", "a exit", "a up", "a click"));
}

TEST_F(InputPointers, ACancelledOneClicksNothing) {
    Box(root, "button", {}, {100, 50}).Add<Press>();
    Box(root, "card", {0, 100}, {100, 50}).Add<Draggable>();
    auto cancel = [&] {
        stage.stage.input.Cancel(1);
        stage.Advance();
    };
    Down({});
    cancel();
    // The finger was already let go by the cancel, so lifting it tells nothing more.
    Up({});
    EXPECT_THAT(Heard(), ElementsAre("button down", "button exit", "button up"));
    Down({0, 100});
    // 20 units are enough to begin a drag; the cancel then ends it, and the later move isn't
    // heard.
    Move({20, 100});
    cancel();
    Move({40, 100});
    EXPECT_THAT(Heard(), ElementsAre("card begin", "card drag", "card end"));
}

TEST_F(InputPointers, EventGoesToTheNearestHandlerAndOnIfItSaysSo) {
    Node& card = Box(root, "card", {}, {200, 200});
    card.Add<Press>();
    Node& button = Box(card, "button", {}, {100, 100});
    Press& press = button.Add<Press>();
    // Has no handler of its own, so a tap on it goes up to the button.
    Box(button, "icon", {}, {50, 50}).Add<Shape>(Colours::white);
    stage.TapAt({});
    EXPECT_THAT(Heard(), ElementsAre("button down", "button up", "button click"));
    // Passes on the click alone: the card hears no down or up before it.
    press.onClick = [](Pointer& pointer) { pointer.PassOn(); };
    stage.TapAt({});
    EXPECT_THAT(Heard(), ElementsAre("button down", "button up", "button click", "card click"));
}

TEST_F(InputPointers, ADragTakesThePressAway) {
    Node& list = Box(root, "list", {}, {200, 400});
    list.Add<Draggable>();
    Box(list, "row", {}, {200, 50}).Add<Press>();
    // 6 units still count as a click, while the 20 below make a drag.
    stage.DragFrom({}, {0, 6}, 0);
    EXPECT_THAT(Heard(), ElementsAre("row down", "row up", "row click"));
    stage.DragFrom({}, {0, 20}, 0);
    // The list begins before the row is let go, and the row's release has the dragging flag and no
    // click after it.
    EXPECT_THAT(Heard(), ElementsAre("row down", "list begin", "row up dragging", "list drag", "list end"));
}

TEST_F(InputPointers, ADragCanGoToAParentOrStop) {
    Node& page = Box(root, "page", {}, {300, 300});
    page.Add<Draggable>();
    Node& strip = Box(page, "strip", {}, {300, 100});
    Draggable& inner = strip.Add<Draggable>();
    // Passing on the beginning hands over the whole drag, so the strip hears neither its moves nor
    // its end.
    inner.onBegin = [](Pointer& pointer) { pointer.PassOn(); };
    stage.DragFrom({}, {0, 20}, 0);
    EXPECT_THAT(Heard(), ElementsAre("strip begin", "page begin", "page drag", "page end"));

    inner.onBegin = nullptr;
    // A handler that stops the drag itself isn't told of an end, and the page doesn't take the
    // drag over.
    inner.onDrag = [](Pointer& pointer) { pointer.StopDrag(); };
    stage.DragFrom({}, {20, 0}, 0.1f);
    EXPECT_THAT(Heard(), ElementsAre("strip begin", "strip drag"));
}

TEST_F(InputPointers, HandlersMayDestroyTheirNode) {
    // Kind 0 destroys the page in the click, 1 when the drag begins and 2 while it goes on. In
    // kind 0 the drag hook is set as well, but the finger doesn't move and so it isn't called.
    for (int kind = 0; kind < 3; ++kind) {
        Node& page = Box(root, "page", {}, {300, 300});
        page.Add<Press>();
        Node& button = Box(page, "button", {}, {100, 100});
        auto destroy = [&](Pointer& pointer) {
            // Asks for the next handler up just before that handler is destroyed too, so the
            // search must cope with a node that is gone.
            pointer.PassOn();
            page.Destroy();
        };
        button.Add<Press>().onClick = destroy;
        // A second handler on the same node, which must not be reached through a destroyed node
        // either.
        button.Add<Press>();
        auto& draggable = button.Add<Draggable>();
        (kind == 1 ? draggable.onBegin : draggable.onDrag) = destroy;
        stage.DragFrom({}, {0, kind ? 20.f : 0.f}, 0.1f);
        EXPECT_EQ(root.FindChild("page"), nullptr);
    }
}

TEST_F(InputPointers, WhatIsHeldMayBeSwitchedOff) {
    Node& list = Box(root, "list", {}, {200, 400});
    auto& draggable = list.Add<Draggable>();
    Down({});
    // The list was enabled when the finger came down, but is off by the time the finger has moved
    // far enough, so no drag begins.
    draggable.SetEnabled(false);
    Move({0, 20});
    Up({0, 20});
    EXPECT_THAT(Heard(), IsEmpty());

    // The button hides itself when it is let go; what lies behind it wasn't pressed.
    Node& page = Box(root, "page", {}, {300, 300});
    page.Add<Press>();
    Node& button = Box(page, "button", {}, {100, 100});
    button.Add<Press>().onUp = [&] { button.SetActive(false); };
    stage.TapAt({});
    EXPECT_THAT(Heard(), ElementsAre("button down", "button up"));
}

TEST_F(InputPointers, NothingIsDraggedWhileTheInputIsOff) {
    Box(root, "list", {}, {200, 400}).Add<Draggable>();
    Down({});
    Move({0, 20});
    // Ends the drag at once; the move and the release after it reach nobody.
    stage.stage.input.SetEnabled(false);
    Move({0, 40});
    Up({0, 40});
    EXPECT_THAT(Heard(), ElementsAre("list begin", "list drag", "list end"));
}

TEST_F(InputPointers, TheSwitchLetsGoOfWhatIsPressed) {
    Box(root, "a", {}, {100, 50}).Add<Press>();
    Input& input = stage.stage.input;
    Down({});
    input.SetEnabled(false);
    // Switching off twice must not tell the exit and the release twice.
    input.SetEnabled(false);
    Up({});
    stage.TapAt({});
    EXPECT_THAT(Heard(), ElementsAre("a down", "a exit", "a up"));
    input.SetEnabled(true);
    stage.TapAt({});
    EXPECT_THAT(Heard(), ElementsAre("a down", "a up", "a click"));
}

TEST_F(InputPointers, TheSwitchLeavesOutWhatIsAlwaysEnabled) {
    Box(root, "page", {}, {100, 50}).Add<Press>();
    Node& above = Box(root, "above", {0, 100}, {100, 50});
    above.Add<Press>();
    Box(above, "list", {}, {100, 50}).Add<Draggable>();
    Input& input = stage.stage.input;
    // Covers the node and what is inside it. The list below it may therefore begin a drag while
    // the input is off, but the page may not be tapped.
    input.alwaysEnabled = above;
    Down({0, 100});
    input.SetEnabled(false);
    Move({0, 80});
    Up({0, 80});
    stage.TapAt({});
    EXPECT_THAT(Heard(),
                ElementsAre("above down", "list begin", "above up dragging", "list drag", "list end"));
}

TEST_F(InputPointers, TenFingersAtMost) {
    // The last two fingers find no room and are ignored; lifting them later must do no harm.
    for (int finger = 0; finger < 12; ++finger)
        Down({float(finger), 0}, finger);
    EXPECT_EQ(stage.stage.input.Pointers().size(), 10u);
    for (int finger = 0; finger < 12; ++finger)
        Up({}, finger);
    EXPECT_THAT(stage.stage.input.Pointers(), IsEmpty());
}

} // namespace
} // namespace Engine
