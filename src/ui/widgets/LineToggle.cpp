/*
 * Builds two tabs with a sliding line and derives the line's place and the style of both texts
 * from isLeft. SetData places the line at once and tells nobody; a tap on the other tab slides it
 * and then calls the listener.
 */
#include "ui/widgets/LineToggle.h"

#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Tavro::UI {
namespace {

constexpr float lineHeight = 3;
constexpr float alphaOfLocked = 0.3f;

/// A line along the lower edge.
Shape& Line(Build b, const BoxStyle& style, float width, float height) {
    Shape& line = b.Fill(style);
    // `width` is a share of the parent, 0.5 being half of it. The size delta below adds nothing to
    // that and gives the height alone.
    line.node.rect.SetAnchors({0, 0}, {width, 0});
    line.node.rect.SetPivot({0, 0});
    line.node.rect.SetSizeDelta({0, height});
    line.node.rect.SetPosition({0, 0});
    return line;
}

} // namespace

void LineToggle::Look(Build b) {
    node.rect.SetSize({Space::cardWidth, height});
    leftTab = MakeTab(b, 0);
    rightTab = MakeTab(b, 0.5f);
    Line(b, {.fill = Colours::track}, 1, 1);
    movingLine = Line(b, Plate::Round(Colours::blue), 0.5f, lineHeight);

    leftTab.button->SetData({[this] { OnButtonClicked(true); }});
    rightTab.button->SetData({[this] { OnButtonClicked(false); }});
}

LineToggle::Tab LineToggle::MakeTab(Build b, float from) {
    Build half = b.Box();
    half.Target().rect.SetAnchors({from, 0}, {from + 0.5f, 1});
    return {half.Target().Add<ButtonNoLinkedGraphic>(), half.Text(Type::small)};
}

void LineToggle::SetData(Data next) {
    data = std::move(next);
    leftTab.text->SetText(data.leftText);
    rightTab.text->SetText(data.rightText);
    isLeft = data.startFromLeft;
    // Ends a slide still under way, which would otherwise move the line on from its new place.
    movement = Tween();
    movingLine->node.rect.SetX(LineX());
    Paint();
}

void LineToggle::SetInteractable(bool interactable) {
    leftTab.button->SetInteractable(interactable);
    rightTab.button->SetInteractable(interactable);
    Paint();
}

void LineToggle::OnButtonClicked(bool left) {
    // A tap on the chosen tab neither moves the line nor calls the listener.
    if (left == isLeft) return;
    isLeft = left;
    Paint();
    Change(movement,
           DOMoveX(movingLine->node, LineX(), data.toggleAnimationDuration).Ease(data.toggleAnimationEase));
    // Called last and from a copy, since the listener may call SetData, which replaces `data`.
    if (auto toggled = data.onToggled) toggled(left);
}

void LineToggle::Paint() {
    // One button speaks for both, because SetInteractable sets them together before it paints.
    bool works = leftTab.button->Interactable();
    auto paint = [works](const Tab& tab, const Type& type) {
        tab.text->SetStyle(type.In(type.colour.WithAlpha(works ? 1 : alphaOfLocked)).Centred());
    };
    Type other = Type::small.In(Colours::slate);
    paint(leftTab, isLeft ? Type::smallBold : other);
    paint(rightTab, isLeft ? other : Type::smallBold);
    movingLine->SetFill(works ? Colours::blue : Colours::dot);
}

} // namespace Tavro::UI
