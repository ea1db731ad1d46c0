#include "core/preferences/TutorialType.h"

namespace Tavro {

EnumNames NamesOf(TutorialType) {
    return NamesFromSource<TutorialType, 0, int(TutorialType::RoleplayBotWordHintsSwipeTutorial)>::named;
}

} // namespace Tavro
