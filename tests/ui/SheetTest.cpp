/*
 * Drives popovers that slide up from the display's lower edge, and checks what a user would see
 * and which callbacks run. A test makes a sheet through the container's factory, gives it data,
 * shows or hides it and then advances the stage's clock, which is what moves a slide along. Texts,
 * taps and the question whether another frame is needed go to the stage, not to the sheet.
 */
#include "engine/scene/Factory.h"
#include "engine/text/Label.h"
#include "ui/overlays/PopoverErrorMessage.h"
#include "ui/overlays/PopoverGrammarTip.h"
#include "ui/overlays/PopoverSelectLanguage.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

template<class P>
P& Make(ToolkitStage& stage, Node& parent) {
    return stage.container.Get<Factory<P>>()->Create(parent);
}

Model::Ref<Model::Tip> Tip(const char* title, const char* example, const char* description) {
    Model::Tip tip;
    tip.title = title;
    tip.example = example;
    tip.description = description;
    return Model::Make(tip);
}

/// How much of a sheet is above the display's lower edge.
float Visible(ToolkitStage& stage, const Popover& sheet) {
    // Both values are in the root's coordinates, where y grows upwards: 0 means that the content
    // lies wholly below the edge.
    return sheet.node.FindChild("Content")->rect.BoundsIn(stage.Root().rect).Top() -
           stage.Root().rect.Box().y;
}

TEST(Sheet, SlidesFromTheDisplaysEdge) {
    ToolkitStage stage;
    Node& part = stage.Root().AddChild("Part"); // ends 100 above the display's edge
    part.rect.Fill({0, 0, 0, 100});
    auto& sheet = Make<PopoverGrammarTip>(stage, part);
    std::string told;
    sheet.SetData({.tip = Tip("", "Hi", ""),
                   .onFadedIn = [&] { told += "in "; },
                   .onFadedOut = [&] { told += "out "; }});
    // Hiding by force reports its end too, so "out " is told before the sheet was ever shown.
    sheet.ForceHide();
    stage.Advance();
    EXPECT_EQ(told, "out ");

    sheet.Show();
    float height = sheet.node.FindChild("Content")->rect.Height();
    EXPECT_NEAR(Visible(stage, sheet), 0, 0.01f);
    stage.Advance();
    EXPECT_LT(Visible(stage, sheet), height / 2); // no jump
    stage.Advance(0.25f);
    EXPECT_EQ(told, "out in ");
    // At rest the lowest 20 of the content stay below the display's edge, so the visible part is
    // its height less 20.
    EXPECT_FLOAT_EQ(Visible(stage, sheet), height - 20);
    EXPECT_EQ(sheet.node.GetInChildren<Dimmer>()[0]->Alpha(), 0.5f);

    sheet.Hide();
    stage.Advance(0.1f);
    // Turning back after 0.1 seconds cancels the hiding: it tells no "out ", only a second "in "
    // once the sheet is up again.
    sheet.Show();
    stage.Advance(0.5f);
    EXPECT_EQ(told, "out in in ");
    sheet.Hide();
    stage.Advance(0.5f);
    EXPECT_EQ(told, "out in in out ");
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST(Sheet, ATapOutsideClosesItWithAndWithoutDimmer) {
    for (bool dimmer : {false, true}) {
        ToolkitStage stage;
        auto& sheet = Make<PopoverErrorMessage>(stage, stage.Root());
        int closed = 0, retried = 0;
        auto retry = [&] { ++retried; };
        sheet.SetData({.title = "Sin conexión",
                       .buttonText = "Reintentar",
                       .buttonAction = retry,
                       .onClose = [&] { ++closed; },
                       .showDimmer = dimmer});
        sheet.ForceShow();
        stage.Advance();
        EXPECT_EQ(sheet.node.GetInChildren<Dimmer>().size(), dimmer ? 1u : 0u);
        stage.Tap("Reintentar");
        EXPECT_EQ(closed, 0);
        // Positions count from the display's middle, so this tap lands 300 above it, outside the
        // sheet.
        stage.TapAt({0, 300});
        EXPECT_EQ(closed, 1);
        EXPECT_EQ(retried, 1);

        sheet.Hide();
        stage.Advance(0.5f);
        sheet.Show();
        // at(0) must find a dimmer even in the round that had none after ForceShow. It starts
        // clear and fades to 0.5.
        EXPECT_EQ(sheet.node.GetInChildren<Dimmer>().at(0)->Alpha(), 0);
        stage.Advance(0.5f);
        EXPECT_EQ(sheet.node.GetInChildren<Dimmer>().at(0)->Alpha(), 0.5f);
    }
}

TEST(GrammarTip, ShowsItsTexts) {
    struct Case {
        const char *title, *example, *description;
        std::string shownTitle, shownText;
    };
    // Titles appear in capitals except inside casesensitive, and an empty one gives way to a
    // default heading. A blank line joins example and description only if both have text.
    for (auto& c :
         {Case{"Use [casesensitive]eBook[/casesensitive] now", "An eBook.", "", "USE eBook NOW", "An eBook."},
          Case{"", "One", "Two", "CONSEJO DE GRAMÁTICA", "One\n\nTwo"},
          Case{"a", "", "Only [semi]this[/semi]", "A", "Only this"}}) {
        ToolkitStage stage;
        auto& sheet = Make<PopoverGrammarTip>(stage, stage.Root());
        sheet.SetData({.tip = Tip(c.title, c.example, c.description)});
        sheet.Show();
        stage.Advance(0.5f);
        EXPECT_TRUE(stage.Sees(c.shownTitle)) << stage.Describe();
        EXPECT_TRUE(stage.Sees(c.shownText)) << stage.Describe();
    }
}

TEST(GrammarTip, LeavesWithItsExercise) {
    ToolkitStage stage;
    // A Handle can still be asked after the sheet has destroyed itself, where a reference would
    // dangle.
    Handle<PopoverGrammarTip> sheet = Make<PopoverGrammarTip>(stage, stage.Root());
    sheet->SetData({.tip = Tip("a", "b", "c")});
    sheet->Show();
    stage.Advance(0.1f);
    sheet->SlideOut();
    stage.Advance(0.4f);
    EXPECT_FALSE(sheet);
}

TEST(SelectLanguage, TellsThePresentOneAtOnce) {
    ToolkitStage stage;
    auto& sheet = Make<PopoverSelectLanguage>(stage, stage.Root());
    std::string codes;
    sheet.SetData({.onChangeLanguage = [&](const std::string& code) { codes += code + " "; }});
    sheet.Show();
    stage.Advance(0.5f);
    stage.Tap("Inglés");
    stage.Tap("Español");
    // The first "es " came before any tap; the taps added the other two.
    EXPECT_EQ(codes, "es en es ");
}

} // namespace
} // namespace Tavro::UI
