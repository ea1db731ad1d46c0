/*
 * Registers the theme's shared objects, one of each per container; `Build::Art` fetches its
 * drawings through this binding.
 */
#include "ui/theme/BindTheme.h"

#include "engine/inject/Container.h"
#include "ui/theme/AnimationParams.h"
#include "ui/theme/AnimationSpeedupCheck.h"
#include "ui/theme/Art.h"

namespace Tavro::UI {

void BindTheme(Container& container) {
    container.Bind<Art>().One();
    container.Bind<AnimationParams>().One();
    container.Bind<AnimationSpeedupCheck>().One();
}

} // namespace Tavro::UI
