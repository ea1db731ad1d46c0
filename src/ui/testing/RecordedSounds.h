#pragma once

#include "engine/motion/Owner.h"
#include "ui/AudioEffectController.h"

#include <string>
#include <vector>

namespace Tavro::UI {

/// Notes which sounds were asked for, such as "Click" or "Correct", and makes none.
class RecordedSounds : public AudioEffectController, public Owner {
public:
    std::vector<std::string> played;
    float volume = 1;

    /// What was played since the last look.
    std::vector<std::string> Take() { return std::exchange(played, {}); }

    bool AudioEffects() const override { return on; }
    void SetAudioEffects(bool value) override { on = value; }
    Routine SetAudioSourceVolume(float delay) override {
        co_await Seconds(delay);
        volume = 1;
    }

private:
    void Play(const InterfaceSounds::Row& sound, bool haptic) override {
        played.push_back((haptic ? "" : "Silent") + std::string(sound.operation));
    }
    void SetVolume(float newVolume) override { volume = newVolume; }

    bool on = true;
};

} // namespace Tavro::UI
