#pragma once

#include "engine/inject/Inject.h"
#include "engine/reactive/Event.h"
#include "session/state/UserInterfaceState.h"
#include "ui/View.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

/// Slides a scene's whole content in when its scene becomes the active one, and out when another does.
class SceneTransition : public View {
public:
    explicit SceneTransition(Scene currentScene) : currentScene(currentScene) {}

    /// A slide has ended, either way.
    Event<> callback;

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void OnActiveScene(Scene scene);
    void ShowContent(bool shown);
    void SlideIn();
    void StandStill();
    void SlideOut();
    void OnSlideDone();

    Inject<ActiveScene> activeScene;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<AnimationParams> animationParams;
    Handle<Engine::Group> canvasGroup;
    Handle<Shape> veil; ///< fades what leaves as one picture: a clear group would show what its parts hide
    TweenSlot slide;
    Scene currentScene;
    enum { Waiting, In, Out } state = Waiting;
};

} // namespace Tavro::UI
