/*
 * Checks how BuildSettings is read from a JSON asset and what is worked out from its values. The
 * fixture's Load places the text where the loader looks for it, and what the loader reports is
 * read from the device's console. The later tests need no device: they set fields directly and ask
 * for the version numbers or the build variant.
 */
#include "core/settings/BuildSettings.h"
#include "engine/device/TestDevice.h"
#include "engine/reactive/Scheduler.h"

#include <gmock/gmock.h>

using namespace Tavro;
using testing::HasSubstr;
using testing::Not;

namespace {

struct Settings : testing::Test {
    BuildSettings Load(const std::string& json) {
        device.assets.extra["settings/BuildSettings.json"] = json;
        return BuildSettings::Load(device.assets, device.console);
    }
    Engine::Scheduler scheduler{0};
    // The asset folder named here is not meant to exist, so the loader finds just what Load has
    // put in extra. The test for a missing file relies on that.
    Engine::TestDevice device{scheduler, {"no folder"}};
};

} // namespace

TEST_F(Settings, ShowsAllButSecrets) {
    auto settings = Load(R"({"version": "v2.7.1", "versionLabel": "beta", "appsFlyerDevKey": "s3cret",
                             "testAccountPassword": "s3cret"})");
    EXPECT_EQ(settings.VersionLong(), "v2.7.1-beta");
    EXPECT_EQ(settings.studyLanguage, StudyLanguage::EnUS);
    // Secrets are loaded as usual and left out of the console text alone.
    EXPECT_EQ(settings.appsFlyerDevKey, "s3cret");
    auto shown = device.console.Lines().back().text;
    EXPECT_THAT(shown, HasSubstr("BuildSettings: {\n    \"version\": \"v2.7.1\""));
    EXPECT_THAT(shown, Not(HasSubstr("s3cret")));
}

TEST_F(Settings, LeavesOutValuesOfTheWrongType) {
    // A number in place of the version text is reported and skipped. The language 9 is a number
    // but not an accepted language, so the default stays. The bad entries do not stop isDebugMode
    // from being read, and an unknown key does no harm.
    auto settings = Load(R"({"version": 2, "studyLanguage": 9, "isDebugMode": true, "unknown": 1})");
    EXPECT_EQ(settings.version, "");
    EXPECT_EQ(settings.studyLanguage, StudyLanguage::EnUS);
    EXPECT_TRUE(settings.isDebugMode);
    EXPECT_THAT(device.console.Lines().front().text, HasSubstr("version has the wrong type"));
}

TEST_F(Settings, NamesTheFileThatIsMissingOrBroken) {
    // Nothing was placed in the assets yet, so this is the missing file; the array below is valid
    // JSON but not the object the loader needs.
    EXPECT_THROW(BuildSettings::Load(device.assets, device.console), std::runtime_error);
    try {
        Load("[]");
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), HasSubstr("BuildSettings.json"));
    }
}

TEST(BuildSettings, FindsTheVersionsNumbers) {
    struct Case {
        const char* version;
        const char* majorMinor;
        const char* majorMinorPatch;
    };
    // The numbers count from a v that is directly followed by major.minor, wherever it stands:
    // "dev v1.2" gives v1.2, while "1.2.3" has no v and gives nothing. The patch needs digits of
    // its own, so the last dot in "vv1.2." adds none. A suffix such as -rc1 is cut off.
    for (auto& [version, majorMinor, majorMinorPatch] :
         std::initializer_list<Case>{{"v12.0.3", "v12.0", "v12.0.3"},
                                     {"v12.0.34-rc1", "v12.0", "v12.0.34"},
                                     {"dev v1.2", "v1.2", ""},
                                     {"1.2.3", "", ""},
                                     {"v1", "", ""},
                                     {"vv1.2.", "v1.2", ""},
                                     {"", "", ""}}) {
        BuildSettings settings;
        settings.version = version;
        EXPECT_EQ(settings.VersionMajorMinor(), majorMinor) << version;
        EXPECT_EQ(settings.VersionMajorMinorPatch(), majorMinorPatch) << version;
    }
}

TEST(BuildSettings, TheIdentifierDecidesTheVariant) {
    BuildSettings settings;
    // Without an identifier of its own a build counts as Development. The .dev identifier makes it
    // a stage build, and the one without the suffix makes it Production, where the Zendesk token
    // is off.
    EXPECT_EQ(settings.BuildVariant(), BuildSettings::Variant::Development);
    settings.bundleIdentifier = "app.tavro.dev";
    EXPECT_TRUE(settings.IsStageBuild());
    EXPECT_TRUE(settings.IsUsingZendeskJwt());
    settings.bundleIdentifier = "app.tavro";
    EXPECT_EQ(settings.BuildVariant(), BuildSettings::Variant::Production);
    EXPECT_FALSE(settings.IsUsingZendeskJwt());
}
