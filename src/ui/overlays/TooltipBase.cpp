/*
 * Draws a bubble as large as its text, puts its arrow on a target, and fades, bounces and hides
 * it. SetText comes first, since it lays the bubble out and DoShow here refuses without it. Show
 * waits a frame and calls DoShow, which subclasses may replace; that one picks the parent, then
 * the place, then the animation. The shift that keeps a bubble on screen is shared: KeepOnScreen
 * works it out, and OnResized turns it into the pivot.
 */
#include "ui/overlays/TooltipBase.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {
namespace {

constexpr float sideMargin = 14;
constexpr float lineMargin = 12;
constexpr float rise = 20;
constexpr float bounceHeight = 3;
constexpr float screenMargin = 8;

} // namespace

void TooltipBase::Look(Build b) {
    // Starts transparent: the node is laid out, but nothing is seen until a show fades it in.
    canvasGroup = node.Add<Engine::Group>(0.f);
    canvasGroup->blocksTouches = false;
    // Shown tooltips stand among the target's siblings or children, whose layout must not make
    // room for them.
    node.Add<LayoutElement>().SetIgnored(true);
    node.Add<HorizontalGroup>();
    node.Add<ContentFitter>(FitTo::Preferred, FitTo::Preferred);

    Build body = b.Inset({}).Plate(Plate::tooltip);
    bubble = body;
    // The plate takes its size from the node. Counted in the layout, it would have a say in the
    // very size it follows.
    bubble->Add<LayoutElement>().SetIgnored(true);
    arrowNode = arrow.AddTo(b);

    text = b.Text(Type::smallBold.In(Colours::white).Centred());
    text->SetMargins(Edges::Sides(sideMargin, lineMargin));
    text->node.Add<LayoutElement>();
    bounceAnimation = node.Add<RoundsInSight>();
}

void TooltipBase::SetColour(Colour colour) {
    for (auto* part : node.GetInChildren<Shape>())
        part->SetFill(colour);
}

/// The arrow's own place stays over the target, however wide the text is.
void TooltipBase::OnResized() {
    float width = node.rect.Width();
    // The pivot is a share of the width. With an arrow 28 from the left corner and a width of 200
    // it is 0.14; a bubble moved 10 to the right gets 18 / 200 = 0.09. Before the first layout the
    // width is 0 and cannot be divided by.
    if (width > 0) node.rect.SetPivot({arrow.edge.x + (arrow.fromCorner - aside) / width, arrow.edge.y});
}

void TooltipBase::SetText(std::string markup, std::optional<int> maxWidth, bool localiseInternally) {
    hasData = true;
    node.rect.SetScale(1);
    text->SetText(localiseInternally ? localizationContext->GetString(markup) : markup);
    // A width once given also holds for later texts that bring none.
    tipMaxWidth = maxWidth.value_or(tipMaxWidth);
    // With a limit of 325, a text that prefers 400 is held to 325 and wraps, while one that
    // prefers 200 keeps its own width.
    bool wraps = text->PreferredWidth() > float(tipMaxWidth);
    text->node.GetOrAdd<LayoutElement>().SetPreferredWidth(wraps ? float(tipMaxWidth) : -1);
    // Done at once, because placing the bubble reads its width.
    node.RebuildLayout();
}

// ---- Show

void TooltipBase::Show(Placement placement) {
    // A newer Show replaces one that still waits, so only the last placement comes up.
    pendingShow.Stop();
    pendingShow = tavroEventSystem->DelayedCall(0, [self = Handle<TooltipBase>(this), placement] {
        if (!self)
            log.Warning("Stopped showing a tooltip: it was destroyed");
        else if (!placement.target)
            log.Warning("Stopped showing a tooltip: its target was destroyed");
        else
            self->DoShow(placement);
    });
}

void TooltipBase::DoShow(const Placement& placement) {
    if (!hasData) return log.Warning("Could not find the rect, stopping DoShow");
    Node& target = *placement.target;
    StandBeside(target, placement.setTargetAsParent);

    Engine::Rect box = target.rect.Box();
    // Each axis is chosen by itself: Left with Top gives the upper left corner, and an axis
    // without a fitting pivot stays at the centre.
    Vec2 at = box.Centre();
    if (placement.pivotX == TooltipPivot::Left) at.x = box.x;
    if (placement.pivotX == TooltipPivot::Right) at.x = box.Right();
    if (placement.pivotY == TooltipPivot::Bottom) at.y = box.y;
    if (placement.pivotY == TooltipPivot::Top) at.y = box.Top();
    PointAt(target.rect.ToCanvas(at), placement.offset);

    FadeTo(1, 0, defaultEasing);
    if (placement.animate) Bounce(placement.animationType);
    ShowClickIndicator(placement);
}

void TooltipBase::StandBeside(Node& target, bool asChild) {
    // The bounce moves between fixed coordinates of the old place and would pull the node back
    // there.
    bounceAnimation->Stop();
    node.SetParent(asChild ? target : *target.Parent(), Node::Keep::Place);
    node.rect.SetScale(1);
}

void TooltipBase::PointAt(Vec2 canvasPoint, Vec2 offset) {
    node.rect.SetCanvasPosition(canvasPoint);
    node.rect.SetPosition(node.rect.Position() + offset);
    // With an arrow at its side, a bubble moved along x would slide over that arrow.
    if (!arrow.PointsSideways()) KeepOnScreen();
}

void TooltipBase::KeepOnScreen() {
    // The page is the first node around it that is as wide as the screen. It may still be sliding in.
    auto isWide = [](Node& page) { return std::abs(page.rect.Width() - Stage::canvasWidth) < 1; };
    Node* page = node.Parent();
    while (page->Parent() && !isWide(*page))
        page = page->Parent();
    Engine::Rect room = page->rect.Box();
    // The bounds include the shift of an earlier call. Taking it off gives the unshifted place, so
    // repeated calls do not add up.
    float left = node.rect.BoundsIn(page->rect).x - aside;
    float right = left + node.rect.Width();
    // In a room from 0 to 400, a left edge at -2 gives a shift of 10, and a right edge at 405 one
    // of -13. A bubble that fits gives 0.
    aside = std::max(0.f, room.x + screenMargin - left) + std::min(0.f, room.Right() - screenMargin - right);
    // The arrow moves against the bubble by the same amount and so stays on the target.
    arrowNode->rect.SetX(arrow.fromCorner - aside);
    OnResized();
}

void TooltipBase::FadeTo(float alpha, float delay, Easing ease) {
    appearance =
        Play(DOFade(*canvasGroup, alpha, animationParams->tooltipAnimationDuration).Ease(ease).Delay(delay));
}

void TooltipBase::ShowAndAnimate(const Placement& placement) {
    // The node must already stand at its final place: this is where the rise ends, and it starts
    // 20 below.
    float place = node.rect.Position().y;
    node.rect.SetY(place - rise);
    canvasGroup->SetAlpha(0);

    float seconds = animationParams->tooltipAnimationDuration;
    Easing ease = animationParams->tooltipShowAnimationEase;
    Sequence up;
    up.Append(DOMoveY(node, place, seconds).Ease(ease));
    up.Join(DOFade(*canvasGroup, 1, seconds).Ease(ease));
    up.Delay(animationParams->tooltipShowDelay);
    // Only after the rise, since Bounce takes the position it finds as its middle.
    if (placement.animate) up.OnComplete([this, type = placement.animationType] { Bounce(type); });
    appearance = Play(up);
    ShowClickIndicator(placement);
}

void TooltipBase::Bounce(TooltipAnimationType type) {
    Vec2 place = node.rect.Position();
    bool vertical = type == TooltipAnimationType::VerticalBounce;
    float seconds = vertical ? animationParams->tooltipBounceAnimationDuration
                             : animationParams->tooltipHorizontalBounceAnimationDuration;
    Easing ease = vertical ? animationParams->tooltipBounceAnimationEase
                           : animationParams->tooltipHorizontalBounceAnimationEase;
    bounceAnimation->Begin([=, this] {
        auto to = [&](float distance) {
            return (vertical ? DOMoveY(node, place.y + distance, seconds)
                             : DOMoveX(node, place.x + distance, seconds))
                .Ease(ease);
        };
        // Both ends are measured from the stored place, so rounds do not drift: around 100 it goes
        // to 103, then to 97.
        return Sequence().Append(to(bounceHeight)).Append(to(-bounceHeight));
    });
}

void TooltipBase::ShowClickIndicator(const Placement& placement) {
    if (clickIndicator) clickIndicator->Hide();
    Node& target = *placement.target;
    // With both flags set, the primary one wins.
    if (placement.showPrimaryClickIndicator)
        clickIndicator = clickIndicatorPrimaryFactory->Create(*target.Parent());
    else if (placement.showSecondaryClickIndicator)
        clickIndicator = clickIndicatorSecondaryFactory->Create(*target.Parent());
    if (clickIndicator) clickIndicator->Show(target);
}

// ---- Hide

void TooltipBase::Hide(bool instant, bool remove) {
    // A Hide in the same frame as Show also calls off the show that is still waiting.
    pendingShow.Stop();
    bounceAnimation->Stop();
    if (clickIndicator) clickIndicator->Hide();
    if (remove) return node.Destroy();
    if (instant) {
        // A fade still running would write its own alpha over the 0 set next.
        appearance = Tween();
        return canvasGroup->SetAlpha(0);
    }
    // Also while it still rises: it goes from what can be seen.
    FadeTo(0, animationParams->tooltipHideDelay, animationParams->tooltipHideAnimationEase);
}

void TooltipBase::OnDestroyed() {
    // The indicator is a child of the target's parent, not of this node, so it would stay behind.
    if (clickIndicator) clickIndicator->Hide();
}

} // namespace Tavro::UI
