/*
 * Checks the order in which components hear of their life, what happens when hooks destroy or move
 * nodes, when a frame is needed, and how scenes load and unload. A diary component writes a word
 * for each hook into a shared string, and Told takes that string and empties it. Advancing the
 * stage lets time pass: updates, routines and tweens run in it, and destroyed components get their
 * last call there. Tests that destroy something therefore look both right after the call and after
 * the next advance.
 */
#include "engine/draw/Compositor.h"
#include "engine/scene/Scenes.h"
#include "engine/testing/TestStage.h"

#include <gmock/gmock.h>

using namespace Engine;
using testing::ElementsAre;

namespace {

// One string for all diaries, so making a new diary wipes what the others wrote.
std::string heard;

/// Writes down what it is told.
class Diary : public Component {
public:
    Diary() { heard = ""; }
    using Component::Play;
    // Called after the word is written; a test may destroy nodes from here, even the diary's own.
    std::function<void()> onDisabled;
    std::function<void()> onDestroyed;
    // Only makes the tween; the caller plays it. The place is read and written through the node,
    // so it is relative to whatever parent the node has at that time.
    Tween SlideTo(Vec2 place) {
        return To<Vec2>(
            *this, [this] { return node.rect.Position(); }, [this](Vec2 p) { node.rect.SetPosition(p); },
            place, 0.1f);
    }
    Routine OneFrameLater() {
        // A wait of no time still gives control back, so the word comes with the next frame and
        // not within the call.
        co_await Seconds(0);
        heard += "later ";
    }
    // Starts an update, a routine and a tween together so that one frame shows their order.
    // Without it a diary asks for no frames and its updates aren't heard.
    void Follow() {
        WantFrames(true);
        AsRoutine();
        Play(Tweens());
    }

private:
    void OnCreated() override { heard += "created "; }
    void OnFirstFrame() override { heard += "first "; }
    void OnEnabled() override { heard += "enabled "; }
    void OnDisabled() override {
        heard += "disabled ";
        if (onDisabled) onDisabled();
    }
    void OnResized() override { heard += "resized "; }
    void OnDestroyed() override {
        heard += "destroyed ";
        if (onDestroyed) onDestroyed();
    }
    void Update(float) override { heard += "update "; }
    void LateUpdate(float) override { heard += "late "; }

    Routine AsRoutine() {
        // The two waits mark two points of the same frame: one after Update, the other after
        // everything else has had its turn.
        co_await NextFrame();
        heard += "routine ";
        co_await EndOfFrame();
        heard += "end ";
    }
    Tween Tweens() {
        Sequence sequence;
        // Takes no time, so the sequence does its work in the first frame it is played.
        sequence.Call([] { heard += "tween "; });
        return sequence;
    }
};

std::string Told() {
    return std::exchange(heard, "");
}

// Allows for rounding, since places go through a rotation and a scale.
MATCHER_P(IsAt, place, "") {
    return (arg - place).Length() < 0.01f;
}

} // namespace

TEST(Scene, ComponentsHearTheirLifeInOrder) {
    TestStage stage;
    Node& parent = stage.Root().AddChild("Parent");
    // Switched off before the node is added, so the diary is created without being enabled, and
    // its first frame has to wait.
    parent.SetActive(false);
    Node& node = parent.AddChild("Node");
    auto& diary = node.Add<Diary>();
    stage.Advance();
    EXPECT_EQ(Told(), "created ");
    parent.SetActive(true);
    EXPECT_EQ(Told(), "enabled ");
    diary.Follow();
    stage.Advance();
    EXPECT_EQ(Told(), "first update routine tween late resized end ");
    diary.SetEnabled(false);
    stage.Advance();
    EXPECT_EQ(Told(), "disabled ");
    // The wish for frames survives being disabled, but the routine and the tween have finished and
    // don't start again.
    diary.SetEnabled(true);
    stage.Advance();
    EXPECT_EQ(Told(), "enabled update late ") << "no second first frame";
    // Being disabled is told within the call, the destruction only in the next frame.
    parent.Destroy();
    EXPECT_EQ(Told(), "disabled ");
    stage.Advance();
    EXPECT_EQ(Told(), "destroyed ");
}

TEST(Scene, ARoutineEndsWithTheActivityOfItsOwner) {
    TestStage stage;
    Node& node = stage.Root().AddChild();
    auto& diary = node.Add<Diary>();
    stage.Advance();
    Told();
    diary.OneFrameLater();
    stage.Advance();
    EXPECT_EQ(Told(), "later ");
    diary.OneFrameLater();
    // Off and on again between two frames: the waiting routine is ended, not paused, so "later"
    // never comes.
    node.SetActive(false);
    node.SetActive(true);
    stage.Advance();
    EXPECT_EQ(Told(), "disabled enabled ");
}

TEST(Scene, HooksMayDestroyOthers) {
    TestStage stage;
    Node& parent = stage.Root().AddChild();
    // Handles rather than references, because they turn empty once their node is destroyed.
    std::vector<Handle<Node>> siblings;
    for (int i = 0; i < 3; ++i)
        siblings.push_back(parent.AddChild());
    siblings[0]->Add<Diary>().onDisabled = [&] {
        // Runs while the parent is still going through its children to switch them off, and takes
        // away both the current child and the next.
        siblings[1]->Destroy();
        siblings[0]->Destroy();
    };
    // Runs while the parent is being destroyed and asks it to destroy its children once more.
    siblings[2]->Add<Diary>().life.Add([&] { parent.DestroyChildren(); });
    parent.SetActive(false);
    EXPECT_FALSE(siblings[0] || siblings[1]);
    // Gives that second call a child which the first one may not have reached yet.
    parent.AddChild();
    parent.Destroy();
    EXPECT_FALSE(siblings[2]);
    stage.Advance();
}

TEST(Scene, ADestroyedNodeStaysWhereItIs) {
    TestStage stage;
    Node& parent = stage.Root().AddChild();
    Node& node = parent.AddChild();
    parent.AddChild();
    node.Destroy();
    // Somebody up the call stack may still be at work on it.
    node.MoveToFront();
    // Like the calls around it, this must leave the tree alone: the node neither moves to the root
    // nor counts among the parent's children again.
    node.SetParent(stage.Root(), Node::Keep::Place);
    node.SetActive(true);
    EXPECT_EQ(parent.ChildCount(), 1u);
    EXPECT_EQ(stage.Root().ChildCount(), 1u);
    stage.Advance();
}

TEST(Scene, WhatIsDestroyedMayStillActOnItsNode) {
    TestStage stage;
    auto before = WhatIsAlive();
    Node& node = stage.Root().AddChild();
    node.Add<Diary>().onDestroyed = [&] {
        // Adds to a node that is already being destroyed. The new children have to go as well, or
        // the count at the end would be higher than before.
        for (int i = 0; i < 10; ++i)
            node.AddChild().Add<Diary>();
    };
    node.Destroy();
    Told();
    stage.Advance();
    // The first advance runs the hook; the second gives what it added time to go.
    stage.Advance();
    EXPECT_EQ(WhatIsAlive(), before);
}

TEST(Scene, ANodeTakesItsPlaceOrItsLayoutToAnotherParent) {
    TestStage stage;
    stage.Advance();
    Node& turned = stage.Root().AddChild();
    turned.rect.SetPosition({40, 10});
    turned.rect.SetRotation(30);
    turned.rect.SetScale(2);
    Node& node = stage.Root().AddChild();
    node.rect.SetSize({60, 20});
    node.rect.SetPosition({-70, 90});
    auto before = node.rect.WorldCorners();
    auto& diary = node.Add<Diary>();
    Tween slide = diary.SlideTo({0, 0}); // made before the move, played after it

    // Keeps the corners where they are on the stage, so the position, relative to the turned and
    // doubled parent, becomes a different one.
    node.SetParent(turned, Node::Keep::Place);
    for (size_t i = 0; i < 4; ++i)
        EXPECT_THAT(node.rect.WorldCorners()[i], IsAt(before[i])) << i;
    EXPECT_EQ(node.rect.Size(), Vec2(60, 20));
    Vec2 place = node.rect.Position();
    diary.Play(slide.Ease(Easing::Linear));
    stage.Advance();
    // The tween takes 0.1 seconds and one frame is a sixth of that, so 5/6 of the way to zero is
    // left. It has to start from the position at the time it is played; the one from before the
    // move would make the node jump.
    EXPECT_THAT(node.rect.Position(), IsAt(place * (5 / 6.f))) << "no jump";

    Node& plain = stage.Root().AddChild();
    place = node.rect.Position();
    // Keeps the numbers instead, so the node may end up elsewhere on the stage.
    node.SetParent(plain, Node::Keep::Layout);
    EXPECT_EQ(node.rect.Position(), place);
    // The node is inside plain by now, so this would make a loop.
    EXPECT_THROW(plain.SetParent(node, Node::Keep::Place), std::logic_error);
}

TEST(Scene, NothingIsDrawnWhenNothingChanged) {
    TestStage stage;
    Node& node = stage.Root().AddChild();
    node.Add<Diary>();
    stage.Advance();
    EXPECT_FALSE(stage.stage.NeedsFrame());
    // Takes away what the first frames changed, so that the next call shows only what the quiet
    // frame added.
    stage.stage.Picture().Refresh();
    stage.Advance();
    EXPECT_THAT(stage.stage.Picture().Refresh(), testing::IsEmpty());
    // A waiting routine is reason enough for a frame, though nothing has changed yet.
    node.Get<Diary>()->OneFrameLater();
    EXPECT_TRUE(stage.stage.NeedsFrame());
}

TEST(Scene, TimersSetOnReturnCountFromThen) {
    TestStage stage;
    Lifetime life;
    bool rang = false;
    stage.stage.focusChanged.Subscribe(life,
                                       [&](bool) { stage.scheduler.After(life, 5, [&] { rang = true; }); });
    // The clock moves on by an hour without a frame. A timer counted from the last frame would be
    // long overdue and ring at once, not 5 seconds after the focus returns.
    stage.device.clock.Advance(3600); // at rest there are no frames
    stage.stage.SetFocus(true);
    stage.Advance(4.9f);
    EXPECT_FALSE(rang);
    stage.Advance(0.2f);
    EXPECT_TRUE(rang);
}

TEST(Scenes, SeveralStandSideBySide) {
    TestStage stage;
    auto& scenes = *stage.container.Get<Scenes>();
    scenes.Register("Lesson", [](Node& scene) { scene.AddChild("Item"); });
    scenes.Register("Broken", [](Node&) { throw std::runtime_error("no look"); });
    Lifetime life;
    std::vector<Handle<Node>> loaded;
    int failed = 0;
    // Broken throws while it is being built and Unknown was never registered. Both reach the error
    // function, and the second Lesson still loads after them.
    for (auto* name : {"Lesson", "Broken", "Unknown", "Lesson"}) {
        scenes.Load(name).Subscribe(
            life, [&](const Handle<Node>& scene) { loaded.push_back(scene); },
            [&](const std::exception_ptr&) { ++failed; });
    }
    stage.Advance(0.1f);
    // Stops the test here, since the lines below index into the list.
    ASSERT_EQ(loaded.size(), 2u);
    EXPECT_EQ(failed, 2);
    EXPECT_THAT(scenes.Loaded(), ElementsAre(loaded[0].Get(), loaded[1].Get())) << "no half of a scene stays";

    scenes.SetActive(*loaded[0]);
    EXPECT_EQ(scenes.ActiveName(), "Lesson");
    Handle<Node> item = loaded[0]->FindChild("Item");
    // Moved out before its scene is unloaded, so it lives on and belongs to the other one.
    item->SetParent(*loaded[1], Node::Keep::Place);
    scenes.Unload(*loaded[0]);
    // The other Lesson doesn't become active by itself, though it can now be found by the name.
    EXPECT_EQ(scenes.ActiveName(), "");
    EXPECT_EQ(scenes.Of(*item), loaded[1].Get());
    EXPECT_EQ(scenes.Find("Lesson"), loaded[1].Get());
}
