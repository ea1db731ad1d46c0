#pragma once

#include "engine/motion/Routine.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// The interface's short sounds, with what the phone's motor does to them. All are silent when the learner
/// doesn't want sounds; the motor moves all the same.
class AudioEffectController {
public:
    virtual ~AudioEffectController() = default;

    virtual void PlayClick(bool haptic = true) = 0;
    virtual void PlayMatchingExerciseSnap() = 0;
    // These two have an output of their own, so that one answer doesn't cut off another.
    virtual void PlayMatchingExerciseCorrect() = 0;
    virtual void PlayMatchingExerciseIncorrect() = 0;
    virtual void PlayTextCorrectionStrikethrough() = 0;
    virtual void PlayTextCorrectionWordAddition() = 0;
    /// The volume stays for later sounds, until `SetAudioSourceVolume`.
    virtual void PlayWeekOrDayCompleted(float volume = 1) = 0;
    virtual void PlayLevelCompleted() = 0;
    virtual void PlayNewLevelReached() = 0;
    virtual void PlayClickExercise(bool haptic = true) = 0;
    /// Only felt: the microphone would hear a sound.
    virtual void PlaySpeakingButtonPress() = 0;
    virtual void PlayCorrect() = 0;
    virtual void PlayExcellent() = 0;
    virtual void PlayIncorrect() = 0;
    virtual void PlayThankYou() = 0;
    virtual void PlayLessonComplete() = 0;
    virtual void PlayCourseComplete() = 0;
    virtual void PlayGoalComplete() = 0;
    // Only felt, too.
    virtual void PlayPopup() = 0;
    virtual void PlayErrorPopup() = 0;
    virtual void PlayMasteryInitialHighScore() = 0;
    virtual void PlayMasteryOverallHighScore() = 0;

    /// The learner's switch. Setting it is remembered.
    virtual bool AudioEffects() const = 0;
    virtual void SetAudioEffects(bool on) = 0;

    /// Brings the volume back to full after `delay` seconds.
    virtual Routine SetAudioSourceVolume(float delay) = 0;
};

} // namespace Tavro::UI
