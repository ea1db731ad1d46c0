/*
 * Puts the questionnaire's text widgets on a stage and checks what can be read and tapped: lists
 * with bullets or numbers, a text with tappable phrases, and a sheet that scrolls and closes. The
 * fixture offers one page column, to which the lists and the linked text are added, while the
 * sheet goes straight onto the stage's root.
 */
#include "onboarding/widgets/PopoverQuestionnaire.h"
#include "onboarding/widgets/QuestionnaireTextListContainer.h"
#include "onboarding/widgets/QuestionnaireTextWithLinks.h"
#include "ui/pages/PageColumn.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using Model::Make;
using testing::ElementsAre;

struct TextBlocks : testing::Test {
    std::vector<std::string> Texts() {
        std::vector<std::string> texts;
        for (auto& thing : stage.Things())
            if (!thing.text.empty()) texts.push_back(thing.text);
        return texts;
    }

    ToolkitStage stage;
    // Has to be declared after stage, since members are initialised in order and this one is built
    // on the stage's root.
    PageColumn page{Build(stage.Root()).At(20, 100, Space::cardWidth, 0).Column()};
};

TEST_F(TextBlocks, ListsHaveBulletsOrTheNumbersTheyAreGiven) {
    auto hidden = Make(Model::QuestionnaireRequirement{});
    // Two of the four entries remain: the null one is skipped, and number 4 fails
    // checkRequirements, which accepts only items without a requirement. The others keep their
    // numbers 3 and 7 and aren't counted anew.
    Model::List<Model::Ref<Model::QuestionnaireListItem>> items{
        Make(Model::QuestionnaireListItem{.number = 3, .title = "Escucha", .text = "la frase"}),
        nullptr,
        Make(Model::QuestionnaireListItem{
            .number = 4, .text = "lo que no es para ti", .requirements = hidden}),
        Make(Model::QuestionnaireListItem{.number = 7, .text = "y repite"}),
    };
    for (auto* type : {"normal", "number", "another"}) {
        auto& list = page.Add<QuestionnaireTextListContainer>(
            {.listItems = items,
             .listType = type,
             .checkRequirements = [](auto& requirement) { return !requirement; },
             .replaceTags =
                 [](const Model::Text& text) {
                     return text == "<strong>Escucha</strong>" ? "<b>Escucha</b>" : *text;
                 }});
        stage.Advance();
        if (std::string(type) == "number")
            EXPECT_THAT(Texts(), ElementsAre("3.", "Escucha\nla frase", "7.", "y repite"));
        else
            EXPECT_THAT(Texts(), ElementsAre("Escucha\nla frase", "y repite"));
        // Texts() reads the whole stage, so a list left standing would turn up in the result for
        // the next type.
        list.node.Destroy();
    }
}

TEST_F(TextBlocks, EachPhraseLeadsToItsOwnPlace) {
    std::string went;
    // The first phrase is found although its case differs. The bold word and the link already in
    // the text have no entry in links, so tapping them adds nothing, and the bare less-than sign
    // must not be taken for a tag.
    page.Add<QuestionnaireTextWithLinks>(
        {.text = "Cómo funciona. 3 < 4: <b>lee</b> o pregunta. <link=\"7\">Ajeno</link>",
         .links = {{"cómo funciona", [&] { went += "a"; }}, {"pregunta", [&] { went += "b"; }}, {"", {}}}});
    stage.Advance();
    for (auto* words : {"Cómo funciona", "pregunta", "lee", "Ajeno"})
        stage.TapWords(words);
    stage.Advance();
    EXPECT_EQ(went, "ab");
}

TEST_F(TextBlocks, TheSheetScrollsAndCloses) {
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    auto& sheet = Build(stage.Root()).Add<PopoverQuestionnaire>();
    // The second round fills and opens the same sheet after the first has scrolled it down. The
    // last line must be out of sight again, so the sheet has to start at its top.
    for (int fillings : {1, 2}) {
        sheet.SetData(
            {.modal = Make(Model::QuestionnaireContentsGuaranteeOptionsModal{.title = "Garantía <1>"}),
             .createContents = [](Node& parent, auto&) {
                 for (int line = 1; line <= 20; ++line) {
                     PageColumn(parent).Gap(28);
                     PageColumn(parent).Text("Line", "Línea " + std::to_string(line), Type::body);
                 }
             }});
        EXPECT_FALSE(stage.Sees("Entendido")) << "filling " << fillings;
        sheet.Show();
        stage.Advance(0.5f);
        EXPECT_TRUE(stage.Sees("Garantía <1>"));
        EXPECT_FALSE(stage.Sees("Línea 20"));
        for (int drag = 0; drag < 4; ++drag)
            stage.DragFrom({0, 0}, {0, 250});
        stage.Advance(1);
        EXPECT_TRUE(stage.Sees("Línea 20"));
        if (fillings == 1)
            stage.Tap("Entendido");
        else
            stage.TapAt({0, 320}); // on the page behind it
        stage.Advance(0.5f);
        EXPECT_FALSE(sheet.IsShown());
    }
}

} // namespace
} // namespace Tavro::UI
