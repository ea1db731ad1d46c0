/*
 * Draws an answer option and keeps its look in step with three states: interactable, hidden and
 * correctness. Hidden and correctness are observed, so setting them runs the handlers here. A
 * verdict replaces the button's base colours themselves, so later tweens return to the verdict and
 * not to plain ink on white. ToDefaultState undoes all this before the button is used again.
 */
#include "ui/controls/OptionButton.h"

#include "engine/draw/Shape.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

/// By template.
constexpr struct {
    // Template's value is the index, so the rows must keep its order. In the middle row the radius
    // of 22 is half the height of 44, which makes the ends round.
    Vec2 size; ///< 0 wide: as the text needs
    float leastWidth;
    float sideMargin;
    float radius;
} shapes[] = {
    {{161, OptionButton::height}, Space::touch, 12, Radius::option},
    {{0, 44}, 70, 22, 22},
    {{Space::cardWidth, OptionButton::height}, Space::touch, 18, Radius::option},
};

/// By correctness.
constexpr struct {
    // Indexed by the correctness value, from None to NearlyCorrect.
    Colour text;
    Colour plate;
} verdicts[] = {
    {Colours::ink, Colours::white},
    {Colours::leaf, Colours::mint},
    {Colours::brick, Colours::blush},
    {Colours::honey, Colours::cream},
};

} // namespace

void OptionButton::Look(Build b) {
    auto& shape = shapes[size_t(kind)];
    node.rect.SetSize(shape.size);
    auto& element = node.Add<LayoutElement>()
                        .SetMin({shape.leastWidth, shape.size.y})
                        .SetPreferredWidth(shape.size.x > 0 ? shape.size.x : -1);
    if (kind == Template::Fixed) element.SetFlexible({0, -1});
    if (kind == Template::Wide) element.SetFlexible({1, -1});
    if (kind == Template::Stretch) node.Add<ContentFitter>(FitTo::Preferred, FitTo::Preferred);
    BoxStyle box = Plate::option;
    box.corners = Corners::All(shape.radius);
    plate = node.Add<Shape>(box);
    background = *plate;
    backgroundDisabledColor = Colours::air;
    backgroundPressedColor = Colours::pale;

    node.Add<VerticalGroup>(LinearStyle{.align = Align::MiddleCentre});
    label = b.Text(Type::button.Centred());
    label->SetMargins(Edges::Sides(shape.sideMargin, 8));
    label->SetPlace(TextPlace::Middle);
    labelTint = *label;

    verdictDisc = VerdictDisc::Over(b);
}

void OptionButton::OnCreated() {
    ButtonBaseText::OnCreated();
    hidden.Subscribe(life, [this](bool value) { OnHiddenChanged(value); });
    correctness.Subscribe(life, [this](int value) { OnCorrectnessChanged(value); });
}

void OptionButton::SetData(Data next) {
    ButtonBaseText::SetData(std::move(next));
    // Goes back to paling when switched off, so whoever wants it otherwise has to say so after
    // SetData.
    changeColorWhenNonInteractable = true;
}

void OptionButton::DoOnButtonDown() {
    if (kind == Template::Wide) audioEffectController->PlayClick(true);
    ShowShadow(*plate, false);
    TweenGraphicColor(labelTint, foregroundDisabledColor);
}

void OptionButton::DoOnButtonUp() {
    // An option that has been selected stays flat when the finger lifts.
    if (!HasBeenSelected()) ShowShadow(*plate, true);
    TweenGraphicColor(labelTint, foregroundColor);
}

void OptionButton::OnInteractableChanged(bool interactable) {
    // With the flag off the base is passed by, so that the colours stay. What is still needed from
    // it follows: ending a press under way and adjusting the shadow.
    if (changeColorWhenNonInteractable) return ButtonBaseText::OnInteractableChanged(interactable);
    if (!interactable) EndPress();
    DoOnInteractableChanged(interactable);
}

void OptionButton::DoOnInteractableChanged(bool interactable) {
    ShowShadow(*plate, interactable);
    if (changeColorWhenNonInteractable)
        TweenGraphicColor(labelTint, interactable ? foregroundColor : foregroundDisabledColor);
}

void OptionButton::OnCorrectnessChanged(int value) {
    // A verdict has to come before the button is switched off, or it isn't shown. The range check
    // also keeps the index within verdicts.
    if (!Interactable() || value < None || value > NearlyCorrect) return;
    foregroundColor = verdicts[value].text;
    backgroundColor = verdicts[value].plate;
    TweenGraphicColor(labelTint, foregroundColor);
    TweenGraphicColor(background, backgroundColor);
    ShowShadow(*plate, value == None);

    verdictDisc->Show(value);
}

void OptionButton::OnHiddenChanged(bool value) {
    // Comes first, because it may tween the label to a visible colour; the tween to transparent
    // has to follow it.
    SetInteractable(!value);
    TweenGraphicColor(background, value ? backgroundDisabledColor : backgroundColor);
    TweenGraphicColor(labelTint, value ? foregroundColor.WithAlpha(0) : foregroundColor);
    ShowShadow(*plate, !value);
    // Showing the option again doesn't bring the verdict's disc back.
    if (value) verdictDisc->Show(None);
}

void OptionButton::ToDefaultState() {
    // Set directly, since OnCorrectnessChanged ignores a button that is switched off, as it may be
    // here. They also come before SetInteractable and SetHidden, whose tweens aim at these
    // colours.
    foregroundColor = verdicts[None].text;
    backgroundColor = verdicts[None].plate;
    verdictDisc->Show(None);
    SetCorrectness(None);
    SetInteractable(true);
    SetHidden(false);
    // At once: the next text mustn't be seen in the colours of the last verdict.
    labelTint.Set(foregroundColor);
    background.Set(backgroundColor);
}

void OptionButton::SetParentAndScaleToNormal(Node& parent) {
    node.SetParent(parent, Node::Keep::Layout);
    node.rect.SetScale(1);
}

} // namespace Tavro::UI
