/*
 * Builds small screens of labels on a test stage and saves them as pictures, with a few checks on
 * the text that is shown. The fixture binds the device and text services into the stage's
 * container and gives the root a white ground. Tests add columns of labels and then call Shoot,
 * which moves the stage on before taking the picture. One test shows tags, Markdown and marked
 * answers; the other shows the same screen before and after a change of language.
 */
#include "core/localisation/BindTexts.h"
#include "core/localisation/LocalizeBehaviour.h"
#include "core/text/MarkdownReplacer.h"
#include "core/text/StringCheckedData.h"
#include "core/text/TextUtilities.h"
#include "engine/device/BindDevice.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LinearGroup.h"
#include "engine/testing/TestStage.h"

#include "core/localisation/CatalogueFile.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

using namespace Engine;

constexpr auto ink = Colour::Hex(0x050505), slate = Colour::Hex(0x646774), blue = Colour::Hex(0x007AFF),
               sky = Colour::Hex(0xE0EFFF);

/// Draws pictures for people to look at. What they should look like is kept in tests/core/pictures.
class TextPicturesTest : public testing::Test {
protected:
    TextPicturesTest() {
        BindDevice(stage.container, stage.device.ports);
        BindTexts(stage.container);
        stage.Root().Add<Shape>(Colours::white);
    }

    Node& AddColumn(float x, float y, float width, bool filled = false) {
        Node& column = stage.Root().AddChild("Column");
        column.rect.SetInset(Axis::Horizontal, x, width);
        // The height is what remains down to 812, so a column at 350 is 462 high.
        column.rect.SetInset(Axis::Vertical, y, 812 - y);
        // With filled set, children are stretched to the column's width; the localised screen uses
        // this for its button.
        column.Add<VerticalGroup>(LinearStyle{.spacing = 6, .expandWidth = filled});
        return column;
    }

    void Shoot(const std::string& name) {
        // Moves the stage on first, so that changes made since the last step are in the picture.
        stage.Advance();
        stage.Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" / name);
    }

    TestStage stage;
};

TEST_F(TextPicturesTest, TagsMarkdownAndMarkedAnswers) {
    const TagReplacer tags;
    const TextStyle body{.size = 16, .lineHeight = 24, .colour = slate};
    Node* columns[] = {&AddColumn(24, 56, 160), &AddColumn(200, 56, 160)};
    int count = 0;
    // Takes its samples from the table itself, so a tag added there appears in the picture without
    // a change here.
    for (const auto& [placeholder, replacement] : TagTables::standard) {
        // Closing tags are added below with their opening ones, and [br] has no closing tag; it
        // gets a label of its own further down.
        if (placeholder.starts_with("[/") || placeholder == "[br]") continue;
        // Cuts off the two brackets: "[blue]" gives "blue", and the line becomes "I
        // [blue]blue[/blue] it".
        const std::string name(placeholder.substr(1, placeholder.size() - 2));
        const auto text = tags.Replace("I " + std::string(placeholder) + name + "[/" + name + "] it");
        // The running count sends labels to the left and right columns in turn.
        auto& label = columns[count++ % 2]->AddChild(name).Add<Label>(text, body);
        // Compares the text without its markup, so a tag the label cannot read would show up here
        // as stray characters.
        EXPECT_EQ(label.ShownText(), "I " + name + " it");
    }

    Node& below = AddColumn(24, 350, 327);
    below.AddChild("Break").Add<Label>(tags.Replace("One line[br]and the next"), body);
    below.AddChild("Markdown")
        .Add<Label>(
            MarkdownReplacer::ReplaceMarkdown("**Well done!** You used --went-- *gone* -- ***perfect***."),
            body);

    // What was typed, then what was wanted. The pairs mix lost letters, missing accents, wrong
    // case, doubled spaces and a space inside a word. The last one has a bare < that opens no tag,
    // and an emoji.
    const std::pair<const char*, const char*> answers[] = {
        {"Helo wrld", "Hello world"},         {"cafe", "Café"},
        {"Cafe con  lehe", "Café con leche"}, {"good  morni ng", "Good morning"},
        {"I <3 dogz 😀", "I <3 dogs 😀"},
    };
    for (const auto& [typed, target] : answers) {
        const auto marked =
            TextUtilities::GetMistakeHighlightedTextWithCasingAccentInDifferentColor({typed, target});
        Node& plate = below.AddChild("Answer");
        plate.Add<Shape>(sky, Corners::All(10));
        auto& label = plate.Add<Label>(
            marked.text, TextStyle{.size = 22, .lineHeight = 30, .weight = 600, .colour = blue});
        label.SetSprites({TextSprite{.width = 0.5f, .height = 0.1f, .rise = -0.1f}});
        label.SetMargins({8, 4, 8, 4});
    }
    Shoot("texts.png");
}

TEST_F(TextPicturesTest, ScreenInBothLanguages) {
    // The catalogue is looked up by the English text, tags included, so these keys have to match
    // the labels below to the letter. A label that differs would stay English after the switch.
    stage.device.assets.extra["strings/es.mo"] = Testing::CatalogueFile({
        {"Nice to see you again!", "¡Qué bueno verte de nuevo!"},
        {"Your next lesson takes [blue]five minutes[/blue].",
         "Tu próxima lección dura [blue]cinco minutos[/blue]."},
        {"Continue", "Continuar"},
    });
    Node& column = AddColumn(32, 180, 311, true);
    const auto add = [&](const char* text, const TextStyle& style, BoxStyle plate = {}, float margin = 4) {
        Node& node = column.AddChild("Text");
        node.Add<Shape>(plate);
        node.Add<Label>(text, style).SetMargins({0, margin, 0, margin});
        // Ties the label to the current language; the switch below relies on it, as the nodes are
        // not built again.
        node.Add<LocalizeBehaviour>();
    };
    add("Nice to see you again!", {.size = 28, .lineHeight = 35, .weight = 600, .colour = ink});
    add("Your next lesson takes [blue]five minutes[/blue].", {.size = 16, .lineHeight = 24, .colour = slate});
    add("Continue",
        {.size = 17, .lineHeight = 22, .weight = 600, .colour = Colours::white, .align = TextAlign::Centre},
        {.fill = blue, .corners = Corners::Round()}, 15);

    Shoot("screen-english.png");
    EXPECT_TRUE(stage.Sees("Continue"));
    // Changes the language while the screen stands. The next Shoot moves the stage on, so the
    // checks after it see the translated labels.
    stage.container.Get<LocalizationContext>()->SetLanguage(UiLanguage::Es419);
    Shoot("screen-spanish.png");
    EXPECT_TRUE(stage.Sees("Continuar"));
    // The old text has to be gone, not merely joined by the new one.
    EXPECT_FALSE(stage.Sees("Continue"));
}

} // namespace
} // namespace Tavro
