#pragma once

#include "engine/inject/Inject.h"
#include "ui/View.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

/// How the pages of the settings come and go: from the left, pushing aside what they cover. Nothing takes
/// touches meanwhile.
class SettingsSlide : public Component {
public:
    explicit SettingsSlide(Node& covered) : covered(covered) {}

    void In();
    void Out(std::function<void()> then);

private:
    void SlideTo(float x, float seconds, std::function<void()> then);

    Inject<AnimationParams> animationParams;
    Inject<TavroEventSystem> tavroEventSystem;
    Handle<Node> covered;
    float coveredX = 0; ///< where it stands without this page
    TweenSlot slide;
};

} // namespace Tavro::UI
