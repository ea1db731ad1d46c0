/*
 * Keeps the microphone running and turns the stretch between StartRecording and StopRecording into
 * a clip. Starting picks a device if none is chosen, opens the microphone and notes the frame
 * clock; stopping measures the time, copies that much out of the ring and then closes the
 * microphone. Losing focus stops the microphone at once, and a repeated check of the devices tells
 * a registered callback about changes.
 */
#include "media/recording/Recorder.h"

#include "engine/motion/Motion.h"
#include "media/recording/CutFromRing.h"

#include <algorithm>

namespace Tavro::UI {

constexpr double secondsBetweenDeviceChecks = 1;

Recorder::Recorder() {
    stage->focusChanged.Subscribe(life, [this](bool focused) {
        // `recording` stays set here, so a later StopRecording still ends the recording but finds
        // the microphone silent and stores a null clip.
        putAway = !focused;
        if (putAway) microphone->Stop();
    });
}

void Recorder::SetVokonMode(bool on) {
    log.Debug("SetVokonMode {on}", on);
}

// ---- Microphone

void Recorder::ChooseMicrophone() {
    if (!microphoneName.empty()) return;
    auto devices = microphone->Devices();
    if (!devices.empty()) microphoneName = devices.front();
}

void Recorder::StartConstantRecording() {
    ChooseMicrophone();
    if (microphone->Recording() || putAway) return;
    constantRecording = microphone->Start(microphoneName);
    if (!constantRecording) log.Warning("The microphone can't be opened");
}

void Recorder::StopConstantRecording() {
    constantRecording = false;
    if (microphoneRequest->IsPermittedToRecord()) microphone->Stop();
}

// ---- Recording

void Recorder::StartRecording() {
    StartConstantRecording();
    if (recording) {
        log.Warning("Already recording");
        return;
    }
    startTime = motion.Now();
    recording = true;
}

void Recorder::StopRecording() {
    if (!recording) {
        log.Warning("Not recording");
        return;
    }
    // The duration is read while `recording` is still true; afterwards GetRecordingDuration would
    // give the stored clip's length. The cut likewise comes before StopConstantRecording, since it
    // needs the running microphone's position.
    if (float duration = GetRecordingDuration(); duration > 0) {
        if (microphoneName.empty()) {
            auto error = std::make_exception_ptr(
                std::runtime_error("RecorderPlatform, StopRecording: Microphone name is null or empty"));
            tavroCrashlytics->LogError(error);
            log.Error(error);
        }
        recordedClip = IsListening() ? CutRecording(duration) : nullptr;
    }
    recording = false;
    StopConstantRecording();
}

ClipRef Recorder::CutRecording(float seconds) const {
    // With a limit of 10, a recording of 12.5 s asks the ring for 10 s.
    RingSpan cut = CutFromRing(microphone->Position(), std::min(seconds, float(maxRecordingDuration)),
                               Microphone::ringLength, Microphone::rate);
    std::vector<float> samples(size_t(cut.count));
    microphone->Read(cut.start, samples);
    return MakeClip(std::move(samples), Microphone::rate, 1, "recording");
}

float Recorder::GetRecordingDuration() const {
    if (recording) return float(motion.Now() - startTime);
    return recordedClip ? recordedClip->Seconds() : 0;
}

void Recorder::Clear() {
    if (recording) StopRecording();
    recordedClip = nullptr;
}

void Recorder::SetMaxRecordingDuration(int seconds) {
    // The ring holds no more than Microphone::seconds, so a longer limit couldn't be cut from it;
    // 0 becomes 1.
    maxRecordingDuration = std::clamp(seconds, 1, Microphone::seconds);
}

// ---- Devices

bool Recorder::MicrophoneSelect() const {
    return !microphoneName.empty() || microphone->Devices().size() == 1;
}

void Recorder::SetDeviceChangedCallBack(std::function<void()> action) {
    micChangeCallback = std::move(action);
    micCheck.End();
    if (!micChangeCallback) return;
    micCount = microphone->Devices().size();
    scheduler->Every(micCheck, secondsBetweenDeviceChecks, [this] { CheckDevices(); });
}

bool Recorder::CheckDevices() {
    auto devices = microphone->Devices();
    bool lost = !microphoneName.empty() && std::ranges::count(devices, microphoneName) == 0;
    // The count alone would miss a swap: if the chosen one of two devices is replaced between
    // checks, the count stays 2 but `lost` is true.
    if (!micChangeCallback || (devices.size() == micCount && !lost)) return false;
    micCount = devices.size();
    // The name is forgotten before the callback runs, so a name that the callback sets is kept.
    microphoneName.clear();
    auto callback = micChangeCallback; // it may register another
    callback();
    return true;
}

} // namespace Tavro::UI
