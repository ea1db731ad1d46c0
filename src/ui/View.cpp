#include "ui/View.h"

#include "engine/motion/Tween.h"

namespace Tavro::UI {

void View::Change(TweenSlot& slot, Tween tween) {
    slot = tween;
    if (Active() && Started())
        Play(tween);
    else
        tween.Shared()->Seek(tween.Duration());
}

} // namespace Tavro::UI
