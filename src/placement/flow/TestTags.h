#pragma once

#include "engine/device/Clock.h"
#include "placement/flow/FlowTags.h"
#include "placement/state/TestInUse.h"

namespace Tavro {

class AuthenticateUser;
class StartingLevelTestStateV2;

/// Tells in the texts of the starting-level test what it found.
class TestTags {
public:
    std::string Replace(const std::string& text) const;

private:
    /// In this order: some are part of others.
    std::vector<TextRule> Rules() const;

    Engine::Inject<AuthenticateUser> authenticateUser;
    TestInUse test;
    Engine::Inject<StartingLevelTestStateV2> sltV2;
    Engine::Inject<LocalizationContext> localizationContext;
    Engine::Inject<Engine::Clock> clock;
    FlowTags flowTags;
};

} // namespace Tavro
