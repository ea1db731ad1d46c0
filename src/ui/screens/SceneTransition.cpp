#include "ui/screens/SceneTransition.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float OffscreenRight = 375;
constexpr float OnscreenCentre = 0;
constexpr float OffscreenLeft = -375;
constexpr float leavingAlpha = 0.3f;

} // namespace

void SceneTransition::OnCreated() {
    View::OnCreated();
    canvasGroup = node.GetOrAdd<Engine::Group>();
    ShowContent(false);
}

void SceneTransition::OnFirstFrame() {
    activeScene->scene.Subscribe(life, [this](Scene scene) { OnActiveScene(scene); });
}

/// What waits above the active scene takes no touches from it.
void SceneTransition::ShowContent(bool shown) {
    canvasGroup->SetAlpha(shown ? 1 : 0);
    canvasGroup->blocksTouches = shown;
    if (veil) veil->node.Destroy();
}

void SceneTransition::OnActiveScene(Scene scene) {
    if (scene == currentScene) {
        state = In;
        // The boot scene is there from the start, and when all others have gone.
        scene == Scene::SceneChanger ? StandStill() : SlideIn();
    } else if (state == In) {
        state = Out;
        SlideOut();
    } else if (state == Out) {
        // What is out stays out; who waits for the change hears of it all the same.
        slide = Play(Sequence().Interval(animationParams->slidingScreenDuration).OnComplete([this] {
            OnSlideDone();
        }));
    }
}

void SceneTransition::SlideIn() {
    node.rect.SetX(OffscreenRight);
    ShowContent(true);
    slide = Play(DOMoveX(node, OnscreenCentre, animationParams->slidingScreenDuration)
                     .Ease(animationParams->slidingScreenOutCurve)
                     .OnComplete([this] { OnSlideDone(); }));
}

void SceneTransition::StandStill() {
    slide = Tween();
    node.rect.SetX(OnscreenCentre);
    ShowContent(true);
}

void SceneTransition::SlideOut() {
    ShowContent(true);
    canvasGroup->blocksTouches = false; // nobody changes their mind on a page that they have left
    float seconds = animationParams->slidingScreenDuration;
    node.rect.SetX(OnscreenCentre);
    veil = Build(node).Named("Veil").Fill({.fill = Colours::white.WithAlpha(0)});
    Sequence out;
    out.Append(DOFade(*veil, 1 - leavingAlpha, seconds));
    out.Join(DOMoveX(node, OffscreenLeft, seconds).Ease(animationParams->slidingScreenOutCurve));
    slide = Play(out.OnComplete([this] { OnSlideDone(); }));
}

void SceneTransition::OnSlideDone() {
    tavroEventSystem->EnableInput();
    callback.Fire();
}

} // namespace Tavro::UI
