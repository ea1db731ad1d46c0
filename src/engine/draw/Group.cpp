/*
 * Lets a node fade or cut itself and all below it, and decide which touches get in. PushAround
 * hands the alpha or the box to the painter. The setters repaint only on a real change, and
 * CopyLook carries the settings over to a copied node.
 */
#include "engine/draw/Group.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Node.h"

namespace Engine {

void Group::SetAlpha(float next) {
    if (next == alpha) return;
    alpha = next;
    Repaint();
}

// Starts at the node itself; a single enabled group that forbids it is enough, whatever the others
// say.
bool Group::Interactable(const Node& node) {
    for (const Node* at = &node; at; at = at->Parent()) {
        auto* group = at->Get<Group>();
        if (group && group->Enabled() && !group->interactable) return false;
    }
    return true;
}

void Group::PushAround(Painter& painter) const {
    painter.PushAlpha(alpha);
}

bool Group::LetsTouchIn(Vec2) const {
    return blocksTouches;
}

void Group::CopyLook(Node& copy) const {
    auto& group = copy.Add<Group>(alpha);
    group.interactable = interactable;
    group.blocksTouches = blocksTouches;
}

void Mask::SetRounding(Corners next) {
    if (next == corners) return;
    corners = next;
    Repaint();
}

void Mask::PushAround(Painter& painter) const {
    painter.PushMask(node.rect.Box(), corners);
}

bool Mask::LetsTouchIn(Vec2 point) const {
    return node.rect.Box().Contains(point);
}
void Mask::CopyLook(Node& copy) const {
    copy.Add<Mask>(corners);
}

} // namespace Engine
