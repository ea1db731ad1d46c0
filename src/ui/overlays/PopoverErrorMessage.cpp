/*
 * Lays out a picture, two texts and a button on the sheet, and lets SetData fill the texts and the
 * button after it has handed the callbacks to the base class.
 */
#include "ui/overlays/PopoverErrorMessage.h"

#include "engine/draw/Picture.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/theme/Art.h"

namespace Tavro::UI {

void PopoverErrorMessage::LookOfSheet(Build sheet) {
    Build parts = sheet.Column(
        {.padding = {Space::textMargin, 24, Space::textMargin, 0}, .gap = 28, .align = Align::UpperCentre});
    Build texts = parts.Column({.gap = 8, .align = Align::UpperCentre});
    picture = texts.Sized(280, 210).Art("no-connection");
    // Has no size of its own but brings a second gap, so picture and title are 8 + 8 = 16 apart.
    texts.Sized(0, 0).Box();
    title = texts.Text(Type::h1.Centred());
    description = texts.Text(Type::body.In(Colours::slate).Centred());
    button = parts.Add<ButtonText>(ButtonType::Primary);
    button->node.SetActive(false);
}

void PopoverErrorMessage::SetData(Data next) {
    Popover::SetData({std::move(next.onOk), std::move(next.onClose), std::move(next.onFadedIn),
                      std::move(next.onFadedOut), next.showDimmer});
    title->SetText(next.title);
    description->SetText(next.content);
    // A button needs both a text and an action. LookOfSheet leaves it hidden until a call brings
    // the two together.
    if (next.buttonText.empty() || !next.buttonAction) return;
    button->node.SetActive(true);
    button->SetData({.text = next.buttonText, .onPointerClicked = std::move(next.buttonAction)});
}

void PopoverErrorMessage::SetPicture(std::string_view drawing) {
    picture->Show(node.stage.container.Get<Art>()->Get(drawing));
}

} // namespace Tavro::UI
