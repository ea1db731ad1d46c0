#include "engine/draw/Compositor.h"

#include "engine/draw/DrawList.h"

#include <cairo.h>
#include <pixman.h>

#include <stdexcept>
#include <utility>

namespace Engine {

namespace {

constexpr size_t maxBoxes = 6;
constexpr size_t searchAhead = 64;
constexpr uint32_t background = 0xFFFFFFFF;

long Area(const PixelBox& box) {
    return long(box.Width()) * box.Height();
}

/// Few boxes that don't overlap, around all that changed.
class Damage {
public:
    void Add(PixelBox box) {
        if (box.Empty()) return;
        for (size_t i = 0; i < boxes.size();) {
            PixelBox both = Unite(boxes[i], box);
            bool overlap = !Intersect(boxes[i], box).Empty();
            if (overlap || Area(both) <= Area(boxes[i]) + Area(box)) {
                box = both;
                boxes[i] = boxes.back();
                boxes.pop_back();
                i = 0; // the larger box may meet others
            } else {
                ++i;
            }
        }
        boxes.push_back(box);
        if (boxes.size() > maxBoxes) MergeNearest();
    }

    std::vector<PixelBox> boxes;

private:
    void MergeNearest() {
        size_t best[2] = {0, 1};
        long waste = -1;
        for (size_t i = 0; i < boxes.size(); ++i)
            for (size_t k = i + 1; k < boxes.size(); ++k) {
                long more = Area(Unite(boxes[i], boxes[k])) - Area(boxes[i]) - Area(boxes[k]);
                if (waste < 0 || more < waste) waste = more, best[0] = i, best[1] = k;
            }
        PixelBox both = Unite(boxes[best[0]], boxes[best[1]]);
        boxes.erase(boxes.begin() + long(best[1]));
        boxes.erase(boxes.begin() + long(best[0]));
        Add(both);
    }
};

/// Where two lists differ. Items found in both, in the same order, look the same in both.
Damage Compare(const std::vector<DrawItem>& before, const std::vector<DrawItem>& now) {
    Damage damage;
    size_t i = 0, k = 0;
    while (i < before.size() && k < now.size()) {
        if (before[i] == now[k]) {
            ++i, ++k;
            continue;
        }
        // One changed in its place, or some came or went.
        size_t came = 0, went = 0;
        bool inPlace = i + 1 < before.size() && k + 1 < now.size() && before[i + 1] == now[k + 1];
        for (size_t step = 1; !inPlace && step <= searchAhead && !came && !went; ++step) {
            if (k + step < now.size() && before[i] == now[k + step])
                came = step;
            else if (i + step < before.size() && before[i + step] == now[k])
                went = step;
        }
        if (!came && !went) came = went = 1;
        for (; came > 0; --came)
            damage.Add(now[k++].bounds);
        for (; went > 0; --went)
            damage.Add(before[i++].bounds);
    }
    for (; i < before.size(); ++i)
        damage.Add(before[i].bounds);
    for (; k < now.size(); ++k)
        damage.Add(now[k].bounds);
    return damage;
}

} // namespace

struct Compositor::Impl {
    Bitmap frame;
    std::vector<DrawItem> shown;
    bool fresh = true;

    Impl(int width, int height) : frame(width, height, Bitmap::Colours) {}
};

Compositor::Compositor(int width, int height) : impl(std::make_unique<Impl>(width, height)) {}
Compositor::~Compositor() = default;

std::vector<PixelBox> Compositor::Show(DrawList list) {
    Damage damage;
    PixelBox screen{0, 0, Width(), Height()};
    if (std::exchange(impl->fresh, false))
        damage.Add(screen);
    else
        damage = Compare(impl->shown, list.items);
    impl->shown = std::move(list.items);
    std::vector<PixelBox> changed;
    for (const PixelBox& box : damage.boxes) {
        PixelBox visible = Intersect(box, screen);
        if (visible.Empty()) continue;
        pixman_fill(impl->frame.Row(0), impl->frame.Stride() / 4, 32, visible.left, visible.top,
                    visible.Width(), visible.Height(), background);
        DrawItems(impl->shown, impl->frame, visible);
        changed.push_back(visible);
    }
    return changed;
}

int Compositor::Width() const {
    return impl->frame.Width();
}
int Compositor::Height() const {
    return impl->frame.Height();
}
int Compositor::Stride() const {
    return impl->frame.Stride();
}
const uint32_t* Compositor::Pixels() const {
    return impl->frame.Row(0);
}

void Compositor::SavePng(const std::filesystem::path& file) const {
    auto* pixels = reinterpret_cast<unsigned char*>(impl->frame.Row(0));
    cairo_surface_t* surface =
        cairo_image_surface_create_for_data(pixels, CAIRO_FORMAT_RGB24, Width(), Height(), Stride());
    cairo_status_t status = cairo_surface_write_to_png(surface, file.c_str());
    cairo_surface_destroy(surface);
    if (status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error("Can't save " + file.string() + ": " + cairo_status_to_string(status));
}

} // namespace Engine
