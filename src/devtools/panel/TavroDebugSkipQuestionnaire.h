#pragma once

#include "engine/inject/Inject.h"
#include "ui/View.h"

namespace Tavro {
class SkipQuestionnaireHook;
}

namespace Tavro::UI {

class SignupHandler;

/// Makes a tester's account and goes past the questionnaire, while the signup scene offers that.
class TavroDebugSkipQuestionnaire : public View {
    void Look(Build b) override;
    void OnCreated() override;
    void HandleEmailSignup();
    void OnSignupComplete();
    void ShowWhileOffered();

    Inject<SkipQuestionnaireHook> hook;
    Inject<SignupHandler> signupHandler;
};

} // namespace Tavro::UI
