#include "core/util/Scene.h"

namespace Tavro {

EnumNames NamesOf(Scene) {
    return NamesFromSource<Scene, 0, int(Scene::ExerciseSceneSltV4)>::named;
}

} // namespace Tavro
