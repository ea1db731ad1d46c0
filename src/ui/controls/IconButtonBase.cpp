/*
 * Builds a round button from an IconButtonStyle and moves icon colour and shadow with the press.
 * The plate is optional: SetShadow checks for it, so the press handlers needn't. The style stays
 * as it was given, and shadows are worked out from it each time.
 */
#include "ui/controls/IconButtonBase.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"

namespace Tavro::UI {

using Press = IconButtonStyle::Press;

void IconButtonBase::Look(Build b) {
    node.rect.SetSize({style.size, style.size});
    node.Add<LayoutElement>().SetPreferred({style.size, style.size});
    foregroundColor = style.iconColour;
    if (style.plate) {
        plate = b.Fill(Plate::disc);
        SetShadow(1);
        background = *plate;
    }
    // It grows with the button. Without a plate around it, it is a little larger.
    float margin = style.plate ? 0.25f : 0.227f;
    // A share of the size, so that the icon keeps its proportion. 24 in a button of 44 gives (1 -
    // 24 / 44) / 2, about 0.227 on each side; the 0.25 above leaves it half the button.
    if (style.iconSize > 0) margin = (1 - style.iconSize / style.size) / 2;
    Build middle = b.Box();
    middle.Target().rect.SetAnchors({margin, margin}, {1 - margin, 1 - margin});
    icon = middle.Icon(style.icon, style.iconColour);
    iconTint = *icon;
}

void IconButtonBase::SetData(Data next) {
    // Unlike the icon, the callback is replaced even by an empty one.
    ButtonBase::SetData({std::move(next.onPointerClicked)});
    if (next.icon) icon->SetName(*next.icon);
}

void IconButtonBase::DoOnButtonDown() {
    if (style.press != Press::Quiet && style.press != Press::PlateOnly)
        audioEffectController->PlayClick(true);
    // These two styles end here, with icon and shadow untouched.
    if (style.press == Press::OnlyClick || style.press == Press::NoPlate) return;
    if (style.press != Press::PlateOnly) TweenGraphicColor(iconTint, foregroundDisabledColor);
    SetShadow(0);
}

void IconButtonBase::DoOnButtonUp() {
    TweenGraphicColor(iconTint, foregroundColor);
    SetShadow(1);
}

void IconButtonBase::DoOnInteractableChanged(bool interactable) {
    TweenGraphicColor(iconTint, interactable ? foregroundColor : foregroundDisabledColor);
    SetShadow(interactable ? 1 : 0);
}

// The share of the style's shadow that shows now: half its opacity gives 0.5, no shadow gives 0.
// Lets a tween start from what is seen.
float IconButtonBase::ShadowAlpha() const {
    auto& shadow = plate->Style().shadow;
    return shadow ? shadow->colour.a / style.shadow.colour.a : 0;
}

void IconButtonBase::SetShadow(float alpha) {
    if (!plate) return;
    Shadow shadow = style.shadow;
    shadow.colour.a *= alpha;
    ShowShadow(*plate, alpha > 0, shadow);
}

} // namespace Tavro::UI
