#pragma once

#include "ui/screens/SceneContainer.h"
#include "ui/screens/Screen.h"
#include "ui/screens/ScreenContainer.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

/// Slides screens in from the right, back from the left, or fades them. Slides block all touches until they
/// are over. There is one transition at a time: the next one, which a screen's hook may begin, first brings
/// the one before it to its end.
///
/// The moves return the screen that is active at the call. It stays the active one until the move ends; then
/// it is parked, and its owner uses it again or destroys it.
class SlidingScreenContainer : public ScreenContainer {
public:
    Handle<Screen> ActiveScreen() const { return activeScreen; }
    /// Screens that went out wait there; without one, inside the container.
    void SetSceneContainer(SceneContainer& strip) { sceneContainer = strip; }

    /// At once, without hooks.
    void SetInitialScreen(Screen& screen);
    void MoveToInitialScreen(Screen& screen);
    Handle<Screen> MoveToScreen(Handle<Screen> screen);
    /// The old screen only gives way a little and is dimmed.
    Handle<Screen> MoveToScreenSceneTransition(Handle<Screen> screen);
    /// Without a screen, the active one slides out and nothing follows.
    Handle<Screen> MoveBackToScreen(Handle<Screen> screen);
    Handle<Screen> MoveBackToScreenScene(Handle<Screen> screen);
    Handle<Screen> FadeToScreen(Screen& screen);
    /// Takes a lesson's splash away and destroys it; other screens stay.
    void FadeOutScreen();

    /// Ends the running transition.
    void OnAnimationDone();

private:
    enum class Way { Forward, Back };

    void Look(Build b) override;
    void OnDestroyed() override;
    Handle<Screen> Slide(Way way, Handle<Screen> screen, bool scene);
    Tween Carry(Node& carrier, float x);
    void Begin(Handle<Screen> screen);
    void EndTransition();
    void Settle();
    void Park(Screen& screen);

    Inject<TavroEventSystem> tavroEventSystem;
    Inject<AnimationParams> animationParams;
    Handle<SceneContainer> sceneContainer;
    Handle<Screen> activeScreen;
    Handle<Screen> appearingScreen;
    Handle<Screen> arrived; ///< has yet to hear that it is in
    bool ending = false;    ///< the screens hear of it and don't have their new places yet

    Handle<Node> parked;
    Handle<Node> staticContainer;
    Handle<Node> center;
    Handle<Node> left;
    Handle<Node> right;
    Handle<Shape> overlay;
    TweenSlot transition;
    bool blocksInput = false;
};

} // namespace Tavro::UI
