#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/text/TextRule.h"
#include "engine/device/Clock.h"

#include <optional>

namespace Tavro {

class AuthenticateUser;
class LoginState;
class StartingLevelTestState;
class StartingLevelTestStateV2;

/// As the login response says; nothing when it doesn't.
std::optional<std::string> TestVersion(const LoginState& loginState);

/// Fills the placeholders in the texts of the starting-level test, with what it found.
class FlowTags {
public:
    FlowTags();
    ~FlowTags();

    std::string Replace(const std::string& text) const;

    /// What all flows share, at their end.
    static std::string Strong(std::string text);

private:
    void AddResult(std::vector<TextRule>& rules, const StartingLevelTestState& test) const;
    void AddSkills(std::vector<TextRule>& rules) const;

    Engine::Inject<AuthenticateUser> authenticateUser;
    Engine::Inject<StartingLevelTestState> sltV1;
    Engine::Inject<StartingLevelTestStateV2> sltV2;
    Engine::Inject<LocalizationContext> localizationContext;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<Engine::Clock> clock;
    TagReplacer tagReplacer;
};

} // namespace Tavro
