/*
 * Checks clocks, dates and random numbers. The test clock is moved by hand: Advance lets steady
 * time pass at once, and the next Tick turns it into app time. Zone rules are checked on the
 * system clock instead, through the TZ variable of the whole process, so that test puts the
 * variable back at its end.
 */
#include "engine/device/TestDevice.h"

#include "engine/device/DesktopDevice.h"

#include <cstdlib>
#include <gtest/gtest.h>

using namespace Engine;

TEST(DeviceClock, AppTimeFollowsFramesAndScale) {
    TestClock clock;
    clock.Tick();
    EXPECT_EQ(clock.Time(), 0);
    clock.Advance(0.5);
    EXPECT_EQ(clock.Time(), 0) << "app time stands still within a frame";
    EXPECT_EQ(clock.Steady(), 0.5);
    clock.Tick();
    EXPECT_FLOAT_EQ(clock.Delta(), 0.5);

    clock.SetScale(0);
    clock.Advance(10);
    clock.Tick();
    EXPECT_EQ(clock.Delta(), 0);
    clock.SetScale(2);
    clock.Advance(1);
    clock.Tick();
    // The three ticks add 0.5 at scale 1, nothing at scale 0 and 2 at scale 2, so 2.5. Steady time
    // ignores the scale: 0.5 + 10 + 1 = 11.5.
    EXPECT_DOUBLE_EQ(clock.Time(), 2.5);
    EXPECT_DOUBLE_EQ(clock.Steady(), 11.5);
}

TEST(DeviceClock, LeavesOutTheTimeForWhichTheAppIsStopped) {
    TestClock clock;
    clock.Tick();
    for (double day : {1, 2}) {
        clock.Advance(1);
        clock.SetFrozen(true);
        // Freezing or thawing twice in a row must count as once. Steady time skips the frozen 3600
        // seconds, but UTC keeps them, so with the second after the thaw it moves 3601.
        clock.SetFrozen(true);
        auto left = clock.Utc();
        clock.Advance(3600);
        EXPECT_EQ(clock.Steady(), 2 * day - 1);
        clock.SetFrozen(false);
        clock.SetFrozen(false);
        clock.Advance(1);
        EXPECT_EQ(clock.Steady(), 2 * day);
        EXPECT_EQ(clock.Utc() - left, std::chrono::seconds(3601));
        clock.Tick();
        EXPECT_EQ(clock.Delta(), 2);
    }
}

TEST(DeviceClock, DatesRoundTrip) {
    for (DateTime date : {DateTime{1970, 1, 1}, DateTime{2024, 2, 29, 23, 59, 59, 999},
                          DateTime{1969, 12, 31, 12}, DateTime{2100, 3, 1, 0, 0, 0, 1}})
        EXPECT_EQ(DateTime::Of(date.AsUtc()), date);
    // Days beyond a month's end run on into the next.
    EXPECT_EQ(DateTime::Of(DateTime{2023, 2, 29}.AsUtc()), (DateTime{2023, 3, 1}));
}

TEST(DeviceClock, LocalTimeKnowsSummerTime) {
    const char* before = std::getenv("TZ");
    std::string restore = before ? before : "";
    ::setenv("TZ", "America/New_York", 1);
    ::tzset();
    SystemClock clock;
    EXPECT_EQ(clock.ZoneName(), "America/New_York");
    EXPECT_EQ(clock.Local(DateTime{2024, 7, 1, 12, 0, 0, 5}.AsUtc()), (DateTime{2024, 7, 1, 8, 0, 0, 5}));
    EXPECT_EQ(clock.Local(DateTime{2024, 1, 1, 2}.AsUtc()), (DateTime{2023, 12, 31, 21}));
    EXPECT_EQ(clock.FromLocal(DateTime{2024, 7, 1, 8, 0, 0, 5}), (DateTime{2024, 7, 1, 12, 0, 0, 5}.AsUtc()));
    ::setenv("TZ", "Europe/Madrid", 1); // the learner arrives
    // No tzset comes before this call, so the clock has to notice the changed zone by itself.
    EXPECT_EQ(clock.Local(DateTime{2024, 7, 1, 12}.AsUtc()), (DateTime{2024, 7, 1, 14}));
    before ? ::setenv("TZ", restore.c_str(), 1) : ::unsetenv("TZ");
    ::tzset();
}

TEST(DeviceRandom, NumbersStayInRangeAndReachItsEnds) {
    TestRandom random;
    int counts[3] = {};
    for (int i = 0; i < 3000; ++i) {
        // The upper end is left out: the results -1, 0 and 1 become the indexes 0 to 2, each
        // expected about 3000 / 3 times.
        ++counts[random.Int(-1, 2) + 1];
        float f = random.Float();
        ASSERT_TRUE(f >= 0 && f < 1);
    }
    for (int count : counts)
        EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(random.Int(5, 5), 5);
    int wide = random.Int(INT32_MIN, INT32_MAX);
    EXPECT_LT(wide, INT32_MAX);
}
