/*
 * Renders boxes, shadows, gradients, rings and icons into bitmaps, most of them with Cairo, and
 * files them in one table under a key made of the values that shape the picture. A value that the
 * drawing lambda uses must also be in the key, or two different pictures would share an entry.
 * Box, Outside and Shadow first cut a large box down to a SlicePlan, so that boxes of many sizes
 * share one small bitmap; the slices returned beside it say how it is stretched.
 */
#include "engine/draw/Shapes.h"

#include "engine/text/Fonts.h"

#include <cairo.h>

#include <cmath>
#include <numbers>

namespace Engine {

namespace {

constexpr int repeatedPart = 32; ///< of a sliced bitmap, between its corners
constexpr double pi = std::numbers::pi;

/// A Cairo context that draws into a bitmap.
class Pen {
public:
    // Cairo writes straight into the bitmap's memory, so the bitmap must outlive the pen.
    // `surface` is declared before `context` because members are made in that order and the
    // context needs the surface.
    explicit Pen(Bitmap& bitmap)
        : surface(cairo_image_surface_create_for_data(bitmap.MaskRow(0),
                                                      bitmap.IsMask() ? CAIRO_FORMAT_A8 : CAIRO_FORMAT_ARGB32,
                                                      bitmap.Width(), bitmap.Height(), bitmap.Stride())),
          context(cairo_create(surface)) {
        cairo_set_antialias(context, CAIRO_ANTIALIAS_BEST);
    }
    ~Pen() {
        cairo_destroy(context);
        cairo_surface_destroy(surface);
    }
    // A copy would release the same Cairo handles a second time.
    Pen(const Pen&) = delete;
    Pen& operator=(const Pen&) = delete;
    operator cairo_t*() const { return context; }

private:
    cairo_surface_t* surface;
    cairo_t* context;
};

// Goes clockwise from the top left; Cairo joins one arc to the next with a straight line. The new
// sub-path keeps a second box from being tied to the end of the first, which the callers that put
// two outlines in one path rely on.
void AddBox(cairo_t* pen, double x, double y, double width, double height, const Shapes::Radii& r) {
    cairo_new_sub_path(pen);
    cairo_arc(pen, x + r[0], y + r[0], r[0], pi, 1.5 * pi);
    cairo_arc(pen, x + width - r[1], y + r[1], r[1], 1.5 * pi, 2 * pi);
    cairo_arc(pen, x + width - r[2], y + height - r[2], r[2], 0, 0.5 * pi);
    cairo_arc(pen, x + r[3], y + height - r[3], r[3], 0.5 * pi, pi);
    cairo_close_path(pen);
}

// Gives the inner edge of a stroke the same centres of rounding as the outer one: with a stroke of
// 3, a radius of 10 becomes 7 and a radius of 2 becomes 0, a sharp corner.
Shapes::Radii Shrink(Shapes::Radii radii, float by) {
    for (float& r : radii)
        r = std::max(r - by, 0.f);
    return radii;
}

/// The size of the bitmap for a box, and how it is sliced. `corner` is what must stay unrepeated.
struct SlicePlan {
    int width;
    int height;
    Slices slices;

    // Each axis is cut on its own. With a corner of 10 the limit is 2 * 10 + 32 = 52, so a box of
    // 300 by 40 gets a bitmap of 52 by 40, sliced along x at 10 and not sliced along y.
    SlicePlan(int boxWidth, int boxHeight, int corner, Slices::Inside inside)
        : width(boxWidth), height(boxHeight) {
        slices.inside = inside;
        if (boxWidth > 2 * corner + repeatedPart) width = 2 * corner + repeatedPart, slices.x = corner;
        if (boxHeight > 2 * corner + repeatedPart) height = 2 * corner + repeatedPart, slices.y = corner;
    }
};

// The largest radius counts for all four corners, rounded up so that no curved pixel falls into
// the repeated part: 7.2 gives 8. Square corners still keep one pixel.
int CornerOf(const Shapes::Radii& radii) {
    return std::max(1, int(std::ceil(*std::max_element(radii.begin(), radii.end()))));
}

/// Blurs a mask of floats in place, along rows or columns.
void Blur(std::vector<float>& mask, int count, int length, int between, int step, float sigma) {
    // Beyond three sigmas the weights are too small to matter. A sigma of 2 gives a reach of 6 and
    // so 13 weights.
    int reach = int(std::ceil(3 * sigma));
    std::vector<float> weights;
    float sum = 0;
    for (int i = -reach; i <= reach; ++i) {
        weights.push_back(std::exp(-float(i * i) / (2 * sigma * sigma)));
        sum += weights.back();
    }
    // Each line is copied here before it is overwritten, so that no blurred value feeds into the
    // next. The `reach` places at both ends stay 0, which makes everything outside the mask count
    // as empty.
    std::vector<float> line(size_t(length) + 2 * size_t(reach));
    for (int row = 0; row < count; ++row) {
        float* start = mask.data() + row * between;
        for (int i = 0; i < length; ++i)
            line[size_t(i + reach)] = start[i * step];
        for (int i = 0; i < length; ++i) {
            float value = 0;
            for (size_t k = 0; k < weights.size(); ++k)
                value += weights[k] * line[size_t(i) + k];
            // Dividing by the sum of the weights keeps an evenly filled area at its old value.
            start[i * step] = value / sum;
        }
    }
}

} // namespace

Shapes& Shapes::Shared() {
    static Shapes shapes;
    return shapes;
}

Shapes::Sliced Shapes::Box(int width, int height, const Radii& radii, float stroke) {
    // A stroke wider than the rounding must also stay out of the repeated part, or its sides would
    // be repeated with it.
    int corner = std::max(CornerOf(radii), int(std::ceil(stroke)));
    SlicePlan plan(width, height, corner, stroke > 0 ? Slices::Inside::Repeated : Slices::Inside::Solid);
    // The key holds the planned size, not that of the box. With a corner of 10, boxes 52 and 300
    // wide share a picture though only the second is sliced, which is why the slices are returned
    // beside the bitmap and not kept with it.
    BitmapRef bitmap =
        Keep((ShapeKey('b') << plan.width << plan.height << radii << stroke).text, [&]() -> BitmapRef {
            auto mask = std::make_shared<Bitmap>(plan.width, plan.height, Bitmap::Mask);
            Pen pen(*mask);
            AddBox(pen, 0, 0, plan.width, plan.height, radii);
            // Where the strokes of two sides meet there is no hole left, and the box is simply
            // filled: a stroke of 5 in a height of 8 needs 10.
            if (stroke > 0 && 2 * stroke < float(std::min(plan.width, plan.height))) {
                // Both outlines run the same way round, so the default winding rule would fill the
                // hole as well.
                cairo_set_fill_rule(pen, CAIRO_FILL_RULE_EVEN_ODD);
                AddBox(pen, stroke, stroke, plan.width - 2 * stroke, plan.height - 2 * stroke,
                       Shrink(radii, stroke));
            }
            cairo_fill(pen);
            return mask;
        });
    return {bitmap, plan.slices};
}

Shapes::Sliced Shapes::Outside(int width, int height, const Radii& radii) {
    SlicePlan plan(width, height, CornerOf(radii), Slices::Inside::Empty);
    BitmapRef bitmap = Keep((ShapeKey('o') << plan.width << plan.height << radii).text, [&]() -> BitmapRef {
        auto mask = std::make_shared<Bitmap>(plan.width, plan.height, Bitmap::Mask);
        Pen pen(*mask);
        // Even-odd cancels the area that lies in both the rectangle and the rounded box, which
        // leaves just the corner pieces.
        cairo_set_fill_rule(pen, CAIRO_FILL_RULE_EVEN_ODD);
        cairo_rectangle(pen, 0, 0, plan.width, plan.height);
        AddBox(pen, 0, 0, plan.width, plan.height, radii);
        cairo_fill(pen);
        return mask;
    });
    return {bitmap, plan.slices};
}

Shapes::Sliced Shapes::Shadow(int width, int height, const Radii& radii, float blur) {
    // The lower bound keeps the weights in Blur from dividing by zero. Blurs from 0 to 1 all end
    // at 0.5 and share a picture, as the key holds sigma.
    float sigma = std::max(blur / 2, 0.5f);
    int reach = int(std::ceil(3 * sigma));
    // The blur reaches out of the box and equally far into it, hence twice `reach` on top of the
    // rounding. For a blur of 12 sigma is 6 and the reach 18; a box 100 wide with a radius of 10
    // needs 136, and is cut to 2 * 46 + 32 = 124.
    SlicePlan plan(width + 2 * reach, height + 2 * reach, CornerOf(radii) + 2 * reach,
                   Slices::Inside::Repeated);
    BitmapRef bitmap =
        Keep((ShapeKey('s') << plan.width << plan.height << radii << sigma).text, [&]() -> BitmapRef {
            // Something so soft can be blurred small and enlarged again.
            int shrink = std::max(1, int(sigma / 3));
            // The two spare pixels make up for the rounding down and give the sampling below a
            // neighbour to read. A width of 124 shrunk by 2 becomes 64.
            int smallWidth = plan.width / shrink + 2, smallHeight = plan.height / shrink + 2;
            Bitmap sharp(smallWidth, smallHeight, Bitmap::Mask);
            {
                // The pen has its own block so that Cairo is done with the mask before its rows
                // are read.
                Pen pen(sharp);
                cairo_scale(pen, 1.0 / shrink, 1.0 / shrink);
                // Given in full-size coordinates; the scale set above makes it small. The empty
                // border of `reach` is where the blur spreads.
                AddBox(pen, reach, reach, plan.width - 2 * reach, plan.height - 2 * reach, radii);
                cairo_fill(pen);
            }
            std::vector<float> soft;
            for (int y = 0; y < smallHeight; ++y)
                soft.insert(soft.end(), sharp.MaskRow(y), sharp.MaskRow(y) + smallWidth);
            // Blurring the rows and then the columns equals a blur in both directions at once,
            // with far fewer products. Sigma shrinks along with the mask.
            Blur(soft, smallHeight, smallWidth, smallWidth, 1, sigma / float(shrink));
            Blur(soft, smallWidth, smallHeight, 1, smallWidth, sigma / float(shrink));

            auto mask = std::make_shared<Bitmap>(plan.width, plan.height, Bitmap::Mask);
            auto sample = [&](float at, int limit) {
                // Maps the centre of a large pixel to a place between small ones: with a shrink of
                // 2, pixel 5 lies at 5.5 / 2 - 0.5 = 2.25, a quarter of the way from 2 to 3. The
                // limit keeps the neighbour at index + 1 inside the mask.
                float place = std::clamp((at + 0.5f) / float(shrink) - 0.5f, 0.f, float(limit - 2));
                return std::pair(int(place), place - std::floor(place));
            };
            for (int y = 0; y < plan.height; ++y) {
                auto [row, down] = sample(float(y), smallHeight);
                const float* above = soft.data() + row * smallWidth;
                const float* below = above + smallWidth;
                for (int x = 0; x < plan.width; ++x) {
                    auto [column, right] = sample(float(x), smallWidth);
                    float upper = above[column] + (above[column + 1] - above[column]) * right;
                    float lower = below[column] + (below[column + 1] - below[column]) * right;
                    mask->MaskRow(y)[x] = uint8_t(std::lround(upper + (lower - upper) * down));
                }
            }
            return mask;
        });
    return {bitmap, plan.slices, reach};
}

// Isn't sliced, since the colours change across the whole box; each size has its own bitmap.
BitmapRef Shapes::Gradient(int width, int height, const Radii& radii, const Engine::Gradient& gradient) {
    ShapeKey key('g');
    key << width << height << radii << gradient.from << gradient.to << gradient.angle << gradient.start
        << gradient.end;
    return Keep(std::move(key.text), [&]() -> BitmapRef {
        auto bitmap = std::make_shared<Bitmap>(width, height, Bitmap::Colours);
        Pen pen(*bitmap);
        double angle = gradient.angle * pi / 180;
        // Degrees run counter-clockwise from the right; the minus is there because y grows
        // downwards. At 90 the first colour is at the bottom and the last at the top.
        double dx = std::cos(angle), dy = -std::sin(angle);
        // Long enough that the first and last colour stand in the corners.
        double half = (std::abs(dx) * width + std::abs(dy) * height) / 2;
        cairo_pattern_t* pattern =
            cairo_pattern_create_linear(width / 2.0 - dx * half, height / 2.0 - dy * half,
                                        width / 2.0 + dx * half, height / 2.0 + dy * half);
        auto stop = [&](double at, Colour c) {
            cairo_pattern_add_color_stop_rgba(pattern, at, c.r, c.g, c.b, c.a);
        };
        stop(gradient.start, gradient.from);
        stop(gradient.end, gradient.to);
        cairo_set_source(pen, pattern);
        AddBox(pen, 0, 0, width, height, radii);
        cairo_fill(pen);
        // The context holds its own reference to the pattern, so this gives up just the one from
        // its creation.
        cairo_pattern_destroy(pattern);
        return bitmap;
    });
}

BitmapRef Shapes::Ring(int side, float thickness, float amount) {
    // Smaller steps than half a pixel along the edge can't be seen.
    int steps = std::max(1, int(float(side) * 6.3f));
    // Amounts that round to the same step share a bitmap. A side of 100 has 630 steps for an edge
    // of about 314 pixels, and half full is step 315.
    int step = int(std::lround(std::clamp(amount, 0.f, 1.f) * float(steps)));
    return Keep((ShapeKey('r') << side << thickness << step).text, [&]() -> BitmapRef {
        auto mask = std::make_shared<Bitmap>(side, side, Bitmap::Mask);
        Pen pen(*mask);
        double middle = side / 2.0;
        cairo_set_line_width(pen, thickness);
        cairo_set_line_cap(pen, CAIRO_LINE_CAP_ROUND);
        // The line is centred on its path, so the radius is less by half the thickness and the
        // outer edge just touches the bitmap's border. The arc starts at the top.
        cairo_arc(pen, middle, middle, std::max(0.0, middle - thickness / 2.0), -pi / 2,
                  -pi / 2 + 2 * pi * step / steps);
        if (step == steps) cairo_close_path(pen);
        // At step 0 the round cap would still leave a dot.
        if (step > 0) cairo_stroke(pen);
        return mask;
    });
}

BitmapRef Shapes::Icon(std::string_view name, int size) {
    ShapeKey key('i');
    key << size;
    // The name goes last, after a size of fixed length, so the two can't run into each other. It
    // is added as text because `<<` would take the view itself and not its letters.
    key.text += name;
    return Keep(std::move(key.text), [&]() -> BitmapRef {
        Fonts& fonts = Fonts::Shared();
        const Fonts::IconGlyph& icon = fonts.Icon(name);
        if (!icon.glyph) return nullptr;
        const Glyph& glyph = fonts.Draw(icon.face, icon.glyph, float(size), 0);
        auto mask = std::make_shared<Bitmap>(size, size, Bitmap::Mask);
        for (int y = 0; y < glyph.height; ++y)
            for (int x = 0; x < glyph.width; ++x) {
                // The baseline is the lower edge of the square: at size 24, a `top` of -20 puts
                // the first row at 4. What reaches over the square is dropped.
                int toX = x + glyph.left, toY = y + glyph.top + size;
                if (toX >= 0 && toX < size && toY >= 0 && toY < size)
                    mask->MaskRow(toY)[toX] = glyph.coverage[size_t(y * glyph.width + x)];
            }
        return mask;
    });
}

BitmapRef Shapes::Tinted(const BitmapRef& bitmap, Colour tint) {
    auto address = reinterpret_cast<uintptr_t>(bitmap.get());
    auto make = [&]() -> BitmapRef {
        auto tinted = std::make_shared<Bitmap>(bitmap->Width(), bitmap->Height(), Bitmap::Colours);
        uint32_t red = uint32_t(tint.r * 255), green = uint32_t(tint.g * 255), blue = uint32_t(tint.b * 255);
        for (int y = 0; y < bitmap->Height(); ++y)
            for (int x = 0; x < bitmap->Width(); ++x) {
                uint32_t pixel = bitmap->Row(y)[x];
                // Alpha stays as it is and the colours are scaled: 200 with a tint of 0.5 becomes
                // 200 * 127 / 255 = 99. A tint up to 1 never lifts a colour above its alpha, as
                // Cairo's premultiplied pixels require.
                tinted->Row(y)[x] = (pixel & 0xFF000000) | (pixel >> 16 & 255) * red / 255 << 16 |
                                    (pixel >> 8 & 255) * green / 255 << 8 | (pixel & 255) * blue / 255;
            }
        return tinted;
    };
    // The key names the source by its address, which identifies it only while it lives; the bitmap
    // itself is therefore handed to the table too. The tint's alpha has no effect and is left out.
    return table.Keep((ShapeKey('t') << address << tint.r << tint.g << tint.b).text, make, bitmap);
}

} // namespace Engine
