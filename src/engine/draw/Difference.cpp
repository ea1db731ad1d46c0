/*
 * Works out how little must be drawn to get from one list of items to the next. Compare walks both
 * lists side by side and gathers the boxes of unequal items in a Damage, which keeps them few and
 * apart. If they fill half the screen or more, it looks for a shift that the bitmaps share, moves
 * the old items by it and compares again. The shift is used only if it leaves at most half as much
 * to draw.
 */
#include "engine/draw/Difference.h"

#include <limits>
#include <map>
#include <unordered_map>

namespace Engine {

namespace {

constexpr size_t maxBoxes = 6;
constexpr size_t searchAhead = 64;

long AreaOf(const PixelBox& box) {
    return long(box.Width()) * box.Height();
}

/// Few boxes that don't overlap, around all that changed.
class Damage {
public:
    explicit Damage(const PixelBox& screen) : screen(screen) {}

    // Two boxes become one if they overlap or if the box around both is no larger than the two
    // together. In the same ten rows, columns 0 to 10 and 10 to 20 merge, 200 pixels for 100 +
    // 100. With a gap of 2 it would be 220 for 200, and they stay apart.
    void Add(PixelBox box) {
        box = Intersect(box, screen);
        if (box.Empty()) return;
        for (size_t i = 0; i < boxes.size();) {
            PixelBox both = Unite(boxes[i], box);
            bool overlap = !Intersect(boxes[i], box).Empty();
            if (overlap || AreaOf(both) <= AreaOf(boxes[i]) + AreaOf(box)) {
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
    long Area() const {
        long sum = 0;
        for (const PixelBox& box : boxes)
            sum += AreaOf(box);
        return sum;
    }

    std::vector<PixelBox> boxes;

private:
    // No pair left by Add overlaps or unites without waste, so `more` is above zero here and -1
    // can mean that no pair was measured yet.
    void MergeNearest() {
        size_t best[2] = {0, 1};
        long waste = -1;
        for (size_t i = 0; i < boxes.size(); ++i)
            for (size_t k = i + 1; k < boxes.size(); ++k) {
                long more = AreaOf(Unite(boxes[i], boxes[k])) - AreaOf(boxes[i]) - AreaOf(boxes[k]);
                if (waste < 0 || more < waste) waste = more, best[0] = i, best[1] = k;
            }
        PixelBox both = Unite(boxes[best[0]], boxes[best[1]]);
        // The higher index goes first, or the lower one would shift it. That leaves five boxes, so
        // the Add below can't exceed the limit again.
        boxes.erase(boxes.begin() + long(best[1]));
        boxes.erase(boxes.begin() + long(best[0]));
        Add(both);
    }

    PixelBox screen;
};

/// Items found in both lists, in the same order, look the same in both.
Damage DamageBetween(const std::vector<DrawItem>& before, const std::vector<DrawItem>& now,
                     const PixelBox& screen) {
    Damage damage(screen);
    size_t i = 0, k = 0;
    while (i < before.size() && k < now.size()) {
        if (before[i] == now[k]) {
            ++i, ++k;
            continue;
        }
        // One changed in its place, or some came or went.
        size_t came = 0, went = 0;
        bool inPlace = i + 1 < before.size() && k + 1 < now.size() && before[i + 1] == now[k + 1];
        // Looks for the nearest place where the lists meet again. With A B C before and A X B C
        // now, B is found one step ahead in `now`, so `came` is 1, only X is damage, and the walk
        // goes on at B.
        for (size_t step = 1; !inPlace && step <= searchAhead && !came && !went; ++step) {
            if (k + step < now.size() && before[i] == now[k + step])
                came = step;
            else if (i + step < before.size() && before[i + step] == now[k])
                went = step;
        }
        // An item that was replaced damages both its old box and its new one: the old place must
        // be drawn without it.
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

/// How far most texts and pictures have moved.
Shift CommonShift(const std::vector<DrawItem>& before, const std::vector<DrawItem>& now) {
    std::unordered_map<const Bitmap*, const PixelBox*> places;
    for (const DrawItem& item : before)
        if (item.kind == DrawItem::Paint) places[item.bitmap.get()] = &item.place;
    std::map<Shift, int> votes;
    Shift best;
    for (const DrawItem& item : now) {
        auto was = places.find(item.bitmap.get());
        if (was == places.end()) continue;
        Shift shift{item.place.left - was->second->left, item.place.top - was->second->top};
        // A tie keeps the earlier leader. Without any bitmap in common the result is no shift,
        // which Compare takes as a reason to stay in place.
        if (++votes[shift] > votes[best]) best = shift;
    }
    return best;
}

/// What can be seen in `box` once all has moved.
std::vector<DrawItem> Moved(const std::vector<DrawItem>& items, Shift shift, const PixelBox& box) {
    std::vector<DrawItem> moved;
    for (DrawItem item : items) {
        // Clipped bounds let an item equal itself even if part of it has just left the screen or
        // come in.
        item.bounds = Intersect(Moved(item.bounds, shift), box);
        if (item.bounds.Empty()) continue;
        item.place = Moved(item.place, shift);
        item.hole = Moved(item.hole, shift);
        // What is scaled or turned may look a little different elsewhere: it equals nothing.
        if (item.kind == DrawItem::Warp) item.toBitmap.fill(std::numeric_limits<float>::quiet_NaN());
        moved.push_back(std::move(item));
    }
    return moved;
}

} // namespace

Difference Compare(const std::vector<DrawItem>& before, const std::vector<DrawItem>& now,
                   const PixelBox& screen) {
    Damage damage = DamageBetween(before, now, screen);
    Difference inPlace{{}, damage.boxes, damage.boxes};
    if (damage.Area() < AreaOf(screen) / 2) return inPlace;

    // Perhaps a page slides or scrolls, and only what comes in at its edge is new.
    Shift shift = CommonShift(before, now);
    // With a screen of 100 by 200 and a shift of 20 up, rows 0 to 180 are kept, and of the four
    // strips below only rows 180 to 200 aren't empty.
    PixelBox kept = Intersect(screen, Moved(screen, shift));
    if (shift == Shift{} || kept.Empty()) return inPlace;
    Damage rest = DamageBetween(Moved(before, shift, kept), Moved(now, {}, kept), screen);
    rest.Add({0, 0, kept.left, screen.bottom});
    rest.Add({kept.right, 0, screen.right, screen.bottom});
    rest.Add({0, 0, screen.right, kept.top});
    rest.Add({0, kept.bottom, screen.right, screen.bottom});
    if (rest.Area() > damage.Area() / 2) return inPlace;
    // `changed` still comes from the comparison without a shift: moved pixels look different on
    // the screen, though they aren't drawn anew.
    return {shift, rest.boxes, damage.boxes};
}

} // namespace Engine
