#include "engine/draw/Painter.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Shapes.h"
#include "engine/text/TextLayout.h"

#include <cmath>
#include <utility>

namespace Engine {

namespace {

uint32_t Premultiplied(Colour colour, float alpha) {
    float a = std::clamp(colour.a * alpha, 0.f, 1.f);
    auto part = [](float v) { return uint32_t(std::lround(std::clamp(v, 0.f, 1.f) * 255)); };
    return part(a) << 24 | part(colour.r * a) << 16 | part(colour.g * a) << 8 | part(colour.b * a);
}

PixelBox Grown(const PixelBox& box, int by) {
    return {box.left - by, box.top - by, box.right + by, box.bottom + by};
}

/// Corner radii in pixels, made to fit the box like in a browser: all shrink alike.
Shapes::Radii PixelRadii(const Corners& corners, float density, int width, int height) {
    Shapes::Radii r{corners.topLeft, corners.topRight, corners.bottomRight, corners.bottomLeft};
    float fit = 1;
    for (float& radius : r)
        radius = std::max(radius * density, 0.f);
    for (auto [a, b, side] : {std::tuple(r[0], r[1], width), std::tuple(r[3], r[2], width),
                              std::tuple(r[0], r[3], height), std::tuple(r[1], r[2], height)})
        if (a + b > float(side)) fit = std::min(fit, float(side) / (a + b));
    // Half pixels are fine enough, and keep the number of different shapes small.
    for (float& radius : r)
        radius = std::round(radius * fit * 2) / 2;
    return r;
}

bool Square(const Shapes::Radii& radii) {
    return radii == Shapes::Radii{};
}

} // namespace

struct Painter::State {
    Transform toDevice; ///< from the current space to pixels, y down
    PixelBox clip;
    float alpha = 1;
    int mask = -1; ///< index of the item that its `Pop` ends

    /// Neither turned nor mirrored: boxes stay boxes.
    bool Upright() const { return toDevice.b == 0 && toDevice.c == 0 && toDevice.a > 0 && toDevice.d < 0; }

    PixelBox ToPixels(Rect box) const {
        Vec2 corners[] = {toDevice.Apply(box.Min()), toDevice.Apply(box.Max()),
                          toDevice.Apply({box.x, box.Top()}), toDevice.Apply({box.Right(), box.y})};
        Vec2 min = corners[0], max = corners[0];
        for (Vec2 corner : corners) {
            min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
            max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
        }
        auto snap = [](float v) { return int(std::lround(std::clamp(v, -1e6f, 1e6f))); };
        if (Upright()) return {snap(min.x), snap(min.y), snap(max.x), snap(max.y)};
        return {snap(std::floor(min.x)), snap(std::floor(min.y)), snap(std::ceil(max.x)),
                snap(std::ceil(max.y))};
    }
};

struct Painter::Impl {
    std::vector<State> states;
    std::vector<DrawItem> items;
    std::vector<RoughImage> rough;

    State& Now() { return states.back(); }

    bool Hidden(const PixelBox& box) { return Now().alpha <= 0 || Intersect(box, Now().clip).Empty(); }

    void Add(DrawItem item) {
        item.bounds = Intersect(item.bounds, Now().clip);
        if (item.bounds.Empty() || (item.colour >> 24 == 0 && item.kind < DrawItem::BeginMask)) return;
        items.push_back(std::move(item));
    }

    void AddPaint(const PixelBox& place, BitmapRef bitmap, uint32_t colour, Slices slices = {},
                  PixelBox hole = {}) {
        if (!bitmap) return;
        DrawItem item;
        item.kind = DrawItem::Paint;
        item.bounds = item.place = place;
        item.bitmap = std::move(bitmap);
        item.colour = colour;
        item.slices = slices;
        item.hole = hole;
        Add(std::move(item));
    }

    /// A bitmap whose pixels, y down, are carried to the current space by `toLocal`.
    void AddBitmap(BitmapRef bitmap, const Transform& toLocal, uint32_t colour) {
        if (!bitmap) return;
        Transform toScreen = Now().toDevice * toLocal;
        float width = float(bitmap->Width()), height = float(bitmap->Height());
        bool onlyMoved = toScreen.b == 0 && toScreen.c == 0 && std::abs(toScreen.a - 1) * width < 0.25f &&
                         std::abs(toScreen.d - 1) * height < 0.25f;
        if (onlyMoved) {
            int left = int(std::lround(toScreen.tx)), top = int(std::lround(toScreen.ty));
            PixelBox place{left, top, left + bitmap->Width(), top + bitmap->Height()};
            AddPaint(place, std::move(bitmap), colour);
            return;
        }
        State inBitmap{toScreen};
        DrawItem item;
        item.kind = DrawItem::Warp;
        item.bounds = Grown(inBitmap.ToPixels({0, 0, width, height}), 1);
        Transform back = toScreen.Inverse();
        item.toBitmap = {back.a, back.b, back.c, back.d, back.tx, back.ty};
        item.bitmap = std::move(bitmap);
        item.colour = colour;
        Add(std::move(item));
    }
};

Painter::Painter(Rect canvas, float density) : density(density), impl(std::make_unique<Impl>()) {
    Transform toDevice{density, 0, 0, -density, -canvas.x * density, canvas.Top() * density};
    PixelBox screen{0, 0, int(std::lround(canvas.width * density)),
                    int(std::lround(canvas.height * density))};
    impl->states.push_back({toDevice, screen});
}

Painter::~Painter() = default;

// ------------------------------------------------------------------------------------------ states

void Painter::PushTransform(const Transform& transform) {
    State state = impl->Now();
    state.toDevice = state.toDevice * transform;
    state.mask = -1;
    impl->states.push_back(state);
}

void Painter::PushAlpha(float alpha) {
    State state = impl->Now();
    state.alpha *= std::clamp(alpha, 0.f, 1.f);
    state.mask = -1;
    impl->states.push_back(state);
}

void Painter::PushClip(Rect box) {
    PushMask(box, {});
}

void Painter::PushMask(Rect box, Corners corners) {
    State state = impl->Now();
    PixelBox place = state.ToPixels(box);
    state.clip = Intersect(state.clip, place);
    state.mask = -1;
    float scale = state.toDevice.a;
    Shapes::Radii radii = PixelRadii(corners, scale, place.Width(), place.Height());
    // NOTE: a turned mask cuts to the box around it; nothing in the app turns one.
    if (!state.clip.Empty() && !Square(radii)) {
        auto outside = Shapes::Shared().Outside(place.Width(), place.Height(), radii);
        DrawItem item;
        item.kind = DrawItem::BeginMask;
        item.bounds = state.clip;
        item.place = place;
        item.bitmap = outside.bitmap;
        item.slices = outside.slices;
        state.mask = int(impl->items.size());
        impl->items.push_back(std::move(item));
    }
    impl->states.push_back(state);
}

void Painter::Pop() {
    int mask = impl->Now().mask;
    if (impl->states.size() > 1) impl->states.pop_back();
    if (mask < 0) return;
    if (size_t(mask) + 1 == impl->items.size()) {
        impl->items.pop_back(); // nothing was drawn in it
        return;
    }
    DrawItem end = impl->items[size_t(mask)];
    end.kind = DrawItem::EndMask;
    impl->items.push_back(std::move(end));
}

size_t Painter::Depth() const {
    return impl->states.size();
}

void Painter::PopTo(size_t depth) {
    while (Depth() > depth)
        Pop();
}

Rect Painter::Visible() const {
    const State& state = impl->Now();
    if (state.clip.Empty() || state.alpha <= 0) return {};
    State back{state.toDevice.Inverse()};
    Vec2 corners[] = {{float(state.clip.left), float(state.clip.top)},
                      {float(state.clip.right), float(state.clip.top)},
                      {float(state.clip.left), float(state.clip.bottom)},
                      {float(state.clip.right), float(state.clip.bottom)}};
    Vec2 first = back.toDevice.Apply(corners[0]);
    Vec2 min = first, max = first;
    for (Vec2 corner : corners) {
        Vec2 p = back.toDevice.Apply(corner);
        min = {std::min(min.x, p.x), std::min(min.y, p.y)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y)};
    }
    return Rect::FromCorners(min, max);
}

DrawList Painter::Take() {
    return {std::exchange(impl->items, {}), std::exchange(impl->rough, {})};
}

// ------------------------------------------------------------------------------------------ shapes

void Painter::Box(Rect box, Colour fill, Corners corners) {
    Box(box, BoxStyle{.fill = fill, .corners = corners});
}

void Painter::Box(Rect box, const BoxStyle& style) {
    const State& state = impl->Now();
    float reach = style.shadow ? style.shadow->blur * 1.5f + std::abs(style.shadow->y) + 1 : 0;
    Rect all{box.x - reach, box.y - reach, box.width + 2 * reach, box.height + 2 * reach};
    if (box.Empty() || impl->Hidden(state.ToPixels(all))) return;
    if (!state.Upright()) {
        BoxTurned(box, all, style);
        return;
    }

    float scale = state.toDevice.a;
    PixelBox place = state.ToPixels(box);
    int width = place.Width(), height = place.Height();
    if (place.Empty()) return;
    Shapes& shapes = Shapes::Shared();
    Shapes::Radii radii = PixelRadii(style.corners, scale, width, height);
    int corner = int(std::ceil(*std::max_element(radii.begin(), radii.end())));
    uint32_t fill = Premultiplied(style.fill, state.alpha);

    if (style.shadow) {
        auto shadow = shapes.Shadow(width, height, radii, style.shadow->blur * scale);
        int down = int(std::lround(style.shadow->y * scale));
        PixelBox at = Grown(place, shadow.margin);
        at.top += down, at.bottom += down;
        // 0.3 of the radius is where a round corner is already inside its box.
        bool opaque = fill >> 24 == 255 && !style.gradient;
        PixelBox hole = opaque ? Grown(place, -int(std::ceil(float(corner) * 0.3f)) - 1) : PixelBox{};
        impl->AddPaint(at, shadow.bitmap, Premultiplied(style.shadow->colour, state.alpha), shadow.slices,
                       hole);
    }

    if (style.gradient) {
        BitmapRef bitmap = shapes.Gradient(width, height, radii, *style.gradient);
        impl->AddPaint(place, bitmap, Premultiplied(Colours::white, state.alpha));
    } else if (Square(radii)) {
        DrawItem item;
        item.bounds = place;
        item.colour = fill;
        impl->Add(item);
    } else {
        auto body = shapes.Box(width, height, radii);
        impl->AddPaint(place, body.bitmap, fill, body.slices);
    }

    float stroke = std::round(style.stroke * scale * 2) / 2;
    if (stroke <= 0) return;
    auto edge = shapes.Box(width, height, radii, stroke);
    PixelBox hole = Grown(place, -std::max(corner, int(std::ceil(stroke))));
    impl->AddPaint(place, edge.bitmap, Premultiplied(style.strokeColour, state.alpha), edge.slices, hole);
}

/// Draws the box upright into a bitmap, which is then turned.
void Painter::BoxTurned(Rect box, Rect all, const BoxStyle& style) {
    const Transform& m = impl->Now().toDevice;
    float scale = std::max(std::hypot(m.a, m.b), std::hypot(m.c, m.d));
    scale = std::ceil(std::clamp(scale, 0.01f, 16.f) * 4) / 4;
    all = {std::floor(all.x - box.x) - 1, std::floor(all.y - box.y) - 1, std::ceil(all.width) + 3,
           std::ceil(all.height) + 3};
    ShapeKey key('T');
    key << scale << box.width << box.height << style.fill << style.stroke << style.strokeColour;
    key << Shapes::Radii{style.corners.topLeft, style.corners.topRight, style.corners.bottomRight,
                         style.corners.bottomLeft};
    if (style.shadow) key << 's' << style.shadow->y << style.shadow->blur << style.shadow->colour;
    if (auto& g = style.gradient) key << 'g' << g->from << g->to << g->angle << g->start << g->end;
    BitmapRef bitmap = Shapes::Shared().Keep(std::move(key.text), [&]() -> BitmapRef {
        Painter upright(all, scale);
        upright.Box({0, 0, box.width, box.height}, style);
        PixelBox area = upright.impl->Now().clip;
        auto drawn = std::make_shared<Bitmap>(area.Width(), area.Height(), Bitmap::Colours);
        DrawItems(upright.Take().items, *drawn, area);
        return drawn;
    });
    impl->AddBitmap(bitmap, {1 / scale, 0, 0, -1 / scale, box.x + all.x, box.y + all.Top()},
                    Premultiplied(Colours::white, impl->Now().alpha));
}

void Painter::Ring(Rect box, float thickness, Colour colour, float amount) {
    const State& state = impl->Now();
    if (amount <= 0 || impl->Hidden(state.ToPixels(box))) return;
    int side = int(std::lround(std::min(box.width, box.height) * density));
    float pixel = std::min(box.width, box.height) / float(std::max(side, 1));
    BitmapRef ring = Shapes::Shared().Ring(side, thickness * density, amount);
    Vec2 centre = box.Centre();
    float half = pixel * float(side) / 2;
    impl->AddBitmap(ring, {pixel, 0, 0, -pixel, centre.x - half, centre.y + half},
                    Premultiplied(colour, state.alpha));
}

void Painter::Image(const ImageRef& image, Rect box, Fit fit, Colour tint) {
    const State& state = impl->Now();
    if (!image || box.Empty() || impl->Hidden(state.ToPixels(box))) return;
    Rect full = box;
    if (fit != Fit::Stretch) {
        Vec2 ratio{box.width / image->Size().x, box.height / image->Size().y};
        float scale = fit == Fit::Inside ? std::min(ratio.x, ratio.y) : std::max(ratio.x, ratio.y);
        Vec2 size = image->Size() * scale;
        full = {box.Centre().x - size.x / 2, box.Centre().y - size.y / 2, size.x, size.y};
    }
    // The bitmap has the size of the snapped place, so that it meets its neighbours without a seam.
    PixelBox place = state.ToPixels(full);
    bool plain = state.Upright() && std::abs(state.toDevice.a - density) < density * 0.001f;
    int width = plain ? place.Width() : int(std::lround(full.width * density));
    int height = plain ? place.Height() : int(std::lround(full.height * density));
    if (fit == Fit::Cover) {
        // What juts out of the box is cut off. So one size will do wherever the box lies: it is drawn once.
        auto roundedUp = [&](float length) { return int(std::ceil(length * density - 0.01f)); };
        width = std::max(width, roundedUp(full.width));
        height = std::max(height, roundedUp(full.height));
    }
    if (width <= 0 || height <= 0) return;
    BitmapRef bitmap = image->ScaledAtOnce(width, height);
    if (!bitmap) {
        bitmap = image->Rough(width, height);
        impl->rough.push_back({image, width, height});
    }
    if (tint.WithAlpha(1) != Colours::white) bitmap = Shapes::Shared().Tinted(bitmap, tint);
    uint32_t alpha = Premultiplied(Colours::white.WithAlpha(tint.a), state.alpha);
    if (fit == Fit::Cover) PushClip(box);
    if (plain)
        impl->AddPaint({place.left, place.top, place.left + bitmap->Width(), place.top + bitmap->Height()},
                       bitmap, alpha);
    else
        impl->AddBitmap(bitmap,
                        {full.width / float(bitmap->Width()), 0, 0, -full.height / float(bitmap->Height()),
                         full.x, full.Top()},
                        alpha);
    if (fit == Fit::Cover) Pop();
}

void Painter::PrepareImage(const ImageRef& image, Vec2 size, float density, Fit fit) {
    Rect box{0, 0, size.x, size.y};
    Painter painter(box, density);
    painter.Image(image, box, fit);
    for (auto& rough : painter.Take().rough)
        rough.Sharpen();
    painter.Image(image, box, fit); // what is asked for once more rests, and gives up all else
}

void Painter::Icon(std::string_view name, Vec2 centre, float size, Colour colour) {
    const State& state = impl->Now();
    Rect box{centre.x - size / 2, centre.y - size / 2, size, size};
    if (size <= 0 || name.empty() || impl->Hidden(state.ToPixels(box))) return;
    int side = std::max(1, int(std::lround(size * density)));
    float pixel = size / float(side);
    impl->AddBitmap(Shapes::Shared().Icon(name, side), {pixel, 0, 0, -pixel, box.x, box.Top()},
                    Premultiplied(colour, state.alpha));
}

void Painter::Text(const TextLayout& text, Vec2 topLeft) {
    const State& state = impl->Now();
    Vec2 size = text.Size();
    // Letters may reach a little over their lines.
    float over = 24;
    Rect area{topLeft.x - over, topLeft.y - size.y - over,
              std::max(size.x, std::isfinite(text.Width()) ? text.Width() : 0) + 2 * over, size.y + 2 * over};
    if (text.Characters().empty() || impl->Hidden(state.ToPixels(area))) return;
    // Shrunk texts are scaled, which is smooth while they move. Enlarged ones are drawn larger.
    float scale = std::hypot(state.toDevice.a, state.toDevice.b) / density;
    float level = scale > 1.1f ? std::ceil(std::min(scale, 8.f) * 2) / 2 : 1;
    float pixels = density * level;
    const TextLayout::Picture& picture = text.Draw(pixels);
    Transform place{1 / pixels,
                    0,
                    0,
                    -1 / pixels,
                    topLeft.x + float(picture.left) / pixels,
                    topLeft.y - float(picture.top) / pixels};
    impl->AddBitmap(picture.coloured, place, Premultiplied(Colours::white, state.alpha));
    impl->AddBitmap(picture.mask, place, Premultiplied(text.OwnColour(), state.alpha));
}

} // namespace Engine
