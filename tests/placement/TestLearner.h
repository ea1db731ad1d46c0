#pragma once

#include "core/preferences/UserPreferences.h"
#include "model/record/Record.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "session/state/LoginState.h"

namespace Tavro {

/// Signs in somebody who has this version of the starting-level test before them. Whose name begins with the
/// same letter is the same learner.
inline void SignInForTest(Engine::Container& container, int version, const char* firstName = "Ana") {
    using namespace Model;
    auto test = Make(UserFeaturesStartingLevelTest{.version = std::to_string(version), .on = true});
    auto questionnaire = Make(UserFeaturesQuestionnaire{.completed = true});
    auto& preferences = *container.Get<UserPreferences>();
    preferences.jwtToken.Set("t");
    preferences.questionnaireCompleted.Set(true);
    container.Get<LoginState>()->SetResponse(Make(LoginResponse{
        .token = "t",
        .user = Make(User{.uuid = {{std::uint8_t(*firstName)}}, .firstName = firstName}),
        .features = Make(UserFeatures{.questionnaire = questionnaire, .startingLevelTest = test})}));
}

} // namespace Tavro
