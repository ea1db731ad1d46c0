/*
 * Checks which files are taken for pictures and how a picture that is shown follows its size on
 * the screen. The first tests hand whole, damaged and contradictory bytes to Image::Decode(),
 * which has to throw rather than return half a picture. The tests of Photo put a decoded image on
 * a stage, let time pass and compare pixels or count how often the file is asked for again. For
 * that, Decode() gets a function that returns the file's bytes, so a new size can be made from the
 * source.
 */
#include "engine/draw/Image.h"
#include "engine/draw/Compositor.h"
#include "engine/draw/Picture.h"
#include "engine/testing/PngFile.h"
#include "engine/testing/TestStage.h"

#include <SDL_image.h>
#include <gmock/gmock.h>

#include <atomic>
#include <fstream>

using namespace Engine;

// ---- Files

TEST(Image, RefusesWhatItCantHold) {
    EXPECT_THROW(Image::Decode("no picture"), std::runtime_error);
    EXPECT_THROW(Image::Decode(""), std::runtime_error);
    // Who draws decides how long that takes.
    EXPECT_THROW(Image::Decode(R"(<svg width="9" height="9"><path d="M0 0h9"/></svg>)"), std::runtime_error);
    EXPECT_THROW(Image::Load("missing.png"), std::runtime_error);
    // Heads that promise a picture of 100,000 pixels a side, and one that ends too early.
    std::string png("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\x01\x86\xA0\0\x01\x86\xA0\x08\x06\0\0\0", 29);
    // The lengths beside these literals are needed: they contain zeros, at which a string made
    // from a plain literal would end.
    EXPECT_THROW(Image::Decode(png), std::runtime_error);
    EXPECT_THROW(Image::Decode(std::string_view(png).substr(0, 20)), std::runtime_error);
    EXPECT_THROW(Image::Decode(std::string("\xFF\xD8\xFF\xC0\0\x11\x08\xFF\xFF\xFF\xFF\x03", 12)),
                 std::runtime_error);
}

/// A picture of 300 × 20 pixels as a file.
static std::string FileOf300By20(int (*save)(SDL_Surface*, SDL_RWops*)) {
    // The stream can't grow, so the space is there beforehand: one mebibyte for a picture that
    // takes 24,000 bytes unpacked. Afterwards the string is cut to what was written.
    std::string bytes(1 << 20, '\0');
    SDL_RWops* stream = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 300, 20, 32, SDL_PIXELFORMAT_ARGB8888);
    EXPECT_EQ(save(surface, stream), 0);
    bytes.resize(size_t(SDL_RWtell(stream)));
    SDL_FreeSurface(surface);
    SDL_RWclose(stream);
    return bytes;
}

static std::string JpegFile() {
    // The zero leaves the stream open, since its position is still needed for the length.
    return FileOf300By20([](auto* surface, auto* stream) { return IMG_SaveJPG_RW(surface, stream, 0, 80); });
}

/// The size that is checked is the one that the decoder then takes memory for.
TEST(Image, AFileThatNamesTwoSizesIsRefused) {
    std::string jpeg = JpegFile();
    ASSERT_EQ(Image::Decode(jpeg)->Size(), (Vec2{300, 20}));
    // A mark without a length, after which a careless reader takes the next one for it. It lands in a comment
    // with the head of a picture of 1 × 1.
    std::string comment = "\xFF\xFE\xFD\xE8" + std::string(64'998, ' ');
    std::string head("\xFF\xC0\0\x11\x08\0\1\0\1\3", 10);
    std::string second = std::string("\xFF\xFE\x03\xE8", 4) + std::string(998, ' ');
    std::string before = std::string("\xFF\x01", 2) + comment + second;
    // A reader that expects a length after the first mark takes 0xFFFE from the start of the
    // comment and jumps that far, from 2 to 65,536. The second comment begins at 65,004 and ends
    // at 66,006, so the small head lies inside it, where a proper reader skips it.
    before.replace(2 + 0xFFFE, head.size(), head);
    jpeg.insert(2, before);
    EXPECT_THROW(Image::Decode(jpeg), std::runtime_error);

    std::string png =
        FileOf300By20([](auto* surface, auto* stream) { return IMG_SavePNG_RW(surface, stream, 0); });
    ASSERT_EQ(Image::Decode(png)->Size(), (Vec2{300, 20}));
    // Goes in right behind the signature of eight bytes. Its own length and name take eight more,
    // so its content starts at 16, where a reader that trusts fixed places looks for the size and
    // finds 1 × 1.
    png.insert(8, std::string("\0\0\0\x08noTe\0\0\0\1\0\0\0\1\x95\xF6\xE0\x78", 20));
    EXPECT_THROW(Image::Decode(png), std::runtime_error);
}

/// Else half of it would be grey for good.
TEST(Image, AFileThatBrokeOffIsRefused) {
    std::string jpeg = JpegFile();
    // Wraps a complete JPEG in a segment ahead of the real picture. Its end mark comes early, so
    // merely finding one proves nothing. The size has two bytes and counts them, hence + 2.
    std::string part = "\xFF\xE1" + std::string{char((jpeg.size() + 2) >> 8), char(jpeg.size() + 2)} + jpeg;
    std::string withThumbnail = std::string(jpeg).insert(2, part);
    std::ifstream stream(TAVRO_SOURCE_DIR "/tests/engine/pictures/progressive-with-restarts.jpg",
                         std::ios::binary);
    std::string progressive(std::istreambuf_iterator<char>(stream), {});
    // Fill bytes before the end mark are allowed and mustn't pass for a break.
    std::string filled = std::string(jpeg).insert(jpeg.size() - 2, 3, '\xFF');
    Bitmap noise(60, 60, Bitmap::Colours);
    for (int y = 0; y < 60; ++y)
        for (int x = 0; x < 60; ++x)
            noise.Row(y)[x] = uint32_t(x * 7919 + y * 104729) * 2654435761u | 0xFF000000;
    std::string png = PngFile(noise);

    for (auto& [name, whole] :
         {std::pair("JPEG", jpeg), std::pair("with a thumbnail", withThumbnail),
          std::pair("progressive", progressive), std::pair("filled", filled), std::pair("PNG", png)}) {
        EXPECT_NO_THROW(Image::Decode(whole)) << name;
        // What follows the end of the picture doesn't matter, even if it looks like the start of
        // another.
        EXPECT_NO_THROW(Image::Decode(whole + "and a film" + jpeg.substr(0, 300))) << name;
        for (size_t missing : {size_t(20), whole.size() / 4})
            EXPECT_THROW(Image::Decode(whole.substr(0, whole.size() - missing)), std::runtime_error)
                << name << " without " << missing;
    }
    // Only the end mark is missing here.
    EXPECT_THROW(Image::Decode(jpeg.substr(0, jpeg.size() - 2)), std::runtime_error);
}

// ---- Sizes

/// Shows a photo that is decoded again for each new size.
class Photo : public testing::Test {
protected:
    struct Screen : TestStage {
        explicit Screen(float pixels) { device.display.screen.Set(ScreenShape::Plain({pixels, pixels})); }

        Picture& Add(const ImageRef& image, Vec2 size, Fit fit = Fit::Cover) {
            Node& node = Root().AddChild("Photo");
            node.rect.SetSize(size);
            return node.Add<Picture>(image, fit);
        }
        // Copies the frame, so that it can be compared with later ones. Stride() is in bytes and a
        // pixel has four, so the copy includes whatever pads the rows.
        std::vector<uint32_t> Pixels() {
            auto& picture = stage.Picture();
            auto* first = picture.Pixels();
            return {first, first + picture.Height() * picture.Stride() / 4};
        }
    };

    Photo() {
        Bitmap colours(800, 600, Bitmap::Colours);
        for (int y = 0; y < 600; ++y)
            for (int x = 0; x < 800; ++x)
                colours.Row(y)[x] = 0xFF000000 | uint32_t(x * x + y * y * 3) * 40503u >> 8;
        file = std::make_shared<std::string>(PngFile(colours));
    }
    // The first decoding isn't counted, only the calls that ask for the file again. It reads
    // "file", so that mustn't be null yet.
    ImageRef Decode() {
        return Image::Decode(*file, [this] {
            ++decoded;
            return file;
        });
    }

    std::shared_ptr<const std::string> file;
    std::atomic<int> decoded = 0;
};

TEST_F(Photo, IsAsSharpInANewSizeAsIfItHadBeenShownSoAtOnce) {
    struct Case {
        const char* name;
        Vec2 sizeBefore, size;
        float screenBefore = 375, screen = 375;
        Fit fit = Fit::Cover;
    };
    // In the fourth case the node keeps its size and only the screen grows to three times its
    // width, so the image has to follow the pixels and not just the node.
    for (auto& c : {Case{"grows", {60, 40}, {300, 200}}, Case{"shrinks", {300, 200}, {60, 40}},
                    Case{"has no size at first", {0, 0}, {300, 200}},
                    Case{"on a window that is enlarged", {200, 100}, {200, 100}, 375, 1125},
                    Case{"inside its box", {70, 90}, {301, 200}, 375, 750, Fit::Inside}}) {
        Screen fresh(c.screen), changed(c.screenBefore);
        fresh.Add(Decode(), c.size, c.fit);
        fresh.Advance(0.1f);
        auto& picture = changed.Add(Decode(), c.sizeBefore, c.fit);
        changed.Advance(0.1f);
        // Draws once in the old size, so that there is something to replace.
        changed.Pixels();
        picture.node.rect.SetSize(c.size);
        changed.device.display.screen.Set(ScreenShape::Plain({c.screen, c.screen}));
        changed.Advance();
        // Compares with a frame in which each pixel is like the first. An empty stage would be
        // equal to that.
        EXPECT_NE(changed.Pixels(), std::vector<uint32_t>(changed.Pixels().size(), changed.Pixels()[0]))
            << c.name << ": there is something all the time";
        changed.Advance(0.1f);
        EXPECT_TRUE(changed.Pixels() == fresh.Pixels()) << c.name;
    }
}

TEST_F(Photo, KeepsOnlyWhatIsShown) {
    Screen screen(375);
    ImageRef photo = Decode();
    // More sizes than are kept otherwise.
    for (float width : {300, 200, 150, 100, 80, 60})
        screen.Add(photo, {width, width});
    screen.Advance(0.3f);
    EXPECT_FALSE(screen.stage.NeedsFrame());
    int before = decoded;
    // Six sizes may cost five calls for the file at most, and the seventh picture none, since its
    // size is already shown.
    EXPECT_LE(before, 5);
    screen.Add(photo, {100, 100});
    screen.Advance(0.1f);
    EXPECT_EQ(decoded, before) << "this size is there";
    // 800 × 600 is the file's own size. Once the smaller ones are made, the full picture mustn't
    // stay in memory.
    EXPECT_EQ(photo->ScaledAtOnce(800, 600), nullptr);

    ImageRef passing = Decode();
    Node& node = screen.Add(passing, {60, 60}).node;
    screen.Advance(0.1f);
    node.rect.SetY(10); // drawn again, it rests
    screen.Advance(0.1f);
    node.rect.SetSize({90, 90});
    screen.Advance();
    node.rect.SetY(5000); // before it is drawn again
    // The new size was asked for, but the node has left the screen. The full picture has to go
    // even though no drawing follows that could let it go.
    screen.Advance(1.2f);
    EXPECT_EQ(passing->ScaledAtOnce(800, 600), nullptr);
}

TEST_F(Photo, WhoseFileHasGoneStaysAsItIs) {
    Screen screen(375);
    auto& picture = screen.Add(Decode(), {60, 40});
    screen.Advance(0.1f);
    picture.node.rect.SetY(10); // it is drawn again, in the same size
    screen.Advance(0.1f);
    file = nullptr;
    picture.node.rect.SetSize({300, 200});
    screen.Advance(0.1f);
    // One call in all: a file that comes back as null isn't asked for again with each frame, and
    // the stage comes to rest.
    EXPECT_EQ(decoded, 1);
    EXPECT_FALSE(screen.stage.NeedsFrame());
}
