/*
 * Drives the frames and owns the root node, the compositor and the lists of components that wait
 * for a first frame or for updates. Callbacks change nodes, nodes report here through NodeChanged,
 * and that decides whether the same frame lays out and draws. Destroyed nodes wait in a list until
 * the frame's end. NeedsFrame and SecondsToSleep read the same state to say when the next frame is
 * due.
 */
#include "engine/scene/Stage.h"

#include "engine/device/BindDevice.h"
#include "engine/device/Clock.h"
#include "engine/device/Console.h"
#include "engine/device/Display.h"
#include "engine/draw/Compositor.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Painter.h"
#include "engine/reactive/Stream.h"
#include "engine/scene/Scenes.h"

#include <algorithm>
#include <cmath>

namespace Engine {

Stage::Stage(Scheduler& scheduler, Device& device, Container& container)
    : scheduler(scheduler), device(device), container(container) {
    BindDevice(container, device);
    container.Bind<Stage>().To(*this);
    container.Bind<Scheduler>().To(scheduler);
    container.Bind<Motion>().To(motion);
    container.Bind<Input>().To(input);
    // Scenes adds nodes to the root in its constructor, so it can't be made before the root exists
    // below.
    container.Bind<Scenes>().One();

    root = std::make_unique<Node>(*this, "Canvas");
    // Without a parent to take it from, the root's activity is set by hand.
    root->activeInTree = true;
    device.display.screen.Subscribe(life, [this](const ScreenShape&) { FitScreen(); });
}

Stage::~Stage() {
    // A destructor must not throw, so errors on the way down go to the console.
    ErrorHearer errors([this](auto& error) { device.console.Exception(error); });
    scheduler.Close();
    root->Die();
    DeleteDead();
    root.reset();
}

void Stage::FitScreen() {
    Vec2 pixels = device.display.screen.Get().size;
    // A screen of 750 by 1624 pixels gives density 2 and a canvas of 375 by 812.
    density = pixels.x / canvasWidth;
    canvasSize = pixels / density;
    root->rect.SetSize(canvasSize);
    compositor = std::make_unique<Compositor>(int(pixels.x), int(pixels.y));
    lookChanged = true;
}

void Stage::Frame() {
    ErrorHearer errors;
    Clock& clock = device.clock;
    clock.Tick();
    lastFrame = clock.Steady();
    motion.Tick(clock.Delta());
    scheduler.Run(clock.Steady());
    input.Run();

    RunFirstFrames();
    RunUpdates(&Component::Update);
    motion.RunRoutines();
    motion.RunTweens();
    RunUpdates(&Component::LateUpdate);

    if (Layouter::Waiting(*root)) layouter.Run(*root);
    Attempt([&] { Draw(); });
    motion.RunFrameEnd();
    DeleteDead();
    errors.Rethrow();
}

void Stage::RunFirstFrames() {
    // A first frame may make components whose first frame is this one, too.
    while (!fresh.empty()) {
        for (auto& component : std::exchange(fresh, {})) {
            // A component that is inactive now is dropped from this list, but not marked as having
            // had its first frame.
            if (!component || !component->active || component->hadFirstFrame) continue;
            component->hadFirstFrame = true;
            Attempt([&] { component->OnFirstFrame(); });
        }
    }
}

void Stage::RunUpdates(void (Component::*update)(float)) {
    // A copy of the handles, since an update may add to the list; what it adds waits for the next
    // pass.
    for (auto& component : std::vector(updating)) {
        if (!component || !component->active) continue;
        Attempt([&] { (component.Get()->*update)(device.clock.Delta()); });
    }
}

void Stage::Draw() {
    // Cleared before drawing, so that a change reported meanwhile leads to another picture.
    if (!std::exchange(lookChanged, false)) return;
    Painter painter({-canvasSize.x / 2, -canvasSize.y / 2, canvasSize.x, canvasSize.y}, density);
    root->Draw(painter);
    DrawList list = painter.Take();
    // Only the first rough image is taken, and before the list is moved away.
    if (!list.rough.empty()) Sharpen(list.rough.front());
    compositor->Show(std::move(list));
}

/// One at a time, and then it is drawn again: decoding takes much memory, and sizes may change in each frame.
void Stage::Sharpen(const RoughImage& rough) {
    // Others wait: the redraw after this one brings the next rough image here.
    if (sharpening.Active()) return;
    sharpening = Stream<Done>::OnWorker(scheduler, [rough] {
                     rough.Sharpen();
                     return Done();
                 }).Subscribe(life, [this, image = rough.image](const Outcome<Done>&) {
        lookChanged = true;
        // Not at once: while a window is dragged, each frame needs another size.
        scheduler.After(life, 1, [image] { image->Rest(); });
    });
}

void Stage::DeleteDead() {
    // Destructors and OnDestroyed may destroy more.
    while (!deadNodes.empty()) {
        // The batch lives until the loop ends, so each of its nodes is told before the first of
        // them is deleted.
        for (auto& node : std::exchange(deadNodes, {}))
            node->TellDestroyed();
    }
    std::erase_if(updating, [](const Handle<Component>& component) { return !component; });
}

void Stage::NodeChanged(Node& node, Node::Change change) {
    lookChanged = true;
    // A new place or look needs a new picture, but no layout.
    if (change == Node::Change::Size || change == Node::Change::Children) layouter.Mark(node);
}

bool Stage::NeedsFrame() const {
    return lookChanged || Layouter::Waiting(*root) || !fresh.empty() || input.HasEvents() ||
           scheduler.HasMainTasks() || motion.NeedsFrame() ||
           std::any_of(updating.begin(), updating.end(), [](auto& c) { return c && c->Active(); });
}

double Stage::SecondsToSleep() const {
    if (NeedsFrame()) return 0;
    double now = device.clock.Steady();
    double timer = scheduler.NextTimer() - now;
    // Motion time stands still between frames. With a scale of 2, a wake-up 3 seconds ahead is 1.5
    // real seconds from the last frame; if 0.5 have passed, 1 is left. The lower limit avoids a
    // division by zero.
    double routine =
        (motion.NextWake() - motion.Now()) / std::max(0.001f, device.clock.Scale()) - (now - lastFrame);
    return std::max(0.0, std::min(timer, routine));
}

void Stage::SetFocus(bool focused) {
    scheduler.OnMain([this, focused] { TellFocus(focused); });
}

void Stage::TellFocus(bool focused) {
    for (auto* component : root->GetInChildren<Component>()) {
        // Plain pointers hold, as nodes are deleted only at the frame's end, but an earlier
        // callback may have switched this component off.
        if (component->active) Attempt([&] { component->OnFocus(focused); });
    }
    focusChanged.Fire(focused);
}

} // namespace Engine
