/*
 * Declares a recorder that holds its own state beside the injected microphone. One group of fields
 * describes the recording: the device's name, the limit, the start time, two flags and the last
 * clip. The other serves the watch on devices: a callback, a count and a lifetime. The short
 * getters hand out this state as it is, without asking the microphone.
 */
#pragma once

#include "core/services/TavroCrashlytics.h"
#include "engine/audio/Microphone.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "media/recording/MicrophoneRequest.h"
#include "media/recording/Recorder.h"

namespace Tavro::UI {

/// Records through the device's microphone. How long a recording is, is measured by the clock of the frames,
/// as is all that the learner sees of it.
class RecorderPlatform : public Recorder, public Owner {
public:
    void SetVokonMode(bool on) override;
    void StartRecording() override;
    void StopRecording() override;
    float GetRecordingDuration() const override;
    ClipRef GetAudioClip() const override { return recordedClip; }
    void StartConstantRecording() override;
    void StopConstantRecording() override;
    void SetDeviceChangedCallBack(std::function<void()> action) override;
    bool MicrophoneSelect() const override;
    // The reference points into this object, so a later SetMicrophoneName changes what its holder
    // sees; copy the name to keep it.
    const std::string& MicrophoneName() const override { return microphoneName; }
    void SetMicrophoneName(std::string name) override { microphoneName = std::move(name); }
    bool IsConstantRecording() const override { return constantRecording; }
    void Clear() override;
    int MaxRecordingDuration() const override { return maxRecordingDuration; }
    void SetMaxRecordingDuration(int seconds) override;

private:
    void ChooseMicrophone();
    ClipRef CutRecording(float seconds) const;
    void CheckDevices();

    Inject<Microphone> microphone;
    Inject<MicrophoneRequest> microphoneRequest;
    Inject<TavroCrashlytics> tavroCrashlytics;
    Inject<Scheduler> scheduler;

    std::string microphoneName;
    int maxRecordingDuration = Microphone::seconds;
    ClipRef recordedClip;
    double startTime = 0;
    bool recording = false;
    // Separate from `recording`, as the microphone can be started without a recording through
    // StartConstantRecording.
    bool constantRecording = false;

    std::function<void()> micChangeCallback;
    size_t micCount = 0;
    Lifetime micCheck;
};

} // namespace Tavro::UI
