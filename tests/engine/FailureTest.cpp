/*
 * Checks that an exception in one hook, listener or wait condition reaches the caller without
 * stopping anything else. Two Witness components share a page: one throws in a chosen hook, and
 * the other notes what it hears in the static `heard`. Failure turns what escapes from a step into
 * text, so the test can go on to the next step and compare both.
 */
#include "engine/draw/Painter.h"
#include "engine/input/Pointer.h"
#include "engine/testing/TestStage.h"

#include <gmock/gmock.h>

using namespace Engine;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

/// Notes each hook that it hears, and fails in the one it was told to.
class Witness : public Component, public PressHandler {
public:
    explicit Witness(std::string failsIn = {}) : failsIn(std::move(failsIn)) {}
    static inline std::string heard;

    void Move() {
        Play(To<float>(
            *this, [] { return 0.f; }, [this](float) { Hear("tween"); }, 1, 0.1f));
        Wait("routine", EndOfFrame());
    }
    // The name is taken by value, because the coroutine still needs it after the wait, when the
    // caller's argument is gone.
    Routine Wait(std::string name, Engine::Wait wait) {
        co_await wait;
        Hear(name);
    }

private:
    void OnCreated() override { WantFrames(true); }
    void OnFirstFrame() override { Hear("first frame"); }
    void OnEnabled() override { Hear("enabled"); }
    void OnDisabled() override { Hear("disabled"); }
    void OnResized() override { Hear("resized"); }
    void OnFocus(bool) override { Hear("focus"); }
    void OnDestroyed() override { Hear("destroyed"); }
    void Update(float) override { Hear("update"); }
    void LateUpdate(float) override { Hear("late update"); }
    void Draw(Painter& painter) const override {
        // When Hear throws, the pop below is skipped and the alpha of 0 stays pushed. The other
        // witness must hear its draw all the same.
        painter.PushAlpha(0);
        Hear("draw");
        painter.Pop();
    }
    void OnPointerDown(Pointer&) override { Hear("pointer"); }

    // A witness that is told to fail notes nothing, so `heard` holds only the hooks of the one
    // made without a name.
    void Hear(const std::string& hook) const {
        if (hook == failsIn) throw std::runtime_error(hook + " failed");
        if (failsIn.empty()) heard += hook + "; ";
    }
    std::string failsIn;
};

std::string Failure(const std::function<void()>& doing) {
    try {
        doing();
    } catch (const std::exception& error) {
        return error.what();
    }
    return {};
}

} // namespace

TEST(Failure, OfOneHookTakesNothingFromTheOthers) {
    const char* hooks[] = {"first frame", "enabled",     "disabled", "resized", "focus", "destroyed",
                           "update",      "late update", "draw",     "pointer", "tween", "routine"};
    for (std::string hook : hooks) {
        Witness::heard = "";
        TestStage stage;
        Node& page = stage.Root().AddChild("Page");
        page.rect.SetSize({100, 100});
        // The page is still inactive at the first Advance, which stands outside of Failure; waking
        // it up is left to the first guarded step.
        page.SetActive(false);
        auto& failing = page.Add<Witness>(hook);
        auto& other = page.Add<Witness>();
        stage.Advance();

        std::string failures;
        auto move = [&] { failing.Move(), other.Move(); };
        // The five steps together set off all twelve hooks. Each runs in its own Failure, so a
        // page whose hook failed goes through the rest of its life as well.
        for (const std::function<void()>& doing : std::vector<std::function<void()>>{
                 [&] { stage.scheduler.OnMain([&] { page.SetActive(true); }), stage.Advance(); },
                 [&] { stage.scheduler.OnMain(move), stage.Advance(); },
                 [&] { stage.stage.SetFocus(false), stage.Advance(); },
                 [&] { stage.Tap("Page"); },
                 [&] { stage.scheduler.OnMain([&] { page.Destroy(); }), stage.Advance(); },
             })
            failures += Failure(doing);
        EXPECT_THAT(failures, StartsWith(hook + " failed"));
        for (std::string each : hooks)
            EXPECT_THAT(Witness::heard, HasSubstr(each + "; ")) << "though " << hook << " failed";
    }
}

TEST(Failure, OfOneListenerIsNotThatOfWhoTells) {
    TestStage stage;
    Property<int> price(1);
    Lifetime life;
    int heard = 0, told = 0;
    price.Changes(life, [](int) { throw std::runtime_error("can't pay"); });
    price.Changes(life, [&](int value) { heard = value; });
    stage.scheduler.OnMain([&] {
        price.Set(2);
        // Reached only if Set returns normally in spite of the listener; the exception comes out
        // of Advance instead.
        told = 2;
    });
    EXPECT_EQ(Failure([&] { stage.Advance(); }), "can't pay");
    EXPECT_EQ(heard, 2);
    EXPECT_EQ(told, 2);
    EXPECT_EQ(Failure([&] { price.Set(3); }), "can't pay") << "outside of frames nobody else hears it";
    EXPECT_EQ(heard, 3);
}

TEST(Failure, OfAConditionEndsTheWaitForIt) {
    TestStage stage;
    auto& witness = stage.Root().AddChild("Witness").Add<Witness>();
    Handle<Node> gone = stage.Root().AddChild("Gone");
    // The name isn't empty, so the condition stays false while the node lives; once it is
    // destroyed, reading through the handle throws.
    witness.Wait("never", Until([gone] { return gone->name.empty(); }));
    stage.Advance();
    stage.Root().FindChild("Gone")->Destroy();
    EXPECT_THAT(Failure([&] { stage.Advance(); }), HasSubstr("gone"));
    stage.Advance();
    EXPECT_EQ(stage.stage.motion.RoutineCount(), 0u);
}
