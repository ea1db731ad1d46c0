/*
 * Checks drawing from painter calls to finished pixels. A Painter records shapes, text and images
 * under a stack of transforms, masks, clips and alphas; the Compositor takes the finished list,
 * works out which boxes differ from the last one and redraws them. Screen bundles this, so a test
 * can compare single pixels, changed boxes or whole pictures. The image tests deal with the
 * bitmaps behind the drawings: threads that ask at once, and how long a scaled drawing is kept.
 */
#include "engine/draw/BitmapTable.h"
#include "engine/draw/Compositor.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Painter.h"
#include "engine/text/TextLayout.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <functional>
#include <set>
#include <thread>

using namespace Engine;

namespace {

constexpr int side = 100;

/// A small screen, one pixel to a unit.
struct Screen {
    Compositor compositor{side, side};

    // Records `draw` into a new painter, hands the list over and returns the boxes that Refresh
    // redrew, none if the picture stayed the same. The compositor lives on between calls, so each
    // call is compared with the one before.
    std::vector<PixelBox> Show(const std::function<void(Painter&)>& draw) {
        Painter painter({0, 0, side, side}, 1);
        draw(painter);
        compositor.Show(painter.Take());
        return compositor.Refresh();
    }
    /// `y` points up, as everywhere above the compositor.
    uint32_t At(int x, int y) {
        // Row 0 of the memory is the top one, so y = 0 reads row 99. Stride counts bytes and a
        // pixel has four; the mask drops the alpha.
        return compositor.Pixels()[(side - 1 - y) * (compositor.Stride() / 4) + x] & 0xFFFFFF;
    }
    std::vector<uint32_t> All() {
        std::vector<uint32_t> pixels;
        for (int y = 0; y < side; ++y)
            for (int x = 0; x < side; ++x)
                pixels.push_back(At(x, y));
        return pixels;
    }
};

const Colour red = Colour::Hex(0xFF0000);
const Colour blue = Colour::Hex(0x0000FF);

} // namespace

TEST(Draw, PutsShapesWhereTheyBelong) {
    Screen screen;
    screen.Show([](Painter& p) {
        p.Box({10, 20, 30, 10}, red);
        p.Box({50, 50, 40, 40}, blue, {.topLeft = 20});
        // The factor on the right applies first: the box at (0, 30) doubles to 20 by 20 at (0,
        // 60), then moves to x 10 to 29, y 60 to 79, whose outermost pixels are checked below.
        p.PushTransform(Transform::Move({10, 0}) * Transform::Scale({2, 2}));
        p.Box({0, 30, 10, 10}, red);
        p.Pop();
    });
    EXPECT_EQ(screen.At(10, 20), 0xFF0000u);
    EXPECT_EQ(screen.At(39, 29), 0xFF0000u);
    EXPECT_EQ(screen.At(40, 29), 0xFFFFFFu);
    EXPECT_EQ(screen.At(39, 30), 0xFFFFFFu);
    EXPECT_EQ(screen.At(51, 88), 0xFFFFFFu) << "round at the top left";
    EXPECT_EQ(screen.At(50, 50), 0x0000FFu);
    EXPECT_EQ(screen.At(89, 89), 0x0000FFu);
    EXPECT_EQ(screen.At(10, 60), 0xFF0000u);
    EXPECT_EQ(screen.At(29, 79), 0xFF0000u);
}

TEST(Draw, MasksCutWhatIsInside) {
    Screen screen;
    screen.Show([](Painter& p) {
        p.Box({0, 0, side, side}, blue);
        // The mask is a circle around (50, 50) with radius 30: (21, 21) lies about 41 away and
        // keeps the blue, (50, 22) lies 28 away and turns red.
        p.PushMask({20, 20, 60, 60}, Corners::Round());
        p.Box({0, 0, side, side}, red);
        p.PushAlpha(0);
        p.Box({0, 0, side, side}, blue);
        p.Pop();
        p.PushClip({40, 40, 10, 10});
        p.Box({0, 0, side, side}, Colours::white);
        p.Pop();
        p.Pop();
        p.Box({0, 0, 5, 5}, red);
    });
    EXPECT_EQ(screen.At(21, 21), 0x0000FFu) << "outside the round mask";
    EXPECT_EQ(screen.At(50, 22), 0xFF0000u);
    EXPECT_EQ(screen.At(50, 19), 0x0000FFu);
    EXPECT_EQ(screen.At(45, 45), 0xFFFFFFu);
    EXPECT_EQ(screen.At(50, 50), 0xFF0000u);
    EXPECT_EQ(screen.At(2, 2), 0xFF0000u) << "nothing holds after its pop";
}

TEST(Draw, OnlyChangesAreDrawn) {
    Screen screen;
    float x = 10;
    bool extra = false, covered = false;
    auto draw = [&](Painter& p) {
        p.Box({0, 0, side, side}, Colours::white);
        if (extra) p.Box({90, 90, 5, 5}, blue);
        p.Box({x, 10, 10, 10}, red);
        p.Box({60, 60, 10, 10}, blue);
        if (covered) p.Box({0, 0, side, side}, Colours::white);
    };
    EXPECT_THAT(screen.Show(draw), testing::ElementsAre(PixelBox{0, 0, side, side}));
    EXPECT_THAT(screen.Show(draw), testing::IsEmpty());
    x = 12;
    // One box spans the old and the new place: x 10 to 20 joined with 12 to 22. Boxes count from
    // the top, so y 10 to 20 becomes 80 to 90.
    EXPECT_THAT(screen.Show(draw), testing::ElementsAre(PixelBox{10, 80, 22, 90}));
    extra = true;
    // The new box shifts all later ones in the list, yet only its own place may count as changed.
    EXPECT_THAT(screen.Show(draw), testing::ElementsAre(PixelBox{90, 5, 95, 10}));
    covered = true;
    screen.Show(draw);
    x = 14;
    EXPECT_THAT(screen.Show(draw), testing::IsEmpty()) << "it moves behind a page";
}

/// Whatever came before, a partly redrawn picture is the same as one drawn afresh.
TEST(Draw, PartsMakeTheSamePictureAsTheWhole) {
    TextLayout text;
    text.SetMarkup("Hola <mark=#FFE8E8><color=#F44646>niño</color></mark>", {.size = 14, .colour = blue});
    unsigned seed = 7;
    // The fixed start value gives the same rounds on each run, so a failure can be repeated by its
    // round number. Shift and mask leave 0 to 32767, the remainder 0 to `below` - 1.
    auto random = [&](int below) { return int((seed = seed * 1103515245 + 12345) >> 16 & 0x7FFF) % below; };
    struct Thing {
        int kind, x, y;
    };
    std::vector<Thing> things;
    auto draw = [&](Painter& p) {
        for (const Thing& thing : things) {
            Rect box{float(thing.x), float(thing.y), 44, 30};
            switch (thing.kind) {
            case 0:
                p.Box(box,
                      BoxStyle{.corners = Corners::All(9), .shadow = Shadow{3, 8, blue.WithAlpha(0.5f)}});
                break;
            case 1:
                p.Box(box, BoxStyle{.fill = red.WithAlpha(0.4f), .corners = Corners::Round(), .stroke = 2});
                break;
            case 2: p.Text(text, {box.x, box.Top()}); break;
            case 3: p.Ring({box.x, box.y, 30, 30}, 4, blue, 0.6f); break;
            case 4: p.Box(box, BoxStyle{.gradient = Gradient{red, blue}}); break;
            case 5:
                p.PushTransform(Transform::Move(box.Min()) * Transform::Rotate(30));
                p.Box({0, 0, 20, 20}, red, Corners::All(4));
                p.Pop();
                break;
            default:
                p.PushMask(box, Corners::All(12));
                p.Box({0, 0, side, side}, red);
                p.Text(text, {box.x, box.Top()});
                p.Pop();
            }
        }
    };
    // `kept` lives through all rounds and redraws only what changed; `fresh` starts empty each
    // time and draws everything. They differ if a change reaches farther than the boxes that were
    // redrawn for it.
    Screen kept;
    for (int round = 0; round < 200; ++round) {
        // Slides, removals, nudges and insertions take turns at random. Nine things are the most
        // there can be: with more than eight, a round slides or erases.
        if (things.size() > 4 && random(3) == 0) { // all of it slides or scrolls
            int right = random(41) - 20, up = random(2) * (random(41) - 20);
            for (Thing& thing : things)
                thing.x += right, thing.y += up;
        } else if (things.size() > 8 || (!things.empty() && random(3) == 0))
            things.erase(things.begin() + random(int(things.size())));
        else if (!things.empty() && random(2) == 0)
            things[size_t(random(int(things.size())))].x += 3;
        else
            things.insert(things.begin() + random(int(things.size()) + 1),
                          {random(7), random(90) - 10, random(90) - 10});
        kept.Show(draw);
        Screen fresh;
        fresh.Show(draw);
        ASSERT_EQ(kept.All(), fresh.All()) << "round " << round;
    }
}

TEST(Draw, LargeBoxesLookLikeSmallOnes) {
    // Boxes of any size are put together from the corners of one drawing.
    auto corner = [](float width, float height) {
        Screen screen;
        screen.Show([&](Painter& p) {
            // The top left corner lies at (10, 90) whatever the size, so the window x 0 to 29, y
            // 70 to 99 holds the same corner, with its stroke and shadow, for both boxes.
            p.Box({10, 90 - height, width, height}, BoxStyle{.corners = Corners::All(6),
                                                             .stroke = 1,
                                                             .strokeColour = red,
                                                             .shadow = Shadow{0, 4, blue}});
        });
        std::vector<uint32_t> pixels;
        for (int y = 70; y < side; ++y)
            for (int x = 0; x < 30; ++x)
                pixels.push_back(screen.At(x, y));
        return pixels;
    };
    EXPECT_EQ(corner(40, 40), corner(85, 85));
}

TEST(Image, EveryDrawingOfTheAppComesOut) {
    int count = 0;
    for (auto& entry : std::filesystem::directory_iterator(TAVRO_SOURCE_DIR "/assets/art")) {
        if (entry.path().extension() != ".svg") continue;
        ImageRef image = Image::Load(entry.path());
        auto bitmap = image->Scaled(50, int(50 * image->Size().y / image->Size().x));
        size_t drawn = 0;
        for (int y = 0; y < bitmap->Height(); ++y)
            for (int x = 0; x < bitmap->Width(); ++x)
                drawn += bitmap->Row(y)[x] >> 24 != 0;
        EXPECT_GT(drawn, size_t(bitmap->Width() * bitmap->Height()) / 20) << entry.path();
        ++count;
    }
    // An empty folder would pass the loop without a single check.
    EXPECT_GT(count, 30);
}

TEST(BitmapTable, WhatOneThreadDrawsTheOthersWaitFor) {
    BitmapTable table(1 << 20);
    std::atomic<int> drawn = 0;
    auto ask = [&] {
        auto draw = [&]() -> BitmapRef {
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            // Only the first drawing fails. Its caller gets the exception, a waiting thread draws
            // next and succeeds, and the other two take that bitmap: two drawings for four
            // callers.
            if (drawn++ == 0) throw std::runtime_error("no memory");
            return std::make_shared<Bitmap>(1, 1, Bitmap::Colours);
        };
        try {
            table.Keep("sky", draw);
        } catch (const std::runtime_error&) {
        }
    };
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back(ask);
    threads.clear();
    EXPECT_EQ(drawn, 2) << "the next in the queue draws what failed";
}

/// Else each frame would find a new bitmap and draw the picture again.
TEST(Image, ThreadsThatAskAtOnceGetTheSameBitmap) {
    Screen screen;
    auto file = std::filesystem::temp_directory_path() / "tavro_draw_threads.png";
    screen.compositor.SavePng(file);
    ImageRef image = Image::Load(file);
    std::filesystem::remove(file);
    for (int width = 700; width < 705; ++width) {
        std::thread worker([&] { image->Scaled(width, width); });
        image->Scaled(width, width);
        worker.join();
        EXPECT_EQ(image->Scaled(width, width), image->Scaled(width, width)) << width;
    }
}

/// The next page shows the same drawing at once, though nobody held it meanwhile.
TEST(Image, DrawingsOutliveTheirPage) {
    auto load = [] { return Image::Load(TAVRO_SOURCE_DIR "/assets/art/logo.svg"); };
    // Image and bitmap lose their owners here at the end of the statement, and a weak pointer
    // keeps nothing alive, so a later match can come only from a cache outside the image.
    std::weak_ptr<const Bitmap> before = load()->Scaled(333, 333);
    EXPECT_EQ(load()->Scaled(333, 333), before.lock());
    // There is room for the latest only.
    for (int width = 1000; width < 1010; ++width)
        load()->Scaled(width, width);
    EXPECT_TRUE(before.expired());
}

/// While it moves, too: each size takes a drawing long.
TEST(Image, OneThatFillsItsBoxHasTheSameSizeWhereverThatLies) {
    ImageRef image = Image::Load(TAVRO_SOURCE_DIR "/assets/art/logo.svg");
    // Holding the bitmaps keeps their addresses from being used again, so the size of the set
    // counts real drawings.
    std::set<BitmapRef> drawn;
    for (float at = 0; at < 2; at += 0.1f) {
        Painter painter({0, 0, side, side}, 2.208f);
        // At 2.208 pixels a unit the box is 66.24 pixels wide: from 0 it touches 67 pixels, from
        // 0.4 it touches 68. One bitmap has to serve both.
        Rect box{at, at, 30, 42};
        painter.Image(image, box, Fit::Cover);
        painter.Box(box, red);
        auto items = painter.Take().items;
        drawn.insert(items.at(0).bitmap);
        EXPECT_EQ(items.at(0).bounds, items.at(1).bounds) << "it leaves an edge free at " << at;
    }
    EXPECT_EQ(drawn.size(), 1u);
}

TEST(Image, SavedPicturesReadBack) {
    Screen screen;
    screen.Show([](Painter& p) { p.Box({0, 0, 50, side}, red); });
    auto file = std::filesystem::temp_directory_path() / "tavro_draw_test.png";
    screen.compositor.SavePng(file);
    ImageRef image = Image::Load(file);
    std::filesystem::remove(file);
    EXPECT_EQ(image->Size(), (Vec2{side, side}));
    Screen copy;
    copy.Show([&](Painter& p) { p.Image(image, {0, 0, side, side}); });
    EXPECT_EQ(copy.All(), screen.All());
}
