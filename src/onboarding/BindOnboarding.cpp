/*
 * Adds the signup state, its handler and the questionnaire hook to the given container, each bound
 * with One, and then the two account screens as templates. It keeps nothing itself.
 */
#include "onboarding/BindOnboarding.h"

#include "engine/scene/Factory.h"
#include "onboarding/account/ScreenGetStarted.h"
#include "onboarding/account/ScreenLogin.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/account/SkipQuestionnaireHook.h"

namespace Tavro::UI {

void BindOnboarding(Container& container) {
    container.Bind<SignupState>().One();
    container.Bind<SignupHandler>().One();
    container.Bind<SkipQuestionnaireHook>().One();
    BindTemplate<ScreenGetStarted>(container);
    BindTemplate<ScreenLogin>(container);
}

} // namespace Tavro::UI
