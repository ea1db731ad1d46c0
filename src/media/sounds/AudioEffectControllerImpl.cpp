#include "media/sounds/AudioEffectControllerImpl.h"

#include "core/preferences/UserPreferences.h"
#include "core/util/Errors.h"
#include "engine/audio/AudioMixer.h"
#include "engine/device/Files.h"
#include "engine/device/Haptics.h"
#include "engine/device/Platform.h"
#include "media/sounds/MuteSwitchUtil.h"

namespace Tavro::UI {

struct AudioEffectControllerImpl::Effect {
    std::string_view operation;
    std::string_view clip; ///< in assets/sounds
    Output output;
    std::string_view pattern; ///< in assets/haptics
};

struct AudioEffectControllerImpl::Table {
    // clang-format off
    static constexpr Effect effects[] = {
        {"Click",                        "audiosourceClick",                   Click,     "click"},
        {"ClickExercise",                "audiosourceClick",                   Click,     "clickExercise"},
        {"SpeakingButtonPress",          "",                                   General,   "clickRecording"},
        {"Correct",                      "audiosourceCorrect",                 Correct,   "correct"},
        {"Incorrect",                    "audiosourceIncorrect",               Incorrect, "incorrect"},
        {"Excellent",                    "excellent",                          General,   "excellent"},
        {"MatchingExerciseSnap",         "matchingExerciseSnap",               General,   ""},
        {"MatchingExerciseCorrect",      "audiosourceCorrect",                 Matching,  "correct"},
        {"MatchingExerciseIncorrect",    "audiosourceIncorrect",               Matching,  "incorrect"},
        {"TextCorrectionStrikethrough",  "textCorrectionStrikethrough",        General,   ""},
        {"TextCorrectionWordAddition",   "textCorrectionWordAddition",         General,   ""},
        {"ThankYou",                     "feedbackComplete",                   General,   "thankYou"},
        {"WeekOrDayCompleted",           "dayOrWeekCompleted",                 General,   ""},
        {"LessonComplete",               "lessonComplete",                     General,   "lessonComplete"},
        {"LevelCompleted",               "levelCompleted",                     General,   ""},
        {"NewLevelReached",              "trophyAchieved",                     General,   ""},
        {"CourseComplete",               "courseComplete",                     General,   "courseComplete"},
        {"MasteryInitialHighScore",      "audiosourceInitialMasteryHighscore", General,   ""},
        {"MasteryOverallHighScore",      "audiosourceOverallMasteryHighscore", General,   ""},
        {"Popup",                        "",                                   General,   "popup"},
        {"ErrorPopup",                   "",                                   General,   "errorPopup"},
    };
    // clang-format on

    /// A name without a row doesn't compile.
    static consteval const Effect& Row(std::string_view operation) {
        for (auto& effect : effects) {
            if (effect.operation == operation) return effect;
        }
        throw "no such sound";
    }
};

AudioEffectControllerImpl::AudioEffectControllerImpl() {
    muted = muteSwitch->IsMuteSwitchOn();
    muteSwitch->onMute = [weak = Handle<AudioEffectControllerImpl>(*this)](bool isMuted) {
        if (weak) weak->muted = isMuted;
    };
    LoadAssets();
}

void AudioEffectControllerImpl::LoadAssets() {
    auto load = [&assets = *assets] {
        Loaded loaded;
        for (auto& effect : Table::effects) {
            std::string clip(effect.clip), pattern(effect.pattern);
            if (!clip.empty() && !loaded.clips.contains(effect.clip))
                loaded.clips[effect.clip] = DecodeClip(assets.Read("sounds/" + clip + ".ogg").value(), clip);
            if (!pattern.empty())
                loaded.patterns[effect.pattern] = assets.Read("haptics/" + pattern + ".ahap").value();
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

void AudioEffectControllerImpl::Play(const Effect& effect, bool haptic) {
    if (auto clip = loaded.clips.find(effect.clip); clip != loaded.clips.end() && AudioEffects())
        outputs[effect.output].Play(clip->second);
    // Phones with Android have no player for these patterns.
    if (auto pattern = loaded.patterns.find(effect.pattern);
        pattern != loaded.patterns.end() && haptic && platform->IsIPhone())
        haptics->Play(pattern->second);
}

// ---- Setting

bool AudioEffectControllerImpl::AudioEffects() const {
    return preferences->audioEffects.Get() && !muted;
}

void AudioEffectControllerImpl::SetAudioEffects(bool on) {
    preferences->audioEffects.Set(on);
}

Routine AudioEffectControllerImpl::SetAudioSourceVolume(float delay) {
    co_await Seconds(delay);
    outputs[General].SetVolume(1);
}

// ---- Operations

void AudioEffectControllerImpl::PlayClick(bool haptic) {
    Play(Table::Row("Click"), haptic);
}
void AudioEffectControllerImpl::PlayClickExercise(bool haptic) {
    Play(Table::Row("ClickExercise"), haptic);
}
void AudioEffectControllerImpl::PlayWeekOrDayCompleted(float volume) {
    outputs[General].SetVolume(volume);
    Play(Table::Row("WeekOrDayCompleted"));
}
void AudioEffectControllerImpl::PlayMatchingExerciseSnap() {
    Play(Table::Row("MatchingExerciseSnap"));
}
void AudioEffectControllerImpl::PlayMatchingExerciseCorrect() {
    Play(Table::Row("MatchingExerciseCorrect"));
}
void AudioEffectControllerImpl::PlayMatchingExerciseIncorrect() {
    Play(Table::Row("MatchingExerciseIncorrect"));
}
void AudioEffectControllerImpl::PlayTextCorrectionStrikethrough() {
    Play(Table::Row("TextCorrectionStrikethrough"));
}
void AudioEffectControllerImpl::PlayTextCorrectionWordAddition() {
    Play(Table::Row("TextCorrectionWordAddition"));
}
void AudioEffectControllerImpl::PlayLevelCompleted() {
    Play(Table::Row("LevelCompleted"));
}
void AudioEffectControllerImpl::PlayNewLevelReached() {
    Play(Table::Row("NewLevelReached"));
}
void AudioEffectControllerImpl::PlaySpeakingButtonPress() {
    Play(Table::Row("SpeakingButtonPress"));
}
void AudioEffectControllerImpl::PlayCorrect() {
    Play(Table::Row("Correct"));
}
void AudioEffectControllerImpl::PlayExcellent() {
    Play(Table::Row("Excellent"));
}
void AudioEffectControllerImpl::PlayIncorrect() {
    Play(Table::Row("Incorrect"));
}
void AudioEffectControllerImpl::PlayThankYou() {
    Play(Table::Row("ThankYou"));
}
void AudioEffectControllerImpl::PlayLessonComplete() {
    Play(Table::Row("LessonComplete"));
}
void AudioEffectControllerImpl::PlayCourseComplete() {
    Play(Table::Row("CourseComplete"));
}
void AudioEffectControllerImpl::PlayGoalComplete() {
    Play(Table::Row("CourseComplete"));
}
void AudioEffectControllerImpl::PlayPopup() {
    Play(Table::Row("Popup"));
}
void AudioEffectControllerImpl::PlayErrorPopup() {
    Play(Table::Row("ErrorPopup"));
}
void AudioEffectControllerImpl::PlayMasteryInitialHighScore() {
    Play(Table::Row("MasteryInitialHighScore"));
}
void AudioEffectControllerImpl::PlayMasteryOverallHighScore() {
    Play(Table::Row("MasteryOverallHighScore"));
}

} // namespace Tavro::UI
