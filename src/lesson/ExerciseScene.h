#pragma once

#include "ui/screens/SceneContainer.h"
#include "ui/screens/SceneTransition.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI {

/// The stage of a lesson, from back to front: the screens, the top bars, and above these the exercises'
/// sheets. Sheets keep to the display, so they don't slide in with the rest.
class ExerciseScene : public SceneTransition {
public:
    using SceneTransition::SceneTransition;

    Handle<Node> content;
    Handle<SceneContainer> sceneContainer; ///< screens that aren't shown wait there
    Handle<Node> bars;
    Handle<Node> sheets;
    Handle<TopBarProgress> topBar;
    Handle<TopBarProgress> topBarScaling; ///< in its place while the learner talks with the bot

private:
    void Look(Build b) override;
};

/// What the scene is made of, with the controller that runs a lesson in it.
template<class Controller>
void BuildExerciseScene(Node& scene, Scene identifier) {
    auto& parts = Build(scene).Add<ExerciseScene>(identifier);
    parts.node.rect.Fill();
    parts.node.template Add<Controller>(parts, identifier);
}

} // namespace Tavro::UI
