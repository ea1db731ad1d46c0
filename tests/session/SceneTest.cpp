/*
 * Orders scene switches from the changer and checks, at chosen moments of simulated time, which
 * scenes are loaded, which is active and which counts as the previous one. The fixture owns a
 * whole session world; time moves only when a test advances its stage, so the sums of the advances
 * place each expectation before or after a delay.
 */
#include "SessionWorld.h"

namespace Tavro {
namespace {

using testing::ElementsAre;

struct SceneTest : testing::Test {
    std::vector<std::string> Loaded() {
        std::vector<std::string> names;
        // Keeps the engine's order, and ElementsAre compares order too, so the lists below also
        // tell which scene was loaded first.
        for (auto* scene : world.Get<Engine::Scenes>().Loaded())
            names.push_back(scene->name);
        return names;
    }
    SessionWorld world;
    // Must stay below world, from which it is initialised.
    SceneChanger& changer = world.Get<SceneChanger>();
};

TEST_F(SceneTest, TheNewSceneIsActiveAfterTheDelayAndTheOldOneGoesHalfASecondLater) {
    changer.SwitchScene(Scene::SignupScene);
    world.stage.Advance(1);
    EXPECT_THAT(Loaded(), ElementsAre("SceneChanger", "SignupScene")); // the boot scene stays
    EXPECT_EQ(changer.previousScene.Get(), Scene::SceneChanger);

    changer.SwitchScene(Scene::DashboardScene, false, 2.5f);
    // With a delay of 2.5 s the scene is loaded but inactive at 2.4 s and active at 2.6 s. The old
    // one is still there at 2.9 s, 0.4 s after the change, and gone at 3.1 s.
    world.stage.Advance(2.4f);
    EXPECT_EQ(changer.activeScene.Get(), Scene::SignupScene);
    EXPECT_EQ(changer.previousScene.Get(), Scene::SignupScene);
    EXPECT_THAT(Loaded(), ElementsAre("SceneChanger", "SignupScene", "DashboardScene"));
    world.stage.Advance(0.2f);
    EXPECT_EQ(changer.activeScene.Get(), Scene::DashboardScene);
    EXPECT_EQ(changer.GetActiveSceneName(), "DashboardScene");
    world.stage.Advance(0.3f);
    EXPECT_EQ(Loaded().size(), 3);
    world.stage.Advance(0.2f);
    EXPECT_THAT(Loaded(), ElementsAre("SceneChanger", "DashboardScene"));
}

TEST_F(SceneTest, TheLastSwitchCounts) {
    changer.LoadScene(Scene::ExerciseScene);
    world.stage.Advance(0.1f);
    changer.SwitchScene(Scene::ExerciseScene, true, 2);
    changer.SwitchScene(Scene::ExerciseScene, true); // it is on its way
    changer.SwitchScene(Scene::DashboardScene, false, 1);
    world.stage.Advance(0.5f);
    // The exercise scene has gone before either delay is over, so a newer order drops the scene of
    // the older one at once.
    EXPECT_THAT(Loaded(), ElementsAre("SceneChanger", "DashboardScene"));
    changer.SwitchScene(Scene::SignupScene);
    // Goes beyond both the 1 s and the 2 s delay from above; an order that was still alive would
    // show here.
    world.stage.Advance(3);
    EXPECT_THAT(Loaded(), ElementsAre("SceneChanger", "SignupScene"));
    EXPECT_EQ(changer.activeScene.Get(), Scene::SignupScene);
}

TEST_F(SceneTest, APreparedSceneIsTakenAsItIs) {
    changer.LoadScene(Scene::ExerciseScene);
    world.stage.Advance(0.1f);
    // Compared by address, since a scene loaded a second time would have the same name.
    auto* prepared = world.Get<Engine::Scenes>().Find("ExerciseScene");
    changer.SwitchScene(Scene::ExerciseScene, true);
    world.stage.Advance(1);
    EXPECT_EQ(world.Get<Engine::Scenes>().Active().Get().Get(), prepared);
    EXPECT_THAT(Loaded(), ElementsAre("SceneChanger", "ExerciseScene"));
}

TEST_F(SceneTest, ASecondLessonKeepsItsSceneWhenTheFirstOnesGoes) {
    changer.SwitchScene(Scene::ExerciseScene);
    world.stage.Advance(1);
    changer.SwitchScene(Scene::DashboardScene);
    world.stage.Advance(0.3f);
    // The first exercise scene was left 0.3 s ago and is due to go at 0.5 s, so two scenes of one
    // name overlap. The removal has to hit the older object; going by name could take the new one.
    changer.LoadScene(Scene::ExerciseScene);
    world.stage.Advance(0.1f);
    auto* next = world.Get<Engine::Scenes>().Find("ExerciseScene");
    world.stage.Advance(0.5f);
    EXPECT_THAT(Loaded(), ElementsAre("SceneChanger", "DashboardScene", "ExerciseScene"));
    EXPECT_EQ(world.Get<Engine::Scenes>().Find("ExerciseScene"), next);
}

TEST_F(SceneTest, ASwitchThatLeadsNowhere) {
    changer.SwitchScene(Scene::SignupScene);
    world.stage.Advance(1);
    // A marker that no switch here would set: had the next one run, it would have written
    // SignupScene.
    changer.previousScene.Set(Scene::ExerciseScene);

    changer.SwitchScene(Scene::SignupScene); // it is there already
    world.stage.Advance(1);
    EXPECT_EQ(changer.previousScene.Get(), Scene::ExerciseScene);

    world.Get<Engine::Scenes>().Register("DashboardScene",
                                         [](Engine::Node&) { throw std::runtime_error("!"); });
    changer.SwitchScene(Scene::DashboardScene);
    world.stage.Advance(1);
    // The previous scene is noted although the load fails, whereas the active one stays as it was.
    EXPECT_EQ(changer.previousScene.Get(), Scene::SignupScene);
    EXPECT_EQ(changer.activeScene.Get(), Scene::SignupScene);
    EXPECT_THAT(Loaded(), ElementsAre("SceneChanger", "SignupScene"));
}

} // namespace
} // namespace Tavro
