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

    void PlayClick(bool haptic) override;
    void PlayMatchingExerciseSnap() override;
    void PlayMatchingExerciseCorrect() override;
    void PlayMatchingExerciseIncorrect() override;
    void PlayTextCorrectionStrikethrough() override;
    void PlayTextCorrectionWordAddition() override;
    void PlayWeekOrDayCompleted(float volume) override;
    void PlayLevelCompleted() override;
    void PlayNewLevelReached() override;
    void PlayClickExercise(bool haptic) override;
    void PlaySpeakingButtonPress() override;
    void PlayCorrect() override;
    void PlayExcellent() override;
    void PlayIncorrect() override;
    void PlayThankYou() override;
    void PlayLessonComplete() override;
    void PlayCourseComplete() override;
    void PlayGoalComplete() override;
    void PlayPopup() override;
    void PlayErrorPopup() override;
    void PlayMasteryInitialHighScore() override;
    void PlayMasteryOverallHighScore() override;

    bool AudioEffects() const override;
    void SetAudioEffects(bool on) override;
    Routine SetAudioSourceVolume(float delay) override;

private:
    static constexpr Logger log = LogFactory::Create<AudioEffectControllerImpl>();

    /// A sound stops only the one before it on the same output.
    enum Output { General, Click, Correct, Incorrect, Matching };
    struct Effect;
    struct Table;

    void LoadAssets();
    void Play(const Effect& effect, bool haptic = true);

    Inject<AudioMixer> mixer;
    Inject<Assets> assets;
    Inject<Haptics> haptics;
    Inject<Platform> platform;
    Inject<Scheduler> scheduler;
    Inject<UserPreferences> preferences;
    Inject<MuteSwitchUtil> muteSwitch;

    AudioOutput outputs[5]{AudioOutput(*mixer), AudioOutput(*mixer), AudioOutput(*mixer), AudioOutput(*mixer),
                           AudioOutput(*mixer)};
    struct Loaded {
        std::map<std::string_view, ClipRef> clips;
        std::map<std::string_view, std::string> patterns;
    } loaded;
    bool muted = false;
};

} // namespace Tavro::UI
