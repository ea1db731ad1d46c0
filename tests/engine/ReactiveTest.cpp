/*
 * Checks what a Property tells its subscribers, how Streams chain, fail and end, and how the
 * Scheduler runs timers and brings work back from other threads. The stream tests run the
 * scheduler by hand, with a time they choose, so pauses of seconds take no real time. Values,
 * errors and ends are written into one string, which shows their order and also anything told too
 * often. Subscriptions and timers hang on a Lifetime, and many tests end it at an awkward moment.
 */
#include "engine/reactive/Property.h"
#include "engine/reactive/Stream.h"

#include <gmock/gmock.h>

#include <future>
#include <thread>

using namespace Engine;
using testing::ElementsAre;

// Subscribe tells 1 straight away, while Changes waits. Setting 1 again tells nobody, setting 2
// tells both, and Notify repeats 2 though nothing changed. After the end, 3 is heard by neither.
TEST(Property, TellsTheValueThenChangesOnly) {
    Property<int> property(1);
    Lifetime life;
    std::vector<int> heard, changes;
    property.Subscribe(life, [&](int value) { heard.push_back(value); });
    property.Changes(life, [&](int value) { changes.push_back(value); });
    property.Set(1);
    property.Set(2);
    property.Notify();
    life.End();
    property.Set(3);
    EXPECT_THAT(heard, ElementsAre(1, 2, 2));
    EXPECT_THAT(changes, ElementsAre(2, 2));
}

TEST(Property, SubscribersMayLeaveAndSetWhileBeingTold) {
    Property<int> property(0);
    Lifetime life, other;
    std::vector<int> first, last;
    property.Changes(life, [&](int value) {
        first.push_back(value);
        other.End();
        // Sets a new value while 1 is still going round. The last subscriber gets 2 from this
        // inner call and must not be given 1 when the outer one resumes.
        if (value == 1) property.Set(2);
    });
    property.Changes(other, [&](int) { ADD_FAILURE() << "told after its end"; });
    property.Changes(life, [&](int value) { last.push_back(value); });
    property.Set(1);
    EXPECT_THAT(first, ElementsAre(1, 2));
    EXPECT_THAT(last, ElementsAre(2)); // nobody hears an old value after a new one
}

TEST(Property, MayBeDestroyedWhileTelling) {
    auto property = std::make_unique<Property<int>>(0);
    Lifetime life;
    // Destroys the property from inside its own Set, which must not touch it afterwards.
    property->Changes(life, [&](int) { property.reset(); });
    // Takes the value by reference, so if it is told at all, the value must have outlived the
    // property.
    property->Changes(life, [&](const int& value) { EXPECT_EQ(value, 1); });
    property->Set(1);
    EXPECT_FALSE(property);
}

class StreamTest : public testing::Test {
protected:
    // Writes the values, then the error's text or "end", with a space after each: a stream of 1
    // reads "1 end ". A bool is written as 1 or 0. The subscription is returned so that a test can
    // end it early.
    template<class T>
    Subscription Hear(const Stream<T>& stream) {
        return stream.Subscribe(
            life, [this](const T& value) { heard += std::to_string(value) + " "; },
            [this](std::exception_ptr error) {
                // An exception_ptr can't be looked into; it has to be thrown again to get at its
                // text.
                try {
                    std::rethrow_exception(error);
                } catch (const std::exception& e) {
                    heard += std::string(e.what()) + " ";
                }
            },
            [this] { heard += "end "; });
    }
    // Steps by quarters, which a double holds exactly, so the time doesn't drift. From 0 to 0.5 it
    // runs at 0 and 0.25 in the loop and at 0.5 after it. The last run is needed because the loop
    // stops as soon as the time is reached.
    void RunUntil(double seconds) {
        for (; now < seconds; now += 0.25)
            scheduler.Run(now);
        scheduler.Run(now);
    }
    // Waits for work on other threads without moving the time on, so later timers don't ring. Main
    // tasks are checked as well, because finished work may have left its answer there.
    void Finish() {
        while (scheduler.HasPending() || scheduler.HasMainTasks()) {
            scheduler.WaitForMain(1);
            scheduler.Run(now);
        }
    }

    // Stands above the lifetime so that it is destroyed after it.
    Scheduler scheduler{2};
    Lifetime life;
    std::string heard;
    double now = 0;
};

TEST_F(StreamTest, WorkComesBackToTheMainThread) {
    auto main = std::this_thread::get_id();
    auto stream = Stream<bool>::OnWorker(scheduler, [main] { return std::this_thread::get_id() != main; });
    // Gives 1 only if the work ran on another thread and this step runs on the main one.
    Hear(stream.Map([main](bool elsewhere) { return elsewhere && std::this_thread::get_id() == main; }));
    Finish();
    EXPECT_EQ(heard, "1 end ");
}

TEST_F(StreamTest, WorkIsPendingUntilWhatItHeldIsGone) {
    std::atomic<bool> gone = false;
    // The pointer is null, but its deleter still runs when the last copy goes. The pause gives a
    // wait that returns too early, when the function is done but its captures are not, time to be
    // caught.
    std::shared_ptr<void> held(nullptr, [&](void*) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        gone = true;
    });
    // Moved in, so that the test keeps no copy and the worker's side lets go of the last one.
    scheduler.OnWorker([held = std::move(held)] {});
    EXPECT_TRUE(scheduler.WaitForPending(60));
    EXPECT_TRUE(gone);
}

TEST_F(StreamTest, LateAnswersForAnOwnerThatIsGoneAreDropped) {
    Hear(Stream<int>::OnWorker(scheduler, [] { return 1; }));
    // Comes before Finish brings the answer to the main thread, so neither the value nor the end
    // may be heard.
    life.End();
    Finish();
    EXPECT_EQ(heard, "");
}

TEST_F(StreamTest, RetriesWithPausesAndGivesTheLastError) {
    int attempts = 0;
    auto failing = Stream<int>::Of(0).Map([&](int) -> int {
        ++attempts;
        throw std::runtime_error("no " + std::to_string(attempts));
    });
    // Three attempts in all, not three more after the first, with a pause of 1 in between. The
    // first two errors are swallowed and only "no 3" is told.
    Hear(failing.Retry(scheduler, 3, 1));
    RunUntil(0.5);
    EXPECT_EQ(attempts, 1);
    RunUntil(1.25);
    EXPECT_EQ(attempts, 2);
    RunUntil(5);
    EXPECT_EQ(heard, "no 3 ");
}

TEST_F(StreamTest, TimesOutOnceAndGivesTheWorkUp) {
    bool givenUp = false;
    // Never tells anything; it only notes when its own lifetime ends, which is how the timeout
    // gives the work up.
    Stream<int> silent([&](Lifetime& work, Stream<int>::Tell) { work.Add([&] { givenUp = true; }); });
    Hear(silent.Timeout(scheduler, 2));
    RunUntil(1.75);
    EXPECT_FALSE(givenUp);
    RunUntil(4);
    EXPECT_TRUE(givenUp);
    EXPECT_EQ(heard, "The operation has timed out. ");
}

TEST_F(StreamTest, StepsCombine) {
    struct Case {
        const char* name;
        Stream<int> stream;
        const char* heard;
    };
    auto one = Stream<int>::Of(1);
    auto bad = Stream<int>::Fail(std::runtime_error("bad"));
    const Case cases[] = {
        {"empty", Stream<int>::Empty(), "end "},
        {"chain", one.Then([](int v) { return Stream<int>::Of(v + 1); }), "2 end "},
        {"chain into failure", one.Then([&](int) { return bad; }), "bad "},
        {"recover", bad.Recover([](std::exception_ptr) { return Stream<int>::Of(5); }), "5 end "},
        {"a throwing step fails the stream", one.OnValue([](int) { throw std::runtime_error("step"); }),
         "step "},
        {"delay", one.Delay(scheduler, 1), "1 end "},
        {"in time", one.Delay(scheduler, 1).Timeout(scheduler, 2), "1 end "},
    };
    for (auto& c : cases) {
        heard.clear();
        Hear(c.stream);
        // Goes on past the longest timer, the timeout of 2, so a timeout that still rang after the
        // value would show up in the text.
        RunUntil(now + 3);
        EXPECT_EQ(heard, c.heard) << c.name;
    }
}

TEST_F(StreamTest, TheFirstValueIsToldOnce) {
    Property<int> source(3);
    int followed = 0;
    // Its answer needs a second that never passes here, so the chain is still open when the source
    // changes.
    auto next = [&](int) { return ++followed, Stream<int>::Of(0).Delay(scheduler, 1); };
    // 3 passes the condition at once. 4 would pass it too, but the first value has been taken, so
    // next isn't called again.
    First<int>(source, [](int value) { return value > 2; }).Then(next).Subscribe(life, [](Outcome<int>) {});
    source.Set(4);
    EXPECT_EQ(followed, 1);
}

TEST_F(StreamTest, FinallyRunsOnceHoweverItEnds) {
    int ends = 0;
    auto count = [&] { ++ends; };
    Hear(Stream<int>::Of(1).Finally(count));
    EXPECT_EQ(ends, 1);
    // Ended by the listener before the delay is over, which counts as an end as well.
    Hear(Stream<int>::Of(1).Delay(scheduler, 1).Finally(count)).End();
    EXPECT_EQ(ends, 2);
    // Goes past the delay of 1, to show that the ended stream doesn't finish a second time.
    RunUntil(3);
    EXPECT_EQ(ends, 2);
}

TEST_F(StreamTest, AFailureCostsNobodyElseTheirTurn) {
    auto fail = [] { throw std::runtime_error("lost"); };
    // The failing task and the failing timer are queued ahead of the good ones, which must still
    // have their turn before Run throws.
    scheduler.OnMain(fail);
    scheduler.OnMain([this] { heard += "task "; });
    scheduler.After(life, 0, fail);
    scheduler.After(life, 0, [this] { heard += "timer "; });
    EXPECT_THROW(scheduler.Run(1), std::runtime_error);
    EXPECT_EQ(heard, "task timer ");

    // The exception is kept from the worker and thrown by the next Run on the main thread.
    scheduler.OnWorker(fail);
    scheduler.WaitForPending(60);
    EXPECT_THROW(scheduler.Run(1), std::runtime_error) << "a worker has nobody else to tell";
}

TEST_F(StreamTest, AStepMayEndWhatItIsPartOf) {
    // Takes auto because Then hands it a value and Recover an error. It ends the listener's
    // lifetime and still returns a stream, whose answer must go nowhere.
    auto end = [this](auto) {
        life.End();
        return Stream<int>::Of(1).Delay(scheduler, 0);
    };
    auto one = Stream<int>::Of(1).Delay(scheduler, 1);
    auto bad = one.Then([](int) { return Stream<int>::Fail(std::runtime_error("bad")); });
    for (auto& stream :
         {one.Then(end), bad.Recover(end), one.OnValue([this](int) { life.End(); }).Delay(scheduler, 1)}) {
        Hear(stream);
        RunUntil(now + 3);
    }
    EXPECT_EQ(heard, "");
}

TEST_F(StreamTest, AConditionThatThrowsEndsTheWait) {
    Property<int> source(3);
    // False for 3, so the wait goes on; 4 makes it throw. The listener gets the error, not the
    // caller of Set, and 5 is no longer looked at.
    Hear(First<int>(source, [](int value) { return value > 3 ? throw std::runtime_error("lost") : false; }));
    source.Set(4);
    source.Set(5);
    EXPECT_EQ(heard, "lost ");
}

TEST_F(StreamTest, TimersKeepTheirPace) {
    int rounds = 0;
    scheduler.Every(life, 1, [&] {
        // Ends the timer from inside its own call. Left alone, it would go on ringing until 10.
        if (++rounds == 3) life.End();
    });
    RunUntil(10);
    EXPECT_EQ(rounds, 3);
}

TEST_F(StreamTest, AnEndedTimerKeepsNothing) {
    auto held = std::make_shared<int>();
    auto timer = scheduler.After(life, 300, [held] {});
    EXPECT_EQ(held.use_count(), 2);
    // The captured copy must go now and not when the timer would have been due at 300.
    timer.End();
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_EQ(scheduler.NextTimer(), std::numeric_limits<double>::infinity()); // nothing to wake for
}

TEST_F(StreamTest, ATimerMayEndAnotherThatIsDue) {
    std::string heard;
    // Declared before the first timer, whose function refers to it and ends it later.
    Subscription second;
    scheduler.After(life, 1, [&] {
        heard += "first ";
        // Both are due in the same run, so the second must be checked again right before its turn.
        second.End();
    });
    second = scheduler.After(life, 1, [&] { heard += "second "; });
    scheduler.After(life, 1, [&] { heard += "third "; });
    RunUntil(2);
    EXPECT_EQ(heard, "first third ");
}

TEST(Scheduler, WhatWasWokenMayGoOnceItIsNoLongerSet) {
    Scheduler scheduler;
    std::promise<void> entered;
    std::atomic<bool> returned = false;
    // Called on the other thread. The pause keeps it running while the main thread takes it away.
    scheduler.SetWake([&] {
        entered.set_value();
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        returned = true;
    });
    std::thread other([&] { scheduler.OnMain([] {}); });
    entered.get_future().wait();
    // Has to wait until a call already under way is back. Otherwise what the function refers to
    // could be destroyed while still in use.
    scheduler.SetWake(nullptr);
    EXPECT_TRUE(returned);
    other.join();
}
