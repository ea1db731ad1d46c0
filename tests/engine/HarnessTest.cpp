/*
 * Checks the test stage on which other tests run. Names or shown texts lead its touches to a node,
 * and frames run on a clock that the stage moves itself. It throws when a touch wouldn't reach its
 * target, and it waits for worker jobs without letting time pass, so equal runs end in equal
 * pictures.
 */
#include "engine/draw/Compositor.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/testing/TestStage.h"
#include "engine/text/Label.h"

#include <gmock/gmock.h>

#include <thread>

namespace Engine {
namespace {

class Button : public Component, public ClickHandler {
public:
    int clicks = 0;
    void OnPointerClick(Pointer&) override { ++clicks; }
};

Button& AddButton(Node& parent, std::string name, std::string text) {
    Node& node = parent.AddChild(std::move(name));
    node.rect.SetSize({200, 50});
    node.Add<Shape>(Colour::Hex(0x007AFF));
    node.AddChild("Label").Add<Label>(text).node.rect.Fill();
    return node.Add<Button>();
}

TEST(TestStage, TapsByNameAndByText) {
    TestStage stage;
    // Tap searches for the text as shown, without its markup.
    Button& button = AddButton(stage.Root(), "Start", "<b>Continue</b>");
    stage.Advance();
    stage.Tap("Start");
    stage.Tap("Continue");
    EXPECT_EQ(button.clicks, 2);
}

TEST(TestStage, HoldsAFingerOnThings) {
    struct Key : Component, PressHandler {
        std::vector<double> times;
        void OnPointerDown(Pointer&) override { times.push_back(node.stage.device.clock.Steady()); }
        void OnPointerUp(Pointer&) override { times.push_back(node.stage.device.clock.Steady()); }
    };
    TestStage stage;
    Key& key = AddButton(stage.Root(), "Speak", "Hold me").node.Add<Key>();
    stage.Advance();
    stage.Hold("Speak", 1.5f);
    ASSERT_EQ(key.times.size(), 2u);
    EXPECT_NEAR(key.times[1] - key.times[0], 1.5, 0.02);
}

TEST(TestStage, SaysWhatCantBeTouched) {
    TestStage stage;
    Button& button = AddButton(stage.Root(), "Start", "Continue");
    stage.Advance();
    EXPECT_THROW(stage.Tap("Nothing"), std::runtime_error);

    Node& cover = stage.Root().AddChild("Cover");
    cover.rect.Fill();
    cover.Add<Shape>(Colours::white);
    // The cover was added last and so lies in front; the tap is refused instead of landing on it.
    EXPECT_THROW(stage.Tap("Start"), std::runtime_error);
    EXPECT_EQ(button.clicks, 0);

    button.node.Add<Group>(0.f);
    EXPECT_FALSE(stage.Sees("Continue"));
}

class Mover : public Component {
public:
    void Go() {
        Play(To<float>(
            node, [this] { return node.rect.Position().x; }, [this](float x) { node.rect.SetX(x); }, 100,
            0.3f));
    }
};

TEST(TestStage, EqualRunsGiveEqualPictures) {
    auto run = [] {
        TestStage stage;
        AddButton(stage.Root(), "Start", "Continúa").node.Add<Mover>().Go();
        // This is half way through the 0.3 seconds of the move, so the pictures differ if the
        // steps of time do.
        stage.Advance(0.15f);
        Compositor& picture = stage.stage.Picture();
        // The pixels are copied, since the stage that owns them ends with this run.
        return std::vector(picture.Pixels(), picture.Pixels() + picture.Width() * picture.Height());
    };
    auto first = run();
    EXPECT_TRUE(first == run());
    // The opaque button colour shows that the pictures aren't equal just for being empty.
    EXPECT_THAT(first, testing::Contains(0xFF007AFFu));
}

TEST(TestStage, NoTimeGoesByWhileRealWorkIsUnderWay) {
    TestStage stage;
    stage.Advance();
    double before = stage.device.clock.Steady();
    double answered = 0;
    stage.scheduler.OnWorker([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        stage.scheduler.OnMain([&] { answered = stage.device.clock.Steady(); });
    });
    stage.Advance(0.5f);
    // The 50 real milliseconds don't count: the answer arrives one frame after the start, and the
    // whole half second still goes by.
    EXPECT_NEAR(answered - before, TestStage::frameSeconds, 1e-4);
    EXPECT_NEAR(stage.device.clock.Steady() - before, 0.5, 1e-4);
}

} // namespace
} // namespace Engine
