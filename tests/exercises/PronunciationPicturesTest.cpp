/*
 * Takes pictures of the pronunciation exercise while a learner reads, is judged and is led through
 * the tip. Learner adds to Phone what these tests repeat: hints that are already known, a start
 * that waits for the sentence, and a picture after each verdict. The waits between the steps
 * decide whether a picture shows the verdict or the tip that follows it.
 */
#include "ExercisePictures.h"
#include "PronunciationItem.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/speaking/ScreenExercisePronunciationV2.h"

namespace Tavro::UI {
namespace {

using namespace Model;

struct PronunciationPictures : ExercisePictures {
    // Static, so that it exists before a Learner hands it to its base class and is still there
    // when the Learner is gone.
    inline static const ExerciseMode pronunciation = PronunciationMode();
    struct Learner : Phone {
        Learner() : Phone(pronunciation) {
            // Known hints stay out of the pictures. A test that wants one clears it again before
            // it shows the item.
            for (auto seen : {TutorialType::SpeakingRecord, TutorialType::SpeakingSpeakOutLoud,
                              TutorialType::PronunciationTipTutorialV2})
                device.store.Set(TutorialTracker::Key(seen), true);
        }
        void Begin(const SessionItemPronunciation& item) {
            Show({.pronunciation = Make(item)});
            Advance(1);
        }
        void SpeakFor(const VokonResponse& verdict, const std::string& name) {
            // The class name is needed: this method hides the one it calls, and without the name
            // the call would look for this one and not compile.
            ExerciseStage::SpeakFor(verdict, 0.5f);
            Shoot(name);
        }
    };
};

TEST_P(PronunciationPictures, OneSound) {
    Learner learner;
    learner.Get<TutorialTracker>().ClearTutorial(TutorialType::PronunciationTipTutorialV2);
    // Doesn't use Begin, because its second of waiting would skip the moment in which the sound
    // stands alone.
    learner.Show({.pronunciation = Make(SoundOfV())});
    learner.Shoot("pronunciation-first-sound");
    learner.Advance(1);
    learner.Shoot("pronunciation");
    learner.SpeakFor(NothingHeard(), "pronunciation-not-understood");
    learner.Advance(2);
    learner.SpeakFor(SoundsHeard({"v Error: b"}), "pronunciation-wrong");
    learner.Advance(3.2f);
    learner.Shoot("pronunciation-tip-first-half");
    learner.Advance(3);
    learner.Shoot("pronunciation-tip-hint");
    // The order matters in a first tip: the model's word can be touched only after the learner's
    // own has been played.
    learner.TapAndWait("OwnWord", 1);
    learner.Shoot("pronunciation-tip-whole");
    learner.TapAndWait("ModelWord", 1);
    learner.Shoot("pronunciation-again");
    learner.SpeakFor(SoundsHeard({"Correct"}), "pronunciation-right");
}

TEST_P(PronunciationPictures, SeveralSounds) {
    Learner learner;
    learner.Begin(ThreeSounds());
    learner.Shoot("pronunciation-sounds");
    // One verdict for each sound in the order of the sentence: "very" is wrong, "live" is right
    // and "river" is unclear.
    learner.SpeakFor(SoundsHeard({"v Error: b", "Correct", "Unclear"}), "pronunciation-sounds-heard");
    learner.Advance(4);
    learner.Shoot("pronunciation-sounds-tip");
    learner.SpeakFor(SoundsHeard({"Unclear", "Unclear", "Unclear"}), "pronunciation-sounds-unclear");
    learner.Advance(4);
    // The third try without success ends the item, so the last picture shows the closing words and
    // not another tip.
    learner.SpeakFor(SoundsHeard({"v Error: b", "v Error: b", "Correct"}), "pronunciation-third-try");
    learner.Advance(4);
    learner.Shoot("pronunciation-nice-try");
}

TEST_P(PronunciationPictures, WhileTheLearnerSpeaksAndTheBackendJudges) {
    Learner learner;
    learner.Get<TutorialTracker>().ClearTutorial(TutorialType::SpeakingSpeakOutLoud);
    learner.Begin(SoundOfV());
    // A finger that stays down, given as a raw touch because a tap would end at once. The release
    // below needs the same number, 7, to be the same finger.
    learner.stage.input.Down(7, learner.Root().rect.ToCanvas({0, -216}));
    learner.Advance(1.5f);
    learner.Shoot("pronunciation-recording");
    learner.stage.input.Up(7, learner.Root().rect.ToCanvas({0, -216}));
    learner.Advance(1);
    learner.Tap("Intentar de nuevo");
    learner.Advance(0.5f);
    // The verdict is set up before speaking. No time is let pass between Speak and the picture, so
    // that the verdict is still awaited in it.
    learner.ExerciseStage::Judge(SoundsHeard({"Correct"}), 2);
    learner.Speak();
    learner.Shoot("pronunciation-judging");
}

TEST_P(PronunciationPictures, LongTexts) {
    auto item = SoundOfV();
    item.answer = Answer("I {th}ink I can {th}ank my youngest bro{th}er for everything that happened there.",
                         "Creo que todo lo que pasó allí se lo puedo agradecer a mi hermano más pequeño.");
    // Only the texts change. The key of the feedback is still "v Error: b", so the verdict below
    // has to use it although the sentence is about another sound.
    item.targets[0]->word = "thank";
    item.targets[0]->feedbacks[0]->content = "Sonó como [b]tank[/b], que es un tanque de los de agua";
    item.tip->description =
        "Asoma la punta de la lengua entre los dientes y sopla muy suave, como si quisieras "
        "apagar una vela sin que nadie te oiga. La voz no suena todavía, solo el aire que "
        "pasa por encima de la lengua";
    Learner learner;
    learner.Begin(item);
    learner.Shoot("pronunciation-long");
    learner.SpeakFor(SoundsHeard({"v Error: b"}), "pronunciation-long-wrong");
    learner.Advance(4);
    learner.Shoot("pronunciation-long-tip");
    // The tip is longer than its place, so its end has to be dragged into view.
    learner.DragFrom({0, 0}, {0, 250});
    learner.Advance(1);
    learner.Shoot("pronunciation-long-tip-end");
}

// A derived fixture is a suite of its own to GoogleTest. The heights given to ExercisePictures
// don't reach it, and without this line its tests wouldn't run.
INSTANTIATE_TEST_SUITE_P(Heights, PronunciationPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
