#pragma once

#include "engine/scene/Component.h"

namespace Engine {

class LayoutGroup;

enum class Axis { Horizontal, Vertical };

/// What something wants along one axis. A negative value says nothing about it.
struct LayoutNeeds {
    float min = -1;
    float preferred = -1;
    /// Its share of the room that is left once everybody has what they prefer.
    float flexible = -1;

    bool operator==(const LayoutNeeds&) const = default;
};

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
    /// The needs of the whole node are known, all parts heard. May set the node's size along `axis`.
    virtual void OnMeasured(Axis /*axis*/, const LayoutNeeds& /*needs*/) {}
    /// The node stands where it is, and groups above it don't count it.
    virtual bool OutsideLayout() const { return false; }
    virtual LayoutGroup* AsGroup() { return nullptr; }
};

} // namespace Engine
