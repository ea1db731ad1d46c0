/*
 * Builds the layers of the signup stage and registers the scene with its controller.
 */
#include "onboarding/signup/SignupScene.h"

#include "engine/scene/Scenes.h"
#include "onboarding/BindOnboarding.h"
#include "onboarding/signup/FlowControllerSignup.h"

namespace Tavro::UI {

void SignupScene::Look(Build b) {
    node.rect.Fill();
    sceneParent = b.Add<SceneContainer>();
    content = b.Named("Content").Box();
    header = b.Named("Header").Box();
    overlay = b.Named("Overlay").Box();
}

void RegisterSignupScene(Scenes& scenes) {
    scenes.Register(Name(Scene::SignupScene), [](Node& scene) {
        auto& parts = Build(scene).Add<SignupScene>();
        // Comes after the stage, since the controller builds its screens into the handles that
        // Look fills.
        parts.node.Add<FlowControllerSignup>(parts);
    });
}

} // namespace Tavro::UI
