/*
 * Checks how the Outbox brings saved states to the backend, and how a dashboard waits for them. A
 * test saves something, lets the simulated backend answer, fail or stay silent, advances the clock
 * and counts the requests by path. Single answers are queued with world->Answer, while the handler
 * in otherwise decides on the requests for which none is queued. A page made from a state has to
 * come after that state was sent, but a state that is refused again and again must not keep the
 * learner out.
 */
#include "SessionWorld.h"

#include "model/service/Account.h"
#include "model/service/Dashboard.h"
#include "model/service/StartingLevelState.h"
#include "model/service/WeekOneDashboard.h"
#include "session/DashboardRequests.h"
#include "session/Outbox.h"
#include "session/state/DashboardState.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::HasSubstr;

struct OutboxTest : testing::Test {
    // Runs after the members below are initialized, so the world already exists.
    OutboxTest() { world->SignIn(); }

    // Changes and saves the same object each time; the number serves to recognize the state in the
    // requests.
    void SavePage(int page) {
        week->viewId = page;
        Outbox().Save(week);
    }
    // The method hides the class of the same name within the fixture, hence the qualified type.
    Tavro::Outbox& Outbox() { return world->Get<Tavro::Outbox>(); }
    /// The page that each request holds.
    std::vector<int> SavedPages() const {
        std::vector<int> pages;
        for (auto& request : world->stage.device.http.Requests())
            if (request.address.ends_with("/week-one-state"))
                pages.push_back(FromJson<WeekOneState>(*request.body)->viewId);
        return pages;
    }
    /// The backend takes all but what is sent there.
    void Answer(const std::string& path, int status, const std::string& body = "") {
        // The values are copied because the handler outlives this call. It is set on the current
        // world, so after Reopen it has to be set again.
        world->stage.device.http.otherwise = [=, this](auto& request) {
            bool isThere = request.address.ends_with(path);
            return Engine::HttpResponse{.status = isThere ? status : 200,
                                        .body = isThere ? body : world->dashboard};
        };
    }
    /// What comes of a dashboard that the learner wants within so many seconds.
    std::string AskForPage(float seconds = 9) {
        // Stays "nothing" if neither callback comes in time, which tells a page that still waits
        // from one that failed.
        std::string heard = "nothing";
        auto& owner = world->Get<AuthenticateUser>();
        world->Get<DashboardState>().Refresh(Make(DashboardRequest{}), {owner, [&] { heard = "page"; }},
                                             {owner, [&](auto) { heard = "failure"; }});
        world->stage.Advance(seconds);
        // The callbacks write to a local variable, so the request has to end before this returns.
        world->Get<DashboardRequests>().GiveUp();
        return heard;
    }
    /// The app is closed, and opened again.
    void Reopen() {
        auto later = std::make_unique<SessionWorld>();
        // Only the store is carried over. References into the old world, such as that of Outbox(),
        // are no longer valid afterwards.
        later->stage.device.store.values = world->stage.device.store.values;
        world = std::move(later);
    }

    std::unique_ptr<SessionWorld> world = std::make_unique<SessionWorld>();
    Ref<WeekOneState> week = Make(WeekOneState{});
};

TEST_F(OutboxTest, OneAtATimeEachWithAllThatHasChanged) {
    // The answer takes 2 seconds. Pages 1 and 2 are saved in one frame and go out as a single
    // request with page 2.
    world->Answer("/week-one-state", 200, "{}", 2);
    SavePage(1);
    SavePage(2);
    week->step = 5; // after the last call, and still in the same frame
    world->stage.Advance(1);
    EXPECT_THAT(SavedPages(), ElementsAre(2));
    EXPECT_THAT(*world->stage.device.http.Requests().back().body, HasSubstr(R"("step":5)"));
    // Pages 3 and 4 are saved while the first request is on its way: the checks are at 1 and 1.7
    // seconds, before its answer. Afterwards only page 4 is sent, as it replaced page 3.
    SavePage(3);
    world->stage.Advance(0.5f);
    SavePage(4);
    world->stage.Advance(0.2f);
    EXPECT_THAT(SavedPages(), ElementsAre(2));
    world->Answer("/week-one-state", 200, "{}");
    world->stage.Advance(10);
    EXPECT_THAT(SavedPages(), ElementsAre(2, 4));
}

TEST_F(OutboxTest, WhatIsRefusedIsGivenUpAndWhatFailsComesAgain) {
    struct Case {
        int status;
        bool comesAgain;
    };
    // Only 400 and 404 settle the matter. No answer at all (0), a login that isn't accepted, a
    // backend that is busy and one that fails may all pass, so the state is kept.
    for (auto& [status, comesAgain] : {Case{0, true},
                                       {400, false},
                                       {401, true},
                                       {403, true},
                                       {404, false},
                                       {408, true},
                                       {429, true},
                                       {500, true},
                                       {503, true}}) {
        SCOPED_TRACE(status);
        auto& http = world->stage.device.http;
        http.ForgetRequests();
        http.otherwise = [status](auto& request) {
            bool fails = request.address.ends_with("/week-one-state");
            return Engine::HttpResponse{.status = fails ? status : 200, .body = "{}"};
        };
        SavePage(1);
        // Saved after the page on purpose, to show that another path gets through while the first
        // one fails.
        Outbox().Save(Make(UpdateRemindersRequest{.days = {1}, .time = "07:30"}));
        world->stage.Advance(15);
        EXPECT_EQ(world->Sent("/update-reminders"), 1); // doesn't wait behind it for ever

        http.ForgetRequests();
        http.otherwise = [](auto&) { return Engine::HttpResponse{.status = 200, .body = "{}"}; };
        world->stage.Advance(25);
        // The flag is compared as a count: a state that was kept is sent exactly once more now
        // that the backend is well, and one that was given up not at all.
        EXPECT_EQ(world->Sent("/week-one-state"), comesAgain);
    }
}

TEST_F(OutboxTest, WhatIsRefusedAgainIsGivenUpOnceTheLearnerWasTold) {
    struct Case {
        std::vector<int> saves; ///< what the backend says to them each time the learner wants a page
        std::string heard;
        bool arrives;
    };
    // A 500 counts as a refusal: the first makes the page fail, and at the second the state is
    // given up and the page comes. A 503, 429 or 408 never leads to that, so the state is kept
    // although the page comes from the second time on. In {0, 500, 500} the silence doesn't count,
    // hence two failures before the page. In {500, 503, 500} the first refusal is still remembered
    // after the 503.
    for (auto& [saves, heard, arrives] : std::vector<Case>{
             {{500, 200}, "failure page ", true},
             {{500, 500}, "failure page ", false},
             {{503, 503, 503}, "failure page page ", true},
             {{429, 429, 408}, "failure page page ", true},
             {{0, 500, 200}, "failure failure page ", true},
             {{0, 500, 500}, "failure failure page ", false},
             {{500, 503, 500}, "failure failure page ", false},
         }) {
        SCOPED_TRACE(testing::PrintToString(saves));
        SavePage(1);
        std::string told;
        for (int status : saves) {
            Answer("/week-one-state", status);
            told += AskForPage(4) + " ";
        }
        EXPECT_EQ(told, heard);
        world->stage.device.http.ForgetRequests();
        // No address ends like this, so from here on everything is accepted.
        Answer("/none", 200);
        world->stage.Advance(30);
        // Either the state is sent now, or the last status was 200 and it had arrived before the
        // requests were forgotten.
        EXPECT_EQ(!SavedPages().empty() || saves.back() == 200, arrives);
    }
}

TEST_F(OutboxTest, SeveralThingsThatAreRefusedForEverLockNobodyOut) {
    world->stage.device.http.otherwise = [&](auto& request) {
        // The ending covers both /week-one-state and /slt-state.
        bool isSave = request.address.ends_with("-state");
        return Engine::HttpResponse{.status = isSave ? 500 : 200, .body = world->dashboard};
    };
    SavePage(1);
    Outbox().Save(Make(StartingLevelState{.initialLevel = UserLevel::Basic}));
    std::vector<std::string> heard;
    for (int i = 0; i < 6; ++i)
        heard.push_back(AskForPage());
    // The two refused states cost two failures together; from the third time on every page comes.
    EXPECT_THAT(heard, ElementsAre("failure", "failure", "page", "page", "page", "page"));
}

TEST_F(OutboxTest, WhatWasSentIntoSilenceGoesAnewOnceTheBackendIsThere) {
    constexpr int attemptsUntilThen = 6; // the last one a second ago
    Answer("/none", 200);
    // An answer after a million seconds is none within this test. The six queued ones are used up
    // first, then the handler above accepts the seventh attempt.
    for (int i = 0; i < attemptsUntilThen; ++i)
        world->Answer("/week-one-state", 200, "{}", 1e6);
    SavePage(1);
    EXPECT_EQ(AskForPage(40), "failure");
    EXPECT_EQ(world->Sent("/week-one-state"), attemptsUntilThen);
    // Within a single second, so the new attempt can't be waiting for the sixth to time out. The
    // dashboard still goes last, after the state it is made from.
    EXPECT_EQ(AskForPage(1), "page");
    EXPECT_EQ(world->Sent("/week-one-state"), attemptsUntilThen + 1);
    EXPECT_EQ(world->Paths().back(), "/dashboard");
}

TEST_F(OutboxTest, AnAnswerThatCantBeReadIsOneAllTheSame) {
    // The level in this answer is not one the app can read. The status alone decides that the
    // state has arrived, so it is sent just once.
    Answer("/slt-state", 200, R"({"resultLevels":[{"order":1,"level":"fluent"}]})");
    Outbox().Save(Make(StartingLevelState{.initialLevel = UserLevel::Basic}));
    EXPECT_EQ(AskForPage(), "page");
    world->stage.Advance(30);
    EXPECT_EQ(world->Sent("/slt-state"), 1);
}

TEST_F(OutboxTest, PagesDontWaitForReminders) {
    Answer("/none", 200);
    // Enough silent answers to keep the reminders on their way while both pages are asked for.
    for (int i = 0; i < 10; ++i)
        world->Answer("/update-reminders", 200, "{}", 1e6);
    Outbox().Save(Make(UpdateRemindersRequest{.days = {1}, .time = "07:30"}));
    world->stage.Advance(1);
    EXPECT_EQ(AskForPage(1), "page");
    // A state that does matter to the page goes out beside the waiting reminders, not behind them.
    SavePage(1);
    EXPECT_EQ(AskForPage(1), "page");
    EXPECT_THAT(SavedPages(), ElementsAre(1));
    world->stage.Advance(100);
    EXPECT_EQ(world->Preferences().unsent.Get(), "");
}

TEST_F(OutboxTest, TheLoginKnowsNoNewerReminders) {
    // A 503 keeps the reminders in the store, from where the reopened app gets them.
    Answer("/update-reminders", 503);
    Outbox().Save(Make(UpdateRemindersRequest{.days = {3, 4}, .time = "07:30"}));
    world->stage.Advance(1);
    Reopen();
    Answer("/update-reminders", 503);
    world->SignIn();
    // Called just so that the new world has its Outbox. The user of the login then has to show the
    // days that are still unsent instead of what the backend knew.
    Outbox();
    auto& known = world->Get<LoginState>().User().Get()->reminders;
    ASSERT_TRUE(known);
    EXPECT_EQ(known->days, List<int>({3, 4}));
}

} // namespace
} // namespace Tavro
