#pragma once

#include "engine/draw/BoxStyle.h"
#include "engine/scene/Component.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Colours the plate of its node from `color1` to `color2`. At -90 degrees that is from left to right, at 0
/// from top to bottom. The plate's own fill tints both.
class EffectLinearGradient : public Component {
public:
    EffectLinearGradient(Colour color1 = Colours::white, Colour color2 = Colours::white, float angle = -90)
        : color1(color1), color2(color2), angle(angle) {}

private:
    void OnEnabled() override { Apply(); }
    void OnResized() override { Apply(); }
    void OnDisabled() override;
    void Apply();

    Colour color1;
    Colour color2;
    float angle;
};

} // namespace Tavro::UI
