#pragma once

#include "core/localisation/MoStreamLoader.h"
#include "core/localisation/Translations.h"
#include "core/log/Logger.h"
#include "core/text/TagReplacer.h"
#include "core/util/Languages.h"
#include "engine/reactive/Property.h"

namespace Tavro {

/// Marks an English text that is translated later, so that translators hear of it.
constexpr const char* Tr(const char* source) {
    return source;
}

/// Gives the app's texts in the learner's language. Every text is asked for by its English source, written as
/// a literal, and comes with its bracket tags turned into markup.
class LocalizationContext {
public:
    LocalizationContext();

    /// "en" or "es". Screens set it when the learner picks a language, and hear it to translate themselves
    /// anew.
    Engine::Property<std::string> uiLanguage{"en"};

    std::string GetString(std::string_view source, bool useEnglish = false) const;
    /// Fills the holes `{0}`, `{1}` ... Arguments may carry bracket tags; escape what a person typed.
    template<class... Arguments>
    requires(sizeof...(Arguments) > 0) std::string
        GetString(std::string_view source, const Arguments&... arguments)
    const { return Format(translations, source, {FormatArgument(arguments)...}); }
    template<class... Arguments>
    requires(sizeof...(Arguments) > 0) std::string
        GetString(std::string_view source, bool useEnglish, const Arguments&... arguments)
    const { return Format(In(useEnglish), source, {FormatArgument(arguments)...}); }
    /// Without a look at the bracket tags.
    std::string GetStringRaw(std::string_view source) const { return translations.Translate(source); }

    /// Takes the learner's language; without one, Spanish.
    void SetLanguage(std::optional<UiLanguage> language);
    /// Reads the catalogue of this language again, after a new one was stored. Raises what went wrong and
    /// keeps the old texts then.
    void Reload(UiLanguage language);

private:
    static constexpr Logger log = LogFactory::Create<LocalizationContext>();

    void ChangeLanguage(std::string_view code);
    const Translations& In(bool english) const { return english ? translationsEng : translations; }
    std::string Format(const Translations& catalogue, std::string_view source,
                       std::initializer_list<FormatArgument> arguments) const;

    Engine::Inject<MoStreamLoader> loader;
    Engine::Inject<TagReplacer> tags;
    Translations translations;
    Translations translationsEng;
    Engine::Lifetime lifetime;
};

} // namespace Tavro
