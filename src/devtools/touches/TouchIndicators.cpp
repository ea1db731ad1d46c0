/*
 * Draws a mark wherever a finger touches the screen and lets it fade when the finger lifts.
 * TouchIndicators listens to the input's contacts and keeps two sets of marks: one with a fixed
 * mark for each finger, and one used in turn for fading. A lifted finger's mark is therefore free
 * at once for the next touch, while another fades in its place.
 */
#include "devtools/touches/TouchIndicators.h"

#include "engine/draw/Shape.h"

namespace Tavro::UI {

static constexpr float diameter = 44;
static constexpr Colour shownColor = Colour::Hex(0xFE5757);
static constexpr Colour fadingOutColor = Colour::Hex(0x785757);
static constexpr float fadeSeconds = 0.25f;

// ---- One mark

void TouchIndicator::Look(Build b) {
    node.rect.SetSize({diameter, diameter});
    image = b.Disc(shownColor);
    image->solid = false; // what lies below is what the finger touches
    node.SetActive(false);
}

void TouchIndicator::Show() {
    // Drops a fade that may still be running, which would otherwise hide the mark again when it
    // ends.
    fade = Tween();
    image->SetFill(shownColor);
    node.SetActive(true);
}

void TouchIndicator::FadeOut() {
    // A fading mark has not been through Show, so it must be switched on here.
    node.SetActive(true);
    image->SetFill(fadingOutColor);
    fade = Play(
        To(*image, &Shape::Alpha, &Shape::SetAlpha, 0.f, fadeSeconds).OnComplete([this] { InstantHide(); }));
}

// ---- All of them

void TouchIndicators::Look(Build b) {
    node.rect.Fill();
    for (auto* marks : {&touchIndicators, &fadeoutIndicators}) {
        for (auto& mark : *marks)
            mark = b.Add<TouchIndicator>();
    }
}

void TouchIndicators::OnCreated() {
    View::OnCreated();
    input->contact.Subscribe(life, [this](const Contact& contact) { OnContact(contact); });
}

void TouchIndicators::OnContact(const Contact& contact) {
    // Finger 1 takes mark 0. For pointer 0 the subtraction wraps round to the largest size_t, so
    // the next line turns it away together with fingers beyond the last mark.
    size_t finger = size_t(contact.pointer) - 1; // 0 is the mouse, which everybody sees anyway
    if (finger >= touchIndicators.size()) return;
    TouchIndicator& mark = *touchIndicators[finger];
    if (contact.down) {
        // Contacts that are still down come here again and only move the mark.
        if (!mark.node.ActiveSelf()) mark.Show();
        mark.node.rect.SetPosition(node.rect.FromCanvas(contact.place));
    } else if (mark.node.ActiveSelf()) {
        mark.InstantHide();
        // The counter goes round the fading marks. When more fingers lift within a quarter of a
        // second than there are marks, the one that began first is taken again.
        TouchIndicator& fading = *fadeoutIndicators[fadeOutCounter++ % fadeoutIndicators.size()];
        fading.node.rect.SetPosition(mark.node.rect.Position());
        fading.FadeOut();
    }
}

} // namespace Tavro::UI
