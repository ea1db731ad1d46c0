#pragma once

#include "ui/screens/SceneContainer.h"
#include "ui/screens/SceneTransition.h"

namespace Tavro::UI {

/// The stage of getting started, from back to front: the screens, their header, and what lies above that.
class SignupScene : public SceneTransition {
public:
    SignupScene() : SceneTransition(Scene::SignupScene) {}

    Handle<Node> content;
    Handle<SceneContainer> sceneParent; ///< screens that aren't shown wait there
    Handle<Node> header;
    Handle<Node> overlay;

private:
    void Look(Build b) override;
};

} // namespace Tavro::UI
