#pragma once

#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Tavro::UI {

/// Night over all that lies behind an overlay. Nothing behind it can be touched; a tap on it closes the
/// overlay.
class Dimmer : public ButtonNoLinkedGraphic {
public:
    static constexpr float strength = 0.5f;

    Dimmer() : ButtonNoLinkedGraphic(false) {}

    void TurnOn();
    /// From now on a tap does nothing. It stays to be seen until it is `Gone`.
    void LetGo() { SetInteractable(false); }
    void Gone();

    float Alpha() const;
    void SetAlpha(float alpha);

private:
    void Look(Build b) override;
    Handle<Shape> shade;
};

} // namespace Tavro::UI
