#pragma once

#include "engine/layout/LayoutGroup.h"

#include <array>

namespace Engine {

struct LinearStyle {
    Edges padding;
    float spacing = 0;
    Align align = Align::UpperLeft;
    /// Whether the group sets its children's sizes by what they need. Otherwise they keep their own.
    bool controlWidth = true;
    bool controlHeight = true;
    /// Whether children share the free room though they don't ask for it.
    bool expandWidth = false;
    bool expandHeight = false;
};

/// Children in a line, one after the other.
class LinearGroup : public LayoutGroup {
public:
    void SetSpacing(float value) { Set(spacing, value); }
    void SetControl(bool width, bool height) { Set(control, ByAxis{width, height}); }

    LayoutNeeds Needs(Axis axis) override;

protected:
    using ByAxis = std::array<bool, 2>;

    LinearGroup(Axis line, const LinearStyle& style);

    void Place(Axis axis) override;
    LinearStyle Style() const;

private:
    LayoutNeeds ItemNeeds(Node& item, Axis axis) const;
    void PlaceInCell(Node& item, Axis axis, float offset, float length) const;
    void PlaceInLine(float size);
    void PlaceAcross(Axis axis, float size);

    Axis line;
    float spacing;
    ByAxis control;
    ByAxis expand;
};

class HorizontalGroup : public LinearGroup {
public:
    explicit HorizontalGroup(const LinearStyle& style = {}) : LinearGroup(Axis::Horizontal, style) {}

protected:
    void CopyLook(Node& copy) const override;
};

class VerticalGroup : public LinearGroup {
public:
    explicit VerticalGroup(const LinearStyle& style = {}) : LinearGroup(Axis::Vertical, style) {}

protected:
    void CopyLook(Node& copy) const override;
};

} // namespace Engine
