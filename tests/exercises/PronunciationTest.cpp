/*
 * Checks the pronunciation exercise from the first sound to the result: how verdicts become words,
 * colours and result codes, how the tip unlocks recording, and what the starting-level test
 * changes. PronunciationStage plays the learner. It begins an item as soon as it is built, and
 * tests then speak with a prepared verdict, let time pass and look at what can be seen or touched.
 * Events can be read while an item runs, but codes of attempts only once it has ended and left a
 * result.
 */
#include "PronunciationItem.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/speaking/ScreenExercisePronunciationV2.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

const VokonResponse correct = SoundsHeard({"Correct"});
const VokonResponse mistake = SoundsHeard({"v Error: b"});

// A stage with an item already under way. Tests that need other sounds, devices or data first end
// that item with SkipIncorrect, change what they need and call Begin again. With knowsTips false,
// the first tip has to be gone through word by word before recording is possible again.
struct PronunciationStage : ExerciseStage {
    inline static const ExerciseMode pronunciation = PronunciationMode();
    explicit PronunciationStage(const SessionItemPronunciation& item = SoundOfV(), bool knowsTips = true)
        : ExerciseStage(pronunciation) {
        // Has to happen before Begin, so that the item starts without these hints.
        for (auto hint : {TutorialType::SpeakingRecord, TutorialType::SpeakingSpeakOutLoud,
                          TutorialType::PronunciationTipDelayedRecordButtonTutorial})
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(hint);
        if (knowsTips)
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::PronunciationTipTutorialV2);
        Begin(item);
    }
    void Begin(const SessionItemPronunciation& item) {
        Show({.pronunciation = Make(item)});
        // The first sound stands alone for a moment. After this second the sentence is there and
        // recording is possible.
        Advance(1);
    }
    // The events of the item that is still running. Once it has ended, tests read them from the
    // results instead.
    std::vector<std::string> Lines() { return EventLines(Screen().Results()); }
    bool CanRecord() { return CanTouch("IconButtonDragableLargeSpeak"); }
    Rect BoxOf(std::string_view what) {
        for (auto& thing : Things())
            if (thing.Name() == what) return thing.box;
        // Throws instead of returning an empty box, since two empty boxes would compare as equal
        // and hide that something is missing.
        throw std::runtime_error("Not to be seen: " + std::string(what));
    }
    // Codes of the item that ended last. Needs at least one result and a code in each attempt, as
    // neither is checked here.
    std::vector<SessionItemResultCode> Attempts() {
        std::vector<SessionItemResultCode> codes;
        for (auto& attempt : results.back()->attemptResults)
            codes.push_back(*attempt->resultCode);
        return codes;
    }
};

} // namespace

TEST(Pronunciation, TheFirstSoundStandsAloneBeforeTheSentence) {
    PronunciationStage stage;
    // Shows the item anew, because the constructor has already let the moment pass that this test
    // is about.
    stage.Show({.pronunciation = Make(SoundOfV())});
    EXPECT_TRUE(stage.Sees("v"));
    EXPECT_FALSE(stage.Sees("Me alegra vivir cerca del río."));
    EXPECT_FALSE(stage.CanRecord());
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("v"));
    EXPECT_TRUE(stage.Sees("Me alegra vivir cerca del río."));
    EXPECT_TRUE(stage.CanRecord());
}

TEST(Pronunciation, EachSoundIsSentAndJudged) {
    PronunciationStage stage(ThreeSounds());
    // Verdicts go by position: "very" is wrong, "live" is right and "river" has none. A missing
    // verdict must not turn into an unclear sound.
    stage.SpeakFor(SoundsHeard({"v Error: b", "Correct"})); // nothing about the third
    EXPECT_TRUE(stage.Sees("¡Buen esfuerzo!"));
    EXPECT_EQ(TextIn(UI::Colours::red, stage), "v");
    EXPECT_EQ(TextIn(UI::Colours::green, stage), "v");
    EXPECT_FALSE(stage.CanTouch("UnclearSound"));
    // The braces around the second sound and the word of the third show that the backend is told
    // of all targets, not just the first.
    std::string context = PartOf(stage.Recordings().at(0), "vokonMetaData");
    for (auto* member : {R"("speechRecognitionService": "talpen")", R"("speakingItemId": 7)", R"(li{v}e)",
                         R"("word": "river")"})
        EXPECT_THAT(context, HasSubstr(member));
}

TEST(Pronunciation, VerdictsLeadToTheirWordsAndCodes) {
    using enum SessionItemResultCode;
    // The rows fix some less obvious rules. No predictions at all count as correct. One named
    // mistake outweighs an unclear sound, even "v Error: f", for which there is no feedback.
    // Unclear sounds without a mistake have words of their own but still count as incorrect. Not
    // being understood is only NearCorrect.
    struct {
        SessionItemPronunciation item;
        VokonResponse verdict;
        const char* instruction;
        SessionItemResultCode attempt;
    } cases[] = {
        {SoundOfV(), correct, "¡Muy bien!", Correct},
        {SoundOfV(), SoundsHeard({}), "¡Muy bien!", Correct},
        {SoundOfV(), mistake, "¡Buen esfuerzo!", Incorrect},
        {SoundOfV(), SoundsHeard({"Unclear"}), "Eso sonó a otra cosa", Incorrect},
        {SoundOfV(), NothingHeard(), "Perdona, no te entendimos.", NearCorrect},
        {ThreeSounds(), SoundsHeard({"Unclear", "Correct", "v Error: f"}), "¡Buen esfuerzo!", Incorrect},
        {ThreeSounds(), SoundsHeard({"Unclear", "Correct", "Correct"}), "Eso sonó a otra cosa", Incorrect},
    };
    for (auto& [item, verdict, instruction, attempt] : cases) {
        PronunciationStage stage(item);
        stage.SpeakFor(verdict);
        EXPECT_TRUE(stage.Sees(instruction)) << stage.Describe();
        // Ends the item, since the codes of its attempts can be read only from a result.
        stage.Screen().SkipIncorrect();
        EXPECT_THAT(stage.Attempts(), ElementsAre(attempt));
    }
}

TEST(Pronunciation, ThreeMistakesEndWithANiceTry) {
    PronunciationStage stage;
    // Before each of the three tries there must be no way on yet. The 4 s leave time for the tip
    // to open, which is why a forced tip follows each mistake in the events, the last one
    // included.
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(stage.Sees("Continuar"));
        stage.SpeakFor(mistake);
        stage.Advance(4);
    }
    EXPECT_TRUE(stage.Sees("Buen intento, sigamos."));
    EXPECT_TRUE(stage.CanTouch("ModelWord"));
    stage.Tap("Continuar");
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "Mic Misrecognized", "PronunciationTip forced", "Mic Misrecognized",
                            "PronunciationTip forced", "Mic Misrecognized", "PronunciationTip forced",
                            "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Incorrect);
    EXPECT_EQ(stage.Attempts().size(), 3u);
}

TEST(Pronunciation, WhoTriesAgainAtTheEndBeginsAnew) {
    PronunciationStage stage;
    stage.SpeakFor(mistake);
    stage.Advance(4);
    stage.SpeakFor(correct);
    // Trying again takes the own recording away, but not the past: the earlier mistake and the
    // retry stay in the events. The result is Correct nevertheless.
    stage.Tap("Intentar de nuevo");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Lee esto en voz alta"));
    EXPECT_FALSE(stage.CanTouch("OwnRecording"));
    stage.SpeakFor(correct);
    stage.Tap("Continuar");
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "Mic Misrecognized", "PronunciationTip forced", "Mic Correct", "Retry",
                            "Mic Correct", "Stop"));
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
}

// ---- The tip

TEST(Pronunciation, TheFirstTipIsLearntByListening) {
    // The tip hasn't been seen before, so it opens in steps: the own word first, then the model's,
    // and only then the microphone.
    PronunciationStage stage(SoundOfV(), false);
    stage.SpeakFor(mistake);
    stage.Advance(3.5f);
    EXPECT_TRUE(stage.CanTouch("OwnWord"));
    EXPECT_FALSE(stage.CanTouch("ModelWord"));
    EXPECT_FALSE(stage.CanRecord());
    // Seven seconds after the verdict nothing has been tapped, so a hint names the word that is to
    // be played.
    stage.Advance(3.5f);
    EXPECT_TRUE(stage.Sees("Toca para oír lo que dijiste"));
    stage.Tap("OwnWord");
    stage.Advance(1);
    EXPECT_TRUE(stage.CanTouch("ModelWord"));
    stage.Tap("OwnWord"); // once more, which isn't what is left to do
    stage.Advance(1);
    EXPECT_FALSE(stage.CanRecord());
    stage.Advance(3);
    EXPECT_TRUE(stage.Sees("Toca para oír el modelo"));
    // Hearing the model is what frees the microphone. The second tap on the own word was written
    // down as an event but opened nothing.
    stage.Tap("ModelWord");
    stage.Advance(1);
    EXPECT_TRUE(stage.CanRecord());
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "Mic Misrecognized", "PronunciationTip forced",
                                           "Listened own part", "Listened own part", "Listened part"));

    stage.SpeakFor(mistake); // from now on there is the whole tip at once
    stage.Advance(4);
    EXPECT_TRUE(stage.CanTouch("ModelWord"));
    EXPECT_TRUE(stage.CanRecord());
}

TEST(Pronunciation, ATipThatCantBeHeardLocksNobodyIn) {
    auto item = SoundOfV();
    item.answerAudio = Sound("missing");
    PronunciationStage stage(SoundOfV(), false);
    // The first item is ended before the network changes. Begin then loads the item with the
    // missing sound under the new answer, a 404.
    stage.Screen().SkipIncorrect();
    stage.device.http.otherwise = [](auto&) { return HttpResponse{.status = 404}; };
    stage.Begin(item);
    stage.SpeakFor(mistake);
    stage.Advance(4);
    stage.Tap("OwnWord");
    stage.Advance(1);
    stage.Tap("ModelWord");
    // Waits much longer than the usual second, because no sound will play here whose end could
    // free the microphone.
    stage.Advance(7);
    EXPECT_TRUE(stage.CanRecord());
}

TEST(Pronunciation, TheFirstTipIsLearntBeforeANiceTry) {
    PronunciationStage stage(SoundOfV(), false);
    // Not being understood uses up a try as well, so the mistake is the third and last. Even so,
    // "Continuar" has to wait until both words of the first tip have been heard.
    for (auto& verdict : {NothingHeard(), NothingHeard(), mistake}) {
        stage.SpeakFor(verdict);
        stage.Advance(3.5f);
    }
    EXPECT_FALSE(stage.CanTouch("ModelWord"));
    stage.Tap("OwnWord");
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("Continuar"));
    stage.Tap("ModelWord");
    stage.Advance(2);
    EXPECT_TRUE(stage.Sees("Buen intento, sigamos."));
    EXPECT_TRUE(stage.CanTouch("ModelWord"));
    stage.Tap("Continuar");
}

TEST(Pronunciation, TheWordToTapComesIntoSight) {
    auto item = SoundOfV();
    // Each round doubles the text, so it ends up eight times as long. The test never drags, so the
    // screen itself has to bring the words within reach.
    for (int i = 0; i < 3; ++i)
        *item.tip->description += ". " + *item.tip->description;
    PronunciationStage stage(item, false);
    stage.SpeakFor(mistake);
    stage.Advance(4);
    stage.Tap("OwnWord");
    stage.Advance(2);
    stage.Tap("ModelWord");
    stage.Advance(1);
    EXPECT_TRUE(stage.CanRecord());
}

TEST(Pronunciation, TipsSayWhatIsKnown) {
    auto unknown = SoundOfV();
    unknown.targets[0]->feedbacks = {};
    auto unclear = SoundOfV();
    unclear.targets[0]->feedbacks.Add(
        Make(SessionItemPronunciationFeedback{.key = "Unclear", .content = "No se oyó"}));
    auto without = SoundOfV();
    without.tip = nullptr;
    // Ends in a full stop that the item's description lacks, so the screen has to add it.
    const char* howTo =
        "Pon los dientes de arriba sobre el labio de abajo, sin cerrar la boca, y deja vibrar el aire.";
    // The words to play appear only if a feedback has the very key of the mistake. Otherwise the
    // general advice is shown, and for "Unclear" even when a feedback has that key. Without a tip
    // the instruction to read aloud comes back.
    struct {
        SessionItemPronunciation item;
        const char* prediction;
        const char* text;
        bool words;
    } cases[] = {{SoundOfV(), "v Error: b", "very", true},
                 {SoundOfV(), "v Error: f", howTo, false},
                 {unclear, "Unclear", howTo, false},
                 {unknown, "v Error: b", howTo, false},
                 {without, "v Error: b", "Lee esto en voz alta", false}};
    for (auto& [item, prediction, text, words] : cases) {
        PronunciationStage stage(item, false);
        stage.SpeakFor(SoundsHeard({prediction}));
        stage.Advance(4);
        EXPECT_EQ(stage.CanTouch("OwnWord"), words) << prediction;
        // With no words to listen to, recording must be free at once, even for someone who has
        // never seen a tip. Otherwise there would be no way to free it.
        EXPECT_EQ(stage.CanRecord(), !words) << prediction;
        EXPECT_TRUE(stage.Sees(text)) << stage.Describe();
    }
}

TEST(Pronunciation, TheLineStaysUnderItsLettersWhileTheSentenceShrinks) {
    PronunciationStage stage(ThreeSounds());
    stage.SpeakFor(SoundsHeard({"v Error: b", "Correct", "Unclear"}));
    // Only "river", the third sound, is unclear, so there is one such line on the screen.
    Rect before = stage.BoxOf("UnclearSound");
    stage.Tap("UnclearSound");
    EXPECT_THAT(stage.Lines(), Contains("AttemptedInteraction"));
    // By now the tip has taken the place of the translation. The box must still be exactly the
    // same as before.
    stage.Advance(4);
    EXPECT_FALSE(stage.Sees("Me alegra vivir cerca del río."));
    EXPECT_EQ(stage.BoxOf("UnclearSound"), before); // in the second row, as are its letters
}

// ---- The starting-level test

TEST(Pronunciation, EachStateOffersWhatWorksInIt) {
    using State = ScreenExerciseRecordingBase::State;
    using enum SpeakingControls::Use;
    // The table below holds references to these three, so they have to live as long as it does. A
    // lesson sets neither flag.
    const ScreenExerciseBase::Data lesson, test{.useSltV4Variant = true},
        testWithSound{.useSltV4Variant = true, .useSltV5Variant = true};
    // Controls that a row doesn't name keep their default, and they are compared too. {.record =
    // On} therefore also says that skipping and listening are not on offer, which is how the test
    // differs from a lesson in the waiting state.
    struct {
        const ScreenExerciseBase::Data& variant;
        State state;
        bool failedOnce;
        SpeakingControls controls;
    } cases[] = {
        {lesson, State::Playing, false, {.record = Off, .listen = Off, .own = Off, .cannotSpeak = Off}},
        {lesson, State::Waiting, true, {.record = On, .listen = On, .own = On, .skip = On}},
        {lesson, State::Recording, true, {.record = On}},
        {lesson, State::Ended, true, {.listen = On, .own = On, .goOn = On, .retry = On}},
        {test, State::Waiting, false, {.record = On}},
        {test, State::Waiting, true, {.record = On}},
        {test, State::Ended, true, {.goOn = On}},
        {testWithSound, State::Waiting, false, {.record = On}},
        {testWithSound, State::Ended, false, {.listen = On, .own = On, .goOn = On}},
    };
    // Asks for the controls directly without building a screen, so that states can be compared
    // without playing up to them.
    for (auto& [variant, state, failedOnce, controls] : cases)
        EXPECT_EQ(ScreenExercisePronunciationV2::ControlsFor(state, failedOnce, true, variant), controls)
            << "state " << int(state) << ", test " << variant.useSltV4Variant << variant.useSltV5Variant;
}

TEST(Pronunciation, TheStartingLevelTestHearsOfEachItem) {
    PronunciationStage stage;
    stage.Screen().SkipIncorrect();
    std::vector<Ref<VokonResponse>> heard;
    stage.data.addVokonResult = [&](auto& response) { heard.push_back(response); };
    // Set between two items, so that the next Begin starts under the rules of the test.
    stage.data.useSltV4Variant = stage.data.useSltV5Variant = true;
    stage.Begin(SoundOfV());
    // The model can't be heard before the try. It is offered afterwards, but still without a tip.
    EXPECT_FALSE(stage.CanTouch("ListenInPanel"));
    stage.SpeakFor(mistake); // there is one try
    EXPECT_TRUE(stage.Sees("Buen intento, sigamos."));
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.CanTouch("ListenInPanel"));
    EXPECT_FALSE(stage.CanTouch("ModelWord"));
    stage.Tap("Continuar");
    stage.Begin(SoundOfV());
    // A skipped item is reported too, with "skipped" as its transcript and its one target, so the
    // receiver gets one response for each item.
    stage.Screen().SkipIncorrect();
    // ASSERT and not EXPECT, because the lines below reach into the list by index.
    ASSERT_EQ(heard.size(), 2u);
    EXPECT_EQ(*heard[0], mistake);
    EXPECT_EQ(heard[1]->talpenResponse->talpenMeta->taggedTranscript, "skipped");
    EXPECT_EQ(heard[1]->talpenResponse->talpenMeta->targets.size(), 1u);
    EXPECT_TRUE(stage.results.back()->attemptResults) << "The backend awaits a list, if an empty one";
}

// ---- What may go wrong

TEST(Pronunciation, WithoutAMicrophoneTheSentenceIsShownAllTheSame) {
    PronunciationStage stage;
    stage.Screen().SkipIncorrect();
    // Taken away only after the first item has ended, so the second begins without any device.
    // Skipping is then the way on, and the result is Incorrect.
    stage.device.microphone.devices = {};
    stage.Begin(SoundOfV());
    stage.Tap("Saltar");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Me alegra vivir cerca del río."));
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.back()->resultCode, SessionItemResultCode::Incorrect);
}

TEST(Pronunciation, AnAnswerWithoutSoundsIsNone) {
    PronunciationStage stage;
    stage.SpeakFor(heardCorrect);
    stage.Advance(0.5f);
    // This answer brings up something that has to be closed first. Only then come the words for
    // not being understood, and 2 s later the next try.
    stage.Tap("Cerrar");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Perdona, no te entendimos."));
    stage.Advance(2);
    EXPECT_TRUE(stage.CanRecord());
}

TEST(Pronunciation, TheNextItemKnowsNothingOfTheOneBefore) {
    PronunciationStage stage;
    stage.SpeakFor(mistake);
    stage.Advance(4);
    stage.Screen().SkipIncorrect();
    stage.Begin(ThreeSounds());
    EXPECT_FALSE(stage.CanTouch("ModelWord"));
    EXPECT_FALSE(stage.CanTouch("OwnRecording"));
    EXPECT_TRUE(stage.Sees("Me alegra vivir cerca del río."));
    EXPECT_TRUE(stage.Sees("Ahora no puedo hablar"));
    // Time enough for anything left over from the first item, such as its tip, to add an event.
    // Only "Start" may be there.
    stage.Advance(5);
    EXPECT_THAT(stage.Lines(), ElementsAre("Start"));
}

TEST(Pronunciation, ItemsWithoutTheirSoundsAreRefused) {
    // Builds a sound item, lets the caller spoil one thing in it and returns the fault the mode
    // finds, or nullptr if there is none. Each call starts from a new item, so the damage doesn't
    // add up.
    auto faultIn = [](const std::function<void(SessionItemPronunciation&)>& harm) {
        auto item = Make(SoundOfV());
        harm(*item);
        return PronunciationMode().faultIn(GetCurrentSessionItem({.pronunciation = item}));
    };
    // The untouched item has to pass. Without this line a check that refuses everything would
    // satisfy all the others.
    EXPECT_EQ(faultIn([](auto&) {}), nullptr);
    // The word is still there but no longer in braces, so nothing in the sentence says which
    // letters to judge.
    EXPECT_NE(faultIn([](auto& item) { item.answer->target = "I'm very happy."; }), nullptr);
    EXPECT_NE(faultIn([](auto& item) { item.targets[0]->word = {}; }), nullptr);
    EXPECT_NE(faultIn([](auto& item) { item.targets[0]->phoneme = {}; }), nullptr);
    EXPECT_NE(faultIn([](auto& item) { item.targets = {}; }), nullptr);
}
