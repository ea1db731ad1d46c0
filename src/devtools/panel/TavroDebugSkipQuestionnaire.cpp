/*
 * Shows a button that signs up without the questionnaire and then takes the way on that the hook
 * offers. It is visible only while there is such a way and no sign-up is running.
 */
#include "devtools/panel/TavroDebugSkipQuestionnaire.h"

#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SkipQuestionnaireHook.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

void TavroDebugSkipQuestionnaire::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = Edges::Sides(Space::headingMargin, 8)});
    node.Add<LayoutElement>().SetFlexible({1, 0});
    b.Add<ButtonText>(ButtonType::Primary)
        .SetData({.text = "Skip the questionnaire", .onPointerClicked = [this] { HandleEmailSignup(); }});
}

void TavroDebugSkipQuestionnaire::OnCreated() {
    View::OnCreated();
    hook->WayOn().Subscribe(life, [this](auto&) { ShowWhileOffered(); });
}

void TavroDebugSkipQuestionnaire::HandleEmailSignup() {
    // A second press must not start another sign-up while one runs.
    if (signupHandler->IsBusy()) return;
    signupHandler->HandleEmailSignup({*this, [this] { OnSignupComplete(); }},
                                     {*this, [this](auto) { ShowWhileOffered(); }});
    // Hides the button once the handler is busy; either callback checks again when it ends.
    ShowWhileOffered();
}

void TavroDebugSkipQuestionnaire::OnSignupComplete() {
    ShowWhileOffered(); // the way on may fail, and can be tried again then
    // Asked for anew, since the way on may have gone while the sign-up ran.
    if (auto way = hook->WayOn().Get()) (*way)();
}

void TavroDebugSkipQuestionnaire::ShowWhileOffered() {
    node.SetActive(hook->WayOn().Get() && !signupHandler->IsBusy());
}

} // namespace Tavro::UI
