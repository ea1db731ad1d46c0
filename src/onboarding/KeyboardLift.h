#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "ui/Engine.h"

#include <functional>

namespace Tavro::UI {

/// Keeps its node above the soft keyboard. Its layout may go on as usual: only the anchors move.
class KeyboardLift : public Component {
public:
    explicit KeyboardLift(Easing dropEase = Easing::InQuint) : dropEase(dropEase) {}

    /// `height` is a share of the display's. A lift that is under way turns to it from where it is.
    void Lift(float height);
    /// Back down, after a pause; `down` is called there.
    void Drop(std::function<void()> down = nullptr, float pause = 0);
    /// The same at once.
    void Reset();

    /// There or on its way.
    bool Lifted() const { return lifted; }

private:
    float Height() const { return height; }
    void SetHeight(float newHeight);

    Easing dropEase;
    TweenSlot movement;
    float height = 0;
    bool lifted = false;
};

} // namespace Tavro::UI
