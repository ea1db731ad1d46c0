/*
 * Reports hand-set lengths as a node's needs, one axis at a time, and copies them with priority
 * and the ignored flag.
 */
#include "engine/layout/LayoutElement.h"

#include "engine/scene/Node.h"

namespace Engine {

LayoutNeeds LayoutElement::Needs(Axis axis) {
    return {Along(min, axis), Along(preferred, axis), Along(flexible, axis)};
}

void LayoutElement::CopyLook(Node& copy) const {
    auto& element = copy.Add<LayoutElement>();
    element.SetMin(min).SetPreferred(preferred).SetFlexible(flexible);
    element.SetPriority(priority).SetIgnored(ignored);
}

} // namespace Engine
