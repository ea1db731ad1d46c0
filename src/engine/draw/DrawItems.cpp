/*
 * Draws a list of items into a bitmap with Pixman, limited to a clip box. DrawItems starts at the
 * last item that hides all before it, then goes forward, since each item is blended over what is
 * already there. Fills go to FillBox, bitmaps through an Ink, cut into parts by their slices. A
 * mask has no layer: CornerMask saves the corners at its beginning and puts them back at its end,
 * so both must come in pairs and properly nested.
 */
#include "engine/draw/DrawList.h"

#include <pixman.h>

namespace Engine {

namespace {

/// A Pixman image that lives as long as this.
class Source {
public:
    explicit Source(uint32_t colour) {
        // Widens 8 bits to Pixman's 16, so that 255 becomes 255 * 257 = 65535, fully on. Pixman
        // wants premultiplied colours here, as the items have them.
        auto part = [&](int shift) { return uint16_t((colour >> shift & 255) * 257); };
        pixman_color_t solid{part(16), part(8), part(0), part(24)};
        image = pixman_image_create_solid_fill(&solid);
    }
    /// A bitmap, scaled or turned.
    Source(const Bitmap& bitmap, const std::array<float, 6>& toBitmap) {
        // The pixels are shared, not copied, so the bitmap must outlive this. It is only read;
        // Pixman's signature just has no const.
        auto* pixels = const_cast<uint32_t*>(bitmap.Row(0));
        image = pixman_image_create_bits_no_clear(bitmap.IsMask() ? PIXMAN_a8 : PIXMAN_a8r8g8b8,
                                                  bitmap.Width(), bitmap.Height(), pixels, bitmap.Stride());
        auto fixed = [&](size_t i) { return pixman_double_to_fixed(double(toBitmap[i])); };
        // Pixman asks where in the source a target pixel comes from, which is the direction of
        // `toBitmap`. The six numbers go in column by column: x in the bitmap is t0 * x + t2 * y +
        // t4.
        pixman_transform_t transform{
            {{fixed(0), fixed(2), fixed(4)}, {fixed(1), fixed(3), fixed(5)}, {0, 0, pixman_fixed_1}}};
        pixman_image_set_transform(image, &transform);
        pixman_image_set_filter(image, PIXMAN_FILTER_BILINEAR, nullptr, 0);
    }
    ~Source() { pixman_image_unref(image); }
    // A copy would release the same image twice.
    Source(const Source&) = delete;
    Source& operator=(const Source&) = delete;
    operator pixman_image_t*() const { return image; }

private:
    pixman_image_t* image;
};

void FillBox(const Bitmap& target, const PixelBox& box, uint32_t colour) {
    // The colour is premultiplied, so with no alpha there is nothing to add.
    if (box.Empty() || colour >> 24 == 0) return;
    if (colour >> 24 == 255) {
        // An opaque colour needs no blending and is written straight. Pixman counts this stride in
        // 32-bit words, not bytes.
        pixman_fill(const_cast<uint32_t*>(target.Row(0)), target.Stride() / 4, 32, box.left, box.top,
                    box.Width(), box.Height(), colour);
        return;
    }
    Source solid(colour);
    pixman_image_composite32(PIXMAN_OP_OVER, solid, nullptr, target.Pixman(), 0, 0, 0, 0, box.left, box.top,
                             box.Width(), box.Height());
}

/// What a bitmap is drawn with: a colour through a mask, or its own colours, perhaps faded.
class Ink {
public:
    Ink(const Bitmap& bitmap, uint32_t colour)
        : isMask(bitmap.IsMask()), plain(!isMask && colour >> 24 == 255), solid(colour) {}

    // For a mask the colour is the source and the bitmap says how much of it. Otherwise the bitmap
    // is the source and the colour takes the mask's place, where only its alpha counts; at full
    // alpha it is left out.
    void Draw(pixman_image_t* bitmap, const Bitmap& target, const PixelBox& box, int fromX, int fromY) const {
        if (isMask)
            pixman_image_composite32(PIXMAN_OP_OVER, solid, bitmap, target.Pixman(), 0, 0, fromX, fromY,
                                     box.left, box.top, box.Width(), box.Height());
        else
            pixman_image_composite32(PIXMAN_OP_OVER, bitmap,
                                     plain ? nullptr : solid.operator pixman_image_t*(), target.Pixman(),
                                     fromX, fromY, 0, 0, box.left, box.top, box.Width(), box.Height());
    }

private:
    // Must stay declared before `plain`, which is initialized from it.
    bool isMask;
    bool plain;
    Source solid;
};

/// One axis of a sliced bitmap: where a part lies on the screen and in the bitmap.
struct Part {
    int begin;
    int end;
    int source;
    bool repeated;
};

// From 10 to 110 with a corner of 8 and a bitmap 20 long, the parts are 10 to 18 from 0, 18 to 102
// repeated from 8, and 102 to 110 from 12. Without a corner the first part is everything and the
// others are empty.
std::array<Part, 3> PartsOf(int begin, int end, int corner, int length) {
    if (!corner) return {{{begin, end, 0, false}, {end, end, 0, false}, {end, end, 0, false}}};
    return {{{begin, begin + corner, 0, false},
             {begin + corner, end - corner, corner, true},
             {end - corner, end, length - corner, false}}};
}

void PaintPart(const DrawItem& item, const Ink& ink, const Bitmap& target, const PixelBox& clip) {
    if (clip.Empty()) return;
    const Bitmap& bitmap = *item.bitmap;
    const PixelBox& place = item.place;
    for (const Part& row : PartsOf(place.top, place.bottom, item.slices.y, bitmap.Height()))
        for (const Part& column : PartsOf(place.left, place.right, item.slices.x, bitmap.Width())) {
            PixelBox box = Intersect({column.begin, row.begin, column.end, row.end}, clip);
            if (box.Empty()) continue;
            // Also true for the whole bitmap if neither axis has slices, so that it is drawn
            // whatever `inside` says.
            bool corner = !row.repeated && !column.repeated;
            if (!corner && item.slices.inside == Slices::Inside::Empty) continue;
            if (!corner && item.slices.inside == Slices::Inside::Solid) {
                FillBox(target, box, item.colour);
                continue;
            }
            // The length of the bitmap's middle, 20 - 2 * 8 = 4 in a bitmap 20 wide. It must be
            // above zero, or the loops below wouldn't advance. A part that isn't repeated takes a
            // single step.
            int stepX = column.repeated ? bitmap.Width() - 2 * item.slices.x : column.end - column.begin;
            int stepY = row.repeated ? bitmap.Height() - 2 * item.slices.y : row.end - row.begin;
            for (int y = row.begin; y < row.end; y += stepY)
                for (int x = column.begin; x < column.end; x += stepX) {
                    // If the clip cuts into a tile, reading starts as far into the bitmap: a tile
                    // at 18 cut at 20 reads from 8 + 20 - 18 = 10.
                    PixelBox tile = Intersect({x, y, x + stepX, y + stepY}, box);
                    if (!tile.Empty())
                        ink.Draw(bitmap.Pixman(), target, tile, column.source + tile.left - x,
                                 row.source + tile.top - y);
                }
        }
}

void Paint(const DrawItem& item, const Bitmap& target, const PixelBox& clip) {
    Ink ink(*item.bitmap, item.colour);
    PixelBox hole = Intersect(item.hole, clip);
    if (hole.Empty()) {
        PaintPart(item, ink, target, clip);
        return;
    }
    // Four bands around the hole: above, left, right and below. They don't overlap, or translucent
    // pixels would be blended twice.
    PaintPart(item, ink, target, {clip.left, clip.top, clip.right, hole.top});
    PaintPart(item, ink, target, {clip.left, hole.top, hole.left, hole.bottom});
    PaintPart(item, ink, target, {hole.right, hole.top, clip.right, hole.bottom});
    PaintPart(item, ink, target, {clip.left, hole.bottom, clip.right, clip.bottom});
}

/// Cuts to a shape without a layer of its own: what was on the screen at its corners before is kept, and
/// put back over what was drawn since.
class CornerMask {
public:
    // Must run before anything inside the mask is drawn. Only the corners are saved, so what lies
    // between Begin and End has to keep to the mask's box by its own bounds.
    CornerMask(const DrawItem& item, const Bitmap& target, const PixelBox& clip) : item(&item) {
        for (const Part& row :
             PartsOf(item.place.top, item.place.bottom, item.slices.y, item.bitmap->Height()))
            for (const Part& column :
                 PartsOf(item.place.left, item.place.right, item.slices.x, item.bitmap->Width())) {
                if (row.repeated || column.repeated) continue;
                PixelBox box = Intersect({column.begin, row.begin, column.end, row.end}, clip);
                if (box.Empty()) continue;
                auto before = std::make_shared<Bitmap>(box.Width(), box.Height(), Bitmap::Colours);
                pixman_image_composite32(PIXMAN_OP_SRC, target.Pixman(), nullptr, before->Pixman(), box.left,
                                         box.top, 0, 0, 0, 0, box.Width(), box.Height());
                corners.push_back(
                    {box, column.source + box.left - column.begin, row.source + box.top - row.begin, before});
            }
    }

    // The bitmap is opaque outside the shape, so there the saved pixels cover what was drawn;
    // along the curve the two are mixed.
    void End(const Bitmap& target) const {
        for (const Corner& corner : corners)
            pixman_image_composite32(PIXMAN_OP_OVER, corner.before->Pixman(), item->bitmap->Pixman(),
                                     target.Pixman(), 0, 0, corner.maskX, corner.maskY, corner.box.left,
                                     corner.box.top, corner.box.Width(), corner.box.Height());
    }

private:
    struct Corner {
        PixelBox box;
        int maskX;
        int maskY;
        BitmapRef before;
    };
    // Points into the list being drawn, which must stay unchanged until End.
    const DrawItem* item;
    std::vector<Corner> corners;
};

/// Nothing of what was drawn before can be seen in `clip`.
bool Hides(const DrawItem& item, const PixelBox& clip) {
    if (item.colour >> 24 != 255 || !Covers(item.bounds, clip)) return false;
    if (item.kind == DrawItem::Fill) return true;
    if (item.kind != DrawItem::Paint || item.slices.inside != Slices::Inside::Solid) return false;
    // Without slices along an axis, the bitmap has its round corners somewhere along it.
    const PixelBox& place = item.place;
    auto [x, y, inside] = item.slices;
    // Between the corners of one axis the fill is solid over the full length of the other. A box
    // 100 by 40 with x = 8 hides a clip within columns 8 to 92, but not one that touches a corner.
    return (x > 0 && Covers({place.left + x, place.top, place.right - x, place.bottom}, clip)) ||
           (y > 0 && Covers({place.left, place.top + y, place.right, place.bottom - y}, clip));
}

} // namespace

// Goes backwards, so an EndMask opens a mask and a BeginMask closes it. Items inside a mask don't
// count: they may be cut, and starting there would leave an EndMask without its beginning. For
// picture, fill, BeginMask, fill, EndMask the answer is 1 if the fills cover the clip.
size_t FirstVisible(const std::vector<DrawItem>& items, const PixelBox& clip) {
    int depth = 0;
    for (size_t i = items.size(); i-- > 0;) {
        if (items[i].kind == DrawItem::EndMask) ++depth;
        if (items[i].kind == DrawItem::BeginMask) --depth;
        if (depth == 0 && Hides(items[i], clip)) return i;
    }
    return 0;
}

void DrawItems(const std::vector<DrawItem>& items, const Bitmap& target, const PixelBox& clip) {
    std::vector<CornerMask> masks;
    for (size_t i = FirstVisible(items, clip); i < items.size(); ++i) {
        const DrawItem& item = items[i];
        PixelBox box = Intersect(item.bounds, clip);
        // Masks are handled before the test for an empty box: one outside the clip saves no
        // corners, but its EndMask still needs something to pop.
        if (item.kind == DrawItem::BeginMask) {
            masks.emplace_back(item, target, box);
        } else if (item.kind == DrawItem::EndMask) {
            masks.back().End(target);
            masks.pop_back();
        } else if (box.Empty()) {
            continue;
        } else if (item.kind == DrawItem::Fill) {
            FillBox(target, box, item.colour);
        } else if (item.kind == DrawItem::Paint) {
            Paint(item, target, box);
        } else {
            Source bitmap(*item.bitmap, item.toBitmap);
            // The transform starts from screen pixels, so the box's own position on the screen is
            // where reading starts.
            Ink(*item.bitmap, item.colour).Draw(bitmap, target, box, box.left, box.top);
        }
    }
}

} // namespace Engine
