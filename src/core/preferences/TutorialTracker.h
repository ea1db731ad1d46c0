#pragma once

#include "core/preferences/TutorialType.h"
#include "engine/device/Store.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Remembers which hints the learner has seen.
class TutorialTracker {
public:
    static std::string Key(TutorialType type) { return "TutorialShown_" + Name(type); }

    bool ShouldShowTutorial(TutorialType type) const;
    /// The same answer, but the next one is no.
    bool ShouldShowTutorialMarkAsShown(TutorialType type);
    void ClearTutorial(TutorialType type);

private:
    Engine::Inject<Engine::Store> store;
};

} // namespace Tavro
