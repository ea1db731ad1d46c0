/*
 * Builds a plate with a text on it and dresses it by button type. Data flows one way: SetData
 * stores the callback, text and type, SetStylingFromType copies the type's colours into the
 * fields, and SetInitialColors puts them on the parts. Later presses and switching on or off only
 * tween between those fields. A change of text, type or own width ends in FitWidth, which tells
 * the layout the preferred width.
 */
#include "ui/controls/ButtonText.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

constexpr float buttonHeight = 52;
constexpr float linkHeight = 44;
constexpr float sideMargin = 24; ///< of a button that is as wide as its text
constexpr float textMargin = 10;
constexpr float outline = 1.5f;
constexpr float pressedShift = 2;
constexpr float pressedScale = 0.96f;

} // namespace

// ---- ButtonBaseText

void ButtonBaseText::SetData(Data next) {
    ButtonBase::SetData({std::move(next.onPointerClicked)});
    TextStyle lettering = label->Style();
    // Unlike the text, the alignment has no "keep the old one": data that leaves it out centres
    // the text again.
    lettering.align = next.alignment;
    label->SetStyle(lettering);
    if (next.text) SetText(*next.text);
}

void ButtonBaseText::SetText(std::string_view markup) {
    label->SetText(markup);
}

// ---- ButtonText

void ButtonText::Look(Build b) {
    node.rect.SetSize({Space::textWidth, buttonHeight});
    node.Add<LayoutElement>().SetFlexible({1, -1});
    Build body = b.Named("Body").Box();
    visibleGraphic = body;
    plate = body.Fill(Plate::Round(Colours::white));
    background = *plate;
    LookOfContent(body);
}

void ButtonText::LookOfContent(Build body) {
    label = body.Inset(Edges::Sides(textMargin, 0)).Text(UI::Type::button.Centred());
    label->SetPlace(TextPlace::Middle);
    labelTint = *label;
}

void ButtonText::OnCreated() {
    ButtonBaseText::OnCreated();
    // Needs the label and the plate, which Look makes during the call above.
    SetStylingFromType();
}

void ButtonText::SetData(Data next) {
    ButtonBaseText::SetData({std::move(next.text), std::move(next.onPointerClicked), next.alignment});
    if (next.type) {
        buttonType = *next.type;
        SetStylingFromType();
    }
    // At the left, a text keeps clear of the plate's round end.
    bool atRoundEnd = next.alignment == TextAlign::Left && backgroundColor.a > 0;
    // The plate colour tested above must be that of the new type, so this follows the styling. At
    // the left the margin is 24 - 10 = 14; with the inset of 10 the text starts 24 from the edge.
    label->SetMargins({atRoundEnd ? sideMargin - textMargin : 0, 0, 0, 0});
}

void ButtonText::SetText(std::string_view markup) {
    ButtonBaseText::SetText(markup);
    FitWidth();
}

void ButtonText::SetWidth(float width) {
    ownWidth = width;
    node.rect.SetWidth(width);
    node.GetOrAdd<LayoutElement>().SetFlexible({0, -1});
    FitWidth();
}

float ButtonText::ContentWidth() const {
    return label->PreferredWidth();
}

void ButtonText::FitWidth() {
    // A width from SetWidth wins. Without one, a content 100 wide gives 100 + 2 * 24 = 148.
    float width = ownWidth > 0 ? ownWidth : ContentWidth() + 2 * sideMargin;
    node.GetOrAdd<LayoutElement>().SetPreferredWidth(width);
}

void ButtonText::SetStylingFromType() {
    // Custom skips the table, so the colours and flags set earlier stay and are only applied
    // again.
    if (buttonType != ButtonType::Custom) {
        style = ButtonTypeEntries::GetColorsForType(buttonType);
        backgroundColor = style.backgroundColor;
        backgroundDisabledColor = style.backgroundDisabledColor;
        backgroundPressedColor = style.backgroundPressedColor;
        foregroundColor = style.foregroundColor;
        foregroundDisabledColor = style.foregroundDisabledColor;
    }
    SetInitialColors();
}

void ButtonText::SetInitialColors() {
    background.Set(backgroundColor);
    labelTint.Set(foregroundColor);

    bool menu = style.disableGraphicChangesOnClick;
    TextStyle lettering = (menu ? UI::Type::bodyBold : UI::Type::button).In(foregroundColor);
    if (style.underlineText) lettering = UI::Type::button.In(foregroundColor).Underlined();
    // The style was built anew, so the alignment chosen in SetData has to be carried over.
    lettering.align = label->Style().align;
    label->SetStyle(lettering);

    // LinkBlue hides all three plate colours, so its plate is switched off and it stands 44 high,
    // not 52. One visible colour is enough to keep the plate.
    bool plain = backgroundColor == hiddenColor && backgroundDisabledColor == hiddenColor &&
                 backgroundPressedColor == hiddenColor;
    plate->node.SetActive(!plain);
    BoxStyle box = plate->Style();
    box.stroke = buttonType == ButtonType::Outline ? outline : 0;
    box.strokeColour = Colours::skyDeep;
    plate->SetStyle(box);
    ShowShadow(*plate, style.useShadow);

    float tall = plain ? linkHeight : buttonHeight;
    node.GetOrAdd<LayoutElement>().SetMinHeight(tall).SetPreferredHeight(tall);
    FitWidth();
    if (Interactable()) return;
    // The colours of a working button were set above, so one that is off has to go through its
    // change again.
    OnInteractableChanged(false);
    background.change->Complete(); // never seen in the colours of a button that works
    labelTint.change->Complete();
}

void ButtonText::DoOnButtonDown() {
    if (style.disableGraphicChangesOnClick) return;
    visibleGraphic->rect.SetScale(pressedScale);
    visibleGraphic->rect.SetY(-pressedShift);
    audioEffectController->PlayClick(true);
    TweenGraphicColor(labelTint, style.textPressedColor);
    if (style.useShadow) ShowShadow(*plate, false);
}

// When a pressed button is switched off, this runs before DoOnInteractableChanged, which then has
// the last word on colour and shadow.
void ButtonText::DoOnButtonUp() {
    if (style.disableGraphicChangesOnClick) return;
    visibleGraphic->rect.SetScale(1);
    visibleGraphic->rect.SetY(0);
    TweenGraphicColor(labelTint, foregroundColor);
    if (style.useShadow) ShowShadow(*plate, true);
}

void ButtonText::DoOnInteractableChanged(bool interactable) {
    TweenGraphicColor(labelTint, interactable ? foregroundColor : foregroundDisabledColor);
    if (style.useShadow) ShowShadow(*plate, interactable);
}

} // namespace Tavro::UI
