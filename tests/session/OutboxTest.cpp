#include "SessionWorld.h"

#include "model/service/Account.h"
#include "model/service/StartingLevelState.h"
#include "model/service/WeekOneDashboard.h"
#include "session/Outbox.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::HasSubstr;

struct OutboxTest : testing::Test {
    OutboxTest() { world->SignIn(); }

    void SavePage(int page) {
        week->viewId = page;
        Outbox().Save(week);
    }
    Tavro::Outbox& Outbox() { return world->Get<Tavro::Outbox>(); }
    /// The page that each request holds.
    std::vector<int> SavedPages() const {
        std::vector<int> pages;
        for (auto& request : world->stage.device.http.Requests())
            if (request.address.ends_with("/week-one-state"))
                pages.push_back(FromJson<WeekOneState>(*request.body)->viewId);
        return pages;
    }
    void SignInAs(const char* id) {
        world->Get<AuthenticateUser>().LogOut();
        auto login = *world->Login(7200);
        login.user = Make(User{.uuid = *Uuid::Parse(id)});
        world->Get<TokenRefresher>().OnNextSkipCheck(Make(login));
    }
    /// The app is closed, and opened again.
    void Reopen() {
        auto later = std::make_unique<SessionWorld>();
        later->stage.device.store.values = world->stage.device.store.values;
        world = std::move(later);
    }

    std::unique_ptr<SessionWorld> world = std::make_unique<SessionWorld>();
    Ref<WeekOneState> week = Make(WeekOneState{});
};

TEST_F(OutboxTest, OneAtATimeEachWithAllThatHasChanged) {
    world->Answer("/week-one-state", 200, "{}", 2);
    SavePage(1);
    SavePage(2);
    week->step = 5; // after the last call, and still in the same frame
    world->stage.Advance(1);
    EXPECT_THAT(SavedPages(), ElementsAre(2));
    EXPECT_THAT(*world->stage.device.http.Requests().back().body, HasSubstr(R"("step":5)"));
    SavePage(3);
    world->stage.Advance(0.5f);
    SavePage(4);
    world->stage.Advance(0.2f);
    EXPECT_THAT(SavedPages(), ElementsAre(2));
    world->Answer("/week-one-state", 200, "{}");
    world->stage.Advance(10);
    EXPECT_THAT(SavedPages(), ElementsAre(2, 4));
}

TEST_F(OutboxTest, ARepeatedOneUndoesNoneThatIsNewer) {
    world->Answer("/week-one-state", 200, "{}",
                  9); // given up after 5 seconds, and may still arrive for 5 more
    world->Answer("/week-one-state", 200, "{}");
    SavePage(1);
    world->stage.Advance(3);
    SavePage(2);
    world->stage.Advance(5);
    EXPECT_THAT(SavedPages(), ElementsAre(1, 1));
    world->Answer("/week-one-state", 200, "{}");
    world->stage.Advance(3);
    EXPECT_THAT(SavedPages(), ElementsAre(1, 1, 2));
}

TEST_F(OutboxTest, WhatIsRefusedIsGivenUpAndWhatFailsComesAgain) {
    struct Case {
        int status;
        bool comesAgain;
    };
    for (auto& [status, comesAgain] : {Case{0, true},
                                       {400, false},
                                       {401, true},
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
        Outbox().Save(Make(UpdateRemindersRequest{.days = {1}, .time = "07:30"}));
        world->stage.Advance(15);
        EXPECT_EQ(world->Sent("/update-reminders"), 1); // doesn't wait behind it for ever

        http.ForgetRequests();
        http.otherwise = [](auto&) { return Engine::HttpResponse{.status = 200, .body = "{}"}; };
        world->stage.Advance(25);
        EXPECT_EQ(world->Sent("/week-one-state"), comesAgain);
    }
}

TEST_F(OutboxTest, WaitsForItsLearner) {
    constexpr auto other = "3f0a7c52-6d1b-4f0e-9b1a-5c7e00445566";
    world->stage.device.http.otherwise = [](auto&) { return Engine::HttpResponse{.status = 503}; };
    SavePage(1);
    world->stage.Advance(0.5f);
    auto nothingIsSent = [&] {
        world->stage.device.http.ForgetRequests();
        world->stage.Advance(30);
        return SavedPages().empty();
    };
    SignInAs(other);
    EXPECT_TRUE(nothingIsSent());
    Reopen();
    SignInAs(other);
    EXPECT_TRUE(nothingIsSent());
    world->Get<AuthenticateUser>().LogOut();
    EXPECT_TRUE(nothingIsSent());

    world->Answer("/week-one-state", 200, "{}");
    world->SignIn();
    world->stage.Advance(30);
    EXPECT_THAT(SavedPages(), ElementsAre(1));
}

} // namespace
} // namespace Tavro
