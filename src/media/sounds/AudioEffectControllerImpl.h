/*
 * Declares the player of interface sounds, which keeps its decoded clips and patterns in memory
 * and has several outputs on one mixer. A row of InterfaceSounds names its clip, its pattern and
 * the index of its output.
 */
#pragma once

#include "core/log/Logger.h"
#include "engine/audio/AudioOutput.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "ui/AudioEffectController.h"

#include <map>

namespace Engine {
class Assets;
class Haptics;
class Platform;
} // namespace Engine

namespace Tavro {
class UserPreferences;
}

namespace Tavro::UI {

class MuteSwitchUtil;

/// Plays the clips of assets/sounds and the patterns of assets/haptics.
class AudioEffectControllerImpl : public AudioEffectController, public Owner {
public:
    AudioEffectControllerImpl();

    bool AudioEffects() const override;
    void SetAudioEffects(bool on) override;
    Routine SetAudioSourceVolume(float delay) override;

private:
    static constexpr Logger log = LogFactory::Create<AudioEffectControllerImpl>();

    void LoadAssets();
    void Play(const InterfaceSounds::Row& sound, bool haptic) override;
    void SetVolume(float volume) override;

    // Must stay above `outputs`: members are initialised in the order of declaration, and the
    // outputs are made from the mixer.
    Inject<AudioMixer> mixer;
    Inject<Assets> assets;
    Inject<Haptics> haptics;
    Inject<Platform> platform;
    Inject<Scheduler> scheduler;
    Inject<UserPreferences> preferences;
    Inject<MuteSwitchUtil> muteSwitch;

    // Indexed by a row's `output`, so each value used there must be below 5.
    AudioOutput outputs[5]{AudioOutput(*mixer), AudioOutput(*mixer), AudioOutput(*mixer), AudioOutput(*mixer),
                           AudioOutput(*mixer)};
    // Filled on a worker and then assigned as a whole. The keys are views, so the text of the rows
    // must outlive the maps.
    struct Loaded {
        std::map<std::string_view, ClipRef> clips;
        std::map<std::string_view, std::string> patterns;
    } loaded;
    // The last word of the mute switch, kept apart from the learner's saved preference.
    bool muted = false;
};

} // namespace Tavro::UI
