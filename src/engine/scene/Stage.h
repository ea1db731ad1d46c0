#pragma once

#include "engine/device/Device.h"
#include "engine/inject/Container.h"
#include "engine/input/Input.h"
#include "engine/layout/Layouter.h"
#include "engine/motion/Motion.h"
#include "engine/reactive/Scheduler.h"
#include "engine/scene/Node.h"

namespace Engine {

class Compositor;
struct RoughImage;

/// The frame loop and the root of all that is shown. Each frame runs in this order:
///
///     clock, main-thread queue and timers, input, first-frame hooks, updates, routines, tweens, late
///     updates, layout, drawing, end-of-frame routines, deletion of what was destroyed
///
/// A window calls `Frame` while `NeedsFrame` and sleeps otherwise; a test calls it as often as it likes.
///
/// Each callback is guarded by itself: one that throws takes nothing from the others, nor from the frame.
class Stage {
public:
    /// The canvas is this wide on every screen; its height follows the screen's proportions.
    static constexpr float canvasWidth = 375;

    /// The device works with the same scheduler and outlives the stage.
    Stage(Scheduler& scheduler, Device& device, Container& container);
    ~Stage();
    Stage(const Stage&) = delete;
    Stage& operator=(const Stage&) = delete;

    Scheduler& scheduler;
    Device& device;
    Container& container;
    Motion motion;
    Input input{*this};
    Layouter layouter;

    Node& Root() { return *root; }
    Vec2 CanvasSize() const { return canvasSize; }
    /// Pixels of the screen in one unit of the canvas.
    float Density() const { return density; }

    /// Where nobody hears errors, as in a test, the first one is thrown again at the end.
    void Frame();
    /// Whether there is something to do now.
    bool NeedsFrame() const;
    /// How long nothing will happen unless something comes from outside.
    double SecondsToSleep() const;

    /// The whole app was brought to the front or left it. The next frame tells of it: between frames, timers
    /// would still count from the last one, which may be hours ago.
    void SetFocus(bool focused);
    /// The same for services, which have no `OnFocus`.
    Event<bool> focusChanged;
    /// What the last frame shows.
    Compositor& Picture() { return *compositor; }

private:
    friend class Node;
    friend class Component;

    void NodeChanged(Node& node, Node::Change change);
    void FitScreen();
    void TellFocus(bool focused);
    void RunFirstFrames();
    void RunUpdates(void (Component::*update)(float));
    void Draw();
    void Sharpen(const RoughImage& rough);
    void DeleteDead();

    Lifetime life;
    std::unique_ptr<Node> root;
    std::unique_ptr<Compositor> compositor;
    Vec2 canvasSize;
    float density = 1;
    double lastFrame = 0;
    bool lookChanged = true;
    Subscription sharpening;

    std::vector<Handle<Component>> fresh;
    std::vector<Handle<Component>> updating;
    std::vector<std::unique_ptr<Node>> deadNodes;
};

} // namespace Engine
