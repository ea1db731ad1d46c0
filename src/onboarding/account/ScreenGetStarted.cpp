/*
 * Runs a local copy of the callback for either button, so an action that replaces the screen's
 * data doesn't destroy itself, and skips an empty one. The legal links go straight to
 * externalUrls.
 */
#include "onboarding/account/ScreenGetStarted.h"

namespace Tavro::UI {

void ScreenGetStarted::OnClickSignup() {
    log.Verbose("OnClickSignup");
    if (auto action = data.onClickGetStarted) action();
}

void ScreenGetStarted::OnClickLogin() {
    log.Verbose("OnClickLogin");
    if (auto action = data.onClickLogin) action();
}

void ScreenGetStarted::OnClickTerms() {
    log.Verbose("Opening Terms");
    externalUrls->OpenTermsOfUse();
}

void ScreenGetStarted::OnClickPrivacyPolicy() {
    log.Verbose("Opening Privacy Policy");
    externalUrls->OpenPrivacyPolicy();
}

} // namespace Tavro::UI
