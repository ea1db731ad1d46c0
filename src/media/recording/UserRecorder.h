#pragma once

#include "engine/audio/Clip.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "engine/scene/Component.h"
#include "ui/Engine.h"

namespace Tavro::UI {

class Recorder;

/// Records for one view while the learner holds a button. Each who asks for one gets their own.
class UserRecorder : public Owner {
public:
    /// Below this, in seconds, a recording counts as too short.
    static constexpr float minimumRecordingDuration = 0.7f;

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
    void AttemptConstantRecording(std::function<void()> continueAfterAttempt);
    void StartRecordingDelayed(std::function<void(bool started)> afterStartRecording = nullptr);
    bool StartRecording();
    void FinishAndCheckRecording();
    void CancelRecording();
    void StopRecording();
    void Clear();
    void RemoveMicChangeCallback();

    /// The last recording that was accepted, or null.
    const ClipRef& AudioClip() const { return clip; }
    float AudicClipLenght() const;
    bool IsRecording() const;
    bool WasLastRecordingTooLong() const { return wasLastRecordingTooLong; }

private:
    Inject<Recorder> recorder;
    Data data;
    ClipRef clip;
    bool wasLastRecordingTooLong = false;
};

} // namespace Tavro::UI
