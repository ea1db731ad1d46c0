#include "core/localisation/BindTexts.h"
#include "core/localisation/LocalizationContext.h"
#include "engine/device/FolderFiles.h"

#include "core/localisation/CatalogueFile.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

namespace Tavro {
namespace {

using Testing::CatalogueFile;

/// A phone with the catalogues that the app ships with, and an empty data folder.
class LocalizationTest : public testing::Test {
protected:
    LocalizationTest() {
        container.Bind<Engine::Assets>().To(assets);
        container.Bind<Engine::Files>().To(files);
        BindTexts(container);
        container.Bind<MissingTranslationsSink>().To(missing);
        Ship("en", {{"Start", "Let's start"}});
        Ship("es", {{"Start", "[b]Empezar[/b]"},
                    {"Hi {0}", "Hola, {0}"},
                    {"{0} of {1}", "{0} de {2}"},
                    {"Broken {0", "Roto {0"}});
    }
    ~LocalizationTest() override { std::filesystem::remove_all(folder); }

    void Ship(const std::string& language, const std::vector<std::pair<std::string, std::string>>& texts) {
        shipped.Write("strings/" + language + ".mo", CatalogueFile(texts));
    }

    std::filesystem::path folder = testing::TempDir() + "localisation-" + std::to_string(getpid());
    Engine::FolderFiles shipped{folder / "assets"};
    Engine::FolderAssets assets{{folder / "assets"}};
    Engine::FolderFiles files{folder / "data"};
    MissingTranslationsSinkImpl missing;
    Engine::Container container;
    Engine::Lifetime lifetime;
};

TEST_F(LocalizationTest, AnswersInTheChosenLanguage) {
    auto& context = *container.Get<LocalizationContext>();
    EXPECT_EQ(context.GetString("Start"), "Let's start");

    context.SetLanguage(std::nullopt);
    EXPECT_EQ(context.uiLanguage.Get(), "es");
    EXPECT_EQ(context.GetString("Start"), "<b>Empezar</b>");
    EXPECT_EQ(context.GetStringRaw("Start"), "[b]Empezar[/b]");
    EXPECT_EQ(context.GetString("Start", true), "Let's start");
    EXPECT_EQ(context.GetString("Hi {0}", 5), "Hola, 5");
    EXPECT_EQ(context.GetString("Hi {0}", true, 5), "Hi 5");
}

TEST_F(LocalizationTest, TellsOfMissingTextsAndShowsTheirSource) {
    auto& context = *container.Get<LocalizationContext>();
    EXPECT_EQ(context.GetString("Hi {0}", "[b]Ann[/b]"), "Hi <b>Ann</b>");
    EXPECT_EQ(context.GetString("Bye[br]"), "Bye\n");
    EXPECT_THAT(missing.Templates(), testing::ElementsAre("Bye[br]", "Hi {0}"));
}

TEST_F(LocalizationTest, ATranslationWithWrongHolesGivesWayToItsSource) {
    auto& context = *container.Get<LocalizationContext>();
    context.uiLanguage.Set("es");
    EXPECT_EQ(context.GetString("{0} of {1}", 1, 2), "1 of 2");
    EXPECT_EQ(context.GetString("Broken {0", 1), "Broken {0");
}

TEST_F(LocalizationTest, ObserversHearOfANewLanguageWithItsTextsInPlace) {
    auto& context = *container.Get<LocalizationContext>();
    std::vector<std::string> heard;
    context.uiLanguage.Subscribe(lifetime,
                                 [&](const std::string&) { heard.push_back(context.GetStringRaw("Start")); });
    context.uiLanguage.Set("es");
    context.uiLanguage.Set("es");
    EXPECT_THAT(heard, testing::ElementsAre("Let's start", "[b]Empezar[/b]"));

    context.uiLanguage.Set("fi"); // there is none: the old texts stay
    EXPECT_THAT(heard, testing::SizeIs(3));
    EXPECT_EQ(heard.back(), "[b]Empezar[/b]");
}

TEST_F(LocalizationTest, PrefersADownloadedCatalogueThatCanBeRead) {
    auto& loader = *container.Get<MoStreamLoader>();
    loader.Save("es", CatalogueFile({{"Start", "Comenzar"}}));
    auto& context = *container.Get<LocalizationContext>();
    context.Reload(UiLanguage::Es419);
    EXPECT_EQ(context.uiLanguage.Get(), "en");
    EXPECT_EQ(context.GetString("Start"), "Comenzar");

    EXPECT_THROW(loader.Save("es", "<html>"), CatalogueError);
    EXPECT_EQ(loader.Load("es").Find("Start"), "Comenzar");

    files.Write("es.mo", "<html>");
    EXPECT_EQ(loader.Load("es").Find("Start"), "[b]Empezar[/b]");
}

TEST_F(LocalizationTest, StartsWithoutAnyCatalogue) {
    shipped.Remove("strings");
    auto& context = *container.Get<LocalizationContext>();
    EXPECT_EQ(context.GetString("Start"), "Start");
    EXPECT_THROW(context.Reload(UiLanguage::Es419), CatalogueError);
}

TEST_F(LocalizationTest, CollectsMissingTextsForTranslators) {
    files.Write("en.json", "[1, 2");
    {
        const auto collector = container.New<MissingTranslationsSinkPlatform>();
        collector->AddTemplate("Say \"hi\"\n\\o/");
        collector->AddTemplate("¡Hola!");
    }
    container.New<MissingTranslationsSinkPlatform>()->AddTemplate("New");
    EXPECT_EQ(files.Read("en.json"), "{\n\"New\": \"New\",\n"
                                     "\"Say \\\"hi\\\"\\u000a\\\\o/\": \"Say \\\"hi\\\"\\u000a\\\\o/\",\n"
                                     "\"¡Hola!\": \"¡Hola!\"\n}\n");
}

} // namespace
} // namespace Tavro
