#include "media/audio/SessionItemAudioController.h"

#include "core/util/Errors.h"
#include "engine/audio/AudioMixer.h"
#include "media/audio/AudioLoader.h"
#include "model/content/Shared.h"

#include <algorithm>

namespace Tavro::UI {

constexpr float secondsToFadeOut = 0.3f;

/// Every channel's values count.
static double SampleAt(const Clip& clip, float seconds) {
    return double(seconds) * clip.channels * clip.rate;
}

SessionItemAudioController::SessionItemAudioController() : output(*Container::Current().Get<AudioMixer>()) {}

// ---- Handles

std::shared_ptr<AudioHandle> SessionItemAudioController::Preload(AudioRef audio, BoundAction<> onPreloaded,
                                                                 BoundAction<> onFailed) {
    auto handle = std::make_shared<AudioHandle>(*this, audio);
    if (audio && audio->url) {
        loader->Preload(audio).Subscribe(
            life, [onPreloaded](const ClipRef&) { onPreloaded(); },
            [onFailed](const std::exception_ptr&) { onFailed(); });
    }
    return handle;
}

std::shared_ptr<AudioHandle> SessionItemAudioController::HandleFromClip(ClipRef clip) {
    return std::make_shared<AudioHandle>(*this, std::move(clip));
}

// ---- Playing

void SessionItemAudioController::PlayAudio(const AudioRef& audio, AudioStateCallback callback) {
    PlayAudio(audio, Segment{}, std::move(callback));
}

void SessionItemAudioController::PlayAudio(const AudioRef& audio, Segment segment,
                                           AudioStateCallback callback) {
    StopAudio();
    Listener listener = Register(std::move(callback));
    if (!audio) {
        log.Error("Model audio is null, either preload it or pass it as an argument");
        return;
    }
    loader->LoadAudio(audio).Subscribe(
        fetch, [this, segment, listener](const ClipRef& clip) { Start(clip, segment, listener); },
        [listener](const std::exception_ptr& error) {
            log.Error("The audio can't be played: {problem}", MessageOf(error));
            (*listener)(AudioPlaybackStateChange::TimeoutOrError);
        });
}

void SessionItemAudioController::PlayClip(ClipRef clip, AudioStateCallback callback) {
    PlayClip(std::move(clip), Segment{}, std::move(callback));
}

void SessionItemAudioController::PlayClip(ClipRef clip, Segment segment, AudioStateCallback callback) {
    StopAudio();
    Start(clip, segment, Register(std::move(callback)));
}

void SessionItemAudioController::Start(const ClipRef& clip, const Segment& segment, Listener listener) {
    if (!clip || !clip->Frames()) {
        log.Warning("null audio");
        return;
    }
    float length = clip->Seconds();
    float entry = std::clamp(segment.entryPoint, 0.f, length);
    float exit = std::min(segment.exitPoint.value_or(length), length);

    fade->Kill();
    output.SetVolume(1);
    output.SetClip(clip);
    output.SetSample(int(SampleAt(*clip, entry)));
    output.Play();
    watch = WatchUntilEnd(SampleAt(*clip, exit), listener);

    isPlaying.Set(true);
    // Whoever heard that may have stopped it again.
    if (IsWaiting(listener)) (*listener)(AudioPlaybackStateChange::Play);
}

Routine SessionItemAudioController::WatchUntilEnd(double exitSample, Listener listener) {
    const Clip& clip = *output.GetClip();
    double samplesPerSecond = SampleAt(clip, 1);
    do {
        co_await Seconds(float(std::max(0.0, (exitSample - output.Sample()) / samplesPerSecond)));
    } while (output.Playing() && output.Sample() <= exitSample);

    output.Stop();
    cameToItsEnd = true;
    isPlaying.Set(false);
    if (!IsWaiting(listener)) co_return;
    std::erase(listeners, listener);
    (*listener)(AudioPlaybackStateChange::StopOrPause);
}

// ---- Ending

void SessionItemAudioController::StopAudio() {
    fade->Kill();
    End(&AudioOutput::Stop);
}

void SessionItemAudioController::Pause() {
    End(&AudioOutput::Pause);
}

void SessionItemAudioController::End(void (AudioOutput::*how)()) {
    fetch.End();
    watch->Stop();
    (output.*how)();
    cameToItsEnd = false;
    // Whoever hears of the end may begin the next sound, whose listener stays.
    auto ended = std::exchange(listeners, {});
    isPlaying.Set(false);
    for (auto& listener : ended)
        (*listener)(AudioPlaybackStateChange::StopOrPause);
}

void SessionItemAudioController::FadeOutAudio() {
    if (fade->Running()) return;
    fetch.End(); // what is still on its way must not begin during the fade
    auto volume = To<float>(
        *this, [this] { return output.Volume(); }, [this](float value) { output.SetVolume(value); }, 0,
        secondsToFadeOut);
    fade = Play(volume.OnComplete([this] { StopAudio(); }));
}

// ---- Listeners

SessionItemAudioController::Listener SessionItemAudioController::Register(AudioStateCallback callback) {
    return listeners.emplace_back(std::make_shared<AudioStateCallback>(std::move(callback)));
}

bool SessionItemAudioController::IsWaiting(const Listener& listener) const {
    return std::ranges::find(listeners, listener) != listeners.end();
}

} // namespace Tavro::UI
