/*
 * Builds a sheet along the lower edge and slides it in and out. On its way in, the sheet is
 * carried over into an area fitted to the display, and once hidden it goes back to its own node.
 * OnShowing and OnHiding put the pivot on the edge that the target height in AnimateIn and
 * AnimateOut refers to, so each has to run before its slide. The flag dims decides whether the
 * dimmer fades along.
 */
#include "ui/overlays/Popover.h"

#include "engine/device/Display.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float belowEdge = 20; ///< of a sheet's height that stays out of sight
constexpr float lastPartToEdge = 60;
constexpr float aboveHighest = 60; ///< where the page is still to be seen, below any notch

} // namespace

void Popover::Look(Build b) {
    node.rect.Fill();
    bgCloseButton = b.Inset({}).Add<ButtonNoLinkedGraphic>(false);
    dimmer = b.Inset({}).Add<Dimmer>();
    safeArea = b.Named("SafeArea").Box();

    // The padding below is 60 + 20 = 80. As 20 of it stay under the display's edge, 60 are seen
    // below the last part.
    Build sheet =
        b.Named("Content").Column({.plate = Plate::sheet, .padding = {0, 0, 0, lastPartToEdge + belowEdge}});
    content = sheet;
    content->rect.SetAnchors({0, 0}, {1, 0});
    LookOfSheet(sheet);
}

void Popover::OnCreated() {
    Overlay::OnCreated();
    bgCloseButton->SetData({.onPointerClicked = [this] { OnClose(); }});
    bgCloseButton->node.SetActive(false);
}

void Popover::SetData(Data next) {
    callbacks = {std::move(next.onOk), std::move(next.onClose), std::move(next.onFadedIn),
                 std::move(next.onFadedOut)};
    showDimmer = next.showDimmer;
}

void Popover::Show() {
    dims = true;
    Overlay::Show();
}

void Popover::ForceShow() {
    // Set before the base class takes over, because ShowsDimmer answers with it.
    dims = showDimmer;
    if (!dims) dimmer->Gone();
    Overlay::ForceShow();
}

// ---- Coming and going

/// Wherever the sheet's node stands, the sheet comes from the display's lower edge.
void Popover::FitToDisplay() {
    Stage& stage = node.stage;
    Engine::Rect display = stage.Root().rect.BoundsIn(node.rect);
    Engine::Rect own = node.rect.Box();
    Vec2 lower = display.Min() - own.Min();
    Vec2 upper = display.Max() - own.Max();
    for (Node* cover : {&bgCloseButton->node, &dimmer->node})
        cover->rect.SetOffsets(lower, upper);
    // The button and the dimmer have their offsets by now and reach up to the display's edge; only
    // the sheet's area ends below the notch.
    upper.y -= SafeEdges(stage.device.display.screen.Get()).top;
    safeArea->rect.SetOffsets(lower, upper);
}

float Popover::Room() const {
    // On a canvas 800 high this gives 760: 20 are out of sight, 740 are seen, and 60 stay free
    // above.
    return node.stage.CanvasSize().y - aboveHighest + belowEdge;
}

void Popover::OnShowing(bool fromNothing) {
    FitToDisplay();
    bgCloseButton->node.SetActive(true);
    content->SetParent(*safeArea, Node::Keep::Place);
    if (fromNothing) {
        // With the pivot on its upper edge and y at 0, the sheet hangs just below the area, out of
        // sight.
        content->rect.SetPivot({0.5f, 1});
        content->rect.SetPosition({0, 0});
        content->rect.SetSizeDelta({0, content->rect.Height()});
    }
    content->RebuildLayout();
    SetPivot(*content, {0.5f, 0});
}

void Popover::OnShown() {
    content->rect.SetY(-belowEdge);
}

void Popover::OnHiding() {
    bgCloseButton->node.SetActive(false);
    SetPivot(*content, {0.5f, 1});
}

void Popover::OnHidden() {
    content->SetParent(node, Node::Keep::Place);
}

Sequence Popover::SlideTo(float y, float dimmerAlpha) {
    float seconds = animationParams->popoverShowSpeed;
    Easing ease = animationParams->popupAnimationEase.value_or(animationParams->popupAnimationCurve);
    Sequence slide;
    slide.Append(DOMoveY(*content, y, seconds).Ease(ease));
    if (dims) slide.Join(DOFade(*dimmer, dimmerAlpha, seconds).Ease(ease));
    return slide;
}

Sequence Popover::AnimateIn() {
    return SlideTo(-belowEdge, Dimmer::strength);
}

Sequence Popover::AnimateOut() {
    return SlideTo(0, 0);
}

} // namespace Tavro::UI
