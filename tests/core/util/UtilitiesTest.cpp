/*
 * Tests general helpers: list access that stays in range, a timer that calls back in fixed steps,
 * the reading of links, and a cache that shares running work and forgets what isn't used. Time is
 * advanced by hand, so waits of minutes cost nothing.
 */
#include "core/CoreFixture.h"
#include "core/util/CustomFixedUpdate.h"
#include "core/util/DeepLinkUtil.h"
#include "core/util/GenericCache.h"
#include "core/util/ListExtensions.h"

using namespace Tavro;
using testing::ElementsAre;

// GetArrayIndex wraps around, so -1 of 4 gives 3, while SafeGetElement stops at the nearest end.
// LastElement of an empty list gives a default value.
TEST(ListExtensions, StayWithinTheList) {
    EXPECT_EQ(GetArrayIndex(-1, 4), 3);
    EXPECT_EQ(GetArrayIndex(-4, 4), 0);
    EXPECT_EQ(GetArrayIndex(9, 4), 1);
    std::vector<int> three{1, 2, 3};
    EXPECT_FALSE(IsIndexInRange(three, -1));
    EXPECT_TRUE(IsIndexInRange(three, 2));
    EXPECT_FALSE(IsIndexInRange(three, 3));
    EXPECT_EQ(SafeGetElement(three, 7), 3);
    EXPECT_EQ(SafeGetElement(three, -2), 1);
    EXPECT_EQ(LastElement(std::vector<std::string>()), "");
}

TEST(CustomFixedUpdate, CallsBackForWholeStepsAndOwesTheRest) {
    int calls = 0;
    CustomFixedUpdate timer(0.25f, [&](float step) { calls += step == 0.25f; });
    timer.Update(0.75f);
    EXPECT_EQ(calls, 3);
    timer.Update(0);
    EXPECT_EQ(calls, 3);
    // A step is called as soon as part of it is due: 0.85 s need a fourth one, which covers the
    // time up to 1 s, so 0.95 s need no more.
    timer.Update(0.1f);
    EXPECT_EQ(calls, 4);
    timer.Update(0.1f);
    EXPECT_EQ(calls, 4);
    EXPECT_THROW(CustomFixedUpdate(0, [](float) {}), std::invalid_argument);
    EXPECT_THROW(CustomFixedUpdate(1, nullptr), std::invalid_argument);
}

TEST(CustomFixedUpdate, StopsWhenItsTimeIsUp) {
    Engine::TestClock clock;
    int calls = 0;
    auto slow = [&](float) {
        calls++;
        clock.Advance(0.5);
    };
    // Four steps are due, but each takes 0.5 s of the 1 s allowed, so two run now and two in the
    // next Update, even without new time.
    CustomFixedUpdate timer(0.25f, slow, 1, clock);
    timer.Update(1);
    EXPECT_EQ(calls, 2);
    timer.Update(0);
    EXPECT_EQ(calls, 4);
}

// In the app's own scheme the host is the action, in a web link the path segment after "app",
// decoded first. Repeated parameters are joined by a comma and a broken escape stays. A web link
// without that segment has an empty action, a text without a scheme none.
TEST(DeepLinks, NameAnActionAndItsParameters) {
    struct Case {
        const char* url;
        std::optional<std::string> action;
        std::optional<std::string> token;
    };
    for (auto& [url, action, token] : std::initializer_list<Case>{
             {"tavro://forgot-password?token=a%2Bb+c&x=1", "forgot-password", "a+b c"},
             {"tavro://Lesson/5", "lesson", {}},
             {"https://tavro.example/es/app/reset/now?token=1&token=2", "reset", "1,2"},
             {"https://tavro.example/es/%61pp/reset?token=a=b#token=c", "reset", "a=b"},
             {"https://tavro.example/about?token", "", {}},
             {"tavro://x?token=%", "x", "%"},
             {"tavro", {}, {}},
             {"/app/reset?token=1", {}, {}},
             {"", {}, {}}}) {
        auto link = DeepLinkUtil::Parse(url);
        EXPECT_EQ(link.action, action) << url;
        EXPECT_EQ(link.Parameter("token"), token) << url;
    }
}

struct Cache : CoreTest {
    using Text = Engine::Stream<std::string>;

    void Get(std::function<Text()> action) {
        cache->GetOrAdd("key", action).Subscribe(life, [this](Engine::Outcome<std::string> outcome) {
            heard.push_back(outcome.value.value_or("failed"));
        });
    }
    std::function<Text()> Slow(const std::string& value) {
        return [=, this] { return Text::Of(value).Delay(scheduler, 1); };
    }
    std::shared_ptr<GenericCache<std::string>> cache = container.New<GenericCache<std::string>>();
    std::vector<std::string> heard;
};

TEST_F(Cache, ThoseWhoAskMeanwhileShareTheWork) {
    {
        // The first to ask leaves before the value is there, yet the work goes on for the second.
        Engine::Lifetime short_;
        cache->GetOrAdd("key", Slow("first")).Subscribe(short_, [](Engine::Outcome<std::string>) { FAIL(); });
        Get(Slow("second"));
    }
    Advance(1);
    Get(Slow("third"));
    EXPECT_THAT(heard, ElementsAre("first", "first"));
}

TEST_F(Cache, KeepsWhatIsUsedAndNoFailures) {
    Get([]() -> Text { throw std::runtime_error("no network"); });
    Get([] { return Text::Of("a"); });
    // Each use renews the time, so the value outlives 3 · 299 = 897 s, but not 300 s without use.
    for (int i = 0; i < 3; i++) {
        Advance(299);
        Get([] { return Text::Of("b"); });
    }
    Advance(300);
    Get([] { return Text::Of("c"); });
    EXPECT_THAT(heard, ElementsAre("failed", "a", "a", "a", "a", "c"));
}

TEST_F(Cache, WhatComesAfterClearHasItsFullTime) {
    Get([] { return Text::Of("a"); });
    Advance(200);
    // The time of "a" would end at 300 s. It must not take along "b", stored at 200 s and asked
    // for at 400 s.
    cache->Clear();
    Get([] { return Text::Of("b"); });
    Advance(200);
    Get([] { return Text::Of("c"); });
    EXPECT_THAT(heard, ElementsAre("a", "b", "b"));
}
