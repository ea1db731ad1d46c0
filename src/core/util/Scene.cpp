#include "core/util/Scene.h"

namespace Tavro {

EnumTable TableOf(Scene) {
    return NamesFromSource<Scene, 0, int(Scene::ExerciseSceneSltV4)>::named;
}

} // namespace Tavro
