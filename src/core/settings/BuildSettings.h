#pragma once

#include "core/util/Languages.h"

#include <string>
#include <string_view>

namespace Engine {
class Assets;
class Console;
class Random;
} // namespace Engine

namespace Tavro {

/// What differs from build to build, read once at the start from "settings/BuildSettings.json". Injected as
/// `Inject<const BuildSettings>`.
struct BuildSettings {
    enum class Variant { Production, Stage, Development };
    static constexpr std::string_view bundleIdProd = "app.tavro";
    static constexpr std::string_view bundleIdStage = "app.tavro.dev";

    std::string version; ///< such as "v1.4.2"
    std::string versionLabel;
    int versionBuild = 0;
    std::string bundleIdentifier;
    std::string productName;
    std::string platform;
    bool isDebugMode = false;
    bool debugOverlay = false;
    /// The backend's address. `UserPreferences::restBaseUrlOverride` takes its place.
    std::string restBaseUrl;
    StudyLanguage studyLanguage = StudyLanguage::EnUS;
    std::string appsFlyerDevKey; ///< secret
    std::string appId;
    // For accounts that testers make. A build without both has none.
    std::string testAccountDomain;
    std::string testAccountPassword; ///< secret

    Variant BuildVariant() const;
    bool HasTestAccounts() const {
        return BuildVariant() != Variant::Production && !testAccountDomain.empty() &&
               !testAccountPassword.empty();
    }
    /// For an account that nobody has.
    std::string NewTestersAddress(Engine::Random& random) const;
    bool IsStageBuild() const { return BuildVariant() == Variant::Stage; }
    /// Whether the help desk is signed in to with the learner's token.
    bool IsUsingZendeskJwt() const { return BuildVariant() != Variant::Production; }
    std::string VersionLong() const { return version + "-" + versionLabel; }
    /// "v1.4" and "v1.4.2" of a version such as "v1.4.2"; empty when it isn't written so.
    std::string VersionMajorMinor() const { return VersionNumbers(2); }
    std::string VersionMajorMinorPatch() const { return VersionNumbers(3); }

    /// Raises std::runtime_error with the file's name when it is missing or no JSON object. A value of the
    /// wrong type is reported to the console and left out.
    static BuildSettings Load(const Engine::Assets& assets, Engine::Console& console);

private:
    std::string VersionNumbers(int count) const;
};

} // namespace Tavro
