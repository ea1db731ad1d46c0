/*
 * Follows lessons through the provider of exercise items: which item the learner gets and when,
 * which results are sent and in what order, and what happens on failures, new tokens, new lessons
 * and departures. The fixture opens session s1 and writes the provider's general answers and
 * failures into the same list as the events of each requested item, so the expectations cover
 * their relative order. Tests queue replies, call Next with the item just finished and move the
 * simulated clock. Start opens a further session, after which nothing of the one before may show.
 */
#include "ClientWorld.h"

#include "model/content/ModeSessionItem.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using namespace Model;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class SessionItemTest : public testing::Test {
protected:
    SessionItemTest() {
        // Not limited to status 500: the tests also hear 401, 502, 667 and -1 through this
        // listener.
        items.On500Error(world.life, [this](std::exception_ptr error) {
            heard.push_back("failure " + std::to_string(StatusOf(error)));
        });
        items.Subscribe(world.life, [this](const Ref<ExerciseResponse>& answer) {
            heard.push_back("answer " + NameOf(answer->sessionItem));
        });
        world.device.http.Next("/start-exercise", Json(R"({"sessionId":"s1"})"));
        Start();
        world.Settle();
        // Drops the "started s1" of the opening, so tests begin in an open session with an empty
        // list.
        heard.clear();
    }

    static Engine::HttpResponse Json(std::string body) { return {.status = 200, .body = std::move(body)}; }
    /// An item, and what may follow it: "market:Correct=kitchen".
    static std::string Item(const std::string& id, const std::string& result = {},
                            const std::string& next = {}) {
        // Item("market", "Correct", "kitchen") gives
        // {"easy":{"id":"market","followingItems":[{"result":"Correct","sessionItem":{"easy":{"id":"kitchen","followingItems":[]}}}]}}.
        // With a result but no next item, the entry holds the result alone. The inner call passes
        // no result, which ends the recursion.
        std::string following;
        if (!result.empty()) {
            following = R"({"result":")" + result + "\"" +
                        (next.empty() ? "" : R"(,"sessionItem":)" + Item(next)) + "}";
        }
        return R"({"easy":{"id":")" + id + R"(","followingItems":[)" + following + "]}}";
    }
    static Engine::HttpResponse Answer(const std::string& item) {
        return Json(R"({"sessionItem":)" + item + "}");
    }
    // An answer without an item reads "none"; that is how these tests recognise the end of a
    // lesson.
    static std::string NameOf(const Ref<SessionItemAlternatives>& item) {
        auto current = GetCurrentSessionItem(item);
        return current ? current.Id().OrEmpty() : "none";
    }

    void Start() {
        items.StartExercise(1, 11, 1101, {}, StudyType::Regular)
            .Subscribe(
                world.life,
                [this](const auto& start) {
                    heard.push_back("started " + (start ? start->sessionId.OrEmpty() : "nothing"));
                },
                [this](auto error) { heard.push_back("start failed " + MessageOf(error)); });
    }
    // Without a finished item the result stays null, as at the beginning of a lesson; otherwise
    // the item is reported as Correct.
    void Next(const std::string& finished = {}, SkipVokon skip = SkipVokon::DontSkip) {
        Ref<SessionItemResult> result;
        if (!finished.empty())
            result = Make(
                SessionItemResult{.sessionItemId = finished, .resultCode = SessionItemResultCode::Correct});
        items.Exercise(result, skip)
            .Subscribe(
                world.life, [this](const auto& item) { heard.push_back("item " + NameOf(item)); },
                [this](auto error) { heard.push_back("error " + MessageOf(error)); },
                [this] { heard.push_back("end"); });
    }
    // Hands over the list and leaves it empty, so each check sees only what came since the last
    // one.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
    std::vector<std::string> Sent() const {
        std::vector<std::string> bodies;
        for (auto& request : world.device.http.Requests()) {
            // The slash matters: "/start-exercise" doesn't end with "/exercise" and is left out.
            // Repeated requests are included, in the order they were sent.
            if (request.address.ends_with("/exercise")) bodies.push_back(*request.body);
        }
        return bodies;
    }

    // Must be declared before http and items, which are references initialised from it.
    ClientWorld world;
    Engine::ScriptedHttp& http = world.device.http;
    ObservableSessionItemProvider& items = world.Get<ObservableSessionItemProvider>();
    std::vector<std::string> heard;
};

TEST_F(SessionItemTest, WalksThroughALesson) {
    http.Next("/exercise", Answer(Item("market")));
    http.Next("/exercise", Json("{}"));
    EXPECT_FALSE(items.OnItemReady().Get());
    Next();
    world.AdvanceTo(1);
    EXPECT_TRUE(items.OnItemReady().Get());
    EXPECT_THAT(Heard(), ElementsAre("answer market", "item market", "end"));
    Next("market");
    world.AdvanceTo(2);
    EXPECT_THAT(Heard(), ElementsAre("answer none", "item none", "end"));
    EXPECT_THAT(Sent(), ElementsAre(R"({"skipVokon":"dontSkip","sessionId":"s1"})",
                                    HasSubstr(R"("sessionItemId":"market")")));
}

TEST_F(SessionItemTest, AnItemSentAheadComesAtOnce) {
    http.Next("/exercise", Answer(Item("market", "Correct", "kitchen")));
    // The reply to the market's result takes two seconds, so a kitchen heard before that can only
    // come from the first answer.
    http.Next("/exercise", Answer(Item("kitchen")), 2);
    Next();
    world.AdvanceTo(1);
    Heard();
    Next("market");
    world.Settle();
    EXPECT_THAT(Heard(), ElementsAre("item kitchen", "end"));
    // What follows the kitchen is unknown until the backend has answered the result of the market.
    // That answer then brings no second "item kitchen".
    EXPECT_FALSE(items.GetFollowingItems());
    world.AdvanceTo(4);
    EXPECT_THAT(Heard(), ElementsAre("answer kitchen"));
    EXPECT_TRUE(items.GetFollowingItems());
    EXPECT_EQ(Sent().size(), 2);
}

TEST_F(SessionItemTest, WaitsForTheBackendWhereWhatWasSentAheadMayNotFit) {
    struct Case {
        std::string item;
        std::string finished;
        SkipVokon skip;
    };
    using enum SkipVokon;
    for (auto& [item, finished, skip] : std::vector<Case>{
             {Item("market", "Correct", "kitchen"), "market",
              SkipSpeaking}, // the learner has put speaking off
             {Item("market", "Incorrect", "kitchen"), "market", DontSkip},
             {Item("market", "Correct", "kitchen"), "bread", DontSkip}, // the result of the item before
             {Item("market", "Correct"), "market", DontSkip},           // the lesson may be over
         }) {
        http.Next("/exercise", Answer(item));
        http.Next("/exercise", Answer(Item("street")), 2);
        Next();
        world.AdvanceTo(world.Now() + 1);
        Heard();
        Next(finished, skip);
        world.AdvanceTo(world.Now() + 1);
        // The reply is still a second away. An item heard here would have been taken from what was
        // sent ahead.
        EXPECT_THAT(Heard(), ElementsAre()) << item << finished;
        world.AdvanceTo(world.Now() + 2);
        EXPECT_THAT(Heard(), ElementsAre("answer street", "item street", "end"));
    }
}

TEST_F(SessionItemTest, AFailedFetchIsNoEndOfTheLesson) {
    struct Case {
        Engine::HttpResponse answer;
        int millis;
        std::string failure;
    };
    // With 500 and an unusable body, two pauses of one second separate the three tries. A 401 is
    // repeated faster, and a 204 without any pause, reported as 667.
    for (auto& [answer, millis, failure] : std::vector<Case>{
             {{.status = 500}, 2000, "failure 500"},
             {{.status = 401}, 750, "failure 401"},
             {{.status = 204}, 0, "failure 667"},
             {Json("[]"), 2000, "failure 200"},
         }) {
        int tries = 0;
        http.otherwise = [&](const auto&) { return ++tries, answer; };
        int begin = world.NowMillis();
        Next();
        while (heard.empty())
            world.AdvanceTo(world.Now() + 0.05);
        // The stream closes without an item, which sets a failure apart from a finished lesson,
        // where "item none" comes first.
        EXPECT_THAT(Heard(), ElementsAre(failure, "end"));
        EXPECT_EQ(tries, 3);
        // The loop looks every 50 milliseconds, so the failure may be noticed up to that much
        // late.
        EXPECT_NEAR(world.NowMillis() - begin, millis, 51);
        EXPECT_FALSE(items.OnItemReady().Get());
    }
}

// ---- A backend that can't be reached

TEST_F(SessionItemTest, ResultsArriveInTheirOrderOnceTheBackendIsBack) {
    http.Next("/exercise", Answer(Item("market", "Correct", "kitchen")));
    Next();
    world.AdvanceTo(1);
    Heard();
    // The learner goes on from the market at once, and waits after the kitchen.
    http.otherwise = [](const auto&) { return Engine::HttpResponse{.error = "no network"}; };
    Next("market");
    world.AdvanceTo(1.5);
    Next("kitchen");
    world.AdvanceTo(20);
    auto told = Heard();
    // Only the beginning is compared, because further failures may be reported while the backend
    // stays away.
    EXPECT_THAT(std::vector(told.begin(), told.begin() + 3),
                ElementsAre("item kitchen", "end", "failure -1"));

    size_t before = Sent().size();
    http.otherwise = nullptr;
    http.Next("/exercise", Answer(Item("kitchen")));
    http.Next("/exercise", Json("{}"));
    world.AdvanceTo(22);
    // The learner has had the kitchen already, so the answer to the market's result brings no
    // item. The request waiting since 1.5 seconds gets the answer to the kitchen's.
    EXPECT_THAT(Heard(), ElementsAre("answer kitchen", "answer none", "item none", "end"));
    // Stops the test on a wrong count, since the next lines index the list by it.
    ASSERT_EQ(Sent().size(), before + 2);
    EXPECT_THAT(Sent()[before], HasSubstr("market"));
    EXPECT_THAT(Sent()[before + 1], HasSubstr("kitchen"));
}

TEST_F(SessionItemTest, WhatStandsBeforeTheBackendDoesntAnswerForIt) {
    for (auto& [answer, failure] : std::vector<std::pair<Engine::HttpResponse, std::string>>{
             {{.status = 502}, "failure 502"},
             {{.status = 503}, "failure 503"},
             {{.status = 504}, "failure 504"},
             {{.status = 511}, "failure 511"},
             {Json("<html>Log in to the hotel"), "failure -1"}}) {
        http.Next("/exercise", Answer(Item("market")));
        Next();
        world.AdvanceTo(world.Now() + 1);
        Heard();
        http.otherwise = [&](const auto&) { return answer; };
        Next("market");
        world.AdvanceTo(world.Now() + 4);
        // The missing "end" is the point: the learner's request stays open, and the result is sent
        // again until the backend itself replies.
        EXPECT_THAT(Heard(), ElementsAre(failure));
        http.otherwise = nullptr;
        http.Next("/exercise", Json("{}"));
        world.AdvanceTo(world.Now() + 2);
        EXPECT_THAT(Heard(), ElementsAre("answer none", "item none", "end"));
        EXPECT_THAT(Sent().back(), HasSubstr("market"));
    }
}

TEST_F(SessionItemTest, AResultArrivesThoughTheLearnerHasLeft) {
    http.Next("/exercise", Answer(Item("market")));
    Next();
    world.AdvanceTo(1);
    http.Next("/exercise", Json("{}"), 100); // never answered
    http.Next("/exercise", {.error = "no network"});
    Engine::Lifetime screen;
    auto last = Make(SessionItemResult{.sessionItemId = "market"});
    items.Exercise(last, SkipVokon::DontSkip).Subscribe(screen, nullptr, nullptr);
    world.AdvanceTo(2);
    // The subscriber goes while the result is still unanswered. Sending must not depend on that
    // subscription.
    screen.End();
    http.Next("/exercise", Json("{}"));
    world.AdvanceTo(12);
    // The opening fetch, the silent attempt, the one without a network and the one that is
    // answered.
    EXPECT_EQ(Sent().size(), 4);
}

TEST_F(SessionItemTest, AnOldResultHoldsUpNoNewLesson) {
    http.otherwise = [](const Engine::HttpRequest& request) {
        // Requests of the first session are recognised by its id in the body and keep failing; the
        // others are answered.
        bool old = request.body && request.body->find("s1") != std::string::npos;
        return old ? Engine::HttpResponse{.error = "no answer"} : Answer(Item("street"));
    };
    Next("market");
    world.AdvanceTo(5);
    http.Next("/start-exercise", Json(R"({"sessionId":"s2"})"));
    Start();
    world.AdvanceTo(5.5);
    Heard();
    Next();
    world.AdvanceTo(10);
    // The first "end" belongs to the request that waited in the old lesson; it closes without an
    // item. The new lesson then gets its answer although the old result was never accepted.
    EXPECT_THAT(Heard(), ElementsAre("end", "answer street", "item street", "end"));
}

/// The backend would refuse them. Whoever keeps the results sends all of them later.
TEST_F(SessionItemTest, NoResultIsSentWithoutTheOneBefore) {
    std::vector<std::string> taken;
    // Records each result announced as taken. The list has to stay empty, as no result is accepted
    // in either round.
    items.resultTaken.Subscribe(world.life, [&](auto& result) { taken.push_back(*result.Json()); });
    for (auto& failure : {Engine::HttpResponse{.error = "no network"}, Engine::HttpResponse{.status = 500}}) {
        http.otherwise = nullptr;
        http.Next("/exercise", Answer(Item("market", "Correct", "kitchen")));
        Next();
        world.AdvanceTo(world.Now() + 1);
        http.otherwise = [&](const auto&) { return failure; };
        Next("market");
        Next("kitchen");
        Start(); // isn't answered either
        world.AdvanceTo(world.Now() + 10);
        // The answer names the kitchen as well, but only bodies of requests are searched here,
        // those of both rounds.
        EXPECT_THAT(Sent(), Each(Not(HasSubstr("kitchen"))));
        EXPECT_THAT(taken, IsEmpty());
    }
}

TEST_F(SessionItemTest, NothingIsSentForALearnerWhoLeft) {
    http.otherwise = [](const auto&) { return Engine::HttpResponse{.error = "no network"}; };
    Next("market");
    world.AdvanceTo(5);
    items.Forget();
    // Counted after Forget, so a single further attempt at the market's result would show in the
    // ten seconds that follow.
    size_t before = Sent().size();
    Heard();
    world.AdvanceTo(15);
    EXPECT_EQ(Sent().size(), before);

    http.otherwise = nullptr;
    http.Next("/start-exercise", Json(R"({"sessionId":"s2"})"));
    http.Next("/exercise", Answer(Item("street")));
    Start();
    world.AdvanceTo(16);
    Next();
    world.AdvanceTo(17);
    // Forgetting drops the waiting result but leaves the provider usable: a new session starts and
    // delivers its items as usual.
    EXPECT_THAT(Heard(), ElementsAre("started s2", "answer street", "item street", "end"));
}

// ---- Tokens

TEST_F(SessionItemTest, GoesOnWithNewTokens) {
    http.Next("/exercise", {.status = 401});
    http.Next("/exercise", Answer(Item("market")));
    world.renew = [&] { world.UseToken("new"); };
    Next();
    world.AdvanceTo(1);
    EXPECT_THAT(Heard(), ElementsAre("answer market", "item market", "end"));
    EXPECT_EQ(http.Requests().back().headers.Get("Authorization"), "Bearer new");
}

TEST_F(SessionItemTest, NothingIsSentAgainWithTheNextLearnersToken) {
    http.otherwise = [](const auto&) { return Engine::HttpResponse{.status = 401}; };
    Next("market");
    // The first refusal has arrived and a repeat is due, as three refused tries take 750
    // milliseconds. Ending the session and forgetting must stop it.
    world.AdvanceTo(0.1);
    world.Requests().EndSession();
    items.Forget();
    world.AdvanceTo(5);
    EXPECT_EQ(Sent().size(), 1);
}

TEST_F(SessionItemTest, AResultIsntLostSilentlyWhenTheTokensCantBeRenewed) {
    http.Next("/exercise", Answer(Item("market", "Correct", "kitchen")));
    Next();
    world.AdvanceTo(1);
    Heard();
    http.otherwise = [](const auto&) { return Engine::HttpResponse{.status = 401}; };
    Next("market");
    world.AdvanceTo(4);
    // The kitchen was sent ahead, so the learner isn't held up; the refused result is still
    // reported through the general failure listener.
    EXPECT_THAT(Heard(), ElementsAre("item kitchen", "end", "failure 401"));

    // Where the learner waits for it, the request is repeated first.
    Next("kitchen");
    // Less than the 750 milliseconds of three refused tries, so the request is still being
    // repeated when the backend begins to accept it.
    world.AdvanceTo(4.4);
    http.otherwise = nullptr;
    http.Next("/exercise", Answer(Item("street")));
    world.AdvanceTo(6);
    EXPECT_THAT(Heard(), ElementsAre("answer street", "item street", "end"));
}

TEST_F(SessionItemTest, ALateAnswerNeitherSkipsAnItemNorFails) {
    http.Next("/exercise", Answer(Item("market")));
    Next();
    world.AdvanceTo(1);
    Heard();
    // What comes after the time-out of 5 seconds leaves the word to the next attempt.
    double begin = world.Now();
    for (auto& late : {Answer(Item("kitchen", "Correct", "street")), Engine::HttpResponse{.status = 500}}) {
        // Half a second past the time-out, so this reply arrives after its attempt was given up;
        // the reply queued next belongs to the repeat.
        http.Next("/exercise", late, 5.5);
        http.Next("/exercise", Answer(Item("kitchen", "Correct", "street")), 0.1);
        Next("market");
        world.AdvanceTo(begin += 10);
        // One answer and one item: had the late reply counted too, there would be a second answer,
        // a failure or a step on to the street.
        EXPECT_THAT(Heard(), ElementsAre("answer kitchen", "item kitchen", "end"));
    }
}

TEST_F(SessionItemTest, NothingOfAnEarlierLessonReachesTheNext) {
    for (auto& late : {Answer(Item("kitchen", "Correct", "street")), Engine::HttpResponse{.status = 500}}) {
        http.Next("/exercise", Answer(Item("market", "Correct", "kitchen")));
        // Sent one second into the round, this reply is due at four. The new session starts at
        // two, so the reply finds another lesson running.
        http.Next("/exercise", late, 3);
        http.Next("/start-exercise", Json(R"({"sessionId":"s2"})"));
        http.otherwise = [&](const auto&) { return late; };
        Next();
        world.AdvanceTo(world.Now() + 1);
        Next("market");
        world.AdvanceTo(world.Now() + 1);
        Heard();
        Start();
        world.AdvanceTo(world.Now() + 5);
        EXPECT_THAT(Heard(), ElementsAre("started s2"));
        // The kitchen sent ahead and the ready flag belong to the old lesson and have to be
        // cleared with it.
        EXPECT_FALSE(items.GetFollowingItems());
        EXPECT_FALSE(items.OnItemReady().Get());
    }
}

TEST_F(SessionItemTest, StartsSessions) {
    http.Next("/start-exercise", {.status = 204});
    http.Next("/start-exercise", {.status = 200}); // without data it is repeated
    http.Next("/start-exercise", Json(R"({"sessionId":"s2"})"));
    Start();
    world.AdvanceTo(1);
    EXPECT_THAT(Heard(), ElementsAre("started nothing"));
    http.Next("/exercise", Answer(Item("market")));
    Next();
    world.AdvanceTo(2);
    // The start without data hasn't replaced the session: the next request still carries s1.
    EXPECT_THAT(Sent(), ElementsAre(HasSubstr("s1")));
    Heard();
    Start();
    world.AdvanceTo(4);
    EXPECT_THAT(Heard(), ElementsAre("started s2"));
}

TEST_F(SessionItemTest, SendsEachTagOnce) {
    using enum SessionItemResultTag;
    auto result = Make(SessionItemResult{.tags = {CheckedTip, Listened, CheckedTip}});
    http.Next("/exercise", Answer(Item("market")));
    items.Exercise(result, SkipVokon::DontSkip).Subscribe(world.life, [](const auto&) {});
    world.Settle();
    // The repeated CheckedTip is dropped from what is sent only; the caller's result keeps its
    // three tags.
    EXPECT_THAT(Sent(), ElementsAre(HasSubstr(R"("tags":["CheckedTip","Listened"])")));
    EXPECT_EQ(result->tags.size(), 3);
}

} // namespace
} // namespace Tavro
