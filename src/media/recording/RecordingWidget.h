#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/device/Haptics.h"
#include "ui/AudioEffectController.h"
#include "ui/View.h"

#include <memory>

namespace Tavro::UI {

class AnimatedTrashcan;
class CountdownDisplay;
class IconButtonDragableRedMicrophone;
class Snackbar;
class UserRecorder;

/// The red button: held to speak, slid into the trash can to cancel, with the last seconds counted down.
class RecordingWidget : public View {
public:
    static constexpr Vec2 size{359, 96};

    struct Data {
        std::shared_ptr<UserRecorder> userRecorder;
    };
    /// From now on the learner can record.
    void SetData(Data next);
    void SetInteractable(bool interactable);
    bool HasBeenSetInteractable() const { return hasBeenSetInteractable; }

private:
    void Look(Build b) override;
    void OnDisabled() override;

    void OnButtonDown();
    void OnRelease();
    void OnCancelled();
    void OnCountDown(int secondsLeft);
    Routine OnTimeLimit();
    void UpdateAnimations(float slide);
    void ShowRecordingGraphics();
    void ResetGraphics();
    void ShowReleased();
    void EndNotice();

    Inject<AudioEffectController> audioEffectController;
    Inject<Haptics> haptics;
    Inject<LocalizationContext> localizationContext;

    Handle<Engine::Group> behindButtonsCanvasGroup;
    Handle<Node> textMaskingTransform;
    Handle<Engine::Group> slideText;
    Handle<Engine::Group> buttonCanvasGroup;
    Handle<IconButtonDragableRedMicrophone> button;
    Handle<Engine::Group> trashCanvasGroup;
    Handle<AnimatedTrashcan> trashcan;
    Handle<CountdownDisplay> countdown;
    Handle<Node> blocker; ///< catches touches while the button is dimmed
    Handle<Snackbar> notice;

    Data data;
    bool hasBeenSetInteractable = false;
    bool isHeld = false;
    TweenSlot behindButtonsFade;
    TweenSlot trashFade;
};

} // namespace Tavro::UI
