/*
 * Tests the widget that lays out a reading text, by itself and without the exercise around it. A
 * test passes in blocks, lets a second go by and then reads back the labels, their boxes or the
 * picture's size. The same widget is filled repeatedly, so each filling has to replace the one
 * before.
 */
#include "exercises/comprehension/ReadingText.h"

#include "ReadingItem.h"
#include "engine/draw/Picture.h"
#include "media/testing/MediaStage.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

struct ReadingTextTest : testing::Test {
    ReadingTextTest() {
        // Any request gets the same picture file, so differences in the sizes measured below come
        // from the blocks and not from the download.
        stage.device.http.otherwise = [this](auto&) {
            return Engine::HttpResponse{.status = 200,
                                        .body = PictureFile(stage.device.assets, "course-market")};
        };
    }
    void Show(Model::List<Model::Ref<SessionItemReadingComprehensionTextBlock>> blocks) {
        text.SetText(Make(
            Model::SessionItemReadingComprehensionText{.heading = "Heading", .blocks = std::move(blocks)}));
        stage.Advance(1);
    }
    std::vector<std::string> Lines() {
        std::vector<std::string> lines;
        for (auto* label : text.node.GetInChildren<Label>())
            lines.push_back(label->ShownText());
        return lines;
    }
    /// Where this text stands.
    Engine::Rect Box(const char* line) {
        // Takes the first label with exactly this text, measured relative to the text widget. A
        // missing line throws, which fails the test instead of comparing an empty box.
        for (auto* label : text.node.GetInChildren<Label>())
            if (label->ShownText() == line) return label->node.rect.BoundsIn(text.node.rect);
        throw std::logic_error(line);
    }
    Engine::Vec2 PictureSize() {
        return text.node.GetInChildren<ImageContainerFetched>().at(0)->node.rect.Size();
    }

    MediaStage stage;
    // Built from the stage's root, so it has to be declared after the stage.
    ReadingText& text = Build(stage.Root()).Inset({}).Add<ReadingText>();
};

TEST_F(ReadingTextTest, BlocksStandInTheirOrder) {
    // Covers what is left out: words outside a tag, a null block, a block without a type and a
    // blank caption. Angle brackets are plain text, [br] becomes a line break, and list numbers
    // are labels of their own.
    Show({Script("[sub-heading]First[/sub-heading] lost [p]1 < 2 and <b>[br][b]bold[/b][/p]"
                 "[num-list][item]one[/item][item]two[/item][/num-list]"),
          nullptr, Make(SessionItemReadingComprehensionTextBlock{.script = "[p]of no kind[/p]"}),
          PictureBlock(100, 50, "A picture"), PictureBlock(100, 50, " "),
          Script("[bullet-list][item][i]round[/i][/item][/bullet-list][background]Boxed[/background]")});
    EXPECT_THAT(Lines(), ElementsAre("Heading", "First", "1 < 2 and <b>\nbold", "1.", "one", "2.", "two",
                                     "A picture", "round", "Boxed"));
    Show({Script("[p]Another text[/p]")});
    EXPECT_THAT(Lines(), ElementsAre("Heading", "Another text"));
}

TEST_F(ReadingTextTest, BoxesKeepTheirDistanceAndTheTextItsEdge) {
    Show({Script("[background]One[/background][background]Two[/background][p]After[/p]")});
    constexpr float margins = 16, gap = 20;
    // The y axis points up, so y is a box's lower edge. Between two boxed texts lie both inner
    // margins and the gap, 16 + 20 + 16 = 52. Plain text has no margin of its own, which leaves
    // 36.
    EXPECT_EQ(Box("One").y - Box("Two").Top(), margins + gap + margins);
    EXPECT_EQ(Box("Two").y - Box("After").Top(), margins + gap);
    EXPECT_EQ(Box("One").x, Box("After").x);
}

TEST_F(ReadingTextTest, PicturesAreNeverWiderThanTheText) {
    struct Case {
        int width, height;
        Engine::Vec2 shown;
    };
    // The text is 311 wide. Wider pictures shrink in proportion, so 3110 by 100 becomes 311 by 10,
    // while 200 by 300 keeps its size. A height of 0 gives no proportion, and 400 to 210 is used
    // instead, about 163.3 high.
    for (auto& [width, height, shown] :
         {Case{622, 326, {311, 163}}, Case{200, 300, {200, 300}}, Case{3110, 100, {311, 10}},
          Case{311, 0, {311, 311 * 210 / 400.f}}}) {
        Show({PictureBlock(width, height, "")});
        EXPECT_NEAR(PictureSize().x, shown.x, 0.01) << width;
        EXPECT_NEAR(PictureSize().y, shown.y, 0.01) << width;
    }
}

} // namespace
} // namespace Tavro::UI
