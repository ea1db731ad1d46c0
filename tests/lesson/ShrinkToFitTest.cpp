/*
 * Checks that the scale and size of a shrunk text depend only on the current text and box. One box
 * is reused for a hundred random texts and compared each time with a new box that has shown
 * nothing before. Both get their size before the same text, then one Advance lays them out.
 */
#include "engine/testing/TestStage.h"
#include "engine/text/Label.h"
#include "lesson/CentredTexts.h"

#include <gtest/gtest.h>

#include <random>

namespace Tavro::UI {
namespace {

struct TextInBox {
    TextInBox(Node& parent, Vec2 size)
        : box(Build(parent).Pin({0.5f, 0.5f}, size).Box()), text(CentredTexts(Build(*box)).Text(Type::h2)) {}
    // The size and scale under test are those of the label's parent, not of the label.
    Rectangle& Column() const { return text->node.Parent()->rect; }

    // Declared before the text, which is built inside it.
    Handle<Node> box;
    Handle<Label> text;
};

std::string RandomText(std::mt19937& random) {
    std::string text;
    for (size_t words = 1 + random() % 60; words > 0; --words)
        text += std::string(1 + random() % 11, 'n') + " ";
    return text;
}

TEST(ShrinkToFit, ForgetsWhatWasShownBefore) {
    Engine::TestStage stage;
    // The fixed seed makes each run go through the same texts and sizes.
    std::mt19937 random(1);
    TextInBox used(stage.Root(), {});
    for (int i = 0; i < 100; ++i) {
        std::string text = RandomText(random);
        // Widths are 200, 250 or 300 and heights 52 or 82. Braces evaluate from left to right, so
        // the width takes its random number first.
        Vec2 size{float(200 + random() % 3 * 50), float(52 + random() % 2 * 30)};
        TextInBox fresh(stage.Root(), size);
        used.box->rect.SetSize(size);
        for (auto* shown : {&used, &fresh})
            shown->text->SetText(text);
        stage.Advance();
        EXPECT_EQ(used.Column().Scale(), fresh.Column().Scale()) << text;
        EXPECT_EQ(used.Column().Size(), fresh.Column().Size()) << text;
        // The height is unscaled, so it has to be multiplied by the scale before it is compared
        // with the box.
        EXPECT_LE(used.Column().Height() * used.Column().Scale().y, size.y) << text;
        fresh.box->Destroy();
    }
}

} // namespace
} // namespace Tavro::UI
