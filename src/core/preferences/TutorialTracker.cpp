/*
 * Keeps one store entry per hint; its mere presence means shown.
 */
#include "core/preferences/TutorialTracker.h"

#include "engine/device/Store.h"

namespace Tavro {

bool TutorialTracker::ShouldShowTutorial(TutorialType type) const {
    return !store->Has(Key(type));
}

bool TutorialTracker::ShouldShowTutorialMarkAsShown(TutorialType type) {
    // Asked before the entry is set, or the answer would always be no.
    bool show = ShouldShowTutorial(type);
    store->Set(Key(type), 1);
    return show;
}

void TutorialTracker::ClearTutorial(TutorialType type) {
    store->Remove(Key(type));
}

} // namespace Tavro
