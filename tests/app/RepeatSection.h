#pragma once

#include "LevelTestTaker.h"

namespace Tavro {

/// The vocabulary section and back to the dashboard, which has the same things on it each time. Says what is
/// alive then.
inline std::vector<int> RepeatSection(LevelTestTaker& taker) {
    taker.TakeUntilPage(51); // the section is done, and the page will add one
    taker.Test().State()->step = 0;
    taker.TakeUntil([&] { return taker.ActiveScene() == Scene::StartingLevelSceneV2; });
    taker.Advance(3);
    taker.device.Forget();
    return Engine::WhatIsAlive();
}

} // namespace Tavro
