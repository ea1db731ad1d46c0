#include "ui/controls/OptionButton.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

constexpr float height = 54;
constexpr float fixedWidth = 161;
constexpr Edges margins = Edges::Sides(12, 5);
constexpr Edges wideMargins = Edges::Sides(18, 5);
constexpr float discSize = 24;
constexpr float discRing = 3;
constexpr Vec2 discOffset{9, 10.5f}; // over the upper right corner

struct Verdict {
    Colour text;
    Colour plate;
    Colour disc = Colours::clear;
    const char* icon = "";
};

constexpr Verdict verdicts[] = {
    {Colours::ink, Colours::white},
    {Colours::leaf, Colours::mint, Colours::green, Icons::right},
    {Colours::brick, Colours::blush, Colours::red, Icons::wrong},
    {Colours::honey, Colours::cream, Colours::sun, Icons::right},
};

} // namespace

void OptionButton::Look(Build b) {
    float width = kind == Template::Fixed ? fixedWidth : kind == Template::Wide ? Space::cardWidth : 0;
    node.rect.SetSize({width, height});
    auto& element =
        node.Add<LayoutElement>().SetMin({Space::touch, height}).SetPreferredWidth(width > 0 ? width : -1);
    if (kind == Template::Fixed) element.SetFlexible({0, -1});
    if (kind == Template::Wide) element.SetFlexible({1, -1});
    if (kind == Template::Stretch) node.Add<ContentFitter>(FitTo::Preferred, FitTo::Preferred);
    plate = node.Add<Shape>(Plate::option);
    background = *plate;
    backgroundDisabledColor = Colours::air;
    backgroundPressedColor = Colours::pale;

    node.Add<VerticalGroup>(
        LinearStyle{.padding = kind == Template::Wide ? wideMargins : margins, .align = Align::MiddleCentre});
    label = b.Text(Type::button.Centred());
    label->SetPlace(TextPlace::Middle);
    labelTint = *label;

    Build disc = b.Pin({1, 1}, {discSize + 2 * discRing, discSize + 2 * discRing}, discOffset)
                     .Plate(Plate::Round(Colours::white));
    verdictDisc = disc;
    verdictDisc->Add<LayoutElement>().SetIgnored(true);
    verdictPlate = disc.Inset(Edges::All(discRing)).Disc(Colours::green);
    verdictIcon = disc.Icon("", Colours::white, discSize * 0.7f);
    verdictDisc->SetActive(false);
}

void OptionButton::OnFirstFrame() {
    hidden.Subscribe(life, [this](bool value) { OnHiddenChanged(value); });
    correctness.Subscribe(life, [this](int value) { OnCorrectnessChanged(value); });
}

void OptionButton::SetData(Data next) {
    ButtonBaseText::SetData(std::move(next));
    changeColorWhenNonInteractable = true;
}

void OptionButton::DoOnButtonDown() {
    if (kind == Template::Wide) audioEffectController->PlayClick(true);
    ShowShadow(*plate, false);
    TweenGraphicColor(labelTint, foregroundDisabledColor);
}

void OptionButton::DoOnButtonUp() {
    if (!HasBeenSelected()) ShowShadow(*plate, true);
    TweenGraphicColor(labelTint, foregroundColor);
}

void OptionButton::OnInteractableChanged(bool interactable) {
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
    if (!Interactable() || value < None || value > NearlyCorrect) return;
    const Verdict& verdict = verdicts[value];
    foregroundColor = verdict.text;
    backgroundColor = verdict.plate;
    TweenGraphicColor(labelTint, foregroundColor);
    TweenGraphicColor(background, backgroundColor);
    ShowShadow(*plate, value == None);

    verdictDisc->SetActive(value != None);
    verdictPlate->SetFill(verdict.disc);
    verdictIcon->SetName(verdict.icon);
}

void OptionButton::OnHiddenChanged(bool value) {
    SetInteractable(!value);
    TweenGraphicColor(background, value ? backgroundDisabledColor : backgroundColor);
    TweenGraphicColor(labelTint, value ? foregroundColor.WithAlpha(0) : foregroundColor);
    ShowShadow(*plate, !value);
    if (value) verdictDisc->SetActive(false);
}

void OptionButton::ToDefaultState() {
    foregroundColor = verdicts[None].text;
    backgroundColor = verdicts[None].plate;
    verdictDisc->SetActive(false);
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
