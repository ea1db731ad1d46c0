#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/device/Browser.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Opens the legal pages of the web site, in the learner's language.
class ExternalUrls {
public:
    void OpenTermsOfUse();
    void OpenPrivacyPolicy();
    void OpenLicenses();

private:
    void Open(const char* path);

    Engine::Inject<LocalizationContext> localizationContext;
    Engine::Inject<Engine::Browser> browser;
};

} // namespace Tavro
