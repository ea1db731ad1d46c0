#pragma once

#include "engine/device/Platform.h"
#include "engine/inject/Inject.h"
#include "engine/scene/Component.h"
#include "media/recording/HeldRecording.h"
#include "media/recording/MicrophonePermissions.h"

#include <vector>

namespace Tavro::UI {

/// Records for one view while the learner holds a button. Each who asks for one gets their own.
class UserRecorder : public Trackable {
public:
    /// Every action may be empty; `skip` can't where the permission may be missing.
    struct Data {
        Handle<Component> owner; ///< a recording ends with it
        std::function<void()> onAttemptRecording;
        std::function<void()> onRecordingStart;
        std::function<void()> onCancel;
        std::function<void()> onTooShort;
        std::function<void()> onRecordingDone;
        std::function<void()> skip;
        std::function<void()> returnToDashboardWhenNoMic;
        Handle<Node> popupParent;
    };
    void SetData(Data next);

    /// Hears the whole seconds that are left, from this number on.
    void SetSecondsRemainingCallback(int startingRemainingSeconds, std::function<void(int)> callback);
    /// Hears that a recording has ended without the learner's doing, after `onCancel`.
    void SetInterruptedCallback(std::function<void()> callback) { interrupted = std::move(callback); }
    /// Goes on at once, or after the learner has chosen a microphone.
    void AttemptConstantRecording(std::function<void()> continueAfterAttempt);
    void StartRecordingDelayed(std::function<void(bool started)> afterStartRecording = nullptr);
    /// False when the app may not record; the learner is asked then, and presses again.
    bool StartRecording();
    void FinishAndCheckRecording();
    void CancelRecording();
    void StopRecording() { held.Stop(); }
    void Clear();
    void RemoveMicChangeCallback();

    /// The last recording that was accepted, or null.
    const ClipRef& AudioClip() const { return clip; }
    float AudicClipLenght() const;
    bool IsRecording() const { return held.IsRecording(); }
    bool WasLastRecordingTooLong() const { return wasLastRecordingTooLong; }

private:
    struct SecondsRemaining {
        int from;
        std::function<void(int)> callback;
    };
    void OnSecondPassed(int second);
    void OnInterrupted();

    Inject<Recorder> recorder;
    Inject<MicrophonePermissions> microphonePermissions;
    Inject<Platform> platform;
    Data data;
    std::vector<SecondsRemaining> secondsRemainingCallbacks;
    std::function<void()> interrupted;
    ClipRef clip;
    bool wasLastRecordingTooLong = false;
    HeldRecording held{recorder.Shared()};
};

} // namespace Tavro::UI
