#pragma once

#include "engine/inject/Inject.h"

namespace Tavro {

class AuthenticateUser;
class StartingLevelTestState;
class StartingLevelTestStateV2;

/// The starting-level test in the version that the learner takes.
class TestInUse {
public:
    StartingLevelTestState& operator*() const;
    StartingLevelTestState* operator->() const { return &**this; }

private:
    Engine::Inject<AuthenticateUser> authenticateUser;
    Engine::Inject<StartingLevelTestState> sltV1;
    Engine::Inject<StartingLevelTestStateV2> sltV2;
};

} // namespace Tavro
