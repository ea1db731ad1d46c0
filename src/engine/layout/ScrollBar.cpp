/*
 * Stretches a thumb between anchors to show the visible part, and hides the bar when that is
 * everything.
 */
#include "engine/layout/ScrollBar.h"

#include "engine/scene/Node.h"

namespace Engine {

ScrollBar::ScrollBar(Axis axis) : axis(axis), thumb(node.AddChild("Thumb")) {
    thumb.rect.Fill();
}

void ScrollBar::Show(float from, float to) {
    node.SetActive(to - from < 1);
    from = std::clamp(from, 0.f, 1.f);
    to = std::clamp(to, from, 1.f);
    // Anchors count from the bottom, so a vertical 0 to 0.25 becomes 0.75 to 1.
    if (axis == Axis::Horizontal)
        thumb.rect.SetAnchors({from, 0}, {to, 1});
    else
        thumb.rect.SetAnchors({0, 1 - to}, {1, 1 - from});
}

} // namespace Engine
