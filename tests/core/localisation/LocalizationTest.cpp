/*
 * Checks the way of a translated text from catalogue to label. The fixture puts small English and
 * Spanish catalogues among the app's assets, and the localization context, made on first use,
 * answers from them. Other tests save downloaded catalogues, which come before the shipped ones,
 * fetch one over simulated HTTP, or collect the texts that have no translation. A test that needs
 * other files must set them up before it asks for the context.
 */
#include "core/localisation/BindTexts.h"
#include "core/localisation/LocalizationFetcher.h"
#include "core/localisation/LocalizeBehaviour.h"
#include "engine/testing/TestStage.h"
#include "engine/text/Markup.h"

#include "core/localisation/CatalogueFile.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Tavro {
namespace {

using Testing::CatalogueFile;

/// A phone with the catalogues that the app ships with, and an empty data folder.
class LocalizationTest : public testing::Test {
protected:
    LocalizationTest() {
        Ship("en", {{"Start", "Let's start"}});
        Ship("es", {{"Start", "[b]Empezar[/b]"},
                    {"Hi {0}", "Hola, {0}"},
                    {"{0} of {1}", "{0} de {2}"},
                    {"Broken {0", "Roto {0"}});
        BindTexts(stage.container);
        // The context has to report to this very object, because the tests read the missing texts
        // from it.
        stage.container.Bind<MissingTranslationsSink>().To(missing);
    }

    void Ship(const std::string& language, const std::vector<std::pair<std::string, std::string>>& texts) {
        stage.device.assets.extra["strings/" + language + ".mo"] = CatalogueFile(texts);
    }

    // Declared before the stage, and so destroyed after it, because the stage's container refers
    // to it.
    MissingTranslationsSinkImpl missing;
    Engine::TestStage stage{{"no folder"}};
    // These two are references into the stage and must be declared after it.
    Engine::Container& container = stage.container;
    Engine::Files& files = stage.device.files;
    Engine::Lifetime lifetime;
};

TEST_F(LocalizationTest, AnswersInTheChosenLanguage) {
    auto& context = *container.Get<LocalizationContext>();
    EXPECT_EQ(context.GetString("Start"), "Let's start");

    // Without a chosen language the context takes Spanish here.
    context.SetLanguage(std::nullopt);
    EXPECT_EQ(context.uiLanguage.Get(), "es");
    EXPECT_EQ(context.GetString("Start"), "<b>Empezar</b>");
    EXPECT_EQ(context.GetStringRaw("Start"), "[b]Empezar[/b]");
    // The flag asks for the English text whatever the language is. "Hi {0}" isn't in the English
    // catalogue, so there the source itself is filled in.
    EXPECT_EQ(context.GetString("Start", true), "Let's start");
    EXPECT_EQ(context.GetString("Hi {0}", 5), "Hola, 5");
    EXPECT_EQ(context.GetString("Hi {0}", true, 5), "Hi 5");
}

TEST_F(LocalizationTest, TellsOfMissingTextsAndShowsTheirSource) {
    auto& context = *container.Get<LocalizationContext>();
    // Tags in an argument take effect just like those of the text; the next test shows how to
    // prevent that.
    EXPECT_EQ(context.GetString("Hi {0}", "[b]Ann[/b]"), "Hi <b>Ann</b>");
    EXPECT_EQ(context.GetString("Bye[br]"), "Bye\n");
    EXPECT_EQ(context.GetString(""), "");
    // The empty text isn't reported. The others come sorted, not in the order they were asked for,
    // and with their holes unfilled.
    EXPECT_THAT(missing.Take(), testing::ElementsAre("Bye[br]", "Hi {0}"));
}

TEST_F(LocalizationTest, NamesAreShownAsTheyAre) {
    auto& context = *container.Get<LocalizationContext>();
    // The name has tags of both kinds, square and angle. Escaped, it has to come through the
    // formatting and the label unchanged.
    const std::string name = "[b]Ann[br]<i>";
    const auto& label =
        stage.Root().Add<Engine::Label>(context.GetString("Hi {0}", Engine::EscapeMarkup(name)));
    EXPECT_EQ(label.ShownText(), "Hi " + name);
}

TEST_F(LocalizationTest, ATranslationWithWrongHolesGivesWayToItsSource) {
    auto& context = *container.Get<LocalizationContext>();
    context.uiLanguage.Set("es");
    // The Spanish text asks for {2}, but two arguments only fill {0} and {1}, so the source is
    // used.
    EXPECT_EQ(context.GetString("{0} of {1}", 1, 2), "1 of 2");
    // Here the source can't be formatted either, and it is shown as it stands.
    EXPECT_EQ(context.GetString("Broken {0", 1), "Broken {0");
}

TEST_F(LocalizationTest, ObserversHearOfANewLanguageWithItsTextsInPlace) {
    auto& context = *container.Get<LocalizationContext>();
    std::vector<std::string> heard;
    context.uiLanguage.Subscribe(lifetime,
                                 [&](const std::string&) { heard.push_back(context.GetStringRaw("Start")); });
    // Subscribing already gave the first entry. Setting the same language twice tells observers
    // once, and by then the new texts can be read from inside the callback.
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
    // Reload changes the texts but leaves uiLanguage alone, so the context still says "en" while
    // it answers in Spanish.
    context.Reload(UiLanguage::Es419);
    EXPECT_EQ(context.uiLanguage.Get(), "en");
    EXPECT_EQ(context.GetString("Start"), "Comenzar");

    // A damaged download is refused before it replaces the stored file, so the earlier one can
    // still be loaded.
    EXPECT_THROW(loader.Save("es", "<html>"), CatalogueError);
    EXPECT_EQ(loader.Load("es").Find("Start"), "Comenzar");

    // Written past Save, the damaged file does get into the folder; loading then falls back to the
    // shipped catalogue.
    files.Write("es.mo", "<html>");
    EXPECT_EQ(loader.Load("es").Find("Start"), "[b]Empezar[/b]");
}

TEST_F(LocalizationTest, WritesOnlyANewCatalogue) {
    auto& loader = *container.Get<MoStreamLoader>();
    auto catalogue = CatalogueFile({{"Start", "Comenzar"}});
    loader.Save("es", catalogue);
    std::filesystem::path file = files.Path("es.mo");
    std::filesystem::create_hard_link(file, files.Path("same")); // another file would take the name alone
    loader.Save("es", catalogue);
    // Both names still lead to one file. Had the second save put a new file in place, es.mo would
    // count 1.
    EXPECT_EQ(std::filesystem::hard_link_count(file), 2u);
    loader.Save("es", CatalogueFile({{"Start", "Empezar"}}));
    EXPECT_EQ(loader.Load("es").Find("Start"), "Empezar");
}

TEST_F(LocalizationTest, StartsWithoutAnyCatalogue) {
    stage.device.assets.extra.clear();
    auto& context = *container.Get<LocalizationContext>();
    // The context can be made without catalogues and shows sources, whereas an explicit Reload
    // throws.
    EXPECT_EQ(context.GetString("Start"), "Start");
    EXPECT_THROW(context.Reload(UiLanguage::Es419), CatalogueError);
}

TEST_F(LocalizationTest, DownloadsACatalogue) {
    const LocalizationFetcher& fetcher = *container.Get<LocalizationFetcher>();
    const auto fetched = [&](Engine::HttpResponse response, double delay = 0) {
        stage.device.http.Next("/es.mo", std::move(response), delay);
        Engine::Outcome<std::string> outcome;
        fetcher.GetLocalization("https://content.example/es.mo", 5)
            .Subscribe(lifetime, [&](Engine::Outcome<std::string> result) { outcome = std::move(result); });
        // Six seconds go past the limit of five given above, so an answer that takes ten has
        // already become an error. It also means the outcome is settled before this function
        // returns, which matters because the callback writes to a local variable.
        stage.Advance(6);
        return outcome;
    };
    EXPECT_EQ(fetched({.status = 200, .body = "bytes"}).value, "bytes");
    EXPECT_TRUE(fetched({.status = 404, .body = "<html>"}).error);
    EXPECT_TRUE(fetched({.status = 200, .body = "late"}, 10).error);
}

TEST_F(LocalizationTest, LabelsTranslateThemselves) {
    const auto& context = container.Get<LocalizationContext>();
    // The behaviour's type travels in as a type_identity value, since a lambda's template
    // parameters are awkward to name in a call. The label is added first, so that the behaviour
    // finds it on its node.
    const auto add = [&]<class... Arguments>(auto behaviour, const char* text, Arguments... arguments) {
        auto& node = stage.Root().AddChild(text);
        auto& label = node.Add<Engine::Label>(text);
        node.Add<typename decltype(behaviour)::type>(arguments...);
        return &label;
    };
    const std::type_identity<LocalizeBehaviour> plain;
    const auto* own = add(plain, "Start");
    // With a key given, the label's own text is only a placeholder and isn't translated.
    const auto* keyed = add(plain, "Lorem ipsum", "Start");
    const auto* framed = add(std::type_identity<LocalizeAdvancedBehaviour>(), "Start", "(", ")");
    EXPECT_EQ(own->ShownText(), "Let's start");

    context->SetLanguage(UiLanguage::Es419);
    EXPECT_EQ(own->ShownText(), "Empezar");
    EXPECT_EQ(keyed->ShownText(), "Empezar");
    EXPECT_EQ(framed->ShownText(), "(Empezar)");
    context->uiLanguage.Set("en");
    // Going back works because the behaviour remembers the source "Start"; it doesn't look up the
    // "Empezar" that is on display.
    EXPECT_EQ(own->ShownText(), "Let's start");
}

TEST_F(LocalizationTest, CollectsMissingTextsForTranslators) {
    // This is no complete JSON. The collector has to start afresh from it rather than fail.
    files.Write("en.json", "[1, 2");
    {
        const auto collector = container.New<MissingTranslationsSinkPlatform>();
        collector->AddTemplate("Say \"hi\"\n\\o/");
        collector->AddTemplate("¡Hola!");
    }
    // A second collector keeps what the first one stored and adds to it. The result is sorted by
    // bytes, so "¡Hola!" comes last, and each text stands as its own translation.
    container.New<MissingTranslationsSinkPlatform>()->AddTemplate("New");
    EXPECT_EQ(files.Read("en.json"), "{\n\"New\": \"New\",\n"
                                     "\"Say \\\"hi\\\"\\n\\\\o/\": \"Say \\\"hi\\\"\\n\\\\o/\",\n"
                                     "\"¡Hola!\": \"¡Hola!\"\n}\n");
}

} // namespace
} // namespace Tavro
