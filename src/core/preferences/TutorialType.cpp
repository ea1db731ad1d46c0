/*
 * Supplies the enumeration's name table, taken from its own source names.
 */
#include "core/preferences/TutorialType.h"

namespace Tavro {

EnumTable TableOf(TutorialType) {
    return NamesFromSource<TutorialType>::named;
}

} // namespace Tavro
