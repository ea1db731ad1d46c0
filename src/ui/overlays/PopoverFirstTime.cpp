/*
 * Builds a sheet with fixed content, a round picture, two texts and a button, so that callers have
 * only the base class's callbacks to set.
 */
#include "ui/overlays/PopoverFirstTime.h"

#include "engine/draw/Picture.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void PopoverFirstTime::LookOfSheet(Build sheet) {
    Build parts = sheet.Column({.padding = {Space::textMargin, 24, Space::textMargin, 0}, .gap = 28});
    Build texts = parts.Column({.gap = 8, .align = Align::UpperCentre});
    texts.Sized(150, 150).Art("lesson-market", Fit::Cover).SetRounding(Corners::Round());
    texts.Translated(Type::h1.Centred(), Tr("Which one is it?"));
    texts.Translated(Type::body.In(Colours::slate).Centred(),
                     Tr("Tap the English that says the same. If you aren't sure, listen first."));
    // Fills the handle that the base class keeps; the label is fetched once, while the sheet is
    // built.
    continueButton = parts.Add<ButtonText>(ButtonType::Primary);
    continueButton->SetText(localizationContext->GetString("Got it"));
}

} // namespace Tavro::UI
