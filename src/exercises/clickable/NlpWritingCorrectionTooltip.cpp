/*
 * Places a message bubble next to a point and fades it in and out. Show sizes the bubble, picks a
 * side, clamps it into the bounds and starts the entrance; MoveTo plays the exit and calls Show
 * partway through; Hide plays the exit to its end and deactivates the node. All three put their
 * sequence in currentAnimation, and isAbove, set by Show, tells Leave which way to go. SetData
 * must come before Show, which reads the bounds.
 */
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/overlays/TooltipArrow.h"

namespace Tavro::UI {
namespace {

constexpr float mostWidth = 280;
constexpr float horizontalSafeSpace = 20;
constexpr float topVerticalOffset = 27.5f;
constexpr float bottomVerticalOffset = 17.5f;
constexpr float animationOffsetMovement = 14.5f;
constexpr float animationDuration = 0.5f;
// 0.5 × 0.4 gives 0.2 s. OutQuint has done about 92 % of its way by then, so the bubble is nearly
// invisible when Show takes over.
constexpr float approximateFadeOutTime = animationDuration * 0.4f;
constexpr float arrowToCorner = Radius::tooltip + 9;

/// Between both limits; at the lower one where there is no room.
float Within(float value, float least, float most) {
    return value < least ? least : value > most ? most : value;
}

} // namespace

void NlpWritingCorrectionTooltip::Look(Build b) {
    node.GetOrAdd<LayoutElement>().SetIgnored(true);
    canvasGroup = node.Add<Engine::Group>();
    button = node.Add<ButtonNoLinkedGraphic>();
    Build bubble = b.Inset({0, 0, 0, style.roomBelow}).Plate(Plate::tooltip);
    arrowBelow = TooltipArrow::bottom.AddTo(bubble);
    arrowAbove = TooltipArrow::top.AddTo(bubble);
    textBox = bubble.Text(style.text.In(Colours::white).Centred());
    textBox->SetMargins(Edges::Sides(19, 10));
    node.SetActive(false);
}

void NlpWritingCorrectionTooltip::SetData(Node& newBounds) {
    bounds = newBounds;
    currentAnimation = Tween();
    node.SetActive(false);
}

void NlpWritingCorrectionTooltip::SetOnClickCallback(std::function<void()> onMessageBoxClicked) {
    button->SetData({.onPointerClicked = std::move(onMessageBoxClicked)});
}

void NlpWritingCorrectionTooltip::SetMessage(const std::string& message) {
    textBox->SetPlainText(message);
    // A long message wraps: one that would be 400 wide gets 280, and its height is measured at
    // that width.
    float width = std::min(textBox->PreferredWidth(), mostWidth);
    node.rect.SetSize({width, textBox->PreferredSize(width).y + style.roomBelow});
}

void NlpWritingCorrectionTooltip::Show(Vec2 point, const std::string& message) {
    node.SetActive(true);
    node.MoveToFront();
    SetMessage(message);

    Rectangle& space = node.Parent()->rect;
    node.rect.SetAnchors(space.Pivot());
    Rect room = bounds->rect.BoundsIn(space);
    Vec2 half = node.rect.Size() / 2;
    // Y grows upwards and these are centres. With point.y at 100 and a half height of 20 the
    // centre above is 147.5, which fits if the top of the room is at 167.5 or higher; otherwise
    // the centre goes to 62.5, below the point.
    float above = point.y + topVerticalOffset + half.y;
    isAbove = room.Top() - half.y >= above;
    float y = isAbove ? above : point.y - bottomVerticalOffset - half.y;
    float side = half.x + horizontalSafeSpace;
    Vec2 target{Within(point.x, room.x + side, room.Right() - side),
                Within(y, room.y + half.y, room.Top() - half.y)};

    // Where the clamp pushed the bubble aside, the arrows shift back towards the point but stop
    // short of the corners. In a very narrow bubble the reach is 0, which keeps them centred.
    float reach = std::max(0.f, half.x - arrowToCorner);
    for (auto& arrow : {arrowBelow, arrowAbove})
        arrow->rect.SetX(Within(point.x - target.x, -reach, reach));
    arrowBelow->SetActive(isAbove);
    arrowAbove->SetActive(!isAbove);

    // Starts 14.5 nearer the word and moves away from it to the target.
    node.rect.SetPosition(Aside(target, -animationOffsetMovement));
    canvasGroup->SetAlpha(0);
    canvasGroup->blocksTouches = true;
    Sequence appear;
    appear.Append(DOMove(node, target, animationDuration).Ease(Easing::OutQuint));
    appear.Join(DOFade(*canvasGroup, 1, animationDuration).Ease(Easing::OutQuint));
    currentAnimation = Play(appear);
}

void NlpWritingCorrectionTooltip::MoveTo(Vec2 point, const std::string& message) {
    Sequence change = Leave();
    // The point and message are captured by value, since the caller's string may be gone when this
    // runs.
    change.CallAt(approximateFadeOutTime, [this, point, message] { Show(point, message); });
    currentAnimation = Play(change);
}

void NlpWritingCorrectionTooltip::Hide() {
    currentAnimation = Play(Leave().OnComplete([this] { node.SetActive(false); }));
}

Sequence NlpWritingCorrectionTooltip::Leave() {
    // Touches are let go as the exit starts, so a bubble that is still fading cannot be tapped.
    canvasGroup->blocksTouches = false;
    Vec2 away = Aside(node.rect.Position(), animationOffsetMovement);
    Sequence leave;
    leave.Append(DOMove(node, away, animationDuration).Ease(Easing::OutQuint));
    leave.Join(DOFade(*canvasGroup, 0, animationDuration).Ease(Easing::OutQuint));
    return leave;
}

Vec2 NlpWritingCorrectionTooltip::Aside(Vec2 place, float distance) const {
    return place + Vec2{0, isAbove ? distance : -distance};
}

} // namespace Tavro::UI
