#pragma once

#include "core/util/Enumeration.h"

namespace Tavro {

/// The app's scenes. Logs and analytics call them by these names.
enum class Scene {
    SceneChanger,
    SignupScene,
    DashboardScene,
    ExerciseScene,
    StartingLevelScene,
    PersonalizedDashboardScene,
    StartingLevelSceneV2,
    ExerciseSceneSltV4,
};
EnumTable TableOf(Scene);

} // namespace Tavro
