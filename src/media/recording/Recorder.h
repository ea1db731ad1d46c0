#pragma once

#include "core/log/Logger.h"
#include "core/services/TavroCrashlytics.h"
#include "engine/audio/Clip.h"
#include "engine/audio/Microphone.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "engine/scene/Stage.h"
#include "media/recording/MicrophoneRequest.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Records through the device's microphone, which runs into a ring of some seconds; a recording is cut out of
/// it when it ends. How long a recording is, is measured by the clock of the frames, as is all that the
/// learner sees of it.
class Recorder : public Owner {
public:
    Recorder();

    void SetVokonMode(bool on);
    void StartRecording();
    void StopRecording();
    /// Seconds of the running recording, else of the last one.
    float GetRecordingDuration() const;
    /// The last recording, or null.
    ClipRef GetAudioClip() const { return recordedClip; }
    void StartConstantRecording();
    void StopConstantRecording();
    /// Called once for each change of the input devices. An empty one ends that.
    void SetDeviceChangedCallBack(std::function<void()> action);
    /// Whether it is clear which microphone to use.
    bool MicrophoneSelect() const;
    const std::string& MicrophoneName() const { return microphoneName; }
    void SetMicrophoneName(std::string name) { microphoneName = std::move(name); }
    bool IsConstantRecording() const { return constantRecording; }
    /// Not once the microphone is lost, nor after the app was put away.
    bool IsListening() const { return microphone->Recording(); }
    bool IsPutAway() const { return putAway; }
    /// Whether the input devices have changed; the callback knows of it then.
    bool CheckDevices();
    /// Forgets the last recording and ends the running one.
    void Clear();
    /// In seconds.
    int MaxRecordingDuration() const { return maxRecordingDuration; }
    void SetMaxRecordingDuration(int seconds);

private:
    static constexpr Logger log = LogFactory::Create<Recorder>();

    void ChooseMicrophone();
    ClipRef CutRecording(float seconds) const;

    Inject<Microphone> microphone;
    Inject<MicrophoneRequest> microphoneRequest;
    Inject<TavroCrashlytics> tavroCrashlytics;
    Inject<Scheduler> scheduler;
    Inject<Stage> stage;

    std::string microphoneName;
    int maxRecordingDuration = Microphone::seconds;
    ClipRef recordedClip;
    double startTime = 0;
    bool recording = false;
    bool constantRecording = false;
    bool putAway = false;
    Lifetime life;

    std::function<void()> micChangeCallback;
    size_t micCount = 0;
    Lifetime micCheck;
};

} // namespace Tavro::UI
