#include "ui/screens/SlidingScreenContainer.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float offScreen = 375;
constexpr float sceneShift = 175;
constexpr float sceneDim = 0.5f;
constexpr float fade = 0.3f;
constexpr float destroyAfterFade = 0.31f;

} // namespace

void SlidingScreenContainer::Look(Build b) {
    node.rect.Fill();
    parked = b.Named("Parked").Box();
    parked->rect.SetX(2 * offScreen);
    staticContainer = b.Named("Static").Box();
    center = b.Named("Center").Box();
    overlay = b.Named("Overlay").Fill({.fill = Colours::night.WithAlpha(0)});
    overlay->solid = false;
    left = b.Named("Left").Box();
    right = b.Named("Right").Box();
    left->rect.SetX(-offScreen);
    right->rect.SetX(offScreen);
}

void SlidingScreenContainer::SetInitialScreen(Screen& screen) {
    EndTransition();
    activeScreen = screen;
    screen.node.rect.SetX(0);
    screen.node.SetParent(*staticContainer, Node::Keep::Layout);
}

// ---- Slides

Handle<Screen> SlidingScreenContainer::MoveToScreen(Handle<Screen> screen) {
    return Slide(Way::Forward, screen, false);
}
Handle<Screen> SlidingScreenContainer::MoveToScreenSceneTransition(Handle<Screen> screen) {
    return Slide(Way::Forward, screen, true);
}
Handle<Screen> SlidingScreenContainer::MoveBackToScreen(Handle<Screen> screen) {
    return Slide(Way::Back, screen, false);
}
Handle<Screen> SlidingScreenContainer::MoveBackToScreenScene(Handle<Screen> screen) {
    return Slide(Way::Back, screen, true);
}

void SlidingScreenContainer::MoveToInitialScreen(Screen& screen) {
    EndTransition();
    appearingScreen = screen;
    screen.node.rect.SetX(0);
    screen.node.SetParent(*right, Node::Keep::Layout);
    right->rect.SetX(offScreen);
    transition = Play(Carry(*right, 0).OnComplete([this] { OnAnimationDone(); }));
    screen.OnAnimatingIn();
}

Handle<Screen> SlidingScreenContainer::Slide(Way way, Handle<Screen> screen, bool scene) {
    EndTransition();
    Node& carrier = way == Way::Forward ? *right : *left;
    float from = way == Way::Forward ? offScreen : -offScreen;
    float giveWay = scene ? sceneShift : offScreen;

    tavroEventSystem->DisableInput();
    blocksInput = true;
    center->rect.SetX(0);
    carrier.rect.SetX(from);
    appearingScreen = screen;
    if (activeScreen) activeScreen->node.SetParent(*center, Node::Keep::Layout);
    if (screen) {
        screen->node.rect.SetX(0);
        screen->node.SetParent(carrier, Node::Keep::Layout);
    }

    Sequence slide;
    slide.Append(Carry(carrier, 0));
    slide.Join(Carry(*center, way == Way::Forward ? -giveWay : giveWay));
    if (scene) slide.Join(DOFade(*overlay, sceneDim, animationParams->slidingScreenDuration));
    slide.Call([this] { OnAnimationDone(); });
    transition = Play(slide);

    Handle<Screen> leaving = activeScreen;
    Begin(screen);
    return leaving;
}

Tween SlidingScreenContainer::Carry(Node& carrier, float x) {
    return DOMoveX(carrier, x, animationParams->slidingScreenDuration)
        .Ease(animationParams->slidingScreenOutCurve);
}

void SlidingScreenContainer::Begin(Handle<Screen> screen) {
    if (activeScreen) activeScreen->OnAnimatingOut();
    if (screen) screen->OnAnimatingIn();
}

// ---- Fades

Handle<Screen> SlidingScreenContainer::FadeToScreen(Screen& screen) {
    EndTransition();
    appearingScreen = screen;
    center->rect.SetX(0);
    right->rect.SetX(offScreen);

    Sequence change;
    if (activeScreen) {
        change.Append(DOFade(activeScreen->SafeArea(), 0, fade));
        activeScreen->node.SetParent(*center, Node::Keep::Layout);
    }
    // The new page is in its place while its content is still clear.
    change.CallAt(activeScreen ? fade : 0, [this] { right->rect.SetX(0); });
    screen.SafeArea().SetAlpha(0);
    change.Insert(fade, DOFade(screen.SafeArea(), 1, fade));
    change.Call([this] {
        right->rect.SetX(offScreen);
        OnAnimationDone();
    });
    screen.node.rect.SetX(0);
    screen.node.SetParent(*right, Node::Keep::Layout);
    transition = Play(change);

    Handle<Screen> leaving = activeScreen;
    Begin(screen);
    return leaving;
}

void SlidingScreenContainer::FadeOutScreen() {
    if (!activeScreen || !activeScreen->IsLessonSplash()) return;
    Play(DOFade(activeScreen->node.GetOrAdd<Engine::Group>(), 0, fade));
    tavroEventSystem->DelayedCall(destroyAfterFade, [splash = activeScreen] {
        if (splash) splash->node.Destroy();
    });
}

// ---- The end

void SlidingScreenContainer::OnAnimationDone() {
    transition = Tween();
    tavroEventSystem->EnableInput();
    blocksInput = false;
    arrived = appearingScreen;
    ending = true;
    // The hooks may destroy a screen or all of this, or begin the next transition.
    Handle<SlidingScreenContainer> self = this;
    if (activeScreen) activeScreen->OnAnimatedOut();
    if (self) Settle();
}

void SlidingScreenContainer::Settle() {
    Handle<SlidingScreenContainer> self = this;
    if (auto screen = std::exchange(arrived, nullptr)) screen->OnAnimatedIn();
    if (!self || !ending) return;
    ending = false;
    if (appearingScreen) appearingScreen->node.SetParent(*staticContainer, Node::Keep::Layout);
    if (activeScreen && activeScreen != appearingScreen) Park(*activeScreen);
    activeScreen = appearingScreen;
    overlay->SetAlpha(0);
}

void SlidingScreenContainer::EndTransition() {
    if (ending) Settle();
    transition->Complete();
}

void SlidingScreenContainer::Park(Screen& screen) {
    if (sceneContainer)
        sceneContainer->SetAsChild(screen.node);
    else
        screen.node.SetParent(*parked, Node::Keep::Layout);
    screen.SafeArea().SetAlpha(1);
}

void SlidingScreenContainer::OnDestroyed() {
    if (blocksInput) tavroEventSystem->EnableInput();
}

} // namespace Tavro::UI
