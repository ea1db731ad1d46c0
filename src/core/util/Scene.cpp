#include "core/util/Scene.h"

namespace Tavro {

EnumTable TableOf(Scene) {
    return NamesFromSource<Scene>::named;
}

} // namespace Tavro
