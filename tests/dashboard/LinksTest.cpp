/*
 * Checks how words in a text become links and how a label with such links follows the language.
 * LinkWords is tested as a plain function from text to markup; LabelClickableLinks is tested on a
 * stage, where a tap on the translated word must run its action and a change of uiLanguage must
 * change the text.
 */
#include "engine/device/TestDevice.h"
#include "engine/text/Label.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/theme/Type.h"
#include "ui/widgets/LabelClickableLinks.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

TEST(LinkWords, FindsWordsOutsideTheMarkup) {
    // The link's number is the word's place in this list. The second string is another spelling to
    // look for, and the third wraps the linked word in place of {0}.
    std::vector<LinkWord> words{{"términos", "terms"}, {"privacidad", "privacy", "<b>{0}</b>"}};
    struct Case {
        const char* text;
        const char* linked;
    };
    for (auto& [text, linked] : {
             // Case is ignored, accented letters included, but the text keeps its own. A
             // placeholder or the second spelling is replaced by the word from the list: "Read the
             // terms" ends in "términos". Words inside a tag stay untouched, and a lone "<"
             // doesn't open one.
             Case{"Lee los TÉRMINOS.", "Lee los <link=\"0\">TÉRMINOS</link>."},
             Case{"Privacidad y términos",
                  "<link=\"1\"><b>Privacidad</b></link> y <link=\"0\">términos</link>"},
             Case{"Términos, términos", "<link=\"0\">Términos</link>, <link=\"0\">términos</link>"},
             Case{"Lee {0} y {1}", "Lee <link=\"0\">términos</link> y <link=\"1\"><b>privacidad</b></link>"},
             Case{"Read the terms", "Read the <link=\"0\">términos</link>"},
             Case{"<style=\"términos\">Nada</style>", "<style=\"términos\">Nada</style>"},
             Case{"1 < 2", "1 < 2"},
             Case{"1 < 2 términos <b>", "1 < 2 <link=\"0\">términos</link> <b>"},
         })
        EXPECT_EQ(LinkWords(text, words), linked);
    // Not a pattern, and not within the link made before.
    EXPECT_EQ(LinkWords("a.c abc", {{"a.c", ""}, {"c", ""}}),
              "<link=\"0\">a.c</link> ab<link=\"1\">c</link>");
}

TEST(LabelClickableLinks, OpensWhatTheWordStandsForInEachLanguage) {
    ToolkitStage stage;
    int opened = 0;
    Node& node = stage.Root().AddChild("Links");
    node.rect.SetSize({300, 60});
    node.Add<Label>("Password", UI::Type::body);
    node.Add<LabelClickableLinks>(std::vector<LabelClickableLinks::LinkInfo>{
        {.word = "Password", .linkedAction = [&] { ++opened; }},
        {.word = "Continue", .linkUrl = "https://tavro.app/help"},
    });
    stage.Advance();
    // The link was declared for the key "Password", yet the learner taps its Spanish translation.
    // After the switch to English the same link must answer to the English word.
    stage.TapWords("Contraseña");
    stage.Advance();
    EXPECT_EQ(opened, 1);
    stage.container.Get<LocalizationContext>()->uiLanguage.Set("en");
    stage.Advance();
    stage.TapWords("Password");
    stage.Advance();
    EXPECT_EQ(opened, 2);
}

TEST(LabelClickableLinks, TakesAKeyThatComesLater) {
    // The key must win whether the label was empty before or held some other text.
    for (const char* before : {"", "Lorem ipsum"}) {
        ToolkitStage stage;
        auto& label = stage.Root().Add<Label>(before, UI::Type::body);
        auto& links = stage.Root().Add<LabelClickableLinks>(
            std::vector<LabelClickableLinks::LinkInfo>{{.word = "Password"}});
        links.UseKey("Password");
        EXPECT_EQ(label.ShownText(), "Contraseña");
        // A blank key doesn't replace the earlier one: the language change that follows still
        // shows "Password" in English.
        links.UseKey(" ");
        stage.container.Get<LocalizationContext>()->uiLanguage.Set("en");
        EXPECT_EQ(label.ShownText(), "Password");
    }
}

TEST(LabelClickableLinks, ABlankKeyLeavesTheLabelAsItIs) {
    ToolkitStage stage;
    auto& label = stage.Root().Add<Label>("Password", UI::Type::body);
    stage.Root().Add<LabelClickableLinks>(std::vector<LabelClickableLinks::LinkInfo>{}, " ");
    // A key would have been translated to "Contraseña" here, so the unchanged text shows that a
    // blank one is not used.
    EXPECT_EQ(label.ShownText(), "Password");
}

} // namespace
} // namespace Tavro::UI
