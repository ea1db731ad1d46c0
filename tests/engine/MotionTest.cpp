/*
 * Drives Motion by hand in fixed steps of time and checks tweens, sequences, easing curves and
 * coroutines. Door is an Owner with one number to animate; Visitor adds routines that write words
 * into a log, so that their order and timing can be read from a string. Frames runs the phases of
 * each step in one order: time, routines, tweens, end of frame.
 */
#include "engine/motion/Motion.h"
#include "engine/motion/Owner.h"
#include "engine/reactive/Property.h"

#include <gmock/gmock.h>

using namespace Engine;

namespace {

class Door : public Owner {
public:
    explicit Door(Motion& motion) : Owner(motion) {}
    using Owner::Play;
    using Owner::StopRoutines;

    float Angle() const { return angle; }
    void SetAngle(float value) { angle = value; }
    // Only makes the tween. It moves once it is handed to Play or sits in a sequence that is
    // played.
    Tween Turn(float to, float seconds) { return To(*this, &Door::Angle, &Door::SetAngle, to, seconds); }

    float angle = 0;
    std::string log;
};

class MotionTest : public testing::Test {
protected:
    /// A tenth of a second each.
    void Frames(int count) {
        // Two steps of 0.05 make a tenth, so Frames(5) is ten steps and half a second.
        for (int i = 0; i < 2 * count; ++i) {
            motion.Tick(0.05f);
            motion.RunRoutines();
            motion.RunTweens();
            motion.RunFrameEnd();
        }
    }
    // Declared before the door, which is built on it and so must be destroyed first.
    Motion motion;
    std::unique_ptr<Door> door = std::make_unique<Door>(motion);
    std::string log;
};

} // namespace

TEST_F(MotionTest, ReadsItsStartWhenItFirstRuns) {
    door->Play(door->Turn(10, 1).Ease(Easing::Linear).Delay(0.2f));
    // Set after the tween was made. Had it kept the 0 from then, it would be near 5 when checked
    // below.
    door->angle = 8;
    Frames(2);
    door->angle = 9;
    Frames(5);
    EXPECT_NEAR(door->angle, 9.2f, 0.25f); // from the value at its start, not at its making
    Frames(6);
    EXPECT_EQ(door->angle, 10);
    EXPECT_EQ(motion.TweenCount(), 0u);
}

TEST_F(MotionTest, KillIsSilentAndCompleteIsNot) {
    auto tween = [&] { return door->Turn(10, 1).OnComplete([&] { log += "done "; }); };
    Tween killed = door->Play(tween());
    Frames(2);
    killed.Kill();
    // One more frame proves that the killed tween moves no further.
    Frames(1);
    EXPECT_LT(door->angle, 10);
    EXPECT_EQ(log, "");
    // Complete jumps to the end and calls back at once; no frame runs in between.
    door->Play(tween()).Complete();
    EXPECT_EQ(door->angle, 10);
    EXPECT_EQ(log, "done ");
}

TEST_F(MotionTest, ANewEndIsReachedInTheTimeThatIsLeft) {
    Tween tween = door->Play(door->Turn(10, 1).Ease(Easing::Linear));
    Frames(5);
    // Halfway, at 5, the tween turns round with half a second left. It covers 5 units in five
    // tenths, so one tenth later it stands at 4.
    tween.ChangeEnd(0.f);
    EXPECT_NEAR(door->angle, 5, 0.01);
    Frames(1);
    EXPECT_NEAR(door->angle, 4, 0.01);
    Frames(4);
    EXPECT_EQ(door->angle, 0);
}

TEST_F(MotionTest, CallbacksMayDestroyTheTarget) {
    // The first update destroys the door while its tween is running. After the callback neither
    // the target nor the completion may be touched.
    door->Play(door->Turn(1, 0.2f).OnUpdate([&] { door.reset(); }).OnComplete([&] { log += "late"; }));
    Frames(5);
    EXPECT_FALSE(door);
    EXPECT_EQ(log, "");
}

TEST_F(MotionTest, ATweenOfADestroyedTargetEndsSilently) {
    // Another owner plays the tween, so it isn't stopped as one of the door's own and has to
    // notice by itself that its target is gone.
    Door player(motion);
    player.Play(door->Turn(1, 1).OnComplete([&] { log += "late"; }));
    Frames(1);
    door.reset();
    Frames(20);
    EXPECT_EQ(log, "");
    EXPECT_EQ(motion.TweenCount(), 0u);
}

TEST_F(MotionTest, SequencesKeepOrderAndLoop) {
    Sequence sequence;
    // CallAt puts b into the pause at 0.3 without making the sequence longer: 0.2 + 0.3 + 0.1 =
    // 0.6. The calls that follow a tween must find it at its end, hence a1 and c5.
    sequence.Append(door->Turn(1, 0.2f))
        .Call([&] { log += "a" + std::to_string(int(door->angle)) + " "; })
        .Interval(0.3f)
        .Append(door->Turn(5, 0.1f))
        .CallAt(0.3f, [&] { log += "b "; })
        .Call([&] { log += "c" + std::to_string(int(door->angle)) + " "; });
    EXPECT_FLOAT_EQ(sequence.Duration(), 0.6f);
    Sequence outer;
    // 0.1 and twice 0.6 make 1.3 seconds, just the 13 tenths below.
    outer.Interval(0.1f).Append(sequence.Loop(2)).Call([&] { log += "end"; });
    door->Play(outer);
    Frames(13);
    EXPECT_EQ(log, "a1 b c5 a1 b c5 end");
}

TEST_F(MotionTest, ASequenceCanSwingForEver) {
    Sequence swing;
    swing.Append(door->Turn(10, 0.4f).Ease(Easing::Linear));
    // A count of 0 loops without end, and the flag makes every other round run backwards.
    door->Play(swing.Loop(0, true));
    std::string places;
    for (int i = 0; i < 5; ++i) {
        // Looks at 0.2, 0.6, 1.0 seconds and so on, the middle of each way of 0.4.
        Frames(2);
        places += std::to_string(std::lround(door->angle)) + " ";
        Frames(2);
    }
    EXPECT_EQ(places, "5 5 5 5 5 ");
}

TEST_F(MotionTest, ALoopBackReturnsToTheStart) {
    door->Play(door->Turn(10, 0.5f).Ease(Easing::Linear).Loop(2, true));
    Frames(5);
    EXPECT_NEAR(door->angle, 10, 0.01);
    // 0.3 seconds into the way back, at 20 units a second: 10 - 6 = 4.
    Frames(3);
    EXPECT_NEAR(door->angle, 4, 0.01);
    Frames(3);
    EXPECT_EQ(door->angle, 0);
}

TEST(Easing, CurvesBeginAndEndInPlace) {
    // Needs the fixed curves to be numbered without gaps, with Bezier behind them all.
    for (int kind = Easing::Linear; kind < Easing::Bezier; ++kind) {
        Easing easing{Easing::Kind(kind)};
        EXPECT_NEAR(easing(0), 0, 1e-5) << kind;
        EXPECT_NEAR(easing(1), 1, 1e-5) << kind;
    }
    EXPECT_NEAR(Easing(Easing::OutQuad)(0.5f), 0.75f, 1e-5);
    EXPECT_GT(Easing(Easing::OutBack)(0.8f), 1);
    // Control points on the diagonal make a straight line.
    EXPECT_NEAR(Easing(0, 0, 1, 1)(0.3f), 0.3f, 1e-3);
    EXPECT_GT(Easing(0.25f, 0.8f, 0.25f, 1)(0.25f), 0.7f);
}

namespace {

class Visitor : public Door {
public:
    using Door::Door;
    Routine Visit() {
        log += "in ";
        // Even a wait of no time gives way until a later frame; the first word alone is written
        // during the call.
        co_await Seconds(0);
        log += "frame ";
        co_await Seconds(0.3f);
        log += "seconds ";
        co_await EndOfFrame();
        log += "end ";
        co_await Play(Turn(1, 0.1f));
        log += "turned ";
        co_await Until([this] { return angle == 1; });
        log += "out";
    }
    Routine Fail(bool late) {
        // Without `late` the error is thrown before the first wait, during the call itself; with
        // it, in a later frame. Whoever awaits must receive it both ways.
        if (late) co_await NextFrame();
        throw std::runtime_error("lost");
    }
    Routine Catch(bool late) {
        try {
            co_await Fail(late);
        } catch (const std::exception& e) {
            log += e.what();
        }
    }
    Routine StopItself() {
        log += "a";
        // Does not return from the body: the routine goes on to its next co_await and ends there,
        // so "b" is still written.
        StopRoutines();
        log += "b";
        co_await NextFrame();
        log += "never";
    }
    // Takes the pointer by value, which keeps the property alive as long as the routine waits.
    Routine WaitFor(std::shared_ptr<Property<int>> source) {
        auto value = co_await First<int>(*source, [](int v) { return v > 2; });
        log += std::to_string(*value);
    }
    // Counts how often the condition below is asked. It does not come true, so only a stop ends
    // the wait.
    static inline int looks = 0;
    Routine Watch() {
        co_await Until([] { return ++looks < 0; });
    }
    Routine CleanUp(RoutineSlot& slot) {
        // Lives in the coroutine's frame, so its destructor runs while the routine is being
        // stopped and calls Stop on the same routine again.
        struct Guard {
            RoutineSlot& slot;
            Visitor& visitor;
            ~Guard() {
                visitor.log += "clean ";
                slot->Stop();
            }
        } guard{slot, *this};
        co_await Seconds(100);
    }
    Routine WaitForOther(Routine other) {
        co_await other;
        log += "after";
    }
};

} // namespace

TEST_F(MotionTest, ARoutineTakesItsStepsOneFrameAtATime) {
    Visitor visitor(motion);
    Routine routine = visitor.Visit();
    EXPECT_EQ(visitor.log, "in ");
    Frames(1);
    EXPECT_EQ(visitor.log, "in frame ");
    // The 0.3 seconds end here, and the wait for the end of the frame is over within that same
    // frame.
    Frames(3);
    EXPECT_EQ(visitor.log, "in frame seconds end ");
    Frames(2);
    EXPECT_EQ(visitor.log, "in frame seconds end turned out");
    EXPECT_FALSE(routine.Running());
    // Stopping a routine that has finished must do no harm.
    routine.Stop();
}

TEST_F(MotionTest, ErrorsReachWhoWaitsElseTheOneWhoReports) {
    std::string reported;
    ErrorHearer errors([&](auto&) { reported += "!"; });
    Visitor visitor(motion);
    visitor.Catch(false);
    visitor.Catch(true);
    Frames(2);
    EXPECT_EQ(visitor.log, "lostlost");
    EXPECT_EQ(reported, "");
    // Nobody awaits this one, so its error goes to the ErrorHearer.
    visitor.Fail(true);
    Frames(2);
    EXPECT_EQ(reported, "!");
}

TEST_F(MotionTest, StoppingIsSafeFromInsideAndFromOutside) {
    Visitor visitor(motion);
    visitor.StopItself();
    Frames(3);
    EXPECT_EQ(visitor.log, "ab");

    visitor.log.clear();
    Routine visit = visitor.Visit();
    visitor.WaitForOther(visit);
    visit.Stop();
    EXPECT_EQ(visitor.log, "in after"); // who waits for a stopped routine goes on
    auto gone = std::make_unique<Visitor>(motion);
    // Both routines belong to the owner that is destroyed next, and neither may be left behind in
    // Motion.
    gone->WaitForOther(gone->Visit());
    gone.reset();
    Frames(5);
    EXPECT_EQ(motion.RoutineCount(), 0u);
}

TEST_F(MotionTest, AStoppedRoutineLooksNoLonger) {
    auto owner = std::make_unique<Visitor>(motion);
    // This handle outlives the owner, so the looking must end with the owner and not with the last
    // handle.
    Routine held = owner->Watch();
    Frames(1);
    int before = Visitor::looks;
    owner.reset();
    Frames(2);
    EXPECT_EQ(Visitor::looks, before) << "what it looks at may be gone with the owner";
    EXPECT_FALSE(motion.NeedsFrame());
}

TEST_F(MotionTest, WhatARoutineCleansUpMayStopItAgain) {
    Visitor visitor(motion);
    RoutineSlot slot;
    slot = visitor.CleanUp(slot);
    visitor.StopRoutines();
    EXPECT_EQ(visitor.log, "clean ");
    slot = visitor.CleanUp(slot);
    // Here the slot itself starts the stop, and the guard calls it a second time from within. One
    // "clean " for each routine shows that it is cleaned up once.
    slot->Stop();
    EXPECT_EQ(visitor.log, "clean clean ");
}

TEST_F(MotionTest, ARoutineWaitsForAValueWithoutFrames) {
    Visitor visitor(motion);
    auto source = std::make_shared<Property<int>>(1);
    visitor.WaitFor(source);
    EXPECT_FALSE(motion.NeedsFrame());
    source->Set(2);
    // 2 does not pass the test `v > 2`, 7 does. The routine goes on inside Set, without a frame.
    source->Set(7);
    EXPECT_EQ(visitor.log, "7");
}

TEST_F(MotionTest, SlotsHoldOneAtATime) {
    Visitor visitor(motion);
    RoutineSlot slot;
    slot = visitor.Visit();
    // The second visit has written its "in " before the slot takes it and stops the first, which
    // therefore gets no further than its own.
    slot = visitor.Visit();
    Frames(20);
    EXPECT_EQ(visitor.log, "in in frame seconds end turned out");
    TweenSlot turn;
    turn = door->Play(door->Turn(5, 1));
    // Replaces the turn to 5; if both ran on, they would fight over the angle.
    turn = door->Play(door->Turn(-5, 1));
    Frames(11);
    EXPECT_EQ(door->angle, -5);
}
