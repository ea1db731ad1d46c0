/*
 * Puts an icon before the text of a ButtonText and keeps its colours beside those of the text. The
 * icon's two colours are filled in before the base applies the styling, because the base calls
 * back into SetInitialColors here. Presses run the base's reaction first and then tween the icon.
 */
#include "ui/controls/ButtonTextIcon.h"

#include "engine/draw/Picture.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

constexpr float iconSize = 24;
constexpr float gap = 8;

Align AlignOf(TextAlign text) {
    switch (text) {
    case TextAlign::Left: return Align::MiddleLeft;
    case TextAlign::Right: return Align::MiddleRight;
    case TextAlign::Centre: break;
    }
    return Align::MiddleCentre;
}

} // namespace

void ButtonTextIcon::LookOfContent(Build body) {
    Build row = body.Inset(Edges::Sides(Radius::option, 0)).Row({.gap = gap, .align = Align::MiddleCentre});
    icon = row.Icon("", foregroundColor, iconSize);
    iconTint = *icon;
    label = row.Text(UI::Type::button);
    labelTint = *label;
}

void ButtonTextIcon::SetData(Data next) {
    if (next.icon) {
        icon->SetName(*next.icon);
        icon->node.SetActive(!next.icon->empty());
    }
    // Works because LookOfContent puts the label directly into the row, so its parent holds the
    // group.
    label->node.Parent()->Get<HorizontalGroup>()->SetChildAlign(AlignOf(next.alignment));
    ButtonText::SetData({std::move(next.text), next.type, std::move(next.onPointerClicked), next.alignment});
    // Has to follow the base's SetData, which may just have set a left margin of 14.
    label->SetMargins({}); // the row has some
}

float ButtonTextIcon::ContentWidth() const {
    // A text 100 wide needs 100 + 24 + 8 = 132, to which FitWidth adds the side margins.
    return label->PreferredWidth() + iconSize + gap;
}

void ButtonTextIcon::SetStylingFromType() {
    if (buttonType != ButtonType::Custom) {
        auto colours = ButtonTypeEntries::GetColorsForType(buttonType);
        iconColor = colours.foregroundColor;
        iconDisabledColor = colours.foregroundDisabledColor;
        // In a menu the icon differs from its text and looks the same when the item is off.
        if (buttonType == ButtonType::MenuItem) iconColor = iconDisabledColor = Colours::blue;
        if (buttonType == ButtonType::MenuItemSelection) iconColor = iconDisabledColor = Colours::ink;
    }
    ButtonText::SetStylingFromType();
}

void ButtonTextIcon::SetInitialColors() {
    iconTint.Set(iconColor);
    ButtonText::SetInitialColors();
    // If the button is off, the base has just started the icon's tween to its disabled colour;
    // this ends it at once.
    iconTint.change->Complete();
}

void ButtonTextIcon::DoOnButtonDown() {
    ButtonText::DoOnButtonDown();
    TweenGraphicColor(iconTint, iconColor);
}

void ButtonTextIcon::DoOnButtonUp() {
    ButtonText::DoOnButtonUp();
    TweenGraphicColor(iconTint, iconColor);
}

void ButtonTextIcon::DoOnInteractableChanged(bool interactable) {
    TweenGraphicColor(iconTint, interactable ? iconColor : iconDisabledColor);
}

} // namespace Tavro::UI
