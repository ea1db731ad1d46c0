/*
 * Joins the red button, its graphics and a shared UserRecorder into one hold-to-record control.
 * SetData wires both sides: the button reports press, release, cancel and slide, and the recorder
 * reports the remaining seconds and interruptions. A press shows the strip and trash can and asks
 * for a delayed start; a release finishes the recording, and a slide to the end cancels it. At the
 * time limit the button is released by code, and a notice blocks it for a while. `isHeld` marks a
 * press that OnDisabled still has to end.
 */
#include "media/recording/RecordingWidget.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "media/recording/AnimatedTrashcan.h"
#include "media/recording/CountdownDisplay.h"
#include "media/recording/IconButtonDragableRedMicrophone.h"
#include "media/recording/SlideHint.h"
#include "media/recording/UserRecorder.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/Snackbar.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float startTrashcanAnimationAtPercentage = 0.25f;
constexpr float hideButtonAndShowAnimationGraphicsThreshold = 0.99f;
constexpr float recordingGraphicsFadeInDuration = 0.3f;
constexpr float recordingGraphicsFadeOutDuration = 0.3f;
constexpr float timerFadeDuration = 0.3f;
constexpr float timerNumberVisibleDuration = 0.4f;
constexpr float dimmedAlpha = 0.4f;
constexpr int countdownFrom = 3;

} // namespace

void RecordingWidget::Look(Build b) {
    node.rect.SetSize(size);
    Build strip = b.Plate(Plate::Round(Colours::air));
    behindButtonsCanvasGroup = strip.Target().Add<Engine::Group>(0.f);

    // The button hides the words as it comes over them.
    Build mask = strip.Box();
    textMaskingTransform = mask;
    // Half the width, 179.5, is the inset that UpdateAnimations gives for a slide of 0, so the
    // mask starts where the resting button needs it.
    textMaskingTransform->rect.SetInset(Axis::Horizontal, 0, size.x / 2);
    mask.Target().Add<Mask>();
    slideText = SlideHint(mask.At(58, 26, 74, 44), localizationContext->GetString("Slide"));

    countdown = b.Pin({0.5f, 0.5f}, {60, 60}, {110, 0}).Add<CountdownDisplay>();
    Build dimmed = b.Box();
    buttonCanvasGroup = dimmed.Target().Add<Engine::Group>();
    button = dimmed.Add<IconButtonDragableRedMicrophone>();

    Build trash = b.Pin({0.5f, 0.5f}, {}, {IconButtonDragableRedMicrophone::endAnchoredX, 0}).Box();
    trashCanvasGroup = trash.Target().Add<Engine::Group>(0.f);
    trashCanvasGroup->blocksTouches = false;
    trashcan = trash.Add<AnimatedTrashcan>();

    blocker = b.Plate({.fill = Colours::clear});
    blocker->SetActive(false);
}

void RecordingWidget::SetData(Data next) {
    data = std::move(next);
    button->SetData({
        .onButtonDown = [this] { OnButtonDown(); },
        .onButtonUp = [this] { OnRelease(); },
        .onCancel = [this] { OnCancelled(); },
        .onNormalizedpositionChanged = [this](float slide) { UpdateAnimations(slide); },
        .hideButtonGraphicsOnPercentage = hideButtonAndShowAnimationGraphicsThreshold,
        .onAnimatedToCancelledState = [this] { trashcan->AnimateClosing(); },
    });
    // The recorder is shared and may outlive this widget, so its callbacks hold a handle and test
    // it instead of capturing `this`.
    data.userRecorder->SetSecondsRemainingCallback(countdownFrom,
                                                   [self = Handle<RecordingWidget>(*this)](int secondsLeft) {
                                                       if (self) self->OnCountDown(secondsLeft);
                                                   });
    data.userRecorder->SetInterruptedCallback([self = Handle<RecordingWidget>(*this)] {
        if (!self) return;
        // The recorder itself reports the interruption, so just the button and the graphics are
        // reset; FinishAndCheckRecording isn't called from here.
        self->button->LetGo();
        self->ShowReleased();
    });
    SetInteractable(true);
}

void RecordingWidget::SetInteractable(bool interactable) {
    hasBeenSetInteractable = interactable;
    button->SetInteractable(interactable, true);
}

void RecordingWidget::OnDisabled() {
    // Nobody can let go of a button that is away.
    if (std::exchange(isHeld, false)) data.userRecorder->StopRecording();
    // The running fades are dropped first; otherwise they could overwrite the zeros set below.
    behindButtonsFade = Tween();
    trashFade = Tween();
    behindButtonsCanvasGroup->SetAlpha(0);
    trashCanvasGroup->SetAlpha(0);
    EndNotice();
}

// ---- Holding

void RecordingWidget::OnButtonDown() {
    isHeld = true;
    audioEffectController->PlaySpeakingButtonPress();
    ShowRecordingGraphics();
    // The graphics appear at the press, before the outcome of the delayed start is known. If it
    // fails, the button is released by code, provided the widget still exists.
    data.userRecorder->StartRecordingDelayed([self = Handle<RecordingWidget>(*this)](bool started) {
        if (!started && self) self->button->ManualRelease();
    });
}

void RecordingWidget::OnRelease() {
    ShowReleased();
    data.userRecorder->FinishAndCheckRecording();
}

void RecordingWidget::OnCancelled() {
    isHeld = false;
    // Unlike ShowReleased, this leaves the trash can visible, because its closing is played once
    // the button reaches the cancelled state. The next press resets it.
    ResetGraphics();
    data.userRecorder->CancelRecording();
}

void RecordingWidget::UpdateAnimations(float slide) {
    // The inset shrinks as the button slides: 179.5 at 0, 89.75 at 0.5 and 0 at 1.
    textMaskingTransform->rect.SetInset(Axis::Horizontal, 0, (1 - slide) * size.x / 2);
    trashcan->ToggleFakeButtonGraphics(slide >= hideButtonAndShowAnimationGraphicsThreshold);
    // Stretches the slide from 0.25 to 1 over the whole opening: 0.625 gives 0.375 / 0.75 = 0.5.
    // The clamp keeps the can shut below 0.25.
    trashcan->AnimateOpeningNormalized(std::clamp(
        (slide - startTrashcanAnimationAtPercentage) / (1 - startTrashcanAnimationAtPercentage), 0.f, 1.f));
}

void RecordingWidget::ShowRecordingGraphics() {
    trashcan->Reset();
    slideText->SetAlpha(1);
    Change(behindButtonsFade, DOFade(*behindButtonsCanvasGroup, 1, recordingGraphicsFadeInDuration));
    Change(trashFade, DOFade(*trashCanvasGroup, 1, recordingGraphicsFadeInDuration));
}

void RecordingWidget::ShowReleased() {
    isHeld = false;
    Change(trashFade, DOFade(*trashCanvasGroup, 0, recordingGraphicsFadeOutDuration));
    ResetGraphics();
}

void RecordingWidget::ResetGraphics() {
    slideText->SetAlpha(0);
    Change(behindButtonsFade, DOFade(*behindButtonsCanvasGroup, 0, recordingGraphicsFadeOutDuration));
}

// ---- Time

void RecordingWidget::OnCountDown(int secondsLeft) {
    // Each number fades in, stays and fades out in 0.3 + 0.4 + 0.3 = 1 s, which fills the second
    // until the next one.
    if (secondsLeft > 0)
        countdown->DisplayNumber(secondsLeft, timerFadeDuration, timerNumberVisibleDuration,
                                 timerFadeDuration);
    else
        OnTimeLimit();
}

Routine RecordingWidget::OnTimeLimit() {
    button->ManualRelease();
    haptics->Failure();

    notice = Build(*node.Parent()).Add<Snackbar>();
    // The notice is a child of this widget's parent, so a layout there must pass over it or it
    // would shift the neighbours.
    notice->node.GetOrAdd<LayoutElement>().SetIgnored(true);
    notice->SetData(localizationContext->GetString("Time limit reached"), SnackbarType::Warning);
    blocker->SetActive(true);
    Play(DOFade(*buttonCanvasGroup, dimmedAlpha, recordingGraphicsFadeOutDuration));

    // The blocker stays up through both waits, until the button has its full alpha again.
    co_await notice->ShowAndAnimate(button->node, {0, 60});
    co_await Play(DOFade(*buttonCanvasGroup, 1, recordingGraphicsFadeInDuration));
    EndNotice();
}

// Runs at the end of the notice and also from OnDisabled, perhaps with no notice there, hence the
// test. As the notice hangs under the parent, it has to be destroyed explicitly.
void RecordingWidget::EndNotice() {
    blocker->SetActive(false);
    buttonCanvasGroup->SetAlpha(1);
    if (notice) notice->node.Destroy();
}

} // namespace Tavro::UI
