/*
 * Checks when a header laid over a scrolling chat shows its own picture, and how it gives way to
 * the newest bubble. The fixture builds a scroll area holding the original picture, puts the
 * header over its upper end and lets the tests add bubbles, scroll and compare edges. Edges are in
 * root coordinates, where y grows upwards from the centre. Changes take a frame to reach the
 * header, so the stage is advanced before anything is compared.
 */
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "exercises/roleplay/RoleplayBotScrollViewStickyHeader.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

/// A window of 400 on a chat: 200 of text, the picture, and bubbles.
struct StickyHeader : testing::Test {
    static constexpr float height = 78;
    // The picture with its margin ends at 200 + 12 + 60 = 272; less the header's 78 that gives
    // 194.
    static constexpr float pictureToHeader =
        200 + 12 + 60 - height; ///< how far it scrolls until both are level

    StickyHeader() {
        Build view = Build(stage.Root()).At(0, 100, 375, 400).Box();
        Build list = view.Scroll();
        content = list;
        chat = content->GetInParents<ScrollArea>();
        list.Sized(335, 200).Box();
        auto& picture =
            list.Sized(335, 60).Box().Pin({0.5f, 0.5f}, {60, 60}).Add<ImageContainerFetchedWithPlaceholder>();
        list.Sized(335, 12).Box();
        header = Build(stage.Root()).At(0, 100, 375, height).Add<RoleplayBotScrollViewStickyHeader>();
        header->Follow(*chat, picture);
        header->LoadFromUrl("emma.png");
        stage.Advance();
    }
    Node& AddBubble(float bubbleHeight) {
        Node& bubble = Build(*content).Sized(335, bubbleHeight).Fill(Plate::page).node;
        header->SetLowestChatBubble(bubble);
        stage.Advance();
        return bubble;
    }
    void ScrollTo(float offset) {
        // Position 1 is the top and 0 the end. With bubbles of 100 and 1000 the content is 1372
        // high and can move by 972, so an offset of 194 becomes about 0.8. The content has to be
        // higher than 400.
        chat->SetVertical(1 - offset / (content->rect.Height() - 400));
        stage.Advance();
    }
    float TopOf(const Node& node) { return node.rect.BoundsIn(stage.Root().rect).Top(); }
    float LowerEdge() { return header->Picture().rect.BoundsIn(stage.Root().rect).y - 12; }

    // Declared before the handles, so it is destroyed after them.
    ToolkitStage stage;
    Handle<Node> content;
    Handle<ScrollArea> chat;
    Handle<RoleplayBotScrollViewStickyHeader> header;
};

TEST_F(StickyHeader, PinsThePictureFromWhereBothAreLevel) {
    AddBubble(100);
    Node& newest = AddBubble(1000);
    // From the centre 406 up to the top, less 100 and the header's 78: 228.
    float pinnedAt = 812 / 2.f - 100 - height;
    struct Case {
        float scrolled;
        bool isShown;
    };
    for (auto& c : {Case{0, false}, Case{pictureToHeader - 1, false}, Case{pictureToHeader + 1, true},
                    Case{pictureToHeader + 70, true}, Case{pictureToHeader - 1, false}}) {
        ScrollTo(c.scrolled);
        EXPECT_EQ(header->IsShown(), c.isShown) << c.scrolled;
        if (!c.isShown) continue;
        EXPECT_NEAR(LowerEdge(), pinnedAt, 0.1f);
    }
    // 30 further than where the newest bubble meets it
    ScrollTo(pictureToHeader + 100 + 30);
    // The newest bubble begins 100 below the picture and meets the header at 294, so at 324 it has
    // pushed it up by 30.
    EXPECT_NEAR(LowerEdge(), pinnedAt + 30, 0.1f);
    EXPECT_NEAR(LowerEdge(), TopOf(newest), 0.1f);
    // A header that has settled must not go on asking for frames.
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST_F(StickyHeader, NeverCoversABubbleThatGrows) {
    AddBubble(500);
    Node& newest = AddBubble(26);
    chat->SetVertical(0);
    stage.Advance();
    // The chat keeps its end in view before or after the layout: nobody scrolls.
    for (float grown : {100, 200, 300, 400, 500, 600}) {
        // Taken before the new size is set, as the layout replaces the old height.
        float growth = grown - newest.rect.Height();
        auto follow = [&] { content->rect.SetY(content->rect.Position().y + growth); };
        newest.Get<LayoutElement>()->SetMin({335, grown}).SetPreferred({335, grown});
        // Up to 300 the layout comes first, after that the scroll position. A bubble higher than
        // 400 - 78 = 322 reaches the header, so from 400 on it has to move.
        bool before = grown > 300;
        if (before) follow();
        content->RebuildLayout();
        if (!before) follow();
        stage.Advance();
        EXPECT_TRUE(header->IsShown());
        EXPECT_GE(LowerEdge(), TopOf(newest) - 0.1f) << grown;
    }
    newest.Destroy();
    stage.Advance(1);
    EXPECT_NEAR(LowerEdge(), 812 / 2.f - 100 - height, 0.1f);
}

TEST_F(StickyHeader, LooksWhereItStandsWhenItComesBack) {
    AddBubble(1000);
    for (float scrolled : {pictureToHeader + 20, 0.f}) {
        header->node.SetActive(false);
        // Moved while the header is inactive, so it has seen no scrolling: 214 must show it, 0
        // must hide it.
        content->rect.SetY(scrolled);
        header->node.SetActive(true);
        stage.Advance();
        EXPECT_EQ(header->IsShown(), scrolled > 0);
    }
}

} // namespace
} // namespace Tavro::UI
