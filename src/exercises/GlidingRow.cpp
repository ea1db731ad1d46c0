/*
 * Lets the items of a row glide to new places after a horizontal layout. Place notes where they
 * stand, has the base class lay them out, and then runs `way` from 0 to 1 between both places.
 */
#include "exercises/GlidingRow.h"

#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {

static constexpr float glideSeconds = 0.2f;

void GlidingRow::Place(Axis axis) {
    if (axis == Axis::Vertical) return HorizontalGroup::Place(axis);
    auto isNew = [this](auto& item) {
        return std::ranges::none_of(glides, [&](auto& glide) { return glide.item == item; });
    };
    std::vector<Glide> next;
    for (Node* item : Items())
        next.push_back({*item, item->rect.Position().x, 0});
    HorizontalGroup::Place(axis);
    for (auto& glide : next) {
        glide.to = glide.item->rect.Position().x;
        // A newcomer has no earlier place to glide from.
        if (isNew(glide.item)) glide.from = glide.to;
    }
    glides = std::move(next);
    if (std::ranges::all_of(glides, [](auto& glide) { return glide.from == glide.to; })) return;
    // The base class has already moved them, so they go back to their old places first.
    SetWay(0);
    gliding = Play(To(*this, &GlidingRow::Way, &GlidingRow::SetWay, 1, glideSeconds).Ease(Easing::OutCubic));
}

/// Out of sight, all stand in their places at once.
void GlidingRow::OnDisabled() {
    HorizontalGroup::OnDisabled();
    gliding = Tween();
    SetWay(1);
    // Emptied last, as SetWay still needs it. The next Place then takes each item for new, and
    // nothing glides.
    glides.clear();
}

void GlidingRow::SetWay(float next) {
    way = next;
    for (auto& glide : glides)
        if (glide.item) glide.item->rect.SetX(std::lerp(glide.from, glide.to, way));
}

} // namespace Tavro::UI
