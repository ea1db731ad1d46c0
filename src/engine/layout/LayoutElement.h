#pragma once

#include "engine/layout/LayoutPart.h"

namespace Engine {

/// Says by hand what a node needs in the groups above it, in place of what its other parts would say.
///
///     node.Add<LayoutElement>().SetPreferred({310, 44}).SetFlexible({1, -1});
///
/// Lengths below 0 leave the others their say.
class LayoutElement : public LayoutPart {
public:
    Vec2 Min() const { return min; }
    Vec2 Preferred() const { return preferred; }
    Vec2 Flexible() const { return flexible; }
    LayoutElement& SetMin(Vec2 size) { return Set(min, size); }
    LayoutElement& SetMinWidth(float width) { return SetMin({width, min.y}); }
    LayoutElement& SetMinHeight(float height) { return SetMin({min.x, height}); }
    LayoutElement& SetPreferred(Vec2 size) { return Set(preferred, size); }
    LayoutElement& SetPreferredWidth(float width) { return SetPreferred({width, preferred.y}); }
    LayoutElement& SetPreferredHeight(float height) { return SetPreferred({preferred.x, height}); }
    LayoutElement& SetFlexible(Vec2 shares) { return Set(flexible, shares); }

    LayoutElement& SetPriority(int value) { return Set(priority, value); }
    /// Groups above leave the node where it is and don't count it.
    LayoutElement& SetIgnored(bool value) { return Set(ignored, value); }

    LayoutNeeds Needs(Axis axis) override;
    int LayoutPriority() const override { return priority; }

protected:
    void CopyLook(Node& copy) const override;

private:
    template<class T>
    LayoutElement& Set(T& field, T value) {
        if (field == value) return *this;
        field = value;
        NeedsChanged();
        return *this;
    }
    bool OutsideLayout() const override { return ignored; }

    static constexpr Vec2 open{-1, -1};
    Vec2 min = open;
    Vec2 preferred = open;
    Vec2 flexible = open;
    int priority = 1;
    bool ignored = false;
};

} // namespace Engine
