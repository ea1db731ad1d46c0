#include "placement/flow/FlowLayer.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float fadeSeconds = 0.3f;

void FlowLayer::Look(Build b) {
    node.rect.Fill();
    group = node.Add<Engine::Group>();
    Build page = b.Named("Pages").Box();
    content = page;
    page.Fill({.fill = Colours::white});
    topBar = page.Add<TopBarProgress>();
    animatedLogo = page.Add<AnimatedLogo>();
    splash = node.Add<LessonSplashPresenter>(*content);
}

void FlowLayer::OnCreated() {
    View::OnCreated();
    Clear();
}

void FlowLayer::Open() {
    if (isLeaving) Clear();
    slide = Tween();
    node.SetActive(true);
    node.rect.SetX(0);
    group->SetAlpha(1);
    group->blocksTouches = true;
    if (pages) return;
    pages = Build(*content).Add<SlidingScreenContainer>();
    pages->node.SetSiblingIndex(topBar->node.SiblingIndex());
}

void FlowLayer::AnimateIn() {
    if (!pages || isLeaving) return;
    node.rect.SetX(node.rect.Width());
    slide = Play(DOMoveX(node, 0, animationParams->slidingScreenDuration)
                     .Ease(animationParams->slidingScreenOutCurve));
}

void FlowLayer::AnimateOut(bool toLeft) {
    float width = node.rect.Width();
    Leave(DOMoveX(node, toLeft ? -width : width, animationParams->slidingScreenDuration)
              .Ease(animationParams->slidingScreenOutCurve));
}

void FlowLayer::FadeOut() {
    Leave(DOFade(*group, 0, fadeSeconds));
}

void FlowLayer::Leave(Tween way) {
    if (!pages || isLeaving) return;
    isLeaving = true;
    group->blocksTouches = false;
    slide = Play(way.OnComplete([this] { Clear(); }));
}

void FlowLayer::Clear() {
    isLeaving = false;
    slide = Tween();
    splash->CloseAtOnce();
    if (pages) pages->node.Destroy();
    topBar->HideInstantly();
    animatedLogo->Hide();
    node.SetActive(false);
}

} // namespace Tavro::UI
