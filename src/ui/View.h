#pragma once

#include "engine/scene/Component.h"
#include "ui/theme/Build.h"

namespace Tavro::UI {

/// A component with a look. The look is made first, so the creation hook finds all parts:
///
///     void ScreenLogin::Look(Build b) {
///         b.At(32, 180, 311, 70, Hold::Top).Text(Type::title);
///     }
class View : public Component {
protected:
    virtual void Look(Build) {}
    /// Overrides begin with the one of their base.
    void OnCreated() override { Look(Build(node)); }

    /// Plays a change when the learner can see it; else it is done at once. Either way it takes the place of
    /// the one before it.
    void Change(TweenSlot& slot, Tween tween);
};

} // namespace Tavro::UI
