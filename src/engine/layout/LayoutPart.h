#pragma once

#include "engine/layout/LayoutNeeds.h"
#include "engine/scene/Component.h"

namespace Engine {

class ContentFitter;
class LayoutGroup;

/// A component that has a say in the size of its node, such as a label, a picture or a layout group.
///
/// Layout asks for widths, sets them, then asks for heights and sets those: when `Needs(Axis::Vertical)` is
/// called, `node.rect.Width()` is final. Answers are kept until the width changes or `NeedsChanged` is
/// called.
class LayoutPart : public Component {
public:
    virtual LayoutNeeds Needs(Axis axis) = 0;
    /// Among several parts of a node the highest priority that says something decides; among equals the
    /// largest value.
    virtual int LayoutPriority() const { return 0; }

protected:
    LayoutPart();

    /// Asks for a new layout in this frame. Repaints, too.
    void NeedsChanged();

private:
    friend class Layouter;
    virtual LayoutGroup* AsGroup() { return nullptr; }
    virtual ContentFitter* AsFitter() { return nullptr; }
    /// The node stands where it is, and groups above it don't count it.
    virtual bool OutsideLayout() const { return false; }
};

} // namespace Engine
