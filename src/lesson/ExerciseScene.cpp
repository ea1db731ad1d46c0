/*
 * Builds the layers of the lesson scene; what is added later lies in front.
 */
#include "lesson/ExerciseScene.h"

namespace Tavro::UI {

void ExerciseScene::Look(Build b) {
    node.rect.Fill();
    sceneContainer = b.Add<SceneContainer>();
    content = b.Named("Content").Box();
    Build front = b.Named("Bars").Box();
    bars = front;
    topBarScaling = front.Named("TopBarScaling").Add<TopBarProgress>();
    // Both bars share one place, so this one starts hidden.
    topBarScaling->node.SetActive(false);
    topBar = front.Named("TopBar").Add<TopBarProgress>();
    // Made in the parent, beside this node, so the scene's own movement doesn't carry the sheets
    // along.
    sheets = Build(*node.Parent()).Named("Sheets").Box();
}

} // namespace Tavro::UI
