#pragma once

#include "ui/overlays/TooltipBase.h"

/// The tooltips by where they stand. `SetData`, then `Show`.
namespace Tavro::UI {

/// Left of its target.
class TooltipLeft : public TooltipBase {
public:
    struct Data {
        std::string text;
        Handle<Node> target;
        Vec2 offset;
        float delay = 0; ///< nothing waits for it: `AnimationParams` say when tooltips come up
        std::optional<int> maxWidth;
        bool showPrimaryClickIndicator = false;
        bool showSecondaryClickIndicator = false;
        TooltipPivot pivotX = TooltipPivot::Center;
        TooltipPivot pivotY = TooltipPivot::Center;
        bool animate = true;
        TooltipAnimationType animationType = TooltipAnimationType::VerticalBounce;
        bool saysWhere = false; ///< the learner is, not what to do: flatter and blue
    };

    TooltipLeft() : TooltipBase(TooltipArrow::right) {}
    void SetData(Data next, bool localiseInternally = false);
    void Show();

private:
    Data data;
};

/// Right of its target.
class TooltipRight : public TooltipBase {
public:
    struct Data {
        std::string text;
        Handle<Node> target;
        Vec2 offset;
        float delay = 0;
        std::optional<int> maxWidth;
        bool showPrimaryClickIndicator = false;
        bool showSecondaryClickIndicator = false;
        TooltipPivot pivotX = TooltipPivot::Center;
        TooltipPivot pivotY = TooltipPivot::Center;
        bool animate = true;
    };

    TooltipRight() : TooltipBase(TooltipArrow::left) {}
    void SetData(Data next, bool localiseInternally = false);
    void Show();

private:
    void Look(Build b) override;

    Data data;
};

/// Its arrow points up or down near one of its corners, for targets at the side of the screen.
class TooltipWithCornerArrow : public TooltipBase {
public:
    using Data = TooltipRight::Data;

    explicit TooltipWithCornerArrow(const TooltipArrow& arrow) : TooltipBase(arrow) {}
    void SetData(Data next, bool localiseInternally = false);
    void Show();

private:
    Data data;
};

class TooltipTopOrBottom : public TooltipBase {
public:
    struct Data {
        std::string text;
        Handle<Node> target;
        Vec2 offset;
        float delay = 0;
        std::optional<int> maxWidth;
        bool showPrimaryClickIndicator = false;
        bool showSecondaryClickIndicator = false;
        TooltipPivot pivotX = TooltipPivot::Center;
        TooltipPivot pivotY = TooltipPivot::Top; ///< `Top` or `Bottom`
        bool animate = false;
        bool setTargetAsParent = false;
    };

    explicit TooltipTopOrBottom(const TooltipArrow& arrow) : TooltipBase(arrow) {}
    void SetData(Data next, bool localiseInternally = false);
    void Show();

private:
    void DoShow(const Placement& placement) override;
    Data data;
};

/// Stays on the screen whatever it points at: the bubble moves aside, and the arrow keeps to its target.
class TooltipTopBubble : public TooltipBase {
public:
    struct Data {
        std::string text;
        Handle<Node> target;
        Vec2 worldAnchorPoint;
        std::optional<int> maxWidth;
    };

    TooltipTopBubble() : TooltipBase(TooltipArrow::bottom) {}
    void SetData(Data next, bool localiseInternally = false);
    /// At a point of the world, beside `target` in the tree.
    void Show(Node& target, Vec2 worldAnchorPoint);
    /// At the upper or lower edge of its target.
    void Show(Placement placement);

private:
    void MoveBubble(float x);
    void MoveArrow(float x);
};

// ---- Where a bubble of this half width stands

struct BubblePlace {
    float x;
    float arrow; ///< from the bubble's middle

    bool operator==(const BubblePlace&) const = default;
};
/// For an arrow that points at `anchor`, counted from the middle of the screen.
BubblePlace PlaceBubble(float anchor, float halfWidth);
/// How far the body moves aside while arrow and tooltip stay over a target at `x`.
float ShiftBubble(float x, float halfWidth);

} // namespace Tavro::UI
