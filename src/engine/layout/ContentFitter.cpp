/*
 * Sets its node's width and height to the measured minimum or preference, or leaves an axis alone.
 */
#include "engine/layout/ContentFitter.h"

#include "engine/scene/Node.h"

namespace Engine {

void ContentFitter::SetMostHeight(float value) {
    mostHeight = value;
    NeedsChanged();
}

void ContentFitter::CopyLook(Node& copy) const {
    copy.Add<ContentFitter>(width, height).SetMostHeight(mostHeight);
}

// The cap holds for heights only: a need of 500 with mostHeight 300 gives 300, while widths pass
// unchanged.
void ContentFitter::Fit(Axis axis, const LayoutNeeds& needs) {
    FitTo fit = axis == Axis::Horizontal ? width : height;
    if (fit == FitTo::Nothing) return;
    float length = fit == FitTo::Min ? needs.min : needs.preferred;
    if (axis == Axis::Horizontal)
        node.rect.SetWidth(length);
    else
        node.rect.SetHeight(std::min(length, mostHeight));
}

} // namespace Engine
