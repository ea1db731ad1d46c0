/*
 * Sends one client error to a queued answer and follows RequestInProgress, which is true from the
 * subscription until the world settles. The subscriber gets the raw body of the answer.
 */
#include "ClientWorld.h"

#include "client/request/BackendEventsImpl.h"

#include <gmock/gmock.h>

namespace Tavro {

TEST(BackendEvents, ReportAClientErrorInOneRequest) {
    ClientWorld world;
    world.device.http.Next("/send-event", {.status = 200, .body = R"({"ok":true})"});
    auto events = world.container.New<BackendEventsImpl>();
    std::string answer;
    events
        ->SendMobileError(
            {{}, "GoogleServices", 2, "SERVICE_VERSION_UPDATE_REQUIRED", "SceneChanger", "SplashScreen"})
        .Subscribe(
            world.life, [&](auto& text) { answer = text; }, nullptr);
    EXPECT_TRUE(events->RequestInProgress().Get());
    world.Settle();
    EXPECT_FALSE(events->RequestInProgress().Get());
    EXPECT_EQ(answer, R"({"ok":true})");
    // The text is compared as a whole, so the order of the members counts too: "SplashScreen",
    // given last, is written as screenName before sceneName.
    EXPECT_EQ(
        *world.device.http.Requests().at(0).body,
        R"({"eventType":"MobileError","mobileError":{"errorType":"GoogleServices","errorCode":2,)"
        R"("errorMessage":"SERVICE_VERSION_UPDATE_REQUIRED","screenName":"SplashScreen","sceneName":"SceneChanger"}})");
}

} // namespace Tavro
