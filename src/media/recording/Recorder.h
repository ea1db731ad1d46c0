#pragma once

#include "engine/audio/Clip.h"
#include "ui/Engine.h"

#include <functional>
#include <string>

namespace Tavro::UI {

/// The microphone. It runs into a ring of some seconds; a recording is cut out of it when it ends.
class Recorder {
public:
    virtual ~Recorder() = default;

    virtual void SetVokonMode(bool on) = 0;
    virtual void StartRecording() = 0;
    virtual void StopRecording() = 0;
    /// Seconds of the running recording, else of the last one.
    virtual float GetRecordingDuration() const = 0;
    /// The last recording, or null.
    virtual ClipRef GetAudioClip() const = 0;
    virtual void StartConstantRecording() = 0;
    virtual void StopConstantRecording() = 0;
    /// Called once for each change of the input devices. An empty one ends that.
    virtual void SetDeviceChangedCallBack(std::function<void()> action) = 0;
    /// Whether it is clear which microphone to use.
    virtual bool MicrophoneSelect() const = 0;
    virtual const std::string& MicrophoneName() const = 0;
    virtual void SetMicrophoneName(std::string name) = 0;
    virtual bool IsConstantRecording() const = 0;
    /// Forgets the last recording and ends the running one.
    virtual void Clear() = 0;
    /// In seconds.
    virtual int MaxRecordingDuration() const = 0;
    virtual void SetMaxRecordingDuration(int seconds) = 0;
};

} // namespace Tavro::UI
