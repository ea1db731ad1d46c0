/*
 * Reads the build's settings from a JSON file, logs them without the secrets, and derives the
 * build variant and short version texts from them. `Load` walks the same list of fields twice
 * through `ForEach`, first with `Reader` to fill the settings, then with `Writer` to print them. A
 * missing file or broken JSON raises an error, while a single bad value only costs a warning.
 */
#include "core/settings/BuildSettings.h"

#include "core/text/TextUtilities.h"
#include "core/util/JsonText.h"
#include "engine/device/Console.h"
#include "engine/device/Files.h"

#include <simdjson.h>

namespace Tavro {

namespace {

constexpr const char* settingsFile = "settings/BuildSettings.json";

/// Calls `field` with the name and value of each setting.
template<class Settings, class Field>
void ForEach(Settings& settings, Field field) {
    // The name is both the key in the file and the one in the log. A setting that isn't listed
    // here is neither read nor shown.
    field("version", settings.version);
    field("versionLabel", settings.versionLabel);
    field("versionBuild", settings.versionBuild);
    field("bundleIdentifier", settings.bundleIdentifier);
    field("productName", settings.productName);
    field("platform", settings.platform);
    field("isDebugMode", settings.isDebugMode);
    field("debugOverlay", settings.debugOverlay);
    field("restBaseUrl", settings.restBaseUrl);
    field("studyLanguage", settings.studyLanguage);
    field("appsFlyerDevKey", settings.appsFlyerDevKey);
    field("appId", settings.appId);
    field("testAccountDomain", settings.testAccountDomain);
    field("testAccountPassword", settings.testAccountPassword);
}

struct Reader {
    simdjson::dom::object json;
    Engine::Console& console;

    template<class T>
    void operator()(const char* name, T& value) const {
        simdjson::dom::element found;
        // A key that is absent or null keeps the default from the struct, without a warning.
        if (json[name].get(found) || found.is_null()) return;
        if (!Read(found, value))
            console.Warn(std::string(settingsFile) + ": " + name + " has the wrong type and is left out");
    }

    static bool Read(simdjson::dom::element json, std::string& value) {
        std::string_view text;
        if (json.get(text)) return false;
        // Copied, because the view points into the parser's memory, which is gone after `Load`.
        value = text;
        return true;
    }
    static bool Read(simdjson::dom::element json, bool& value) { return !json.get(value); }
    static bool Read(simdjson::dom::element json, int& value) {
        int64_t number;
        // The cast back finds numbers that don't fit an int: 3000000000 would become -1294967296,
        // differs, and is refused.
        if (json.get(number) || number != int(number)) return false;
        value = int(number);
        return true;
    }
    static bool Read(simdjson::dom::element json, StudyLanguage& value) {
        int number = 0;
        // The language is written as the enum's number. Anything outside `EnGB` to `Fi` is refused
        // before the cast, so these two must stay the first and last of the enum.
        if (!Read(json, number) || number < int(StudyLanguage::EnGB) || number > int(StudyLanguage::Fi))
            return false;
        value = StudyLanguage(number);
        return true;
    }
};

struct Writer {
    std::string& text;

    template<class T>
    void operator()(std::string_view name, const T& value) const {
        // Secrets stay out of the log. A new secret setting has to be added here, or it is
        // printed.
        if (name == "appsFlyerDevKey" || name == "testAccountPassword") return;
        // Empty text means the first setting, which opens the object; the later ones begin with
        // the comma. `Load` adds the closing brace.
        text += text.empty() ? "{\n" : ",\n";
        text += "    " + JsonQuoted(name) + ": ";
        if constexpr (std::same_as<T, std::string>)
            text += JsonQuoted(value);
        else if constexpr (std::same_as<T, bool>)
            text += value ? "true" : "false";
        else
            text += std::to_string(int(value));
    }
};

} // namespace

BuildSettings BuildSettings::Load(const Engine::Assets& assets, Engine::Console& console) {
    auto text = assets.Read(settingsFile);
    if (!text) throw std::runtime_error(std::string(settingsFile) + " is missing");
    // Must outlive `json`, which refers to memory that the parser owns.
    simdjson::dom::parser parser;
    simdjson::dom::object json;
    if (parser.parse(*text).get(json))
        throw std::runtime_error(std::string(settingsFile) + " holds no JSON object");

    BuildSettings settings;
    ForEach(settings, Reader{json, console});
    std::string shown;
    ForEach(settings, Writer{shown});
    console.Log("BuildSettings: " + shown + "\n}");
    return settings;
}

// Both identifiers must match exactly. Any other one, an empty one included, makes a development
// build.
BuildSettings::Variant BuildSettings::BuildVariant() const {
    if (bundleIdentifier == bundleIdProd) return Variant::Production;
    return bundleIdentifier == bundleIdStage ? Variant::Stage : Variant::Development;
}

std::string BuildSettings::NewTestersAddress(Engine::Random& random) const {
    return "abtester_" + TextUtilities::RandomString(random, 8) + "@" + testAccountDomain;
}

// Tries each "v" until one is followed by `count` numbers with points between them. For 2,
// "dev-v1.4.2" fails at the "v" of "dev", as no digit follows, and gives "v1.4" from the next. For
// 3, "v1.4" gives empty text.
std::string BuildSettings::VersionNumbers(int count) const {
    // False past the end of the text, which also stops the loops below there.
    auto isDigit = [&](size_t at) { return at < version.size() && version[at] >= '0' && version[at] <= '9'; };
    for (size_t begin = version.find('v'); begin != std::string::npos; begin = version.find('v', begin + 1)) {
        size_t end = begin;
        int numbers = 0;
        // `end` stands on the "v" or on the point before the next number.
        while (numbers < count && (numbers == 0 || version.substr(end, 1) == ".") && isDigit(end + 1)) {
            // Steps onto the first digit and then past the rest, so that "v12.10" counts as two
            // numbers and not four.
            for (end++; isDigit(end);)
                end++;
            numbers++;
        }
        if (numbers == count) return version.substr(begin, end - begin);
    }
    return {};
}

} // namespace Tavro
