/*
 * Describes the device and the build for the backend, from the platform and the build settings.
 * The system's language code is turned into an English name through a fixed table, and that name
 * becomes one field of the description.
 */
#include "client/ClientInfo.h"

#include "core/settings/BuildSettings.h"
#include "engine/device/Platform.h"
#include "model/content/ExerciseExchange.h"

#include <map>

namespace Tavro {

std::string ClientInfo::LanguageName(const Engine::Platform& platform) {
    static const std::map<std::string, std::string, std::less<>> names{
        {"af", "Afrikaans"},  {"ar", "Arabic"},  {"be", "Belarusian"}, {"bg", "Bulgarian"},
        {"ca", "Catalan"},    {"cs", "Czech"},   {"da", "Danish"},     {"de", "German"},
        {"el", "Greek"},      {"en", "English"}, {"es", "Spanish"},    {"et", "Estonian"},
        {"eu", "Basque"},     {"fi", "Finnish"}, {"fo", "Faroese"},    {"fr", "French"},
        {"he", "Hebrew"},     {"hi", "Hindi"},   {"hu", "Hungarian"},  {"id", "Indonesian"},
        {"is", "Icelandic"},  {"it", "Italian"}, {"ja", "Japanese"},   {"ko", "Korean"},
        {"lt", "Lithuanian"}, {"lv", "Latvian"}, {"nb", "Norwegian"},  {"nl", "Dutch"},
        {"no", "Norwegian"},  {"pl", "Polish"},  {"pt", "Portuguese"}, {"ro", "Romanian"},
        {"ru", "Russian"},    {"sk", "Slovak"},  {"sl", "Slovenian"},  {"sv", "Swedish"},
        {"th", "Thai"},       {"tr", "Turkish"}, {"uk", "Ukrainian"},  {"vi", "Vietnamese"},
        {"zh", "Chinese"},
    };
    std::string language = platform.Language();
    // Only the part before the first hyphen or underscore counts: "pt-BR" and "pt_PT" both give
    // "pt" and so "Portuguese". Without either sign the whole code is looked up. The search heeds
    // case and the table has no three-letter codes, so "EN" or "fil" ends as "Unknown".
    auto found = names.find(language.substr(0, language.find_first_of("-_")));
    return found == names.end() ? "Unknown" : found->second;
}

Model::Ref<Model::ClientSystem> ClientInfo::GetSystemInfo(const Engine::Platform& platform,
                                                          const BuildSettings& settings) {
    // A device that is neither iPhone nor Android goes by the platform of the build settings.
    return Make(Model::ClientSystem{
        .phoneModel = platform.Model(),
        .platform = platform.IsIPhone()    ? "IOS"
                    : platform.IsAndroid() ? "Android"
                                           : settings.platform,
        .platformVersion = platform.System(),
        .appVersion = settings.version,
        .osLanguage = LanguageName(platform),
    });
}

} // namespace Tavro
