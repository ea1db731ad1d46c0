/*
 * Turns presses, releases and slides of a draggable button into a recording and tells the screen
 * how each ended. A press first waits out the delay in `held`; then StartRecording checks the
 * permission and begins. A release finishes the recording or reports a touch that was too short,
 * while a slide or an interruption drops it. The `waiting` flag tells a mere touch from a press
 * that got past the delay.
 */
#include "media/recording/RecordingButton.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/TimeText.h"
#include "media/recording/IconButtonDragable.h"
#include "media/recording/Recorder.h"
#include "media/recording/SlideHint.h"
#include "ui/Tell.h"

namespace Tavro::UI {

void RecordingButton::Look(Build b) {
    node.rect.SetSize(size);
    Build strip = b.Plate(Plate::Round(Colours::air));
    secondBackground = strip;
    slideText = SlideHint(strip.At(8, 26, 100, 44), localizationContext->GetString("Slide to cancel"));
    button = b.Add<IconButtonDragableLargeSpeak>();
    ShowRecording(false);
}

void RecordingButton::SetData(Data next) {
    data = std::move(next);
    button->SetData({
        .onButtonDown = [this] { Record(); },
        .onButtonUp = [this] { EndRecording(); },
        .onCancel = [this] { CancelRecording(); },
        .onAlphaChange = [this](float alpha) { slideText->SetAlpha(alpha); },
    });
    ShowRecording(false);
}

void RecordingButton::SetInteractable(bool interactable) {
    button->SetInteractable(interactable);
}

void RecordingButton::Record() {
    audioEffectController->PlaySpeakingButtonPress();
    waiting = true;
    held.BeginDelayed(*this, [this] { StartRecording(); });
}

void RecordingButton::StartRecording() {
    waiting = false;
    Tell(data.onDown);
    // Without the permission `held` never begins, so the release takes the second path of
    // EndRecording and, with `waiting` false, reports onCancel but not onTooShort.
    if (!microphoneRequest->IsPermittedToRecord()) return;
    clip = nullptr;
    ShowRecording(true);
    ShowTime(0);
    held.Begin(
        *this, [this](int second) { ShowTime(second); }, [this] { Interrupt(); });
}

void RecordingButton::EndRecording() {
    if (held.IsRecording()) {
        ShowRecording(false);
        held.Finish(*this, [this](ClipRef recorded) {
            // A null clip from Finish counts as too short, so onUp is told only when there is a
            // clip to fetch.
            clip = std::move(recorded);
            Tell(clip ? data.onUp : data.onTooShort);
        });
        return;
    }
    held.Stop();
    // The screen may destroy this button inside a callback; the handle is tested before `waiting`
    // or `data` is read again.
    Handle<RecordingButton> self = this;
    Tell(data.onCancel);
    if (self && waiting) Tell(data.onTooShort);
}

void RecordingButton::CancelRecording() {
    held.Stop();
    ShowRecording(false);
    Handle<RecordingButton> self = this;
    if (waiting) Tell(data.onTooShort);
    if (self) Tell(data.onCancel);
}

void RecordingButton::Interrupt() {
    button->LetGo();
    Handle<RecordingButton> self = this;
    CancelRecording();
    if (self) Tell(data.onInterrupted);
}

void RecordingButton::ShowRecording(bool shown) {
    secondBackground->SetActive(shown);
    // The slide may have faded the words, so they are restored on showing and hiding alike.
    slideText->SetAlpha(1);
}

void RecordingButton::ShowTime(int seconds) {
    if (data.text) data.text->SetPlainText(TimeText(seconds));
}

float RecordingButton::AudicClipLenght() const {
    // The time comes from the shared recorder and not from `clip`, so Clear on this button doesn't
    // reset it.
    return recorder->GetRecordingDuration();
}

} // namespace Tavro::UI
