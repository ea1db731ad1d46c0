/*
 * Leads a recording from the press of a button to an accepted clip and tells the view of each step
 * through the actions in `data`. The timing and the capture lie in `held`, whose callbacks come
 * back here for passed seconds, interruptions and the finished clip. SetData comes first, since it
 * drops the callbacks for remaining seconds and interruptions.
 */
#include "media/recording/UserRecorder.h"

#include "ui/Tell.h"

namespace Tavro::UI {

void UserRecorder::SetData(Data next) {
    data = std::move(next);
    secondsRemainingCallbacks.clear();
    interrupted = nullptr;
    if (!platform->IsDesktop()) return;
    // The handle turns the callback into nothing once this object is gone.
    recorder->SetDeviceChangedCallBack([self = Handle<UserRecorder>(*this)] {
        if (self) self->AttemptConstantRecording(nullptr);
    });
}

void UserRecorder::SetSecondsRemainingCallback(int startingRemainingSeconds,
                                               std::function<void(int)> callback) {
    secondsRemainingCallbacks.push_back({startingRemainingSeconds, std::move(callback)});
}

void UserRecorder::RemoveMicChangeCallback() {
    recorder->SetDeviceChangedCallBack(nullptr);
}

void UserRecorder::AttemptConstantRecording(std::function<void()> continueAfterAttempt) {
    // A missing permission is dealt with at the first recording.
    auto checked = microphonePermissions->CheckRecordingDevicesAndIfReadyToRecord(
        data.skip, data.returnToDashboardWhenNoMic, continueAfterAttempt);
    // The callback runs here only if the check succeeds; otherwise it is left with the
    // permissions, which were given it too.
    if (checked) Tell(continueAfterAttempt);
}

// ---- Starting

void UserRecorder::StartRecordingDelayed(std::function<void(bool)> afterStartRecording) {
    held.BeginDelayed(*data.owner, [this, afterStartRecording] {
        bool started = StartRecording();
        // The result is passed on even when it is false, so the view learns of a refused start.
        Tell(afterStartRecording, started);
    });
}

bool UserRecorder::StartRecording() {
    // Told before the permission is checked, so an attempt may be followed by no start.
    Tell(data.onAttemptRecording);
    auto lookAtDevices = [self = Handle<UserRecorder>(*this)] {
        if (self) self->AttemptConstantRecording(nullptr);
    };
    microphonePermissions->AskPermissionIfNeeded(data.popupParent, lookAtDevices, data.skip);
    // Returning before Clear keeps the previous clip when recording is not allowed.
    if (!microphonePermissions->IsRecordingAllowed()) return false;
    // Clearing first keeps an older clip or "too long" mark from being taken for a result of the
    // new recording.
    Clear();
    held.Begin(
        *data.owner, [this](int second) { OnSecondPassed(second); }, [this] { OnInterrupted(); });
    Tell(data.onRecordingStart);
    return true;
}

void UserRecorder::OnSecondPassed(int second) {
    int remaining = recorder->MaxRecordingDuration() - second;
    if (remaining == 0) wasLastRecordingTooLong = true;
    // Goes through a copy, since a callback may add others or call SetData. With a limit of 60 and
    // `from` 10, the first call comes at second 50 with 10 left.
    for (auto& [from, callback] : std::vector(secondsRemainingCallbacks)) {
        if (remaining <= from) callback(remaining);
    }
}

void UserRecorder::OnInterrupted() {
    // `onCancel` may destroy this object, so the handle is checked before any member is used
    // again.
    Handle<UserRecorder> self = this;
    CancelRecording();
    if (!self) return;
    Tell(interrupted);
    microphonePermissions->OnMicrophoneOff(data.skip, data.returnToDashboardWhenNoMic);
}

// ---- Ending

void UserRecorder::FinishAndCheckRecording() {
    // A release before the recording has begun counts as too short.
    if (!IsRecording()) {
        held.Stop();
        return Tell(data.onTooShort);
    }
    held.Finish(*data.owner, [this](ClipRef recorded) {
        // Stored before the view is told, so that its action can already read AudioClip. A null
        // clip means that the recording was not accepted.
        clip = std::move(recorded);
        Tell(clip ? data.onRecordingDone : data.onTooShort);
    });
}

void UserRecorder::CancelRecording() {
    // `onCancel` is told even if nothing was being recorded. The last accepted clip stays.
    held.Stop();
    Tell(data.onCancel);
}

void UserRecorder::Clear() {
    clip = nullptr;
    wasLastRecordingTooLong = false;
}

float UserRecorder::AudicClipLenght() const {
    // Comes from the recorder and not from `clip`, so Clear does not reset it.
    return recorder->GetRecordingDuration();
}

} // namespace Tavro::UI
