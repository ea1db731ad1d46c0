/*
 * Checks the short sounds of the interface, first as files and then as the service that plays
 * them. The files are compared with a table of lengths and measured for loudness, silence at the
 * edges and size. The service is called operation by operation, and the stage's device records the
 * clips and the touch patterns it was given. One test binds a real mixer in place of the stage's
 * and listens to the mixed output, as overlapping sounds and volumes can't be told from a list of
 * names.
 */
#include "core/preferences/UserPreferences.h"
#include "media/sounds/MuteSwitchUtil.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

#include <cmath>
#include <fstream>
#include <set>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// ---- The clips

struct Expected {
    // The file name without its ending, which is also the name by which the service's rows refer
    // to the clip.
    const char* name;
    float seconds;
};
constexpr Expected expectedClips[] = {
    {"audiosourceClick", 0.05f},
    {"matchingExerciseSnap", 0.12f},
    {"audiosourceCorrect", 0.4f},
    {"audiosourceIncorrect", 0.4f},
    {"textCorrectionStrikethrough", 0.3f},
    {"textCorrectionWordAddition", 0.3f},
    {"excellent", 0.8f},
    {"feedbackComplete", 0.8f},
    {"dayOrWeekCompleted", 1.1f},
    {"lessonComplete", 1.4f},
    {"levelCompleted", 1.7f},
    {"trophyAchieved", 2.1f},
    {"courseComplete", 2.5f},
    {"audiosourceInitialMasteryHighscore", 1.0f},
    {"audiosourceOverallMasteryHighscore", 1.6f},
};

// The greatest distance from zero, whatever the sign. No samples give 0.
float Peak(std::span<const float> samples) {
    float peak = 0;
    for (float sample : samples)
        peak = std::max(peak, std::abs(sample));
    return peak;
}

TEST(SoundClips, AreShortSoftAndPrompt) {
    std::set<std::string_view> used, expected;
    // Rows with an empty clip have no sound and need no file. Comparing the two sets finds a sound
    // without a length here as well as a length that no row uses.
    for (auto& row : UI::InterfaceSounds::rows)
        if (!row.clip.empty()) used.insert(row.clip);
    for (auto& clip : expectedClips)
        expected.insert(clip.name);
    EXPECT_EQ(expected, used) << "each sound has its length in the table above";

    // Read from the source folder, so the files themselves are measured and not a copy on a
    // device.
    std::filesystem::path folder = std::filesystem::path(TAVRO_SOURCE_DIR) / "assets/sounds";
    uintmax_t bytes = 0;
    // Measured ahead of the loop, since every other clip is compared with it.
    float clickPeak = Peak(LoadClip(folder / "audiosourceClick.ogg")->samples);
    for (auto& expected : expectedClips) {
        SCOPED_TRACE(expected.name);
        auto file = folder / (std::string(expected.name) + ".ogg");
        bytes += std::filesystem::file_size(file);
        ClipRef clip = LoadClip(file);
        EXPECT_EQ(clip->rate, 44100);
        EXPECT_EQ(clip->channels, 1);
        EXPECT_NEAR(clip->Seconds(), expected.seconds, 0.001);

        // The limits below count in samples at 44100 a second: 44 are about a millisecond, 882 are
        // 20. Silence at both edges avoids a crack when a clip begins or ends, and 0.708 is the
        // amplitude at -3 dB.
        std::span all(clip->samples);
        float peak = Peak(all);
        EXPECT_LT(peak, 0.708f) << "-3 dB";
        EXPECT_LT(Peak(all.first(44)), 0.003f) << "begins in silence";
        EXPECT_LT(Peak(all.last(44)), 0.003f) << "ends in silence";
        EXPECT_GT(Peak(all.first(882)), 0.25f * peak) << "the first note comes within 20 ms";
        // The click can't lie under half of its own peak, so it is left out. The string_view makes
        // this a comparison of texts and not of pointers.
        if (expected.name != std::string_view("audiosourceClick")) {
            EXPECT_LT(clickPeak, 0.5f * peak) << "the click lies well under the rest";
        }
    }
    // The limit holds for all clips together.
    EXPECT_LT(bytes, 300u * 1024);
}

// ---- The service

class InterfaceSounds : public testing::Test {
protected:
    InterfaceSounds() { stage.Advance(); }

    // Empties the record as it reads it, so each call tells only what was played since the one
    // before.
    std::vector<std::string> Played() {
        std::vector<std::string> names;
        for (auto& clip : std::exchange(stage.device.audio.played, {}))
            names.push_back(clip->name);
        return names;
    }
    /// The names of the patterns that the phone's motor was given.
    std::vector<std::string> Felt() {
        std::vector<std::string> names;
        for (auto& pattern : std::exchange(stage.device.haptics.played, {})) {
            // The device records the content of a pattern, not its name. The name is found by
            // comparing with each file of the folder, so a pattern that fits no file leaves no
            // entry.
            for (auto& entry : std::filesystem::directory_iterator(stage.device.assets.Path("haptics"))) {
                if (stage.device.assets.Read("haptics/" + entry.path().filename().string()) == pattern)
                    names.push_back(entry.path().stem());
            }
        }
        return names;
    }

    MediaStage stage{PlatformKind::IPhone};
    AudioEffectController& sounds = stage.Get<AudioEffectController>();
};

// One call on the service with the clips and patterns it has to cause, in their order. An empty
// list means that nothing may come.
struct Operation {
    std::function<void(AudioEffectController&)> call;
    std::vector<std::string> clips;
    std::vector<std::string> patterns;
};

// The first three rows share one clip but not the touch: the argument false takes the touch away,
// and the click in an exercise has a pattern of its own.
const Operation operations[] = {
    {[](auto& s) { s.PlayClick(); }, {"audiosourceClick"}, {"click"}},
    {[](auto& s) { s.PlayClick(false); }, {"audiosourceClick"}, {}},
    {[](auto& s) { s.PlayClickExercise(); }, {"audiosourceClick"}, {"clickExercise"}},
    {[](auto& s) { s.PlaySpeakingButtonPress(); }, {}, {"clickRecording"}},
    {[](auto& s) { s.PlayMatchingExerciseSnap(); }, {"matchingExerciseSnap"}, {}},
    {[](auto& s) { s.PlayMatchingExerciseIncorrect(); }, {"audiosourceIncorrect"}, {"incorrect"}},
    {[](auto& s) { s.PlayExcellent(); }, {"excellent"}, {"excellent"}},
    {[](auto& s) { s.PlayThankYou(); }, {"feedbackComplete"}, {"thankYou"}},
    {[](auto& s) { s.PlayGoalComplete(); }, {"courseComplete"}, {"courseComplete"}},
    {[](auto& s) { s.PlayWeekOrDayCompleted(); }, {"dayOrWeekCompleted"}, {}},
    {[](auto& s) { s.PlayErrorPopup(); }, {}, {"errorPopup"}},
};

TEST_F(InterfaceSounds, EachOperationHasItsSoundAndItsTouch) {
    for (auto& operation : operations) {
        operation.call(sounds);
        EXPECT_EQ(Played(), operation.clips);
        EXPECT_EQ(Felt(), operation.patterns);
    }
    // The setting silences the clips alone. In the second round the same patterns have to come as
    // in the first.
    sounds.SetAudioEffects(false);
    for (auto& operation : operations) {
        operation.call(sounds);
        EXPECT_THAT(Played(), IsEmpty());
        EXPECT_EQ(Felt(), operation.patterns);
    }
}

TEST_F(InterfaceSounds, TheChoiceSurvivesARestart) {
    sounds.SetAudioEffects(false);
    // Read from the preferences and not from the service, because only what is stored there can
    // outlast the service.
    EXPECT_FALSE(stage.container.Get<UserPreferences>()->audioEffects.Get());
    sounds.SetAudioEffects(true);
    sounds.PlayCorrect();
    EXPECT_THAT(Played(), ElementsAre("audiosourceCorrect"));
}

TEST_F(InterfaceSounds, NeedTheSettingAndAPhoneThatIsNotMuted) {
    auto& muteSwitch = stage.Get<MuteSwitchUtil>();
    // The state arrives as a text. A muted phone turns the effects off without touching the
    // learner's setting.
    muteSwitch.OnMuteStateChanged("true");
    EXPECT_FALSE(sounds.AudioEffects());
    sounds.SetAudioEffects(false);
    // Both conditions have to hold. The phone is no longer muted, but the setting was turned off
    // meanwhile.
    muteSwitch.OnMuteStateChanged("false");
    EXPECT_FALSE(sounds.AudioEffects()) << "the learner's own choice holds";
}

/// Gives out what a loudspeaker would play.
struct Loudspeaker : AudioMixer {
    // With this drive the samples are worked out when Mix is called, so the test decides how far
    // the sound moves on.
    explicit Loudspeaker(const Clock& clock) : AudioMixer(clock) { SetDrive(Drive::Mix); }
    float PeakOf(float seconds) {
        // Two samples, left and right, for each moment. Mixing also uses up the time: after 0.5
        // seconds a sound of 0.4 is over and can't disturb the next measurement.
        std::vector<float> stereo(size_t(seconds * rate) * 2);
        Mix(stereo);
        return Peak(stereo);
    }
};

TEST(InterfaceSoundsTogether, OneAnswerDoesNotCutOffAnother) {
    MediaStage stage;
    auto loudspeaker = std::make_shared<Loudspeaker>(stage.device.clock);
    // Has to come before the service is fetched, which would otherwise be built with the mixer of
    // the stage.
    stage.container.Bind<AudioMixer>().To(loudspeaker);
    auto& sounds = stage.Get<AudioEffectController>();
    stage.Advance();

    sounds.PlayCorrect();
    // The same sound twice counts as one. If the two added up, this peak would already be that of
    // a pair, and the next pair couldn't exceed it by half.
    sounds.PlayCorrect();
    float alone = loudspeaker->PeakOf(0.5f);
    sounds.PlayMatchingExerciseCorrect();
    sounds.PlayCorrect();
    // Two different calls are heard together. Had the second cut off the first, the peak would be
    // about the same as alone.
    EXPECT_GT(loudspeaker->PeakOf(0.5f), 1.5f * alone);

    // A soft sound leaves the general output soft until somebody brings it back.
    sounds.PlayThankYou();
    float full = loudspeaker->PeakOf(1);
    // The volume given here stays on the general output, so the next sound comes at 0.2 of its
    // strength though it names no volume.
    sounds.PlayWeekOrDayCompleted(0.2f);
    sounds.PlayThankYou();
    EXPECT_NEAR(loudspeaker->PeakOf(1), 0.2f * full, 0.01f);
    sounds.SetAudioSourceVolume(2);
    // The way back takes time. Only after it does the same sound reach its first peak again.
    stage.Advance(2.1f);
    sounds.PlayThankYou();
    EXPECT_NEAR(loudspeaker->PeakOf(1), full, 0.01f);
}

} // namespace
} // namespace Tavro::UI
