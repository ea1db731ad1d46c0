/*
 * Turns the pull of the enclosing scroll area into a scale: 50 pulled on a height of 200 gives
 * 1.25.
 */
#include "ui/widgets/KeepsToTop.h"

#include "engine/layout/ScrollArea.h"
#include "engine/scene/Node.h"

namespace Tavro::UI {

void KeepsToTop::OnCreated() {
    // Read before the pivot moves and written back after, so that the rectangle keeps its place.
    Vec2 min = node.rect.OffsetMin(), max = node.rect.OffsetMax();
    node.rect.SetPivot({0.5f, 0});
    node.rect.SetOffsets(min, max);
}

void KeepsToTop::OnFirstFrame() {
    auto* area = node.GetInParents<ScrollArea>();
    if (!area) return;
    area->moved.Subscribe(
        life, [this, area](Vec2) { node.rect.SetScale(1 + area->PulledDown() / node.rect.Height()); });
}

} // namespace Tavro::UI
