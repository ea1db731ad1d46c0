#include "core/preferences/TutorialType.h"

namespace Tavro {

EnumTable TableOf(TutorialType) {
    return NamesFromSource<TutorialType, 0, int(TutorialType::RoleplayBotWordHintsSwipeTutorial)>::named;
}

} // namespace Tavro
