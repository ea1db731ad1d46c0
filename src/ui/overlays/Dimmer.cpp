/*
 * Starts inactive and transparent. TurnOn leaves the alpha alone, so the overlay has to fade it in
 * or set it, while Gone resets it for the next time.
 */
#include "ui/overlays/Dimmer.h"

#include "engine/draw/Shape.h"

namespace Tavro::UI {

void Dimmer::Look(Build b) {
    shade = b.Fill({.fill = Colours::night.WithAlpha(0)});
    node.SetActive(false);
}

void Dimmer::TurnOn() {
    node.SetActive(true);
    SetInteractable(true);
}

void Dimmer::Gone() {
    SetInteractable(false);
    SetAlpha(0);
    node.SetActive(false);
}

float Dimmer::Alpha() const {
    return shade->Alpha();
}

void Dimmer::SetAlpha(float alpha) {
    shade->SetAlpha(alpha);
}

} // namespace Tavro::UI
