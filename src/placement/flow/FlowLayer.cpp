/*
 * Holds the pages of a flow on a sheet that moves as a whole. `Open` clears the layer and makes a
 * new page container, `AnimateIn` slides it in, and both ways out go through `Leave`, which ends
 * in `Clear`. `pages` and `isLeaving` decide which calls have an effect: without pages, or while
 * leaving, the animations do nothing.
 */
#include "placement/flow/FlowLayer.h"

#include "engine/draw/Group.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/Listeners.h"

namespace Tavro::UI {

static constexpr float layerFadeSeconds = 0.3f;

void FlowLayer::Look(Build b) {
    node.rect.Fill();
    Build moving = b.Named("Sheet").Box();
    sheet = moving;
    group = sheet->Add<Engine::Group>();
    Build page = moving.Named("Pages").Box();
    content = page;
    page.Fill({.fill = Colours::white});
    topBar = page.Add<TopBarProgress>();
    animatedLogo = page.Add<AnimatedLogo>();
    splash = sheet->Add<LessonSplashPresenter>(*content);
    // Built after the sheet and beside it, so it stays in place while the sheet moves.
    shield = b.Named("Shield").Box();
    shield->Add<EmptyUiRaycastBlocker>();
}

void FlowLayer::OnCreated() {
    View::OnCreated();
    Clear();
}

void FlowLayer::Open() {
    Clear();
    node.SetActive(true);
    sheet->rect.SetX(0);
    group->SetAlpha(1);
    pages = Build(*content).Add<SlidingScreenContainer>();
    // Takes the top bar's place among the siblings, so that bar and logo come after the pages and
    // stay above them.
    pages->node.SetSiblingIndex(topBar->node.SiblingIndex());
}

void FlowLayer::AnimateIn() {
    if (!pages || isLeaving) return;
    // Starts one full width to the right: on a layer 400 wide, x runs from 400 to 0.
    sheet->rect.SetX(node.rect.Width());
    shield->SetActive(true);
    movement = Play(SlideTo(0).OnComplete([this] { shield->SetActive(false); }));
}

Tween FlowLayer::SlideTo(float x) {
    return DOMoveX(*sheet, x, animationParams->slidingScreenDuration)
        .Ease(animationParams->slidingScreenOutCurve);
}

void FlowLayer::AnimateOut(bool toLeft) {
    float width = node.rect.Width();
    Leave(SlideTo(toLeft ? -width : width));
}

void FlowLayer::FadeOut() {
    Leave(DOFade(*group, 0, layerFadeSeconds));
}

void FlowLayer::Leave(Tween way) {
    if (!pages || isLeaving) return;
    bool isEmpty = !pages->ActiveScreen() && splash->GetState() == LessonSplashPresenter::State::Closed;
    // With neither a page nor a splash to be seen, there is nothing to animate, so the layer is
    // cleared at once.
    if (isEmpty) return Clear();
    isLeaving = true;
    answering.End();
    shield->SetActive(true);
    movement = Play(way.OnComplete([this] { Clear(); }));
}

// Also runs from `OnCreated`, before there are pages, hence the check.
void FlowLayer::Clear() {
    isLeaving = false;
    movement = Tween();
    answering.End();
    splash->CloseAtOnce();
    if (pages) pages->node.Destroy();
    topBar->HideInstantly();
    animatedLogo->Hide();
    shield->SetActive(false);
    node.SetActive(false);
}

} // namespace Tavro::UI
