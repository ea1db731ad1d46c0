/*
 * Turns a placed text into at most two bitmaps: one in colours, and a mask for whatever has no
 * colour of its own. The renderer puts marks, letters, sprites and lines on a sheet as stamps,
 * which are pixel rectangles with an ink. Adding a stamp draws nothing yet; it only widens the
 * sheet's bounds. Once all are there, the sheet makes bitmaps of that size and blends the stamps
 * in the order they came, so the order of the calls in Render decides what covers what within a
 * bitmap. The layout has y up, the stamps have y down.
 */
#include "engine/draw/Bitmap.h"
#include "engine/text/TextLayoutImpl.h"

#include <algorithm>
#include <climits>
#include <cmath>

namespace Engine {

namespace {

/// Where a piece of text is drawn to, and in which colour. Without one, it takes the text's own.
struct GlyphInk {
    std::optional<Colour> colour;
    float alpha = 1;
};

// Divides a * b by 255 and rounds, without a division, for factors from 0 to 255. For 255 and 128:
// 32640 + 128 is 32768, and (32768 + 128) >> 8 is 128, so a factor of 255 changes nothing.
uint32_t Multiply(uint32_t a, uint32_t b) {
    uint32_t t = a * b + 128;
    return (t + (t >> 8)) >> 8;
}

// Alpha is the top byte, then red, green and blue, each already multiplied by the alpha; Over
// counts on that. Red at half alpha: 127.5 rounds to 128, and the pixel is 0x80800000.
uint32_t Pixel(Colour colour, float alpha) {
    auto part = [](float v) { return uint32_t(std::lround(std::clamp(v, 0.f, 1.f) * 255)); };
    uint32_t a = part(colour.a * alpha);
    return a << 24 | Multiply(part(colour.r), a) << 16 | Multiply(part(colour.g), a) << 8 |
           Multiply(part(colour.b), a);
}

// All four bytes shrink alike, so a premultiplied pixel stays premultiplied.
uint32_t Scale(uint32_t pixel, uint32_t by) {
    return Multiply(pixel >> 24, by) << 24 | Multiply(pixel >> 16 & 255, by) << 16 |
           Multiply(pixel >> 8 & 255, by) << 8 | Multiply(pixel & 255, by);
}

// No byte can spill into its neighbour: a colour in `top` is at most its alpha, and what is left
// of `below` is at most 255 minus that alpha.
uint32_t Over(uint32_t top, uint32_t below) {
    return top + Scale(below, 255 - (top >> 24));
}

/// One thing to draw: a glyph, a plate or line of even colour, or an image.
struct Stamp {
    // Not owned: the glyph has to stay where it is until the sheet is drawn.
    const Glyph* glyph = nullptr;
    BitmapRef image;
    // In pixels from the layout's origin, y down. Right and bottom are the first column and row
    // outside.
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;
    int radius = 0;
    bool underline = false; ///< leaves room for letters that reach down to it
    GlyphInk ink;

    /// Coverage of a plate, 0..255, softened at its round corners.
    uint32_t Coverage(int x, int y) const {
        if (glyph) return glyph->coverage[size_t((y - top) * glyph->width + x - left)];
        if (!radius) return 255;
        // How far the pixel's centre lies outside the inner rectangle on which the corner circles
        // are centred; 0 along the straight parts. With radius 4, the corner pixel has dx = dy =
        // 3.5, a distance of 4.95, and stays empty. Its neighbour with 3.5 and 2.5 has 4.30, so
        // 4.5 - 4.30 gives a coverage of 50.
        float dx =
            std::max({float(left + radius) - float(x) - 0.5f, float(x) + 0.5f - float(right - radius), 0.f});
        float dy =
            std::max({float(top + radius) - float(y) - 0.5f, float(y) + 0.5f - float(bottom - radius), 0.f});
        return uint32_t(std::clamp(float(radius) + 0.5f - std::hypot(dx, dy), 0.f, 1.f) * 255);
    }
};

class Sheet {
public:
    const float density;

    explicit Sheet(float density) : density(density) {}

    void Add(const Glyph& glyph, int x, int y, GlyphInk ink) {
        if (glyph.width == 0) return;
        Stamp stamp{&glyph, nullptr, x + glyph.left, y + glyph.top};
        stamp.right = stamp.left + glyph.width;
        stamp.bottom = stamp.top + glyph.height;
        stamp.ink = ink;
        if (!glyph.colours.empty())
            stamp.ink.colour = Colours::white.WithAlpha(ink.colour ? ink.colour->a : 1);
        Add(std::move(stamp));
    }

    /// `box` is in canvas units, y up. A line never gets thinner than a pixel.
    void AddUnderline(Rect box, GlyphInk ink) {
        AddBox(box, 0, ink);
        if (!stamps.empty()) stamps.back().underline = true;
    }

    void AddBox(Rect box, float radius, GlyphInk ink, BitmapRef image = nullptr) {
        Stamp stamp;
        // Both edges are rounded by themselves, so boxes that touch in the layout also touch in
        // pixels.
        stamp.left = Snap(box.x);
        stamp.right = Snap(box.Right());
        stamp.top = Snap(-box.Top());
        // The height is rounded apart from the position, so lines of equal width come out equally
        // thick wherever they stand, and at least one pixel high.
        stamp.bottom = std::max(stamp.top + 1, stamp.top + Snap(box.height));
        // No more than half the shorter side, or the corner circles would overlap: a box of 20 by
        // 6 pixels with radius 10 gets 3, which makes its ends round.
        stamp.radius =
            std::min({Snap(radius), (stamp.right - stamp.left) / 2, (stamp.bottom - stamp.top) / 2});
        stamp.image = std::move(image);
        stamp.ink = ink;
        if (stamp.image) stamp.ink.colour = Colours::white;
        Add(std::move(stamp));
    }

    int Snap(float units) const { return int(std::lround(units * density)); }

    /// Tags from outside can ask for more than there is memory. Such a text isn't drawn.
    bool IsTooLarge() const {
        constexpr double mostPixels = 25e6;
        // Without stamps the bounds are still inside out, and the product of two huge negative
        // numbers would pass for a huge area. The doubles keep the differences and the product
        // from overflowing an int.
        return !stamps.empty() && (double(right) - left) * (double(bottom) - top) > mostPixels;
    }

    TextLayout::Picture Draw() const {
        TextLayout::Picture picture;
        // A picture without bitmaps stands for nothing to show.
        if (stamps.empty() || IsTooLarge()) return picture;
        picture.left = left;
        picture.top = top;
        std::shared_ptr<Bitmap> coloured, mask;
        for (const Stamp& stamp : stamps) {
            // Each bitmap is made when the first stamp needs it and stays null otherwise. Both
            // have the size of the whole sheet, so one left and top serve for the two.
            auto& target = stamp.ink.colour ? coloured : mask;
            if (!target)
                target = std::make_shared<Bitmap>(right - left, bottom - top,
                                                  stamp.ink.colour ? Bitmap::Colours : Bitmap::Mask);
            // An empty vector means that no column is left out.
            std::vector<bool> free = stamp.underline ? FreeColumns(stamp) : std::vector<bool>();
            if (stamp.ink.colour)
                DrawColoured(stamp, free, *target);
            else
                DrawMask(stamp, free, *target);
        }
        picture.coloured = coloured;
        picture.mask = mask;
        return picture;
    }

private:
    void Add(Stamp stamp) {
        // What can't be seen must not widen the bounds either, or the bitmaps would grow for
        // nothing.
        if (stamp.left >= stamp.right || stamp.ink.alpha <= 0) return;
        left = std::min(left, stamp.left);
        top = std::min(top, stamp.top);
        right = std::max(right, stamp.right);
        bottom = std::max(bottom, stamp.bottom);
        stamps.push_back(std::move(stamp));
    }

    /// Where an underline has no letter in its way.
    std::vector<bool> FreeColumns(const Stamp& line) const {
        std::vector<bool> free(size_t(line.right - line.left), true);
        // Free room beside a letter, in pixels: at density 2, 1.6 rounds to 2, and a letter in
        // column 10 clears 8 to 12.
        int gap = std::max(1, Snap(0.8f));
        for (const Stamp& stamp : stamps) {
            if (!stamp.glyph || stamp.bottom <= line.top || stamp.top >= line.bottom) continue;
            // Starts and ends `gap` columns beyond the line, because a letter just past its end
            // still keeps its distance.
            for (int x = std::max(stamp.left, line.left - gap); x < std::min(stamp.right, line.right + gap);
                 ++x) {
                bool hit = false;
                // One row more above and below, so that the line also stops for letters that
                // almost touch it. Faint edges up to 60 don't count, nor do glyphs with their own
                // colours.
                for (int y = std::max(stamp.top, line.top - 1); y < std::min(stamp.bottom, line.bottom + 1);
                     ++y)
                    hit |= stamp.glyph->colours.empty() && stamp.Coverage(x, y) > 60;
                if (!hit) continue;
                for (int near = std::max(x - gap, line.left); near <= std::min(x + gap, line.right - 1);
                     ++near)
                    free[size_t(near - line.left)] = false;
            }
        }
        return free;
    }

    void DrawMask(const Stamp& stamp, const std::vector<bool>& free, Bitmap& target) const {
        auto alpha = uint32_t(std::lround(std::clamp(stamp.ink.alpha, 0.f, 1.f) * 255));
        for (int y = stamp.top; y < stamp.bottom; ++y) {
            // Moved back by `left`, so that the row can be indexed with the sheet's x, which may
            // be negative.
            uint8_t* row = target.MaskRow(y - top) - left;
            for (int x = stamp.left; x < stamp.right; ++x) {
                if (!free.empty() && !free[size_t(x - stamp.left)]) continue;
                uint32_t cover = Multiply(stamp.Coverage(x, y), alpha);
                // Stamps that overlap add up without passing 255: 128 over 128 gives 128 + 64 =
                // 192.
                row[x] = uint8_t(cover + Multiply(row[x], 255 - cover));
            }
        }
    }

    void DrawColoured(const Stamp& stamp, const std::vector<bool>& free, Bitmap& target) const {
        uint32_t pixel = Pixel(*stamp.ink.colour, stamp.ink.alpha);
        for (int y = stamp.top; y < stamp.bottom; ++y) {
            uint32_t* row = target.Row(y - top) - left;
            for (int x = stamp.left; x < stamp.right; ++x) {
                if (!free.empty() && !free[size_t(x - stamp.left)]) continue;
                uint32_t ink = 0;
                // Images and coloured glyphs bring their own pixels, taken as premultiplied, and
                // are only faded by the ink's alpha. Everything else is the ink's colour, thinned
                // by the coverage.
                if (stamp.image)
                    ink = Scale(stamp.image->Row(y - stamp.top)[x - stamp.left], pixel >> 24);
                else if (stamp.glyph && !stamp.glyph->colours.empty())
                    ink = Scale(
                        stamp.glyph->colours[size_t((y - stamp.top) * stamp.glyph->width + x - stamp.left)],
                        pixel >> 24);
                else
                    ink = Scale(pixel, stamp.Coverage(x, y));
                row[x] = Over(ink, row[x]);
            }
        }
    }

    // In the order of drawing: later ones cover earlier ones.
    std::vector<Stamp> stamps;
    // Inside out at first, so that the first stamp sets all four bounds.
    int left = INT_MAX;
    int top = INT_MAX;
    int right = INT_MIN;
    int bottom = INT_MIN;
};

} // namespace

/// Puts the parts of a laid-out text on a sheet, one kind after the other.
struct TextLayout::Impl::Renderer {
    const Impl& text;
    Sheet sheet;

    CharacterLook LookOf(int i) const { return text.looks.empty() ? CharacterLook{} : text.looks[size_t(i)]; }

    // A look's colour wins over the tags, and so does the style's override, which leaves the
    // colour empty and the text in the mask. In both cases the alpha tag is ignored as well.
    GlyphInk InkOf(int i) const {
        const TagStyle& tags = text.Tags(i);
        CharacterLook look = LookOf(i);
        GlyphInk ink{look.colour, look.alpha};
        if (look.colour || text.style.overrideColourTags) return ink;
        ink.colour = tags.colour;
        // With a colour, the tag's alpha replaces that of the colour; without one it goes into the
        // ink, so the text can stay in the mask. The look's alpha counts either way: 0.5 and 0.5
        // make 0.25.
        if (ink.colour && tags.alpha) ink.colour->a = *tags.alpha;
        if (!ink.colour && tags.alpha) ink.alpha *= *tags.alpha;
        return ink;
    }

    /// Neighbours with the same mark share one plate.
    void AddMarks() {
        for (int i = 0; i < int(text.characters.size()); ++i) {
            const std::optional<TextMark>& mark = text.Tags(i).mark;
            if (!mark || text.characters[size_t(i)].code == '\n') continue;
            Rect box = text.characters[size_t(i)].box;
            CharacterLook look = LookOf(i);
            // Moves `i` along, so the outer loop goes on after the plate. A plate ends with its
            // line, and the look of its first character places and fades all of it.
            while (i + 1 < int(text.characters.size()) && text.Tags(i + 1).mark == mark &&
                   text.characters[size_t(i + 1)].line == text.characters[size_t(i)].line &&
                   text.characters[size_t(i + 1)].code != '\n')
                box = box.Unite(text.characters[size_t(++i)].box);
            box.x += look.offset.x - mark->padding.left;
            box.y += look.offset.y - mark->padding.bottom;
            box.width += mark->padding.Horizontal();
            box.height += mark->padding.Vertical();
            sheet.AddBox(box, mark->radius, {mark->colour, look.alpha});
        }
    }

    void AddGlyphs() {
        for (const PlacedGlyph& placed : text.glyphs) {
            if (sheet.IsTooLarge()) return; // its letters would take memory, too
            Vec2 origin = placed.origin + LookOf(placed.character).offset;
            // Glyphs stand on whole pixels vertically and on quarters horizontally: sharp and evenly spaced.
            int quarters = int(std::lround(origin.x * sheet.density * 4));
            int x = quarters >> 2;
            const Glyph& glyph =
                Fonts::Shared().Draw(placed.face, placed.glyph, placed.size * sheet.density, quarters & 3);
            sheet.Add(glyph, x, sheet.Snap(-origin.y), InkOf(placed.character));
        }
    }

    void AddSprites() {
        for (int i = 0; i < int(text.characters.size()); ++i) {
            const TagStyle& tags = text.Tags(i);
            const TextCharacter& character = text.characters[size_t(i)];
            const TextSprite* sprite = text.SpriteOf(tags);
            if (!sprite) continue;
            float size = text.SizeOf(tags);
            Vec2 offset = LookOf(i).offset;
            GlyphInk ink = InkOf(i);
            // The character's box includes the free room at both sides, so the margin comes off
            // the width twice.
            float margin = sprite->margin * size;
            Rect box{character.box.x + offset.x + margin, character.baseline + offset.y + sprite->rise * size,
                     character.box.width - 2 * margin, sprite->height * size};
            if (sprite->image) {
                // The same rounding as in AddBox. The image has to match the stamp's size exactly,
                // because DrawColoured reads it pixel by pixel.
                int width = sheet.Snap(box.Right()) - sheet.Snap(box.x);
                sheet.AddBox(box, 0, ink, sprite->image->Scaled(width, std::max(1, sheet.Snap(box.height))));
            } else if (!sprite->icon.empty()) {
                // An icon is a glyph as large as the sprite is high, with its baseline on the
                // sprite's lower edge. If the font has none, nothing is drawn.
                const Fonts::IconGlyph& icon = Fonts::Shared().Icon(sprite->icon);
                if (icon.glyph)
                    sheet.Add(Fonts::Shared().Draw(icon.face, icon.glyph, box.height * sheet.density, 0),
                              sheet.Snap(box.x), sheet.Snap(-box.y), ink);
            } else {
                sheet.AddBox(box, box.height / 2, ink);
            }
        }
    }

    /// Lines under and through the text run on over neighbours that look alike.
    void AddLines() {
        for (int i = 0; i < int(text.characters.size()); ++i) {
            const TagStyle& tags = text.Tags(i);
            const TextCharacter& first = text.characters[size_t(i)];
            bool underline = tags.underline || text.style.underline,
                 strikethrough = tags.strikethrough || text.style.strikethrough;
            if (!(underline || strikethrough) || first.code == '\n') continue;
            GlyphInk ink = InkOf(i), under = ink;
            if (tags.underlineColour && !text.style.overrideColourTags) under.colour = tags.underlineColour;
            CharacterLook look = LookOf(i);
            float left = first.box.x + look.offset.x, right = first.box.Right() + look.offset.x;
            // Tags are compared by address: characters of one run share one TagStyle, so a line
            // ends with its run, even if the next run looks the same.
            auto goesOn = [&](int next) {
                if (next >= int(text.characters.size())) return false;
                const TextCharacter& character = text.characters[size_t(next)];
                return character.line == first.line && character.code != '\n' && &text.Tags(next) == &tags &&
                       LookOf(next) == look;
            };
            while (goesOn(i + 1))
                right = text.characters[size_t(++i)].box.Right() + look.offset.x;
            float size = text.SizeOf(tags), baseline = first.baseline + look.offset.y;
            float width = text.style.strokeWidth > 0 ? text.style.strokeWidth : size / 15, gap = size / 5;
            if (underline) sheet.AddUnderline({left, baseline - gap - width, right - left, width}, under);
            if (strikethrough) sheet.AddBox({left, baseline + 0.28f * size, right - left, width}, 0, ink);
        }
    }
};

// Needs the characters, their runs and the glyphs to be in place already. Trim comes before the
// first glyph is fetched, since the stamps point to glyphs until the sheet is drawn.
void TextLayout::Impl::Render(float density) {
    pictureDensity = density;
    Fonts::Shared().Trim();
    Renderer renderer{*this, Sheet(density)};
    renderer.AddMarks(); // first, so that no letter is hidden
    renderer.AddGlyphs();
    renderer.AddSprites();
    renderer.AddLines();
    picture = renderer.sheet.Draw();
}

} // namespace Engine
