#include "core/localisation/LocalizationContext.h"

namespace Tavro {

namespace {

std::string_view LanguageCodeFor(std::optional<UiLanguage> language) {
    if (language && *language != UiLanguage::Es419)
        LogFactory::Create<LocalizationContext>().Error("Unknown uiLanguage {language}",
                                                        static_cast<int>(*language));
    return "es";
}

} // namespace

LocalizationContext::LocalizationContext() {
    // NOTE: this subscription is the first, so the catalogue is there before any label asks for its text.
    // Nobody can catch an error here; the old texts stay, and the others still hear of the change.
    uiLanguage.Subscribe(lifetime, [this](const std::string& code) {
        try {
            ChangeLanguage(code);
        } catch (const std::exception& error) {
            log.Error(error);
        }
    });
    try {
        translationsEng.Load(loader->Load("en"));
    } catch (const std::exception& error) {
        log.Error(error);
    }
}

std::string LocalizationContext::GetString(std::string_view source, bool useEnglish) const {
    return tags->Replace(In(useEnglish).Translate(source));
}

std::string LocalizationContext::Format(const Translations& catalogue, std::string_view source,
                                        std::initializer_list<FormatArgument> arguments) const {
    return tags->Replace(catalogue.Translate(source, {arguments.begin(), arguments.size()}));
}

void LocalizationContext::SetLanguage(std::optional<UiLanguage> language) {
    uiLanguage.Set(std::string(LanguageCodeFor(language)));
}

void LocalizationContext::Reload(UiLanguage language) {
    ChangeLanguage(LanguageCodeFor(language));
}

void LocalizationContext::ChangeLanguage(std::string_view code) {
    translations.Load(loader->Load(code));
}

} // namespace Tavro
