/*
 * Tests what becomes of events that wait behind another request when the learner is forgotten:
 * those of a signed-in learner are dropped, while those from before there is an account are kept
 * and sent later.
 */
#include "SessionWorld.h"

#include "core/services/TavroEventAnalytics.h"
#include "session/LearnerEvents.h"

namespace Tavro {
namespace {

TEST(LearnerEventsTest, ThatStillWaitGoWithTheirLearner) {
    SessionWorld world;
    world.stage.device.platform.kind = Engine::PlatformKind::Android; // there, they wait for other requests
    world.container.Bind<TavroEventAnalytics>().One();
    auto events = world.container.New<LearnerEvents>();
    auto sendBehindARequest = [&] {
        // The answer takes 2 s, so after the 1 s below the event has to be waiting still.
        world.Answer("/config", 200, "{}", 2);
        world.Get<ObservableRequestFactory>()
            .Create("config", world.Get<TavroClient>().Create().ConfigApi().GetConfigWithHttpInfoAsync())
            .Subscribe(
                world.life, [](auto&) {}, nullptr);
        events->Send({.eventType = Model::SendEventRequestEventType::SLTDone});
        world.stage.Advance(1);
        EXPECT_EQ(world.Sent("/send-event"), 0);
    };
    world.SignIn();
    sendBehindARequest();
    world.Get<AuthenticateUser>().ForgetLearner();
    // By now the request in front has been answered, so only the forgetting can have held the
    // event back.
    world.stage.Advance(3);
    EXPECT_EQ(world.Sent("/send-event"), 0);

    sendBehindARequest(); // before there is an account
    world.Get<AuthenticateUser>().ForgetLearner();
    world.Answer("/send-event", 200);
    world.SignIn();
    world.stage.Advance(3);
    EXPECT_EQ(world.Sent("/send-event"), 1);
}

} // namespace
} // namespace Tavro
