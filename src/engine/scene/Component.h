#pragma once

#include "engine/layout/Geometry.h"
#include "engine/motion/Owner.h"

namespace Engine {

class Node;
class Painter;

/// What a node does or shows. Made with `Node::Add`. Subscriptions, tweens and routines of a component end
/// with it; routines also when it becomes inactive.
class Component : public Owner {
public:
    Node& node;

    /// A disabled component gets no hooks and draws nothing, but its functions work.
    void SetEnabled(bool enabled);
    bool Enabled() const { return enabled; }
    /// Enabled, in a node that is active in its tree.
    bool Active() const { return active; }
    /// Its first frame has come. What changes before is set at once; later it may move.
    bool Started() const { return hadFirstFrame; }

protected:
    Component();

    // ---- Hooks

    /// Once, as soon as the component stands in its node; inactive nodes too.
    virtual void OnCreated() {}
    /// Before the first frame in which it is active.
    virtual void OnFirstFrame() {}
    virtual void OnEnabled() {}
    virtual void OnDisabled() {}
    /// The node's box has another size than before. Comes before the first picture, too.
    virtual void OnResized() {}
    /// The whole app was brought to the front or left it.
    virtual void OnFocus(bool) {}
    virtual void OnDestroyed() {}

    /// Each frame, once asked for with `WantFrames`. An app that is at rest has no frames: prefer tweens and
    /// routines.
    virtual void Update(float /*seconds*/) {}
    /// After tweens, before layout.
    virtual void LateUpdate(float /*seconds*/) {}
    void WantFrames(bool want);

    /// Draws in the node's own space, below its children. Call `Repaint` when the result changes.
    virtual void Draw(Painter&) const {}
    /// What `Draw` may reach, in the node's own space; it isn't called while that is out of sight. As it is,
    /// there is room around the node's box for shadows and the like.
    virtual Rect DrawnBox() const;
    /// Puts something around the node and all below it, such as a mask, by pushes to the painter.
    virtual void PushAround(Painter&) const {}
    void Repaint();

    /// Whether this point of the node, in its own space, catches touches. What draws a solid area does, so
    /// that nothing below it is touched. Handlers of pointers catch them in the node's whole box anyway.
    virtual bool CatchesTouch(Vec2) const { return false; }
    /// Whether touches at this point reach the node and what is below it at all. A mask says no outside its
    /// shape, a group when it is shut off.
    virtual bool LetsTouchIn(Vec2) const { return true; }

    /// Adds an equal component to `copy`, if this one is to be seen or takes part in layout.
    virtual void CopyLook(Node& /*copy*/) const {}

private:
    friend class Input;
    friend class Node;
    friend class Stage;
    friend class Layouter;
    friend class LayoutPart;

    /// Says which node the component belongs to that is being made.
    struct Making {
        explicit Making(Node& node);
        ~Making();
        Node* previous;
    };

    bool MayRun() const override;
    void RefreshActive();

    bool enabled = true;
    bool active = false;
    bool hadFirstFrame = false;
    bool wantsFrames = false;
    Vec2 toldSize{-1, -1};
    bool hasLayoutSay = false; // it is a LayoutPart
};

} // namespace Engine
