/*
 * Loads the interface's clips and haptic patterns once on a worker and plays them by their row in
 * InterfaceSounds. Until the load arrives, or if it fails, the maps are empty and Play does
 * nothing. Sounds also depend on the saved preference and the mute switch, vibrations on neither.
 */
#include "media/sounds/AudioEffectControllerImpl.h"

#include "core/preferences/UserPreferences.h"
#include "core/util/Errors.h"
#include "engine/audio/AudioMixer.h"
#include "engine/device/Files.h"
#include "engine/device/Haptics.h"
#include "engine/device/Platform.h"
#include "media/sounds/MuteSwitchUtil.h"

namespace Tavro::UI {

AudioEffectControllerImpl::AudioEffectControllerImpl() {
    muted = muteSwitch->IsMuteSwitchOn();
    // The handle is checked because the switch may call after this object has gone.
    muteSwitch->onMute = [weak = Handle<AudioEffectControllerImpl>(*this)](bool isMuted) {
        if (weak) weak->muted = isMuted;
    };
    LoadAssets();
}

void AudioEffectControllerImpl::LoadAssets() {
    // Takes only the assets and fills its own Loaded, so the worker never touches members of this
    // object.
    auto load = [&assets = *assets] {
        Loaded loaded;
        for (auto& sound : InterfaceSounds::rows) {
            std::string clip(sound.clip), pattern(sound.pattern);
            // Rows may share a clip, which is then decoded once. The map's keys view the text of
            // the rows, not the local strings, which end with each turn.
            if (!clip.empty() && !loaded.clips.contains(sound.clip))
                loaded.clips[sound.clip] = DecodeClip(assets.Read("sounds/" + clip + ".ogg").value(), clip);
            if (!pattern.empty())
                loaded.patterns[sound.pattern] = assets.Read("haptics/" + pattern + ".ahap").value();
        }
        return loaded;
    };
    Stream<Loaded>::OnWorker(*scheduler, load)
        .Subscribe(
            life, [this](const Loaded& all) { loaded = all; },
            [](const std::exception_ptr& error) {
                log.Error("The interface has no sounds: {problem}", MessageOf(error));
            });
}

void AudioEffectControllerImpl::Play(const InterfaceSounds::Row& sound, bool haptic) {
    // A row without a clip, or one that isn't loaded, is simply not found and stays silent.
    if (auto clip = loaded.clips.find(sound.clip); clip != loaded.clips.end() && AudioEffects())
        outputs[sound.output].Play(clip->second);
    // Phones with Android have no player for these patterns.
    if (auto pattern = loaded.patterns.find(sound.pattern);
        pattern != loaded.patterns.end() && haptic && platform->IsIPhone())
        haptics->Play(pattern->second);
}

void AudioEffectControllerImpl::SetVolume(float volume) {
    // Only the General output changes; sounds on the other outputs keep their volume.
    outputs[InterfaceSounds::General].SetVolume(volume);
}

Routine AudioEffectControllerImpl::SetAudioSourceVolume(float delay) {
    // The argument is a wait in seconds, not a volume: afterwards General is back at 1.
    co_await Seconds(delay);
    SetVolume(1);
}

// ---- Setting

bool AudioEffectControllerImpl::AudioEffects() const {
    // While the phone is muted this stays false, even right after SetAudioEffects(true).
    return preferences->audioEffects.Get() && !muted;
}

void AudioEffectControllerImpl::SetAudioEffects(bool on) {
    preferences->audioEffects.Set(on);
}

} // namespace Tavro::UI
