#include "engine/scene/Factory.h"
#include "engine/text/Label.h"
#include "ui/overlays/PopoverGrammarTip.h"
#include "ui/overlays/PopupGeneric.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

/// A popup and a sheet with a title, a text and a button, on a low display.
class LongTexts : public testing::TestWithParam<bool> {
protected:
    LongTexts() { stage.device.display.screen.Set(ScreenShape::Plain({750, 1334})); }

    Overlay& Show(int words) {
        std::string text;
        for (int i = 0; i < words; ++i)
            text += "palabra ";
        Overlay& overlay = GetParam() ? Popup(text) : Sheet(text);
        stage.Advance(0.5f);
        return overlay;
    }
    Overlay& Popup(const std::string& text) {
        auto& popup = stage.container.Get<Factory<PopupGeneric>>()->Create(stage.Root());
        auto stay = [] {}; // to be shown again
        popup.SetData(
            {.titleText = "TÍTULO", .contentText = text, .buttonText = "Entendido", .onFadedOut = stay});
        popup.Show();
        return popup;
    }
    Overlay& Sheet(const std::string& text) {
        auto& sheet = stage.container.Get<Factory<PopoverGrammarTip>>()->Create(stage.Root());
        sheet.SetData({.tip = Model::Make(Model::Tip{.title = "título", .description = text})});
        sheet.Show();
        return sheet;
    }
    /// Of the title, the text or the button's word, also where it is cut off.
    Engine::Rect Box(const Overlay& overlay, size_t label) {
        return overlay.node.GetInChildren<Label>().at(label)->node.rect.BoundsIn(stage.Root().rect);
    }
    ToolkitStage stage;
};

INSTANTIATE_TEST_SUITE_P(PopupAndSheet, LongTexts, testing::Bool());

TEST_P(LongTexts, ScrollBetweenTitleAndButton) {
    Overlay& overlay = Show(250);
    EXPECT_TRUE(stage.Sees("TÍTULO"));
    EXPECT_LT(Box(overlay, 0).Top(), stage.Root().rect.Box().Top() - 32);
    EXPECT_LT(Box(overlay, 1).y, Box(overlay, 2).y);
    for (int i = 0; i < 6; ++i)
        stage.DragFrom({0, 0}, {0, 280});
    stage.Advance(2);
    EXPECT_GT(Box(overlay, 1).y, Box(overlay, 2).Top());
    stage.Tap("Entendido");

    overlay.Hide();
    stage.Advance(0.5f);
    overlay.Show();
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("TÍTULO")) << "it begins at the top again";
}

TEST_P(LongTexts, ThoseThatFitStandStill) {
    Overlay& overlay = Show(20);
    Engine::Rect before = Box(overlay, 1);
    stage.DragFrom(before.Centre(), {0, 100});
    EXPECT_EQ(Box(overlay, 1), before);
}

} // namespace
} // namespace Tavro::UI
