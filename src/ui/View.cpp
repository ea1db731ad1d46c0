#include "ui/View.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Stage.h"

namespace Tavro::UI {

/// A page that is about to slide in stands beside the display.
static bool IsBesideDisplay(const Node& node) {
    const Rectangle& display = node.stage.Root().rect;
    Engine::Rect place = node.rect.BoundsIn(display);
    return place.x >= display.Box().Right() || place.Right() <= display.Box().x;
}

void View::Change(TweenSlot& slot, Tween tween) {
    slot = tween;
    if (Active() && Started() && !IsBesideDisplay(node))
        Play(tween);
    else
        tween.Shared()->Seek(tween.Duration());
}

} // namespace Tavro::UI
