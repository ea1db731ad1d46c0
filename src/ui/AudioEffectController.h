#pragma once

#include "engine/motion/Routine.h"
#include "ui/Engine.h"
#include "ui/InterfaceSounds.h"

namespace Tavro::UI {

/// The interface's short sounds, with what the phone's motor does to them. All are silent when the learner
/// doesn't want sounds; the motor moves all the same.
class AudioEffectController {
public:
    virtual ~AudioEffectController() = default;

    void PlayClick(bool haptic = true) { Play(InterfaceSounds::Of("Click"), haptic); }
    void PlayMatchingExerciseSnap() { Play(InterfaceSounds::Of("MatchingExerciseSnap")); }
    // These two have an output of their own, so that one answer doesn't cut off another.
    void PlayMatchingExerciseCorrect() { Play(InterfaceSounds::Of("MatchingExerciseCorrect")); }
    void PlayMatchingExerciseIncorrect() { Play(InterfaceSounds::Of("MatchingExerciseIncorrect")); }
    void PlayTextCorrectionStrikethrough() { Play(InterfaceSounds::Of("TextCorrectionStrikethrough")); }
    void PlayTextCorrectionWordAddition() { Play(InterfaceSounds::Of("TextCorrectionWordAddition")); }
    /// The volume stays for later sounds, until `SetAudioSourceVolume`.
    void PlayWeekOrDayCompleted(float volume = 1) {
        SetVolume(volume);
        Play(InterfaceSounds::Of("WeekOrDayCompleted"));
    }
    void PlayLevelCompleted() { Play(InterfaceSounds::Of("LevelCompleted")); }
    void PlayNewLevelReached() { Play(InterfaceSounds::Of("NewLevelReached")); }
    void PlayClickExercise(bool haptic = true) { Play(InterfaceSounds::Of("ClickExercise"), haptic); }
    /// Only felt: the microphone would hear a sound.
    void PlaySpeakingButtonPress() { Play(InterfaceSounds::Of("SpeakingButtonPress")); }
    void PlayCorrect() { Play(InterfaceSounds::Of("Correct")); }
    void PlayExcellent() { Play(InterfaceSounds::Of("Excellent")); }
    void PlayIncorrect() { Play(InterfaceSounds::Of("Incorrect")); }
    void PlayThankYou() { Play(InterfaceSounds::Of("ThankYou")); }
    void PlayLessonComplete() { Play(InterfaceSounds::Of("LessonComplete")); }
    void PlayCourseComplete() { Play(InterfaceSounds::Of("CourseComplete")); }
    void PlayGoalComplete() { Play(InterfaceSounds::Of("GoalComplete")); }
    // Only felt, too.
    void PlayPopup() { Play(InterfaceSounds::Of("Popup")); }
    void PlayErrorPopup() { Play(InterfaceSounds::Of("ErrorPopup")); }
    void PlayMasteryInitialHighScore() { Play(InterfaceSounds::Of("MasteryInitialHighScore")); }
    void PlayMasteryOverallHighScore() { Play(InterfaceSounds::Of("MasteryOverallHighScore")); }

    /// The learner's switch. Setting it is remembered.
    virtual bool AudioEffects() const = 0;
    virtual void SetAudioEffects(bool on) = 0;

    /// Brings the volume back to full after `delay` seconds.
    virtual Routine SetAudioSourceVolume(float delay) = 0;

private:
    virtual void Play(const InterfaceSounds::Row& sound, bool haptic = true) = 0;
    /// Of the general output.
    virtual void SetVolume(float volume) = 0;
};

} // namespace Tavro::UI
