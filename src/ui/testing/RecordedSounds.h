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

    void PlayClick(bool haptic) override { Note(haptic ? "Click" : "SilentClick"); }
    void PlayMatchingExerciseSnap() override { Note("MatchingExerciseSnap"); }
    void PlayMatchingExerciseCorrect() override { Note("MatchingExerciseCorrect"); }
    void PlayMatchingExerciseIncorrect() override { Note("MatchingExerciseIncorrect"); }
    void PlayTextCorrectionStrikethrough() override { Note("TextCorrectionStrikethrough"); }
    void PlayTextCorrectionWordAddition() override { Note("TextCorrectionWordAddition"); }
    void PlayWeekOrDayCompleted(float newVolume) override {
        volume = newVolume;
        Note("WeekOrDayCompleted");
    }
    void PlayLevelCompleted() override { Note("LevelCompleted"); }
    void PlayNewLevelReached() override { Note("NewLevelReached"); }
    void PlayClickExercise(bool haptic) override { Note(haptic ? "ClickExercise" : "SilentClickExercise"); }
    void PlaySpeakingButtonPress() override { Note("SpeakingButtonPress"); }
    void PlayCorrect() override { Note("Correct"); }
    void PlayExcellent() override { Note("Excellent"); }
    void PlayIncorrect() override { Note("Incorrect"); }
    void PlayThankYou() override { Note("ThankYou"); }
    void PlayLessonComplete() override { Note("LessonComplete"); }
    void PlayCourseComplete() override { Note("CourseComplete"); }
    void PlayGoalComplete() override { Note("GoalComplete"); }
    void PlayPopup() override { Note("Popup"); }
    void PlayErrorPopup() override { Note("ErrorPopup"); }
    void PlayMasteryInitialHighScore() override { Note("MasteryInitialHighScore"); }
    void PlayMasteryOverallHighScore() override { Note("MasteryOverallHighScore"); }

    bool AudioEffects() const override { return on; }
    void SetAudioEffects(bool value) override { on = value; }
    Routine SetAudioSourceVolume(float delay) override {
        co_await Seconds(delay);
        volume = 1;
    }

private:
    void Note(std::string sound) { played.push_back(std::move(sound)); }
    bool on = true;
};

} // namespace Tavro::UI
