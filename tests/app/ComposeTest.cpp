/*
 * Puts the whole app together on a test stage and looks at it from outside: what is bound can be
 * made, an absent help service ends in a message, a stored address wins over the given one, and
 * switching scenes doesn't pile up objects. Three tests compose and start the container
 * themselves; the one about the backend goes through OpenApp and reads the requests that follow.
 */
#include "app/compose/Compose.h"

#include "app/compose/OpenApp.h"
#include "app/help/HelpDeskStandIn.h"
#include "engine/scene/Factory.h"
#include "engine/scene/Scenes.h"
#include "engine/testing/TestStage.h"
#include "session/SceneChanger.h"
#include "session/help/Zendesk.h"

#include <gmock/gmock.h>

using namespace Tavro;

TEST(Compose, EverythingThatIsBoundCanBeMadeOnEveryPlatform) {
    for (auto kind :
         {Engine::PlatformKind::Desktop, Engine::PlatformKind::Android, Engine::PlatformKind::IPhone}) {
        Engine::TestStage app({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"});
        app.device.platform.kind = kind;
        Compose(app.container);
        EXPECT_NO_THROW(app.container.Start());
        EXPECT_NO_THROW(app.container.ResolveAll());
        for (auto& [name, make] : app.container.Get<Engine::Templates>()->make)
            EXPECT_NO_THROW(make(app.Root())) << name;
        // A value added to Scene without a registered scene of that name fails here.
        for (auto& scene : TableOf(Scene()))
            EXPECT_TRUE(app.container.Get<Engine::Scenes>()->Known(scene.name)) << scene.name;
        EXPECT_NO_THROW(app.Advance(0.1f));
    }
}

TEST(Compose, WithoutTheHelpServiceTheLearnerIsToldSo) {
    Engine::TestStage app({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"});
    Compose(app.container);
    app.container.Start();
    app.device.http.Next("/jwt-zendesk", {.status = 200, .body = R"({"jwt":"secret"})"});
    Engine::Lifetime page;
    app.container.Get<Zendesk>()->OpenHelpCenter(page);
    app.Advance(1);
    EXPECT_TRUE(app.Sees("La ayuda no está disponible en esta versión de la app."));
    EXPECT_EQ(app.container.Get<HelpDeskStandIn>()->Visits(),
              (std::vector<HelpDeskStandIn::Visit>{{"token", HelpDesk::View::HelpCenter}}));
    app.Shot(TAVRO_BUILD_DIR "/shots/help.png");
    app.Tap("Aceptar");
    app.Advance(1);
    EXPECT_FALSE(app.Sees("Aceptar"));
}

TEST(Compose, ADeveloperMaySendTheAppToAnotherBackend) {
    Engine::TestStage app({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"});
    // Stored before the app opens, because the very first request is already checked for this
    // address.
    app.device.store.Set("KeyRestBaseUrlOverride", "http://another");
    OpenApp(app.stage, "http://given");
    app.Advance(0.1f);
    ASSERT_FALSE(app.device.http.Requests().empty());
    EXPECT_THAT(app.device.http.Requests().front().address, testing::StartsWith("http://another/config"));
}

TEST(Compose, SceneSwitchesLeaveNothingBehind) {
    Engine::TestStage app({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"});
    Compose(app.container);
    app.container.Start();
    auto& scenes = *app.container.Get<Engine::Scenes>();
    // Small scenes under the real names, so that the counts below don't depend on what real
    // screens hold.
    for (auto name : {"SceneChanger", "SignupScene", "DashboardScene"})
        scenes.Register(name, [](Engine::Node& scene) { scene.AddChild("Content"); });
    auto changer = app.container.Get<SceneChanger>();
    auto liveNodes = [&] {
        return app.Root().GetInChildren<Engine::Component>(true).size() + scenes.Loaded().size();
    };
    auto switchTimes = [&](int count) {
        // Even rounds go to SignupScene and odd ones to DashboardScene. Counts of 2 and 200 both
        // end on DashboardScene, so live nodes are compared in the same scene; an odd count would
        // break that.
        for (int i = 0; i < count; i++) {
            changer->SwitchScene(i % 2 ? Scene::DashboardScene : Scene::SignupScene);
            app.Advance(0.6f);
        }
    };
    Engine::Lifetime life;
    scenes.Load("SceneChanger").Subscribe(life, nullptr, nullptr);
    // Both scenes are visited once first, so that what is made once and kept is already in the
    // count.
    switchTimes(2);
    auto before = liveNodes();
    switchTimes(200);
    EXPECT_EQ(liveNodes(), before);
    EXPECT_EQ(scenes.Loaded().size(), 2);
    // One routine left over per switch would make about 200 here.
    EXPECT_LT(app.stage.motion.RoutineCount(), 3);
}
