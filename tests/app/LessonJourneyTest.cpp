#include "app/compose/Compose.h"
#include "core/preferences/UserPreferences.h"
#include "devtools/LessonStarter.h"
#include "engine/device/DesktopDevice.h"
#include "engine/testing/TestStage.h"
#include "sandbox/Sandbox.h"

#include <gmock/gmock.h>

using namespace Tavro;

/// The whole app on a stage, with the sandbox as its backend.
struct Journey : Engine::TestStage {
    Sandbox sandbox;
    Engine::CurlClient network{scheduler};
    std::shared_ptr<UI::LessonStarter> starter;

    Journey() : TestStage({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"}) {
        device.http.network = &network;
        Compose(container);
        container.Get<UserPreferences>()->restBaseUrlOverride.Set(sandbox.Address());
        container.Start();
        starter = container.New<UI::LessonStarter>();
    }
    void Begin(const std::string& learnerKey, int lessonId) {
        auto learner = sandbox.LearnerNamed(learnerKey);
        starter->Begin({learner.email, learner.password, lessonId});
    }
};

TEST(LessonJourney, AnItemWithoutAScreenLeadsBack) {
    Journey journey;
    journey.sandbox.Next("/exercise", {.status = 200, .body = R"({"sessionItem":{"matching":{"id":"m"}}})"});
    journey.Begin("lucia", 1104);
    ASSERT_TRUE(journey.AdvanceUntil([&] { return journey.Sees("Algo salió mal"); }));
    journey.Tap("Continuar");
    EXPECT_TRUE(journey.AdvanceUntil([&] { return journey.Sees("Inglés para viajar"); })) << journey.Describe();
}
