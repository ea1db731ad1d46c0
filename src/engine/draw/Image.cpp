/*
 * Turns picture files into bitmaps of the sizes asked for and keeps the latest. PNG and JPEG
 * become a chain of halves from which sizes are scaled; an SVG stays text and is drawn for each
 * size. ScaledAtOnce works with what is in memory and returns null if the levels were dropped;
 * Scaled then reads the file again. `levels` and `recent` are shared between threads under
 * `mutex`, but the slow work runs without it, and Keep settles it if two threads made the same
 * size.
 */
#include "engine/draw/Image.h"

#include "engine/draw/BitmapTable.h"
#include "engine/draw/ImageFile.h"
#include "engine/text/Ascii.h"

#include <SDL_image.h>
#include <pixman.h>
#include <png.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>
#include <span>
#include <stdexcept>

namespace Engine {

namespace {

constexpr size_t keptSizes = 3;

/// A drawing's own size: its width and height, else those of its view box.
Vec2 SizeOfDrawing(std::string_view svg) {
    size_t begin = svg.find("<svg");
    if (begin == svg.npos) return {};
    std::string_view head = svg.substr(begin, svg.find('>', begin) - begin);
    // Reads the numbers up to the closing quote and steps over what isn't one, so "24px" gives 24.
    // The space that begins each name keeps " width" from matching inside "stroke-width".
    auto numbers = [&](std::string_view attribute) {
        std::vector<float> values;
        size_t at = head.find(attribute);
        if (at == head.npos) return values;
        const char* text = head.data() + at + attribute.size();
        const char* end = head.data() + head.size();
        for (float value = 0; text < end && *text != '"';) {
            auto [next, error] = ReadFloat(text, end, value);
            if (error == std::errc()) values.push_back(value);
            text = error == std::errc() ? next : text + 1;
        }
        return values;
    };
    auto width = numbers(" width=\""), height = numbers(" height=\""), box = numbers(" viewBox=\"");
    if (width.size() == 1 && height.size() == 1) return {width[0], height[0]};
    if (box.size() == 4) return {box[2], box[3]};
    return {};
}

// Pixman blends premultiplied colours, while the decoders give plain ones. Rounds to the nearest:
// 200 at alpha 128 becomes (25600 + 127) / 255 = 100. Must run once per picture, and before any
// averaging.
void MultiplyByAlpha(Bitmap& bitmap) {
    for (int y = 0; y < bitmap.Height(); ++y)
        for (uint32_t& pixel : std::span(bitmap.Row(y), size_t(bitmap.Width()))) {
            uint32_t alpha = pixel >> 24;
            if (alpha == 255) continue;
            auto part = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
            pixel = alpha << 24 | part(16) | part(8) | part(0);
        }
}

// Takes over the surface and frees it, also before it reports a failed copy. `target` only wraps
// the bitmap's memory, so the blit converts right into it, and freeing `target` leaves the pixels
// alone.
std::shared_ptr<Bitmap> Take(SDL_Surface* loaded) {
    if (!loaded) throw std::runtime_error(std::string("Unreadable picture: ") + IMG_GetError());
    auto bitmap = std::make_shared<Bitmap>(loaded->w, loaded->h, Bitmap::Colours);
    SDL_Surface* target = SDL_CreateRGBSurfaceWithFormatFrom(bitmap->Row(0), loaded->w, loaded->h, 32,
                                                             bitmap->Stride(), SDL_PIXELFORMAT_ARGB8888);
    // Copies alpha as it is instead of blending onto what the new bitmap holds.
    SDL_SetSurfaceBlendMode(loaded, SDL_BLENDMODE_NONE);
    bool copied = target && SDL_BlitSurface(loaded, nullptr, target, nullptr) == 0;
    SDL_FreeSurface(target);
    SDL_FreeSurface(loaded);
    if (!copied) throw std::runtime_error(std::string("Unusable picture: ") + SDL_GetError());
    MultiplyByAlpha(*bitmap);
    return bitmap;
}

std::shared_ptr<Bitmap> ReadJpeg(std::string_view bytes) {
    // The stream reads from the caller's bytes without a copy, so they must last until the picture
    // is decoded.
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    SDL_Surface* surface = IMG_LoadJPG_RW(stream);
    SDL_RWclose(stream);
    return Take(surface);
}

std::shared_ptr<Bitmap> ReadPng(std::string_view bytes) {
    png_image file{};
    file.version = PNG_IMAGE_VERSION;
    std::shared_ptr<Bitmap> bitmap;
    if (png_image_begin_read_from_memory(&file, bytes.data(), bytes.size())) {
        // Blue first in memory is, on a little-endian machine, a 32-bit pixel with alpha in the
        // highest byte.
        file.format = PNG_FORMAT_BGRA;
        file.flags |= PNG_IMAGE_FLAG_16BIT_sRGB; // as browsers take them
        bitmap = std::make_shared<Bitmap>(int(file.width), int(file.height), Bitmap::Colours);
        png_image_finish_read(&file, nullptr, bitmap->Row(0), bitmap->Stride(), nullptr);
    }
    // Catches a failure of either call. If the first failed there is no bitmap, so this must come
    // before it is used.
    if (PNG_IMAGE_FAILED(file)) throw std::runtime_error(std::string("Unreadable picture: ") + file.message);
    MultiplyByAlpha(*bitmap);
    return bitmap;
}

std::shared_ptr<Bitmap> Halve(const Bitmap& whole) {
    auto half = std::make_shared<Bitmap>(whole.Width() / 2, whole.Height() / 2, Bitmap::Colours);
    for (int y = 0; y < half->Height(); ++y) {
        const uint32_t* above = whole.Row(std::min(2 * y, whole.Height() - 1));
        const uint32_t* below = whole.Row(std::min(2 * y + 1, whole.Height() - 1));
        for (int x = 0; x < half->Width(); ++x) {
            int left = std::min(2 * x, whole.Width() - 1), right = std::min(2 * x + 1, whole.Width() - 1);
            uint32_t pixels[] = {above[left], above[right], below[left], below[right]};
            // Each 8-bit part has 16 bits to itself: four of them and the 2 make at most 1022, so
            // nothing spills into its neighbour. Parts of 10, 11, 11 and 11 give 45 >> 2 = 11.
            uint32_t even = 0x00020002, odd = 0x00020002; // two colours in each, and half for rounding
            for (uint32_t pixel : pixels) {
                even += pixel & 0x00FF00FF;
                odd += pixel >> 8 & 0x00FF00FF;
            }
            half->Row(y)[x] = (even >> 2 & 0x00FF00FF) | (odd >> 2 & 0x00FF00FF) << 8;
        }
    }
    return half;
}

BitmapRef Stretch(const Bitmap& source, int width, int height) {
    auto result = std::make_shared<Bitmap>(width, height, Bitmap::Colours);
    pixman_transform_t transform;
    // The transform leads from the result to the source: from 100 to 50 pixels the factor is 2.
    pixman_transform_init_scale(&transform, pixman_double_to_fixed(double(source.Width()) / width),
                                pixman_double_to_fixed(double(source.Height()) / height));
    // A wrapper of its own: the source may be in use elsewhere.
    pixman_image_t* image =
        pixman_image_create_bits_no_clear(PIXMAN_a8r8g8b8, source.Width(), source.Height(),
                                          const_cast<uint32_t*>(source.Row(0)), source.Stride());
    pixman_image_set_transform(image, &transform);
    pixman_image_set_filter(image, PIXMAN_FILTER_BILINEAR, nullptr, 0);
    // Beyond the edge the outermost pixels go on; otherwise the border would fade into
    // transparency.
    pixman_image_set_repeat(image, PIXMAN_REPEAT_PAD);
    pixman_image_composite32(PIXMAN_OP_SRC, image, nullptr, result->Pixman(), 0, 0, 0, 0, 0, 0, width,
                             height);
    pixman_image_unref(image);
    return result;
}

/// The picture, its half, its quarter ...
std::vector<BitmapRef> DecodeFile(std::string_view bytes) {
    PixelSize size = CheckPictureFile(bytes);
    std::vector<BitmapRef> levels{bytes.starts_with("\x89PNG") ? ReadPng(bytes) : ReadJpeg(bytes)};
    if (levels[0]->Width() != size.width || levels[0]->Height() != size.height)
        throw std::runtime_error("A picture of another size than it says");
    // Stops once the shorter side is 64 or less: 1000 by 300 gives 500 by 150, 250 by 75 and 125
    // by 37. No level can shrink to nothing, and all the smaller ones together take about a third
    // of the first.
    while (std::min(levels.back()->Width(), levels.back()->Height()) > 64)
        levels.push_back(Halve(*levels.back()));
    return levels;
}

// For a width of 300 from levels of 1000, 500 and 250 it takes 500. A size above the first level
// is stretched up from it. On an exact match the level itself is shared, not copied. `levels` must
// not be empty.
BitmapRef Resize(const std::vector<BitmapRef>& levels, int width, int height) {
    width = std::clamp(width, 1, Image::maxSide);
    height = std::clamp(height, 1, Image::maxSide);
    // The smallest level that isn't smaller: less than two of its pixels meet in one.
    size_t level = 0;
    while (level + 1 < levels.size() && levels[level + 1]->Width() >= width &&
           levels[level + 1]->Height() >= height)
        ++level;
    const BitmapRef& source = levels[level];
    return source->Width() == width && source->Height() == height ? source : Stretch(*source, width, height);
}

} // namespace

ImageRef Image::Load(const std::string& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error("No picture " + file.substr(file.rfind('/') + 1));
    std::string bytes(std::istreambuf_iterator<char>(stream), {});
    if (!file.ends_with(".svg")) return Decode(bytes);
    std::shared_ptr<Image> image(new Image);
    image->size = SizeOfDrawing(bytes);
    // Written so that a size that isn't a number fails as well; Draw divides by the width.
    if (!(image->size.x > 0 && image->size.y > 0)) throw std::runtime_error("A drawing without a size");
    image->drawing = std::move(bytes);
    return image;
}

ImageRef Image::Decode(std::string_view bytes, Reader again) {
    std::shared_ptr<Image> image(new Image);
    image->levels = DecodeFile(bytes);
    image->size = {float(image->levels[0]->Width()), float(image->levels[0]->Height())};
    image->again = std::move(again);
    return image;
}

// Null comes back only when the levels were cleared, which happens only with a reader, so
// DecodeAgain has one to call.
BitmapRef Image::Scaled(int width, int height) const {
    if (BitmapRef ready = ScaledAtOnce(width, height)) return ready;
    return Keep(Resize(DecodeAgain(), width, height));
}

BitmapRef Image::ScaledAtOnce(int width, int height) const {
    // Clamped as in Resize, or a size out of range would never be found among those kept.
    width = std::clamp(width, 1, maxSide);
    height = std::clamp(height, 1, maxSide);
    std::vector<BitmapRef> source;
    {
        std::lock_guard lock(mutex);
        // Copies the pointers, so the bitmaps stay alive if another thread clears the levels while
        // this one scales.
        source = levels;
        if (BitmapRef known = Recent(width, height)) {
            if (again) levels.clear(); // it rests; while it grows, each frame needs another size
            return known;
        }
    }
    // Nobody waits for the lock meanwhile.
    if (!drawing.empty()) return Keep(DrawOnce(width, height));
    return source.empty() ? nullptr : Keep(Resize(source, width, height));
}

void Image::Rest() const {
    std::lock_guard lock(mutex);
    // Without a reader the levels couldn't be had again, so they stay.
    if (again) levels.clear();
}

BitmapRef Image::Rough(int width, int height) const {
    return Resize({Largest()}, width, height);
}

BitmapRef Image::Largest() const {
    std::lock_guard lock(mutex);
    // Needs at least one size to have been kept.
    return *std::ranges::max_element(recent, {}, [](const BitmapRef& bitmap) { return bitmap->Bytes(); });
}

std::vector<BitmapRef> Image::DecodeAgain() const {
    // Largest takes the lock itself, so it is called before the lock below. If reading or decoding
    // fails, this one bitmap becomes the only level, and sizes are stretched from it.
    std::vector<BitmapRef> decoded{Largest()}; // in case that the file has gone
    try {
        if (auto bytes = again()) decoded = DecodeFile(*bytes);
    } catch (const std::exception&) {
    }
    std::lock_guard lock(mutex);
    return levels = decoded;
}

BitmapRef Image::Keep(BitmapRef made) const {
    std::lock_guard lock(mutex);
    if (BitmapRef known = Recent(made->Width(), made->Height())) return known; // another thread was faster
    // `recent` runs from the longest unused to the latest, so the first match is the oldest. If
    // every bitmap is still held elsewhere, none goes and the list grows past its limit. One that
    // is also a level counts as held.
    if (recent.size() >= keptSizes) {
        // A drawing is found again. What is on the screen in many sizes would be decoded again and again.
        auto unused = std::ranges::find_if(
            recent, [&](const BitmapRef& bitmap) { return !drawing.empty() || bitmap.use_count() == 1; });
        if (unused != recent.end()) recent.erase(unused);
    }
    recent.push_back(made);
    return made;
}

// The caller must hold the lock, since a hit is moved to the end, which also changes the order
// Keep relies on.
BitmapRef Image::Recent(int width, int height) const {
    auto known = std::find_if(recent.begin(), recent.end(), [&](const BitmapRef& bitmap) {
        return bitmap->Width() == width && bitmap->Height() == height;
    });
    if (known == recent.end()) return nullptr;
    std::rotate(known, known + 1, recent.end());
    return recent.back();
}

BitmapRef Image::DrawOnce(int width, int height) const {
    // Outlives the image: the next page shows the same drawings again.
    static BitmapTable drawn(16 << 20);
    // The text itself is part of the key, so images with the same drawing share a bitmap. The 'x'
    // keeps 1 by 23 apart from 12 by 3.
    return drawn.Keep(std::to_string(width) + 'x' + std::to_string(height) + drawing,
                      [&] { return Draw(width, height); });
}

BitmapRef Image::Draw(int width, int height) const {
    auto blank = [&] { return std::make_shared<Bitmap>(width, height, Bitmap::Colours); };
    // The height follows from the width below, so a narrow, tall drawing could become huge: 10 by
    // 1000 at a width of 50 would have 5000 rows. Such a one stays blank.
    if (size.y / size.x * float(width) > float(2 * maxSide)) return blank();
    SDL_RWops* stream = SDL_RWFromConstMem(drawing.data(), int(drawing.size()));
    // A height of 0 lets the library keep the drawing's proportions, so the result may differ from
    // the height asked for.
    SDL_Surface* surface = IMG_LoadSizedSVG_RW(stream, width, 0);
    SDL_RWclose(stream);
    if (!surface) return blank();
    BitmapRef drawn = Take(surface);
    if (drawn->Width() == width && drawn->Height() == height) return drawn;
    if (std::abs(drawn->Width() - width) > 1 || std::abs(drawn->Height() - height) > 1)
        return Stretch(*drawn, width, height);
    // Only rounded differently: stretching by one row would blur it all.
    auto trimmed = blank();
    // A row too many is left out; if one is missing, the last is repeated.
    for (int y = 0; y < height; ++y)
        std::copy_n(drawn->Row(std::min(y, drawn->Height() - 1)), std::min(width, drawn->Width()),
                    trimmed->Row(y));
    return trimmed;
}

} // namespace Engine
