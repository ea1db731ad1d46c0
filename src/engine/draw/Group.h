#pragma once

#include "engine/draw/BoxStyle.h"
#include "engine/scene/Component.h"

namespace Engine {

/// Three separate switches for a node and all below it.
class Group : public Component {
public:
    explicit Group(float alpha = 1) : alpha(alpha) {}

    float Alpha() const { return alpha; }
    void SetAlpha(float next);

    /// Whether native controls, such as the text field, work. Everything else is touched all the same.
    bool interactable = true;
    /// If not, touches go through to what lies below.
    bool blocksTouches = true;

    /// Whether all groups around a node let its native controls work.
    static bool Interactable(const Node& node);

private:
    void PushAround(Painter& painter) const override;
    bool LetsTouchIn(Vec2 point) const override;
    void CopyLook(Node& copy) const override;

    float alpha;
};

/// Cuts its node and all below it to the node's box, with round corners if wanted. Touches, too.
class Mask : public Component {
public:
    explicit Mask(Corners corners = {}) : corners(corners) {}

    Corners Rounding() const { return corners; }
    void SetRounding(Corners next);

private:
    void PushAround(Painter& painter) const override;
    bool LetsTouchIn(Vec2 point) const override;
    void CopyLook(Node& copy) const override;

    Corners corners;
};

} // namespace Engine
