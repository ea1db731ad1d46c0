/*
 * Marks components as having a layout say, and reports changed needs to the node while active.
 */
#include "engine/layout/LayoutPart.h"

#include "engine/scene/Node.h"

namespace Engine {

LayoutPart::LayoutPart() {
    hasLayoutSay = true;
}

void LayoutPart::NeedsChanged() {
    if (Active()) node.Changed(Node::Change::Size);
}

} // namespace Engine
