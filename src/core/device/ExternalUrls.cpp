#include "core/device/ExternalUrls.h"

namespace Tavro {

// There is no site; the name is reserved for examples.
static constexpr auto websiteBaseUrl = "https://www.tavro.example";

void ExternalUrls::OpenTermsOfUse() {
    Open(Tr("/en/terms-of-use"));
}

void ExternalUrls::OpenPrivacyPolicy() {
    Open(Tr("/en/privacy-policy"));
}

void ExternalUrls::OpenLicenses() {
    Open(Tr("/en/licenses"));
}

void ExternalUrls::Open(const char* path) {
    // Catalogues are downloaded: what isn't a path could lead to another site.
    std::string translated = localizationContext->GetString(path);
    browser->Open(websiteBaseUrl + (translated.starts_with('/') ? translated : path));
}

} // namespace Tavro
